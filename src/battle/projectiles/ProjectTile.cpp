/*
 * Flies a projectile along an arc, and works out how to aim one. Launch sets the state and starts
 * FlyRoutine, which each frame moves the object, looks for a hit along the stretch just flown and
 * calls OnImpact at the first one. After that the lifetime runs out and the object goes back to
 * the pool. The source has to be set before Launch, which takes the team from it.
 */
#include "battle/projectiles/ProjectTile.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/pools/ObjectPoolManager.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/physics/Physics.h"

namespace rovane {

constexpr float Degrees = 180 / std::numbers::pi_v<float>;

void ProjectTile::OnEnable() {
    hasHit = false;
}

void ProjectTile::Launch(Vec3 start, Vec3 direction, float speed, float time, float timeFactor) {
    GetObject().SetPosition(start);
    team = source ? source->TeamID : -1;
    lastPosition = start;
    flyDirection = Normalized(direction);
    flySpeed = speed;
    velocity = flyDirection * speed;
    lifetime = time;
    Run(FlyRoutine(timeFactor));
}

Routine ProjectTile::FlyRoutine(float timeFactor) {
    hasHit = false;
    while (!hasHit) {
        co_await NextFrame();
        const float seconds = Time::Delta() * timeFactor;
        // The ray keeps the velocity of this step, since the pull changes velocity before the cast
        // and it would no longer point from lastPosition to next.
        const Vec3 next = lastPosition + velocity * seconds, ray = velocity;
        GetObject().SetPosition(next);
        velocity += GetPull() * seconds;
        const auto hit = Physics::Raycast(lastPosition, ray, Distance(lastPosition, next), TargetMask);
        lastPosition = next;
        if (UpdateRotation) GetObject().LookAlong(velocity);
        if (hit) {
            hasHit = true;
            struck = hit->collider;
            OnImpact(hit->point);
        } else if (IsLost()) {
            co_return ReturnToPool();
        }
    }
    // The lifetime counts only from the hit; in flight, IsLost is what ends a miss.
    for (; lifetime > 0; lifetime -= Time::Delta() * timeFactor) co_await NextFrame();
    ReturnToPool();
}

/// The ground is at 0 and no battlefield is wider: nothing more is to come.
bool ProjectTile::IsLost() const {
    constexpr float deep = -20, far = 500;
    return lastPosition.y < deep || std::abs(lastPosition.x) > far || std::abs(lastPosition.z) > far ||
           lastPosition.y > far;
}

void ProjectTile::ReturnToPool() {
    ObjectPoolManager::Despawn(&GetObject());
}

// --- How to aim

float ProjectTile::GetSpeedForRange(float range) {
    // At 45 degrees over level ground the range is speed squared over Gravity, so this is the
    // least speed that gets there.
    return std::sqrt(range * Gravity);
}

float ProjectTile::GetLaunchAngle(float speed, float range) {
    // Gives the flatter of the two angles: if speed squared is twice range * Gravity, asin(0.5) /
    // 2 is 15 degrees. A range out of reach is clamped and gives 45.
    return std::asin(std::clamp(range * Gravity / (speed * speed), 0.0f, 1.0f)) / 2 * Degrees;
}

ProjectTile::Angles ProjectTile::GetLaunchAngles(float speed, float distance, float height) {
    const float square = speed * speed;
    const float reach = square * square - Gravity * (Gravity * distance * distance + 2 * height * square);
    // The target is too far or too high for this speed, so the angles stay at their defaults.
    if (reach <= 0) return {};
    const float root = std::sqrt(reach), down = Gravity * distance;
    // The steep angle comes first, the flat one second. With height 0 and speed squared twice
    // Gravity * distance, they are 75 and 15 degrees. The distance is a divisor and has to be
    // above 0.
    return {std::atan((square + root) / down) * Degrees, std::atan((square - root) / down) * Degrees};
}

void ProjectTile::Describe(Class<ProjectTile>& c) {
    FIELD(TargetMask).Needed();
    FIELD(UpdateRotation);
}
COMPONENT(ProjectTile);

}  // namespace rovane
