#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Calls one of several things, by chance.
class RandomEventTrigger final : public Component {
public:
    EventList eventsList;

    void TriggerRandomEvent();

    static void Describe(Class<RandomEventTrigger>& c);
};

}  // namespace rovane
