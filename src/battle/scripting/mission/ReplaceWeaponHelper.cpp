#include "battle/scripting/mission/ReplaceWeaponHelper.h"

#include "battle/control/GameManager.h"

namespace rovane {

void ReplaceWeaponHelper::ReplaceWeapon() {
    if (const Ref<GameManager> battle = GameManager::Instance())
        battle->ReplaceSoldierWeapon(VehicleSlot - 1, SoldierSlot - 1, WeaponName, Level);
}

void ReplaceWeaponHelper::Describe(Class<ReplaceWeaponHelper>& c) {
    FIELD(VehicleSlot).Needed().Range(1, 100);
    FIELD(SoldierSlot).Needed().Range(1, 100);
    FIELD(WeaponName).Needed();
    FIELD(Level);
    METHOD(ReplaceWeapon);
}
COMPONENT(ReplaceWeaponHelper);

}  // namespace rovane
