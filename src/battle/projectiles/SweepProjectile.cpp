/*
 * Replaces the flight of ProjectTile with a straight one that tests the whole stretch covered in a
 * frame, so that a fast shot passes nobody between two places. It needs lastPosition, velocity and
 * lifetime set before it runs, and goes back to the pool after a hit or when lifetime is used up.
 */
#include "battle/projectiles/SweepProjectile.h"

#include <array>

#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/WeaponInfo.h"
#include "core/Time.h"
#include "engine/physics/Physics.h"

namespace rovane {

Routine SweepProjectile::FlyRoutine(float timeFactor) {
    constexpr float Width = 1;
    constexpr int MostHits = 20;
    while (lifetime > 0 && !hasHit) {
        // Unlike in the base, this runs during the flight: a lifetime of 3 at a timeFactor of 2
        // lasts 1.5 seconds.
        lifetime -= Time::Delta() * timeFactor;
        co_await NextFrame();
        const Vec3 next = lastPosition + velocity * (Time::Delta() * timeFactor);
        GetObject().SetPosition(next);
        std::array<Ref<Collider>, MostHits> met;
        const int count = Physics::OverlapCapsule(lastPosition, next, Width, TargetMask, met);
        for (int i = 0; i < count; ++i) {
            const Ref<UnitBase> unit =
                met[std::size_t(i)] ? met[std::size_t(i)]->GetObject().Get<UnitBase>() : nullptr;
            if (!unit || unit->IsDead() || !unit->unitHealth || !wInfo) continue;
            unit->unitHealth->TakeWeaponHit(*wInfo, 0, nullptr);
            // The loop goes on, so others met in the same frame are struck too.
            hasHit = true;
        }
        lastPosition = next;
        if (UpdateRotation) GetObject().LookAlong(velocity);
    }
    ReturnToPool();
}

void SweepProjectile::Describe(Class<SweepProjectile>& c) {
    c.Base<ProjectTile>();
}
COMPONENT(SweepProjectile);

}  // namespace rovane
