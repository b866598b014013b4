#pragma once

#include "ui/GameScreen.h"

namespace rovane {

class Label;

/// Stands in for the home base's screen: who has signed in, and what he owns.
class FirstHub final : public GameScreen {
public:
    void OnActive() override;
    void OnComeBack() override {}  // there is nothing to go back to
    void OnFrame() override;
    void OnSettingBtnClick();

    static void Describe(Class<FirstHub>& c);

private:
    Ref<Label> lblName;
    Ref<Label> lblLevel;
    Ref<Label> lblFood;
    Ref<Label> lblGem;
};

}  // namespace rovane
