/*
 * On each frame, measures from the column's first vehicle to the living zombies of the listed
 * spawners and moves its own object onto the one it follows. The choice is kept between frames, so
 * that the object doesn't hop about.
 */
#include "battle/scripting/mission/FollowRemainingHelper.h"

#include "battle/control/Column.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/SpawnerBase.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Maths.h"

namespace rovane {

void FollowRemainingHelper::OnFrame() {
    constexpr float MuchNearer = 0.5f;  // two at the same distance would have the sign jump to and fro
    const Ref<Column> column = Column::Instance();
    const Column::Vehicles vehicles = column ? column->GetPlayerVehicles() : nullptr;
    if (vehicles.IsEmpty()) return;
    const Vec3 place = vehicles[0]->GetObject().GetPosition();
    const auto distance = [&](const Ref<UnitBase>& unit) {
        return Distance(place, unit->GetObject().GetPosition());
    };
    Ref<UnitBase> nearest;
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetZombieUnits())
        if (!unit->IsDead() && (!nearest || distance(unit) < distance(nearest)) &&
            SpawnerBase::IsFromOneOf(ListSpawners, unit))  // this searches their lists
            nearest = unit;
    // With no zombie left the object stays where it last was.
    if (!nearest) return;
    // When the followed one is 40 away, another must be nearer than 20 to take over; at exactly 20
    // nothing changes.
    if (!followed || followed->IsDead() || distance(nearest) < distance(followed) * MuchNearer)
        followed = nearest;
    GetObject().SetPosition(followed->GetObject().GetPosition());
}

void FollowRemainingHelper::Describe(Class<FollowRemainingHelper>& c) {
    FIELD(ListSpawners);
}
COMPONENT(FollowRemainingHelper);

}  // namespace rovane
