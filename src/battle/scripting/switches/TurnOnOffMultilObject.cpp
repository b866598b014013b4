/*
 * Hides one list and shows another, in one call or separately; only the combined call fires the
 * events.
 */
#include "battle/scripting/switches/TurnOnOffMultilObject.h"

namespace rovane {

static void SetAllActive(const List<Ref<Object>>& objects, bool isActive) {
    // Walks a copy, because switching an object can run code that changes the list.
    for (const Ref<Object>& object : objects.Copy())
        if (object) object->SetActive(isActive);
}

void TurnOnOffMultilObject::TurnOnOff() {
    // Hiding comes first, so an object in both lists ends up shown.
    TurnOff();
    TurnOn();
    EventDelegates.Fire();
}

void TurnOnOffMultilObject::TurnOff() {
    SetAllActive(TurnOffList, false);
}

void TurnOnOffMultilObject::TurnOn() {
    SetAllActive(TurnOnList, true);
}

void TurnOnOffMultilObject::Describe(Class<TurnOnOffMultilObject>& c) {
    FIELD(TurnOffList);
    FIELD(TurnOnList);
    FIELD(EventDelegates);
    METHOD(TurnOnOff);
    METHOD(TurnOff);
    METHOD(TurnOn);
}
COMPONENT(TurnOnOffMultilObject);

}  // namespace rovane
