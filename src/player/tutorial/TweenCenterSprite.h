#pragma once

#include "core/geometry/BezierCurve.h"
#include "engine/tweens/Tween.h"

namespace rovane {

class HoleMask;

/// Moves the hole of its object's mask along a curve.
class TweenCenterSprite final : public Tween {
public:
    BezierCurve curve;
    Ref<HoleMask> mSprite;

    static Ref<TweenCenterSprite> Begin(Ref<Object> object, float duration, const BezierCurve& curve);
    void Apply(float share) override;

    void OnCreate() override;
    static void Describe(Class<TweenCenterSprite>& c) { c.Base<Tween>(); }
};

}  // namespace rovane
