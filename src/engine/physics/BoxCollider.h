/*
 * A box-shaped collider whose setters report through Changed, so that the solid kept for the world
 * is made anew when next asked for.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace rovane {

class BoxCollider final : public Collider {
public:
    Vec3 GetCenter() const { return center; }
    Vec3 GetSize() const { return size; }
    void SetCenter(Vec3 value) { center = value, Changed(); }
    void SetSize(Vec3 value) { size = value, Changed(); }
    static void Describe(Class<BoxCollider>& c);

protected:
    Solid MakeSolid(Vec3 scale) const override;

private:
    Vec3 center{0}, size{1};
};

}  // namespace rovane
