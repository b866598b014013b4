/*
 * Subscribes at its start to the battle's lost-vehicle event and fires the scene's own list at
 * each report; without a GameManager it does nothing.
 */
#include "battle/scripting/triggers/LostVehicleTrigger.h"

#include "battle/control/GameManager.h"

namespace rovane {

void LostVehicleTrigger::OnStart() {
    if (const Ref<GameManager> battle = GameManager::Instance())
        battle->OnLostVehicleEvent.Add(this, [this] { OnLostVehicle.Fire(); });
}

void LostVehicleTrigger::Describe(Class<LostVehicleTrigger>& c) {
    FIELD(OnLostVehicle).Needed();
}
COMPONENT(LostVehicleTrigger);

}  // namespace rovane
