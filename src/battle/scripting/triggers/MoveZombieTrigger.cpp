/*
 * Runs a clock that stands still while paused, and sends each row's zombie to its target in the
 * first frame in which the row's time has come.
 */
#include "battle/scripting/triggers/MoveZombieTrigger.h"

#include "battle/zombies/ZombieBase.h"
#include "core/Time.h"

namespace rovane {

void MoveZombieTrigger::OnStart() {
    ApplyPauseAtStart();
}

void MoveZombieTrigger::OnFrame() {
    if (isPaused) return;
    elapsed += Time::Delta();
    for (const Shared<MoveData>& row : MoveTriggersData) {
        if (row->IsExecued || row->TimeFromStart > elapsed) continue;
        // A row is used up even if its zombie or target is missing by then, so it is not tried
        // again.
        row->IsExecued = true;
        if (row->TargetPosition && row->ZombieAi) row->ZombieAi->MoveToObject(row->TargetPosition);
    }
}

void MoveData::Describe(Class<MoveData>& c) {
    FIELD(Name);
    FIELD(TimeFromStart).Range(0, 10'000);
    FIELD(TargetPosition);
    FIELD(ZombieAi);
}

void MoveZombieTrigger::Describe(Class<MoveZombieTrigger>& c) {
    c.Base<Pausable>();
    FIELD(MoveTriggersData);
}
COMPONENT(MoveZombieTrigger);

}  // namespace rovane
