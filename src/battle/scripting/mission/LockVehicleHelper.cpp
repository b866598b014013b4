#include "battle/scripting/mission/LockVehicleHelper.h"

#include "battle/control/GameManager.h"

namespace rovane {

void LockVehicleHelper::SetLockVehicle() {
    if (const Ref<GameManager> battle = GameManager::Instance()) battle->LockVehicles(ListVehicle);
}

void LockVehicleHelper::UnlockVehicle() {
    if (const Ref<GameManager> battle = GameManager::Instance()) battle->UnlockVehicles(ListVehicle);
}

void LockVehicleHelper::Describe(Class<LockVehicleHelper>& c) {
    FIELD(ListVehicle).Needed();
    METHOD(SetLockVehicle);
    METHOD(UnlockVehicle);
}
COMPONENT(LockVehicleHelper);

}  // namespace rovane
