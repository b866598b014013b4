#pragma once

#include <string>

#include "core/Maths.h"

namespace rovane {

/// A vehicle's place in a column: seen from the column's anchor, with the column looking along +z.
struct FormationSlot {
    std::string VehicleKey = {};  // its `ID`
    Vec3 Position{0};             // in cells; y in metres
    Vec3 Direction{0, 0, 1};
    Vec3 Offset{0};       // in metres, from the middle of all vehicles
    float Spacing = 0;    // metres that it reaches back; 0 within one cell
    int AgentTypeId = 0;  // how it moves on the navigation mesh

    /// The cells from its front to its end, on the ground, each a little smaller than it is.
    Rect GetFootprint() const;
    bool Overlaps(const FormationSlot& other) const;
    /// The slot of the same vehicle.
    bool operator==(const FormationSlot& other) const { return VehicleKey == other.VehicleKey; }
};

}  // namespace rovane
