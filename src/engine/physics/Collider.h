#pragma once

#include <optional>

#include "engine/physics/Solid.h"
#include "engine/scene/Object.h"

namespace rovane {

class Collider;

/// What a ray met.
struct Hit {
    Ref<Collider> collider;
    Vec3 point{0};
    float distance = 0;
};

/// A volume that queries, triggers and touches find. It pushes nothing and nothing falls.
class Collider : public Component {
public:
    bool isTrigger = false;

    const Bounds& GetBounds() const;  // in world axes, also while disabled
    const Solid& GetSolid() const;    // as it stands in the world
    /// Against this one alone, whatever its layer and also while disabled.
    std::optional<Hit> Raycast(Vec3 from, Vec3 direction, float length) const;

    Collider();
    ~Collider() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnMoved() override { Changed(); }
    static void Describe(Class<Collider>& c);

protected:
    /// Its shape around the object's own axes, already scaled.
    virtual Solid MakeSolid(Vec3 scale) const = 0;
    void Changed();

private:
    friend class PhysicsWorld;

    mutable Solid solid;
    mutable Bounds bounds;
    mutable bool isStale = true;  // the two above are
    bool isQueued = false;        // for its new place in the search tree
    bool isOfCrowd = false;       // which of the two trees that is
    void* leaf = nullptr;         // its place there, while it is switched on
    std::int64_t serial;          // in the order of creation
    std::int64_t life = 0;        // another one each time it is switched on; 0 while it is off
};

}  // namespace rovane
