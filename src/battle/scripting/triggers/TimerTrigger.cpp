/*
 * Adds up the time of a battle, without pauses, and fires each row once when its moment is
 * reached. Restart sets the clock and all the marks back together.
 */
#include "battle/scripting/triggers/TimerTrigger.h"

#include "core/Time.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void TimerTrigger::OnStart() {
    ApplyPauseAtStart();
}

void TimerTrigger::OnFrame() {
    if (isPaused || !BattleState::IsBattleOn()) return;
    timeCount += Time::Delta();
    for (const Shared<TimerTriggerData>& data : EventsData.Copy()) {
        if (data->isExecued || data->TimeFromStart > timeCount) continue;
        // Marked before it fires: if one of its events calls Restart, the mark is cleared after
        // this and stays cleared.
        data->isExecued = true;
        data->Events.Fire();
    }
}

void TimerTrigger::Restart() {
    timeCount = 0;
    for (const Shared<TimerTriggerData>& data : EventsData) data->isExecued = false;
}

void TimerTrigger::TimerTriggerData::Describe(Class<TimerTriggerData>& c) {
    FIELD(Name);
    FIELD(TimeFromStart);
    FIELD(Events);
}

void TimerTrigger::Describe(Class<TimerTrigger>& c) {
    c.Base<Pausable>();
    FIELD(EventsData).Needed();
    FIELD(timeCount).ReadOnly();
    METHOD(Restart);
}
COMPONENT(TimerTrigger);

}  // namespace rovane
