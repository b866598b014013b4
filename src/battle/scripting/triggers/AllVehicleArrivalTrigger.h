#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class VehicleUnit;

/// Calls what a scene wants once every vehicle that the player can send has been in its area. The loss of the
/// last one that was missing counts, too.
class AllVehicleArrivalTrigger final : public Component {
public:
    bool ShowVisualHightLight = false;
    EventList OnAllVehicleArrival;

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnTriggerEnter(Collider& other) override;
    static void Describe(Class<AllVehicleArrivalTrigger>& c);

private:
    void CheckAllArrived();

    List<Ref<VehicleUnit>> arrivedVehicles = List<Ref<VehicleUnit>>::Empty();
    Ref<Object> highlightObject;
};

}  // namespace rovane
