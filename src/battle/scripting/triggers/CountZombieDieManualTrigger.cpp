/*
 * Keeps one running count of reported deaths and, at each report, fires the rows that ask for
 * exactly that number; reports made while paused are dropped.
 */
#include "battle/scripting/triggers/CountZombieDieManualTrigger.h"

namespace rovane {

void CountZombieDieManualTrigger::OnStart() {
    ApplyPauseAtStart();
}

void CountZombieDieManualTrigger::OnZombieDieTrigger() {
    if (isPaused) return;
    ++dieCount;
    // Goes over a copy, since an event may change the list.
    for (const Shared<CountZombieDieData>& data : CountZombieData.Copy())
        if (data->ZombieDieCount == dieCount) data->Events.Fire();
}

void CountZombieDieManualTrigger::Describe(Class<CountZombieDieManualTrigger>& c) {
    c.Base<Pausable>();
    FIELD(CountZombieData).Needed();
    METHOD(OnZombieDieTrigger);
}
COMPONENT(CountZombieDieManualTrigger);

}  // namespace rovane
