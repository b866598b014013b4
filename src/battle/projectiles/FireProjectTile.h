#pragma once

#include "battle/projectiles/ProjectTile.h"

namespace rovane {

/// Bursts into flames where it comes down, over all who stand near.
class FireProjectTile final : public ProjectTile {
public:
    static void Describe(Class<FireProjectTile>& c);

protected:
    void OnImpact(Vec3 point) override;
};

}  // namespace rovane
