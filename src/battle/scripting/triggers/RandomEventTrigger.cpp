/*
 * Fires a single entry of the list at each call, picked at random; an empty list is only logged,
 * as there is no index to draw.
 */
#include "battle/scripting/triggers/RandomEventTrigger.h"

#include "core/Random.h"
#include "ui/tools/DebugLog.h"

namespace rovane {

void RandomEventTrigger::TriggerRandomEvent() {
    if (eventsList.Count() == 0) return DebugLog::Log("eventList empty");
    eventsList.FireOne(Random::Int(0, eventsList.Count()));
}

void RandomEventTrigger::Describe(Class<RandomEventTrigger>& c) {
    FIELD(eventsList).Needed();
    METHOD(TriggerRandomEvent);
}
COMPONENT(RandomEventTrigger);

}  // namespace rovane
