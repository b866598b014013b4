#pragma once

#include "workshop/BuildingUpgradePanel.h"

namespace rovane {

/// The panel that upgrades the weapon workshop. It shows the gain at once, and offers either the upgrade or,
/// when food is short, the instant one.
class WeaponWorkshopUpgradeContainer final : public BuildingUpgradePanel {
public:
    void OnUpgradeBtnClick() { AskToUpgrade(); }
    void OnYesUpgradeBtnClick();
    void OnNoUpgradeBtnClick();
    void OnFinishBtnClick() { AskToFinish(); }

    static void Describe(Class<WeaponWorkshopUpgradeContainer>& c);

private:
    void ShowEffect() override;
    void ShowStart() override;
    void AskToUpgrade() override;
    void ShowPayable();  // the one of the two buttons that the food allows

    Ref<Object> OldModel, NewModel;  // for templates
};

}  // namespace rovane
