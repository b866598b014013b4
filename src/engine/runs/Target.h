#pragma once

#include <optional>
#include <string>

#include "core/Vec.h"

namespace rovane {

/// What a script points at: an object, or a place beside it, so that the script holds on every screen.
/// "PickUp_B1:0,12" lies 12 m ahead of the pickup, "weapons:0,-200" 200 canvas units below the middle of the
/// list. "ground" is the middle of the world, "screen" that of the picture: from there every screen reaches
/// 960 units to the sides and 540 up and down. What lies above such a place is tapped in its stead.
struct Target {
    std::string name;
    Vec2 way{0, 0};  // to the right, and ahead or up
    bool isBeside = false;

    static Target Read(const std::string& text);
    /// The point on the screen, or none. `obstacle`: why no finger can reach it now, or "".
    std::optional<Vec2> Find(std::string& obstacle) const;
    bool IsGround() const { return name == "ground"; }  // never rests below a battle's camera
};

}  // namespace rovane
