/*
 * Turns the wounds of a spawner's people into one alarm and one all-clear. Each frame it starts
 * listening to those who have newly joined the list; their wounds lead to Notice, which starts or
 * renews the countdown dangerLeft. OnFrame runs that down while keeping this object at the place
 * of the one hurt last.
 */
#include "battle/npc/PeopleAlarm.h"

#include <algorithm>

#include "battle/control/Column.h"
#include "battle/control/UnitRegister.h"
#include "battle/npc/NPCBase.h"
#include "battle/npc/NPCTriggerSpawner.h"
#include "battle/units/UnitHealth.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"

namespace rovane {

/// As near as a sign no longer shows where to go.
static bool HasCrewBeside(Vec3 place) {
    constexpr float Near = 8;
    return std::ranges::any_of(UnitRegister::Instance()->GetVehicles(), [&](const Ref<VehicleUnit>& vehicle) {
        return vehicle && Column::IsPlayerVehicle(*vehicle) && vehicle->IsManned() &&
               !vehicle->vehicleControl->IsUnderway() &&
               Distance(vehicle->GetObject().GetPosition(), place) < Near;
    });
}

void PeopleAlarm::OnFrame() {
    // The count only grows, so each person gets one listener; this relies on newcomers being added
    // at the end of the list.
    for (const List<Ref<NPCBase>>& people = spawner->GetNpcs(); watched < people.Count(); ++watched)
        if (const Ref<NPCBase> person = people[watched]; person && person->unitHealth)
            person->unitHealth->AddDamageTakenListener(this, [this, person](float) { Notice(person); });
    if (dangerLeft <= 0) return;
    if (hurt) GetObject().SetPosition(hurt->GetObject().GetPosition());
    dangerLeft -= Time::Delta();
    // Fires once, since from the next frame on the check above returns.
    if (dangerLeft <= 0) OnSafe.Fire();
}

void PeopleAlarm::Notice(const Ref<NPCBase>& person) {
    const Vec3 place = person->GetObject().GetPosition();
    const bool isNews = dangerLeft <= 0;
    // A crew nearby only keeps a new alarm from starting; one that already runs is still renewed.
    // The ignored wound leaves dangerLeft as it was, so the next wound is tested afresh.
    if (isNews && HasCrewBeside(place)) return;
    hurt = person;
    dangerLeft = QuietTime;
    GetObject().SetPosition(place);
    if (isNews) OnHurt.Fire();
}

void PeopleAlarm::Describe(Class<PeopleAlarm>& c) {
    FIELD(spawner).Needed();
    FIELD(QuietTime).Range(0, 100);
    FIELD(OnHurt).Needed();
    FIELD(OnSafe);
}
COMPONENT(PeopleAlarm);

}  // namespace rovane
