#pragma once

#include "battle/projectiles/ProjectTile.h"

namespace rovane {

/// Flies straight on, as wide as a man, and strikes whom it meets first.
class SweepProjectile final : public ProjectTile {
public:
    static void Describe(Class<SweepProjectile>& c);

protected:
    Routine FlyRoutine(float timeFactor) override;
};

}  // namespace rovane
