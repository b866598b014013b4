#pragma once

#include "ui/GameScreen.h"

namespace rovane {

class Label;
class LoadingRoad;

/// What the player sees until the game stands.
class StartScreen final : public GameScreen {
public:
    void OnActive() override;
    void OnAndroidBackBtnTouch() override {}  // there is nothing to go back to

    Ref<LoadingRoad> road;
    Ref<Object> sign;  // with the game's name

    static void Describe(Class<StartScreen>& c);

private:
    Ref<Label> lblVersion;
    Ref<Label> lblBuildVer;
};

}  // namespace rovane
