#include "battle/scripting/mission/FollowRemainingHelper.h"

#include "battle/control/GameManager.h"
#include "battle/scripting/SpawnerBase.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Maths.h"

namespace rovane {

void FollowRemainingHelper::OnFrame() {
    if (!followed || followed->IsDead()) followed = FindNearest();
    if (followed) GetObject().SetPosition(followed->GetObject().GetPosition());
}

Ref<UnitBase> FollowRemainingHelper::FindNearest() const {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || battle->GetPlayerVehicles().IsEmpty()) return nullptr;
    const Vec3 column = battle->GetPlayerVehicles()[0]->GetObject().GetPosition();
    const auto distance = [&](const Ref<UnitBase>& unit) {
        return Distance(column, unit->GetObject().GetPosition());
    };
    Ref<UnitBase> nearest;
    for (const Ref<UnitBase>& unit : battle->GetZombieUnits())
        if (!unit->IsDead() && SpawnerBase::IsFromOneOf(ListSpawners, unit) &&
            (!nearest || distance(unit) < distance(nearest)))
            nearest = unit;
    return nearest;
}

void FollowRemainingHelper::Describe(Class<FollowRemainingHelper>& c) {
    FIELD(ListSpawners);
}
COMPONENT(FollowRemainingHelper);

}  // namespace rovane
