#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Zooms the Camera of its object.
class TweenOrthographicSize final : public Tween {
public:
    float from = 1;
    float to = 1;

    /// From the size it has.
    static Ref<TweenOrthographicSize> Begin(Ref<Object> object, float duration, float to);
    void Apply(float share) override;

    static void Describe(Class<TweenOrthographicSize>& c);
};

}  // namespace rovane
