/*
 * Shows objects either at once or in batches spread over frames. Both ways fetch one entry at a
 * time through GetShown, which hides whether it comes from the list or the children.
 */
#include "battle/scripting/switches/TurnOnOffObject.h"

#include <algorithm>

namespace rovane {

void TurnOnOffObject::TurnOn() {
    if (numObjectTurnOnEachFrame > 0) {
        Run(TurnOnInBatches());
        return;
    }
    // Without a routine, which does nothing on a hidden object: it may stand among those that it shows.
    for (int i = 0; const Ref<Object>* const shown = GetShown(i); ++i)
        if (const Ref<Object> object = *shown) object->SetActive(true);
}

/// None beyond the last one.
const Ref<Object>* TurnOnOffObject::GetShown(int index) const {
    // Checks the size anew at each call, so a list that shrinks between two frames simply ends the
    // loop.
    if (!GetListFromChildren) return index < listObject.Count() ? &listObject[index] : nullptr;
    const std::vector<Ref<Object>>& children = GetObject().Children();
    return index < int(children.size()) ? &children[std::size_t(index)] : nullptr;
}

Routine TurnOnOffObject::TurnOnInBatches() {
    for (int i = 0; const Ref<Object>* const shown = GetShown(i);) {
        if (const Ref<Object> object = *shown) object->SetActive(true);
        ++i;
        // With 3 a frame, it pauses after the third and sixth entries, empty ones included. The
        // lower limit of 1 prevents a division by zero if the field changes meanwhile.
        if (i % std::max(numObjectTurnOnEachFrame, 1) == 0) co_await NextFrame();
    }
}

void TurnOnOffObject::TurnOff() {
    for (const Ref<Object>& object : listObject.Copy())
        if (object) object->SetActive(false);
}

void TurnOnOffObject::Describe(Class<TurnOnOffObject>& c) {
    FIELD(listObject);
    FIELD(GetListFromChildren);
    FIELD(numObjectTurnOnEachFrame);
    METHOD(TurnOn);
    METHOD(TurnOff);
}
COMPONENT(TurnOnOffObject);

}  // namespace rovane
