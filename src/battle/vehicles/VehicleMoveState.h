#pragma once

#include "core/Enum.h"

namespace rovane {

/// What a vehicle's movement is about.
ENUM(VehicleMoveState,
     STOP,                         // parked, or settling on its cell
     FORWARD,                      // driving
     WAIT_SOLIDERS,                // has an order, and waits until all are aboard
     WAIT_SOLIDERS_SWITCH_LAYOUT,  // waits likewise, to let them out at other seats
     REPAIR,                       // held: repairing, locked by the mission, or dead
     PVP_HOLDING)                  // never leaves its place by an order

}  // namespace rovane
