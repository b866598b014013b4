/*
 * Once a second, while its zombie lives, this looks for the nearest vehicle within throwRange and
 * tries to hurl a stone at it. OnFrame keeps the clock and Throw decides and launches; only a
 * stone that has really been launched sets hasThrown, which ends the search for good.
 */
#include "battle/zombies/StoneThrower.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/projectiles/ProjectTile.h"
#include "battle/zombies/GeneralAI.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Maths.h"
#include "core/Time.h"

namespace rovane {

static constexpr UnitKinds StoneTargets{UnitType::VEHICLE};

void StoneThrower::OnStart() {
    const OtherConfig::GeneralAICfg& config = *GetGeneralAI();
    throwRange = config.ZombieTankThrowRange;
    throwSpeed = config.ZombieTankThrowSpeed;
    ownerZombie = GetObject().Get<ZombieBase>();
}

void StoneThrower::OnFrame() {
    constexpr float CheckInterval = 1;
    if (hasThrown || !ownerZombie || !ownerZombie->IsAlive()) return;
    checkTimer += Time::Delta();
    if (checkTimer < CheckInterval) return;
    checkTimer = 0;
    if (const Ref<UnitBase> vehicle = ownerZombie->FindNearestUnit(throwRange, StoneTargets))
        hasThrown = Throw(vehicle);
}

bool StoneThrower::Throw(const Ref<UnitBase>& vehicle) {
    constexpr float TooNear = 5, Aside = 30, HandHeight = 2.5f;
    const auto onGround = [](Vec3 point) { return Vec3(point.x, 0, point.z); };
    const Object& thrower = GetObject();
    const Vec3 target = onGround(vehicle->GetObject().GetPosition()),
               way = target - onGround(thrower.GetPosition());
    // Both points lie at height 0, so slopes count for nothing. A vehicle 4 away, or 30 or more
    // aside, gives false, and OnFrame tries again a second later.
    if (Length(way) < TooNear || Angle(way, thrower.GetForward()) >= Aside) return false;

    const Ref<Object> object = ObjectPoolManager::Spawn("Prefabs/ProjectTile/Stone"_template);
    const Ref<ProjectTile> stone = object ? object->Get<ProjectTile>() : nullptr;
    if (!stone) return false;
    const Vec3 start = thrower.GetPosition() + thrower.GetUp() * HandHeight;
    // The configured speed is capped by what GetSpeedForRange gives for the range; repeating this
    // changes nothing further.
    throwSpeed = std::min(throwSpeed, ProjectTile::GetSpeedForRange(throwRange));
    stone->source = ownerZombie;
    stone->Launch(start, target - start, throwSpeed, 1, 1);
    return true;
}

void StoneThrower::Describe(Class<StoneThrower>&) {}
COMPONENT(StoneThrower);

}  // namespace rovane
