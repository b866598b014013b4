#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Fades its object's frame, and with it all below.
class TweenAlpha final : public Tween {
public:
    float from = 1;
    float to = 1;

    /// From the alpha it has.
    static Ref<TweenAlpha> Begin(Ref<Object> object, float duration, float to);
    void Apply(float share) override;

    static void Describe(Class<TweenAlpha>& c);
};

}  // namespace rovane
