#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;

/// Congratulates the player on a new level and shows what it brings.
class UserLevelUpPopup final : public SinglePopup<UserLevelUpPopup> {
public:
    /// During a battle it stays hidden until `ShowHidden`.
    static Ref<UserLevelUpPopup> Create(int oldLevel, int newLevel);
    static bool ShowHidden();  // false: there is none

    void OnFrame() override;
    void OnBackBtnClick() override;
    void Close() override;

    static void Describe(Class<UserLevelUpPopup>& c);

private:
    Ref<Label> lblHeadquaterLevel;
    Ref<Label> lblGem;
    Ref<Label> lblNewLevel;
};

}  // namespace rovane
