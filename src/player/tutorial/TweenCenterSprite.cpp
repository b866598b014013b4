/*
 * Slides the hole of a mask along a curve: each share of the tween is turned into a point, whose x
 * and y become the hole's centre.
 */
#include "player/tutorial/TweenCenterSprite.h"

#include "engine/widgets/HoleMask.h"

namespace rovane {

Ref<TweenCenterSprite> TweenCenterSprite::Begin(Ref<Object> object, float duration,
                                                const BezierCurve& curve) {
    const Ref<TweenCenterSprite> tween = Renew<TweenCenterSprite>(object, duration);
    // Has to be set before the launch, as Apply reads it.
    tween->curve = curve;
    tween->Launch();
    return tween;
}

void TweenCenterSprite::OnCreate() {
    mSprite = GetObject().Get<HoleMask>();
}

void TweenCenterSprite::Apply(float share) {
    const Vec3 point = curve.GetPoint(share);
    // Without a mask on the object nothing moves.
    if (mSprite) mSprite->SetCentre({point.x, point.y});
}

COMPONENT(TweenCenterSprite);

}  // namespace rovane
