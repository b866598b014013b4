#pragma once

#include <span>

#include "engine/physics/LayerMask.h"
#include "engine/scene/Object.h"

namespace rovane {

class BoxCollider;
class Collider;

/// Boxes that stand at an angle: what they meet, and whether two of them do.
namespace BoxOverlapHelper {

/// What a box touches, as much of it as `found` has room for; how many those are.
int OverlapBox(Vec3 centre, Vec3 halfExtents, std::span<Ref<Collider>> found, Quat rotation, LayerMask mask);
/// By the scale of its own object alone.
Vec3 GetHalfExtents(const BoxCollider& box);

struct Axes {
    Vec3 x, y, z;
    Vec3 operator[](int index) const { return index == 0 ? x : index == 1 ? y : z; }
};
Axes RotationToAxes(Quat rotation);
bool IntersectsOrientedBoxes(Vec3 centreA, Vec3 halfExtentsA, Quat rotationA, Vec3 centreB, Vec3 halfExtentsB,
                             Quat rotationB);

}  // namespace BoxOverlapHelper

}  // namespace rovane
