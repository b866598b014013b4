#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Counts what other triggers tell it, and calls what a scene wants once it was enough.
class CountEventTrigger final : public Component {
public:
    int NumberOfEvent = 1;
    bool TriggerOnce = true;  // or at every later one, too
    EventList Events;

    void IncreaseEvent();

    void OnStart() override;
    static void Describe(Class<CountEventTrigger>& c);

private:
    int eventCount = 0;
    bool hasFired = false;
};

}  // namespace rovane
