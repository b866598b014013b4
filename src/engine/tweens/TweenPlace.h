#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Moves and turns its object in the world.
class TweenPlace final : public Tween {
public:
    Vec3 from{0, 0, 0};
    Vec3 to{0, 0, 0};
    Quat fromRotation;
    Quat toRotation;

    /// From where it stands.
    static Ref<TweenPlace> Begin(Ref<Object> object, float duration, Vec3 position, Quat rotation);
    void Apply(float share) override;

    static void Describe(Class<TweenPlace>& c);
};

}  // namespace rovane
