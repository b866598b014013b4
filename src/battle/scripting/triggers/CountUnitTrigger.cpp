/*
 * Collects distinct units of one type, fires when there are enough, and shows the current count in
 * the mission message beside it, if there is one.
 */
#include "battle/scripting/triggers/CountUnitTrigger.h"

#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Format.h"

namespace rovane {

void CountUnitTrigger::OnStart() {
    missionMessage = GetObject().Get<MissionMessageHelper>();
    RefreshMessage();
}

bool CountUnitTrigger::IsCounted(const UnitBase& unit) const {
    // The narrower choice applies to zombies only; for other unit types it is ignored.
    if (UnitType != rovane::UnitType::ZOMBIE || !IsNeedSpecifyZombieType) return true;
    const auto* const zombie = dynamic_cast<const ZombieBase*>(&unit);
    return zombie && zombie->ZombieType == SpecifyZombieType;
}

void CountUnitTrigger::AddUnit(Ref<Object> object) {
    const Ref<UnitBase> unit = object ? object->Get<UnitBase>() : nullptr;
    if (unit && unit->unitType == UnitType && !ListUnit.Contains(unit)) {
        if (IsCounted(*unit)) ListUnit.Add(unit);
        if (ListUnit.Count() >= NumCount && !hasReached) {
            // The state is settled before the events fire, so one that adds a unit meets the new
            // count. After a reset at 3 the list is empty, and the same units can count again.
            if (resetOnReach)
                ListUnit.Clear();
            else
                hasReached = true;
            onReachNumCount.Fire();
        }
    }
    // Comes last, so the message shows 0 after a reset, not the number reached.
    RefreshMessage();
}

void CountUnitTrigger::RefreshMessage() {
    if (!missionMessage) return;
    missionMessage->Count = Format(" ([c][ffee00]{0}[-][/c])", ListUnit.Count());
    missionMessage->Refresh();
}

void CountUnitTrigger::Describe(Class<CountUnitTrigger>& c) {
    FIELD(UnitType).Needed();
    FIELD(IsNeedSpecifyZombieType);
    FIELD(SpecifyZombieType);
    FIELD(NumCount);
    FIELD(onReachNumCount);
    FIELD(resetOnReach);
    FIELD(ListUnit).ReadOnly();
    METHOD(AddUnit);
}
COMPONENT(CountUnitTrigger);

}  // namespace rovane
