#pragma once

#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Where a vehicle's crew sits, and where each stands beside the parked vehicle.
class LayoutVehicleBase final : public Component {
public:
    using Places = List<Ref<Object>>;
    Places ListSlotPos = Places::Empty(), ListSlotOutSidePos = Places::Empty();  // on both sides
    Places ListSlotLeftPos = Places::Empty(), ListSlotOutSideLeftPos = Places::Empty();
    Places ListSlotRightPos = Places::Empty(), ListSlotOutSideRightPos = Places::Empty();

    Ref<Object> GetSeat(int seat) const;
    Ref<Object> GetSeatAnchor(int seat) const;  // its place outside; the seat itself when it has none
    ELayoutVehicle GetLayout() const { return layoutMode; }
    void SetLayout(ELayoutVehicle layout) { layoutMode = layout; }

    static void Describe(Class<LayoutVehicleBase>& c);

private:
    ELayoutVehicle layoutMode = ELayoutVehicle::Both;
};

}  // namespace rovane
