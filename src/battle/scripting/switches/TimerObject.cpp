/*
 * Waits, sets either the children or the target to the state in TurnOn, then fires the callback.
 */
#include "battle/scripting/switches/TimerObject.h"

namespace rovane {

Routine TimerObject::StartRoutine() {
    co_await Seconds(Time);
    if (AllChildren) {
        for (const Ref<Object>& child : GetObject().Children()) child->SetActive(TurnOn);
    } else {
        EnableChild();
    }
    // Fires in both cases, even if there was no target to switch.
    Callback.Fire();
}

void TimerObject::EnableChild() {
    if (target) target->SetEnabled(TurnOn);
}

void TimerObject::Describe(Class<TimerObject>& c) {
    FIELD(TurnOn);
    FIELD(Time);
    FIELD(AllChildren);
    FIELD(target);
    FIELD(Callback);
    METHOD(EnableChild);
}
COMPONENT(TimerObject);

}  // namespace rovane
