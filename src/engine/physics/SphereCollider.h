/*
 * Holds the centre and radius of a ball-shaped collider. Its setters call Changed after storing a
 * value, and MakeSolid gives the Solid for a scale.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace rovane {

class SphereCollider final : public Collider {
public:
    Vec3 GetCenter() const { return center; }
    float GetRadius() const { return radius; }
    void SetCenter(Vec3 value) { center = value, Changed(); }
    void SetRadius(float value) { radius = value, Changed(); }
    static void Describe(Class<SphereCollider>& c);

protected:
    Solid MakeSolid(Vec3 scale) const override;

private:
    Vec3 center{0};
    float radius = 0.5f;
};

}  // namespace rovane
