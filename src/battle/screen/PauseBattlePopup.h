#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Sprite;

/// The battle stands still: go on, change settings, or turn back.
class PauseBattlePopup final : public SinglePopup<PauseBattlePopup> {
public:
    static void Create();

    void ClosePopup();
    void OnContinueClick() { ClosePopup(); }
    void OnSettingClick();
    void OnRetreatClick();
    void OnBackBtnClick() override { ClosePopup(); }

    static void Describe(Class<PauseBattlePopup>& c);

private:
    static void PauseGame();
    static void UnPauseGame();

    Ref<Sprite> retreat;  // its button
    Ref<Object> toll;     // what it costs
};

}  // namespace rovane
