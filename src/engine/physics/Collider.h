#pragma once

#include <optional>

#include "engine/scene/Object.h"

namespace rovane {

class Collider;
struct Bounds;
struct ColliderState;

/// What a ray met.
struct Hit {
    Ref<Collider> collider;
    Vec3 point{};
    float distance = 0;
};

/// A volume that queries, triggers and touches find. It pushes nothing and nothing falls.
class Collider : public Component {
public:
    bool isTrigger = false;

    Bounds GetBounds() const;  // in world axes, also while disabled
    /// Against this one alone, whatever its layer and also while disabled.
    std::optional<Hit> Raycast(Vec3 from, Vec3 direction, float length) const;

    Collider();
    ~Collider() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Collider>& c);

protected:
    friend struct ColliderState;
    /// An oriented box with rounded edges: every kind of collider is one of these.
    struct Form {
        Vec3 centre{}, halfSize{};
        float radius = 0;
    };
    virtual Form GetForm() const = 0;  // in the object's own space, before its scale
    void FormChanged();

private:
    ColliderState* state;
};

}  // namespace rovane
