#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;

/// Congratulates the player on a new level and shows what it brings.
class UserLevelUpPopup final : public SinglePopup<UserLevelUpPopup> {
public:
    static Ref<UserLevelUpPopup> Create(int oldLevel, int newLevel);

    void AwaitTurn() override;  // not during a battle, nor over what he looks at
    void OnBackBtnClick() override;

    static void Describe(Class<UserLevelUpPopup>& c);

private:
    Ref<Label> lblHeadquaterLevel;
    Ref<Label> lblGem;
    Ref<Label> lblNewLevel;
    bool isShown = false;
};

}  // namespace rovane
