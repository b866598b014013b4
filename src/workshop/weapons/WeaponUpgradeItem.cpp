/*
 * Fills one cell with a weapon or turns it into an empty place, and moves its bar while an upgrade
 * runs. SetData decides between the two, and ShowPower goes by that decision, so it has to be
 * called afterwards.
 */
#include "workshop/weapons/WeaponUpgradeItem.h"

#include "data/GameConfig.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Slider.h"
#include "ui/goods/PowerBadge.h"
#include "ui/goods/WeaponAvatar.h"

namespace rovane {

void WeaponUpgradeItem::SetData(const Shared<WeaponData>& weapon, bool inUse) {
    // An invalid record counts as none, so GetWeapon gives null for it too.
    shown = weapon && weapon->IsValid() ? weapon : nullptr;
    if (!shown) {
        weaponAvt->setAvaEmpty();
        weaponAvt->ShowNotification(false);
        // The cell may have shown another weapon before, whose upgrade would go on moving the bar.
        upgrade.Stop();
        progress->GetObject().SetActive(false);
        return;
    }
    weaponAvt->setData(weapon, inUse);
    weaponAvt->ShowNotification(true);
    upgrade.Begin(weapon->FinishTime,
                  GameConfig::GetWeaponUpgradeRequirement(weapon->WeaponName, weapon->Level), progress);
}

void WeaponUpgradeItem::ShowPower(SortType order) {
    shown ? Power->Show(order, *shown) : Power->Hide();
}

void WeaponUpgradeItem::OnFrame() {
    upgrade.Update(progress);
}

void WeaponUpgradeItem::Describe(Class<WeaponUpgradeItem>& c) {
    FIELD(weaponAvt).Needed();
    FIELD(progress).Needed();
    FIELD(Power).Needed();
}
COMPONENT(WeaponUpgradeItem);

}  // namespace rovane
