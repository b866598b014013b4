#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Scales its object.
class TweenScale final : public Tween {
public:
    Vec3 from{1, 1, 1};
    Vec3 to{1, 1, 1};

    /// From the scale it has.
    static Ref<TweenScale> Begin(Ref<Object> object, float duration, Vec3 to);
    /// It jumps at the eye, so much larger for a moment: it has just got better.
    static void Jump(Ref<Object> object, float size);
    void Apply(float share) override;

    static void Describe(Class<TweenScale>& c);
};

}  // namespace rovane
