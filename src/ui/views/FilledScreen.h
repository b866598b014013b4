#pragma once

#include "ui/ScreenManager.h"

namespace rovane {

/// A screen that replies fill anew: the shop, the mail, the arena and the vehicle workshop derive from this.
class FilledScreen : public GameScreen {
public:
    virtual void SetGUI() = 0;

    static void Refresh(GAME_SCREEN screen, bool isForceLoad = false) {
        if (const Ref<FilledScreen> found = ScreenManager::Find<FilledScreen>(screen, isForceLoad))
            found->SetGUI();
    }

    static void Describe(Class<FilledScreen>& c) { c.Base<GameScreen>(); }
};

}  // namespace rovane
