#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Moves its object, in its parent's space.
class TweenPosition final : public Tween {
public:
    Vec3 from{0, 0, 0};
    Vec3 to{0, 0, 0};

    /// From where it is.
    static Ref<TweenPosition> Begin(Ref<Object> object, float duration, Vec3 to);
    void Apply(float share) override;

    static void Describe(Class<TweenPosition>& c);
};

}  // namespace rovane
