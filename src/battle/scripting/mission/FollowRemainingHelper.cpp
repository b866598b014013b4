#include "battle/scripting/mission/FollowRemainingHelper.h"

#include "battle/control/Column.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/SpawnerBase.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Maths.h"

namespace rovane {

void FollowRemainingHelper::OnFrame() {
    if (!followed || followed->IsDead()) followed = FindNearest();
    if (followed) GetObject().SetPosition(followed->GetObject().GetPosition());
}

Ref<UnitBase> FollowRemainingHelper::FindNearest() const {
    const Ref<Column> column = Column::Instance();
    const Column::Vehicles vehicles = column ? column->GetPlayerVehicles() : nullptr;
    if (vehicles.IsEmpty()) return nullptr;
    const Vec3 place = vehicles[0]->GetObject().GetPosition();
    const auto distance = [&](const Ref<UnitBase>& unit) {
        return Distance(place, unit->GetObject().GetPosition());
    };
    Ref<UnitBase> nearest;
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetZombieUnits())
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
