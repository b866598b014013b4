#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Turns its object; Euler angles, so a full turn is possible.
class TweenRotation final : public Tween {
public:
    Vec3 from{0, 0, 0};
    Vec3 to{0, 0, 0};

    /// From how it stands, in angles from 0 to 360.
    static Ref<TweenRotation> Begin(Ref<Object> object, float duration, Vec3 to);
    void Apply(float share) override;

    static void Describe(Class<TweenRotation>& c);
};

}  // namespace rovane
