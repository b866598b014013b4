#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Calls what a scene wants at every report of a lost vehicle; mostly there are two, its crew's and its own.
class LostVehicleTrigger final : public Component {
public:
    EventList OnLostVehicle;

    void OnStart() override;
    static void Describe(Class<LostVehicleTrigger>& c);
};

}  // namespace rovane
