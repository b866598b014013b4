#pragma once

#include "battle/projectiles/ProjectTile.h"

namespace rovane {

/// The stone of a heavy zombie: flies straight, hurts whoever stands near, and holds vehicles up.
class StunThrowProjectTile final : public ProjectTile {
public:
    void OnStart() override;
    static void Describe(Class<StunThrowProjectTile>& c);

protected:
    void OnImpact(Vec3 point) override;
    Vec3 GetPull() const override { return Vec3(0); }

private:
    float stunTime = 0;
    float throwDamage = 0;
    float throwRadius = 0;
};

}  // namespace rovane
