/*
 * Finds the place of a seat for the current layout, which picks one of three pairs of lists,
 * inside and outside.
 */
#include "battle/vehicles/LayoutVehicleBase.h"

namespace rovane {

// The seat must exist in the list of the current layout; the index is not checked here.
Ref<Object> LayoutVehicleBase::GetSeat(int seat) const {
    switch (layoutMode) {
        case ELayoutVehicle::Both: return ListSlotPos[seat];
        case ELayoutVehicle::Left: return ListSlotLeftPos[seat];
        case ELayoutVehicle::Right:
        case ELayoutVehicle::COUNT: break;
    }
    return ListSlotRightPos[seat];
}

Ref<Object> LayoutVehicleBase::GetSeatAnchor(int seat) const {
    const Places& outside = layoutMode == ELayoutVehicle::Both   ? ListSlotOutSidePos
                            : layoutMode == ELayoutVehicle::Left ? ListSlotOutSideLeftPos
                                                                 : ListSlotOutSideRightPos;
    // The outside list may be shorter or have gaps: with two places in it, seat 3 gets its place
    // inside.
    const bool isGiven = seat >= 0 && seat < outside.Count() && outside[seat];
    return isGiven ? outside[seat] : GetSeat(seat);
}

void LayoutVehicleBase::Describe(Class<LayoutVehicleBase>& c) {
    FIELD(ListSlotPos);
    FIELD(ListSlotOutSidePos);
    FIELD(ListSlotLeftPos);
    FIELD(ListSlotOutSideLeftPos);
    FIELD(ListSlotRightPos);
    FIELD(ListSlotOutSideRightPos);
}
COMPONENT(LayoutVehicleBase);

}  // namespace rovane
