#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Swaps one set of objects for another.
class TurnOnOffMultilObject final : public Component {
public:
    List<Ref<Object>> TurnOffList = List<Ref<Object>>::Empty();
    List<Ref<Object>> TurnOnList = List<Ref<Object>>::Empty();
    EventList EventDelegates;  // after both

    void TurnOnOff();
    void TurnOff();
    void TurnOn();

    static void Describe(Class<TurnOnOffMultilObject>& c);
};

}  // namespace rovane
