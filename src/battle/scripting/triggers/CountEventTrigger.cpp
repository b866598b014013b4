/*
 * Adds up calls and fires at the wanted number.
 */
#include "battle/scripting/triggers/CountEventTrigger.h"

namespace rovane {

void CountEventTrigger::OnStart() {
    eventCount = 0;
    hasFired = false;
}

void CountEventTrigger::IncreaseEvent() {
    if (TriggerOnce && hasFired) return;
    // With 3 wanted, the third call fires; without TriggerOnce the count runs on, so the fourth
    // does too.
    if (++eventCount < NumberOfEvent) return;
    hasFired = true;
    Events.Fire();
}

void CountEventTrigger::Describe(Class<CountEventTrigger>& c) {
    FIELD(NumberOfEvent);
    FIELD(TriggerOnce);
    FIELD(Events).Needed();
    METHOD(IncreaseEvent);
}
COMPONENT(CountEventTrigger);

}  // namespace rovane
