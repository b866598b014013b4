#pragma once

#include "battle/projectiles/ProjectTile.h"

namespace rovane {

class SelfExplosion;
class UnitNoise;
class UnitTarget;

/// Lies where it falls, rings to draw zombies, and blows up.
class PipeBombProjectTile final : public ProjectTile {
public:
    void Launch(Vec3 start, Vec3 direction, float speed, float lifetime, float timeFactor) override;
    void OnCreate() override;
    static void Describe(Class<PipeBombProjectTile>& c);

protected:
    void OnImpact(Vec3 point) override;

private:
    Routine ExplodeAfter(float seconds);

    Ref<SelfExplosion> selfExplosion;
    Ref<UnitTarget> unitTarget;
    Ref<UnitNoise> unitNoise;
};

}  // namespace rovane
