#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Widens its object's frame.
class TweenWidth final : public Tween {
public:
    float from = 0;
    float to = 0;

    /// From the width it has.
    static Ref<TweenWidth> Begin(Ref<Object> object, float duration, float to);
    void Apply(float share) override;

    static void Describe(Class<TweenWidth>& c);
};

}  // namespace rovane
