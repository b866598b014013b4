#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Tints the first widget of its object that shows a colour: its Label, else its frame.
class TweenColor final : public Tween {
public:
    Color from;
    Color to;

    /// From the tint it has.
    static Ref<TweenColor> Begin(Ref<Object> object, float duration, Color to);
    void Apply(float share) override;

    static void Describe(Class<TweenColor>& c);
};

}  // namespace rovane
