/*
 * Decides which button the weapon workshop's upgrade panel offers and puts a yes-or-no question
 * before the start. HasFood chooses between UpgradeBtn and InstantBtn; AskToUpgrade hides both
 * behind the question, no brings the fitting one back, and yes begins the upgrade.
 */
#include "base/buildings/WeaponWorkshopUpgradeContainer.h"

#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "workshop/BuildingWork.h"

namespace rovane {

void WeaponWorkshopUpgradeContainer::ShowEffect() {
    ValueLabel->text = GetValueText(*mCfg, mInfo->Level);
}

void WeaponWorkshopUpgradeContainer::ShowStart() {
    ShowPayable();
    // NotifyLabel has to be filled before this runs, as its text alone decides.
    UpgradeBtn->isInteractable = InstantBtn->isInteractable = NotifyLabel->text.empty();
}

void WeaponWorkshopUpgradeContainer::ShowPayable() {
    Show(UpgradeBtn, HasFood());
    Show(InstantBtn, !HasFood());
}

void WeaponWorkshopUpgradeContainer::AskToUpgrade() {
    YesNoUpgradeObj->SetActive(true);
    Show(UpgradeBtn, false);
    Show(InstantBtn, false);
}

void WeaponWorkshopUpgradeContainer::OnNoUpgradeBtnClick() {
    YesNoUpgradeObj->SetActive(false);
    ShowPayable();
}

void WeaponWorkshopUpgradeContainer::OnYesUpgradeBtnClick() {
    // Asks HasFood again, so the food at the moment of the answer counts, not that of the tap
    // before.
    BeginUpgrade(!HasFood());
}

void WeaponWorkshopUpgradeContainer::Describe(Class<WeaponWorkshopUpgradeContainer>& c) {
    c.Base<BuildingUpgradePanel>();
    FIELD(OldModel);
    FIELD(NewModel);
    METHOD(OnUpgradeBtnClick);
    METHOD(OnYesUpgradeBtnClick);
    METHOD(OnNoUpgradeBtnClick);
    METHOD(OnFinishBtnClick);
}
COMPONENT(WeaponWorkshopUpgradeContainer);

}  // namespace rovane
