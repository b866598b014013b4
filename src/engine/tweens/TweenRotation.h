#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Turns its object, in its parent's space; Euler angles.
class TweenRotation final : public Tween {
public:
    Vec3 from{0, 0, 0};
    Vec3 to{0, 0, 0};

    /// From how it stands, the short way round. For a full turn set `from` afterwards.
    static Ref<TweenRotation> Begin(Ref<Object> object, float duration, Vec3 to);
    void Apply(float share) override;

    static void Describe(Class<TweenRotation>& c);
};

}  // namespace rovane
