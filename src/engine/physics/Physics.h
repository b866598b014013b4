#pragma once

#include <span>

#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"

/// Questions about the colliders that are switched on, triggers included, as they stand right now.
/// Answers come in the order in which the colliders were created. Directions need no length of 1.
namespace rovane::Physics {

inline constexpr float Far = 100'000;  // a ray of this length passes all that there is

std::optional<Hit> Raycast(Vec3 from, Vec3 direction, float length, LayerMask mask);  // the nearest
int RaycastAll(Vec3 from, Vec3 direction, float length, LayerMask mask, std::span<Hit> out);
bool IsBlocked(Vec3 from, Vec3 to, LayerMask mask);

int OverlapSphere(Vec3 centre, float radius, LayerMask mask, std::span<Ref<Collider>> out);
int OverlapBox(Vec3 centre, Vec3 halfSize, Quat rotation, LayerMask mask, std::span<Ref<Collider>> out);
int OverlapCapsule(Vec3 a, Vec3 b, float radius, LayerMask mask, std::span<Ref<Collider>> out);

/// In the plane of the widgets, against their hit areas, drawn or not. The hit names no collider.
std::optional<Hit> RaycastWidgets(Vec2 from, Vec2 direction, float length, LayerMask mask);

}  // namespace rovane::Physics
