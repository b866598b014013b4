/*
 * An upright capsule whose setters mark the kept solid as stale through Changed.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace rovane {

/// Stands upright in its object.
class CapsuleCollider final : public Collider {
public:
    Vec3 GetCenter() const { return center; }
    float GetRadius() const { return radius; }
    float GetHeight() const { return height; }  // with both caps
    void SetCenter(Vec3 value) { center = value, Changed(); }
    void SetRadius(float value) { radius = value, Changed(); }
    static void Describe(Class<CapsuleCollider>& c);

protected:
    Solid MakeSolid(Vec3 scale) const override;

private:
    Vec3 center{0};
    // The height includes the caps: at scale 1 these defaults leave a straight part 2 - 2 * 0.5 =
    // 1 long.
    float radius = 0.5f, height = 2;
};

}  // namespace rovane
