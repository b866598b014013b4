// The tweens that differ only in what they read and write.
#include <cstdlib>

#include "core/Format.h"
#include "core/Maths.h"
#include "core/Numbers.h"
#include "engine/render/Camera.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenColor.h"
#include "engine/tweens/TweenNumber.h"
#include "engine/tweens/TweenOrthographicSize.h"
#include "engine/tweens/TweenPlace.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/tweens/TweenRotation.h"
#include "engine/tweens/TweenScale.h"
#include "engine/tweens/TweenWidth.h"
#include "engine/widgets/Label.h"

namespace rovane {

/// Passes both ends, as easing wants.
template <class T>
static T Between(const T& from, const T& to, float share) {
    // From 10 to 20 with a share of 1.1 gives 21.
    return from + (to - from) * share;
}

// Fits tweens whose own fields are just `from` and `to`; those with more write their `Describe`
// out.
#define DESCRIBE_TWEEN(T)           \
    void T::Describe(Class<T>& c) { \
        c.Base<Tween>();            \
        FIELD(from);                \
        FIELD(to);                  \
    }                               \
    COMPONENT(T)

// --- place

Ref<TweenPosition> TweenPosition::Begin(Ref<Object> object, float duration, Vec3 to) {
    // The pattern of every `Begin` here: `Renew` resets the tween and switches it off, the present
    // value becomes `from`, and `Launch` comes last, because with a duration of 0 it applies `to`
    // at once. Begun in mid-run, a tween goes on from what is shown. Other settings, such as
    // `ease`, are made on the returned tween, as `Renew` would wipe earlier ones.
    const Ref<TweenPosition> tween = Renew<TweenPosition>(object, duration);
    tween->from = object->GetLocalPosition();
    tween->to = to;
    tween->Launch();
    return tween;
}
void TweenPosition::Apply(float share) {
    GetObject().SetLocalPosition(Between(from, to, share));
}
DESCRIBE_TWEEN(TweenPosition);

Ref<TweenScale> TweenScale::Begin(Ref<Object> object, float duration, Vec3 to) {
    const Ref<TweenScale> tween = Renew<TweenScale>(object, duration);
    tween->from = object->GetLocalScale();
    tween->to = to;
    tween->Launch();
    return tween;
}
void TweenScale::Jump(Ref<Object> object, float size) {
    constexpr float Duration = 0.4f;
    // Set first, because `Begin` takes its `from` from the object.
    object->SetLocalScale(Vec3(size));
    const Ref<TweenScale> tween = Begin(object, Duration, Vec3(1));
    // With a size of 1.5 the scale falls to about 0.96 at half time, then settles at 1.
    tween->ease = Ease::OutBack;
    // Runs on even while the game's time is slowed or stopped.
    tween->ignoresTimeScale = true;
}

void TweenScale::Apply(float share) {
    GetObject().SetLocalScale(Between(from, to, share));
}
DESCRIBE_TWEEN(TweenScale);

Ref<TweenRotation> TweenRotation::Begin(Ref<Object> object, float duration, Vec3 to) {
    const Ref<TweenRotation> tween = Renew<TweenRotation>(object, duration);
    Vec3 from = Angles(object->GetLocalRotation());
    // Shifts each axis by whole turns until it is within 180 degrees of its target: from 350 to 10
    // becomes from -10 to 10, a turn of 20 and not of 340. `to` stays as given.
    for (int i = 0; i < 3; ++i) {
        while (from[i] - to[i] > 180) from[i] -= 360;
        while (to[i] - from[i] > 180) from[i] += 360;
    }
    tween->from = from;
    tween->to = to;
    tween->Launch();
    return tween;
}
// Blends the angles, not the rotations, so 0 to 360 is a full turn although both ends look alike.
void TweenRotation::Apply(float share) {
    GetObject().SetLocalRotation(Euler(Between(from, to, share)));
}
DESCRIBE_TWEEN(TweenRotation);

Ref<TweenPlace> TweenPlace::Begin(Ref<Object> object, float duration, Vec3 position, Quat rotation) {
    const Ref<TweenPlace> tween = Renew<TweenPlace>(object, duration);
    // World values, unlike those of `TweenPosition`: `Apply` sets them anew each frame, whatever
    // the parent does meanwhile.
    tween->from = object->GetPosition();
    tween->fromRotation = object->GetRotation();
    tween->to = position;
    tween->toRotation = rotation;
    tween->Launch();
    return tween;
}
void TweenPlace::Apply(float share) {
    GetObject().SetPosition(Between(from, to, share));
    // Quaternions carry no count of turns, so a full turn needs `TweenRotation`.
    GetObject().SetRotation(Slerp(fromRotation, toRotation, share));
}
void TweenPlace::Describe(Class<TweenPlace>& c) {
    c.Base<Tween>();
    FIELD(from);
    FIELD(to);
    FIELD(fromRotation);
    FIELD(toRotation);
}
COMPONENT(TweenPlace);

// --- widgets

Ref<TweenAlpha> TweenAlpha::Begin(Ref<Object> object, float duration, float to) {
    const Ref<TweenAlpha> tween = Renew<TweenAlpha>(object, duration);
    const Ref<Widget> frame = Widget::FrameOf(*object);
    // Without a frame the tween still runs its time, and `Apply` skips the write.
    tween->from = frame ? frame->alpha : 1;
    tween->to = to;
    tween->Launch();
    return tween;
}
// Looks the frame up each time, so it holds no reference to a widget that may go. The clamp is for
// `OutBack`, which would take a fade from 0 to 1 up to 1.1.
void TweenAlpha::Apply(float share) {
    if (const Ref<Widget> frame = Widget::FrameOf(GetObject()))
        frame->alpha = Clamp01(Between(from, to, share));
}
DESCRIBE_TWEEN(TweenAlpha);

// Shared by `Begin` and `Apply`, so that the colour is read from the same widget that is tinted.
// Null if there is neither.
static Ref<Widget> Coloured(const Object& object) {
    if (const Ref<Label> label = object.Get<Label>()) return label;
    return Widget::FrameOf(object);
}
Ref<TweenColor> TweenColor::Begin(Ref<Object> object, float duration, Color to) {
    const Ref<TweenColor> tween = Renew<TweenColor>(object, duration);
    const Ref<Widget> widget = Coloured(*object);
    tween->from = widget ? widget->color : Color();
    tween->to = to;
    tween->Launch();
    return tween;
}
void TweenColor::Apply(float share) {
    if (const Ref<Widget> widget = Coloured(GetObject())) widget->color = Lerp(from, to, share);
}
DESCRIBE_TWEEN(TweenColor);

Ref<TweenWidth> TweenWidth::Begin(Ref<Object> object, float duration, float to) {
    const Ref<TweenWidth> tween = Renew<TweenWidth>(object, duration);
    const Ref<Widget> frame = Widget::FrameOf(*object);
    tween->from = frame ? frame->GetSize().x : 0;
    tween->to = to;
    tween->Launch();
    return tween;
}
// Kept from going below 0: shrinking from 100 to 0 with `OutBack` would pass through -10.
void TweenWidth::Apply(float share) {
    if (const Ref<Widget> frame = Widget::FrameOf(GetObject()))
        frame->width = std::max(0.0f, Between(from, to, share));
}
DESCRIBE_TWEEN(TweenWidth);

Ref<TweenNumber> TweenNumber::Begin(Ref<Object> object, float duration, std::int64_t to) {
    const Ref<Label> label = object->Get<Label>();
    // `atoll` stops at the first character that is no digit: "12 / 30" starts at 12, "Score" at 0.
    return Begin(object, duration, label ? std::atoll(label->text.c_str()) : 0, to);
}
Ref<TweenNumber> TweenNumber::Begin(Ref<Object> object, float duration, std::int64_t from, std::int64_t to) {
    const Ref<TweenNumber> tween = Renew<TweenNumber>(object, duration);
    tween->from = from;
    tween->to = to;
    // `BeginAnew` does not know this field, so a reused tween would keep its last format. A caller
    // sets its own after `Begin`; with a duration of 0 the text has been written by then.
    tween->format = "{0}";
    tween->Launch();
    return tween;
}
void TweenNumber::Apply(float share) {
    const Ref<Label> label = GetObject().Get<Label>();
    // Calculated in double, as a float holds whole numbers exactly only up to about 16 million.
    // The fraction is cut off: from 0 to 10, a share of 0.59 shows 5.
    if (label) label->text = Format(format, TruncateToLong(from + (double(to) - from) * double(share)));
}
void TweenNumber::Describe(Class<TweenNumber>& c) {
    c.Base<Tween>();
    FIELD(from);
    FIELD(to);
    FIELD(format);
}
COMPONENT(TweenNumber);

// --- cameras

Ref<TweenOrthographicSize> TweenOrthographicSize::Begin(Ref<Object> object, float duration, float to) {
    const Ref<TweenOrthographicSize> tween = Renew<TweenOrthographicSize>(object, duration);
    const Ref<Camera> camera = object->Get<Camera>();
    // Without a Camera both ends are the same, and `Apply` writes nothing.
    tween->from = camera ? camera->orthographicSize : to;
    tween->to = to;
    tween->Launch();
    return tween;
}
// Not clamped, so an overshooting ease zooms past `to` for a moment.
void TweenOrthographicSize::Apply(float share) {
    if (const Ref<Camera> camera = GetObject().Get<Camera>())
        camera->orthographicSize = Between(from, to, share);
}
DESCRIBE_TWEEN(TweenOrthographicSize);

}  // namespace rovane
