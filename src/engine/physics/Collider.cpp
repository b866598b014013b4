/*
 * Keeps each collider's world solid and bounds, and its entry in the PhysicsWorld, up to date.
 * Changed only marks them as stale and queues the collider; GetSolid does the work when somebody
 * asks, calling the MakeSolid of the box, sphere or capsule and then placing the result in the
 * world.
 */
#include "engine/physics/Collider.h"

#include <algorithm>
#include <cmath>

#include "core/Host.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SphereCollider.h"

namespace rovane {

Collider::Collider() {
    static std::int64_t count = 0;
    serial = ++count;
}

Collider::~Collider() {
    // Still in the search tree, which must not keep a collider that is gone.
    if (leaf) OnDisable();
}

void Collider::OnEnable() {
    Single<PhysicsWorld>().Add(*this);
}

void Collider::OnDisable() {
    Single<PhysicsWorld>().Remove(*this);
}

void Collider::Changed() {
    isStale = true;
    // One that is switched off has no place to renew, and one already queued need not be queued
    // twice.
    if (leaf && !isQueued) Single<PhysicsWorld>().Queue(*this);
}

const Solid& Collider::GetSolid() const {
    if (isStale) {
        const Object& object = GetObject();
        const Quat rotation = object.GetRotation();
        solid = MakeSolid(object.GetScale());
        // The centre comes scaled but in the object's own axes, so it is turned before the
        // position is added.
        solid.centre = object.GetPosition() + rotation * solid.centre;
        for (Vec3& axis : solid.axes) axis = rotation * axis;
        bounds = solid.GetBounds();
        isStale = false;
    }
    return solid;
}

const Bounds& Collider::GetBounds() const {
    // Called for its effect: it renews the bounds together with the solid.
    GetSolid();
    return bounds;
}

std::optional<Hit> Collider::Raycast(Vec3 from, Vec3 direction, float length) const {
    // At length 1, the distance along the ray is also the distance in the world.
    direction = Normalized(direction);
    const std::optional<float> distance = GetSolid().Raycast(from, direction, length);
    if (!distance) return {};
    return Hit{const_cast<Collider*>(this), from + direction * *distance, *distance};
}

void Collider::Describe(Class<Collider>& c) {
    FIELD(isTrigger);
}

Solid BoxCollider::MakeSolid(Vec3 scale) const {
    Solid solid;
    solid.centre = center * scale;
    // A mirrored object has a negative scale: size 2 at scale -3 still gives a half size of 3.
    for (int i = 0; i < 3; ++i) solid.halfSize[i] = std::abs(size[i] * scale[i]) / 2;
    return solid;
}

void BoxCollider::Describe(Class<BoxCollider>& c) {
    c.Base<Collider>();
    FIELD(center);
    FIELD(size);
}
COMPONENT(BoxCollider);

Solid SphereCollider::MakeSolid(Vec3 scale) const {
    Solid solid;
    solid.centre = center * scale;
    // A sphere cannot become an ellipsoid, so the largest scale counts.
    solid.radius = radius * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return solid;
}

void SphereCollider::Describe(Class<SphereCollider>& c) {
    c.Base<Collider>();
    FIELD(center);
    FIELD(radius).Range(0, 1000);
}
COMPONENT(SphereCollider);

Solid CapsuleCollider::MakeSolid(Vec3 scale) const {
    Solid solid;
    solid.centre = center * scale;
    solid.radius = radius * std::max(std::abs(scale.x), std::abs(scale.z));
    // Half the straight part. With height 2, radius 0.5 and scale (3, 1, 1) the radius is 1.5 and
    // 1 - 1.5 is cut to 0: a ball remains, taller than the height.
    solid.halfSize.y = std::max(height * std::abs(scale.y) / 2 - solid.radius, 0.0f);
    return solid;
}

void CapsuleCollider::Describe(Class<CapsuleCollider>& c) {
    c.Base<Collider>();
    FIELD(center);
    FIELD(radius).Range(0, 1000);
    FIELD(height).Range(0, 1000);
}
COMPONENT(CapsuleCollider);

}  // namespace rovane
