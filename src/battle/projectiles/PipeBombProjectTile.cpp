/*
 * Keeps explosive, lure and noise switched off in flight and turns them on where the projectile
 * lands. Launch resets them, OnImpact starts them along with the fuse, and ExplodeAfter sets off
 * the explosion and gives the object back to the pool. Each of the three parts is optional and
 * tested before use.
 */
#include "battle/projectiles/PipeBombProjectTile.h"

#include "battle/projectiles/SelfExplosion.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/UnitTarget.h"
#include "battle/units/weapons/WeaponInfo.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"

namespace rovane {

void PipeBombProjectTile::OnCreate() {
    selfExplosion = GetObject().Get<SelfExplosion>();
    unitTarget = GetObject().Get<UnitTarget>();
    unitNoise = GetObject().Get<UnitNoise>();
}

void PipeBombProjectTile::Launch(Vec3 start, Vec3 direction, float speed, float, float timeFactor) {
    // The object is used again and again, and OnImpact left these on the last time.
    if (selfExplosion) selfExplosion->SetEnabled(false);
    if (unitTarget) unitTarget->SetEnabled(false);
    if (unitNoise) unitNoise->SetOn(false);
    // Once the projectile has hit, the base class returns it when its lifetime runs out. The
    // caller's lifetime is ignored for this long one, so that ExplodeAfter decides the end.
    constexpr float untilItExplodes = 10'000;
    // This works out team, so it has to come before the lines that pass it on.
    ProjectTile::Launch(start, direction, speed, untilItExplodes, timeFactor);
    // In the arena an opponent's lure is for the zombies of his lane, and must not blow up his own people.
    if (selfExplosion) selfExplosion->SetTeam(team);
    if (unitTarget) unitTarget->TeamID = team;
}

void PipeBombProjectTile::OnImpact(Vec3 point) {
    GetObject().SetPosition(point);
    if (selfExplosion) selfExplosion->SetEnabled(true);
    if (unitTarget) {
        unitTarget->Activate();
        unitTarget->SetEnabled(true);
    }
    if (unitNoise) {
        unitNoise->Range = wInfo ? wInfo->NoiseRange : 0;
        unitNoise->SetOn(true);
    }
    Run(ExplodeAfter(Single<GameConfig>().OtherCfg->PipeBombCfg.ExplosionDelay));
}

Routine PipeBombProjectTile::ExplodeAfter(float seconds) {
    co_await Seconds(seconds);
    if (selfExplosion) selfExplosion->Explode();
    ReturnToPool();
}

void PipeBombProjectTile::Describe(Class<PipeBombProjectTile>& c) {
    c.Base<ProjectTile>();
}
COMPONENT(PipeBombProjectTile);

}  // namespace rovane
