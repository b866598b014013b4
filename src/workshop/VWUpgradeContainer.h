#pragma once

#include "workshop/BuildingUpgradePanel.h"

namespace rovane {

/// The panel that upgrades a building, on the screen of each. It is given the building and does the rest:
/// what the next level brings and costs, the question, the wait, and the end of it for gems.
class VWUpgradeContainer final : public BuildingUpgradePanel {
public:
    void OnUpgradeBtnClick();
    void OnYesUpgradeBtnClick(bool instant);
    void InstantBuilding() { OnYesUpgradeBtnClick(true); }
    void OnNoUpgradeBtnClick();
    void OnFinishBtnClick();

    void OnFrame() override;
    static void Describe(Class<VWUpgradeContainer>& c);

private:
    struct Values {
        std::int64_t now, next;  // what the building is good for, at its level and at the next
    };

    Values GetValues() const;
    void ShowEffect() override;
    std::string FindUnmetNeed() const override;
    bool NameLock() const;
    void ShowStart() override;
    void AskToUpgrade() override;

    Ref<Label> TacDungLabel;
    Ref<Label> NextValueLabel;
    Ref<Label> OpensLabel;  // of the headquarters
    Ref<Label> BusyLabel;
    Ref<Object> UpgradeYesBtn;
    Ref<Object> NotifyUpgradeBuilding;
    std::int64_t roomForFood = 0;  // as it was last shown
};

}  // namespace rovane
