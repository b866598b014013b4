#include "engine/camera/Gestures.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/Host.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Ui.h"

namespace rovane {

namespace {

constexpr float LongTapTime = 0.6f;
constexpr float DoubleTapTime = 0.3f;       // from one tap to the beginning of the next
constexpr float DoubleTapDistance = 0.08f;  // of the screen's height
constexpr float SpeedTime = 0.05f;          // over which the speed of a drag is taken
constexpr float LeavingTime = 0.12f;        // from the first finger of a pinch that goes to the other

Vec2 ToShares(Vec2 pixels) {
    const Vec2 screen = Screen::GetSize();
    return {pixels.x / screen.x, pixels.y / screen.y};
}

/// From -180 to 180.
float AngleBetween(Vec2 from, Vec2 to) {
    return std::atan2(from.x * to.y - from.y * to.x, Dot(from, to)) * 57.29578f;
}

}  // namespace

void Gestures::UpdateAll() {
    for (const Ref<Gestures>& gestures : Scenes::FindAll<Gestures>())
        Guarded(*gestures, "Update", [&] { gestures->Update(); });
}

void Gestures::Update() {
    TakeFingers();
    UpdatePinch();
    UpdateDrag();
    for (const Touch& touch : std::vector<Touch>(touches))
        if (touch.hasEnded) Release(touch);
    std::erase_if(touches, [](const Touch& touch) { return touch.hasEnded; });
}

void Gestures::TakeFingers() {
    for (const Input::Finger& finger : Input::Fingers()) {
        if (finger.began) {
            const Ref<Object> widget = Ui::FindAt(finger.start);
            const Ref<HitArea> area = widget ? widget->Get<HitArea>() : nullptr;
            if (widget && !(area && area->passesDrags)) continue;
            const bool canTap = !widget && !Single<Touches>().IsDoubleTap(finger.start);
            touches.push_back({finger.id, finger.start, finger.start, Vec2(0), Time::Real(), canTap});
            StopDrag(Vec2(0));  // two fingers pinch
            onFingerDown.Fire(finger.start);
        }
        const auto known = std::ranges::find(touches, finger.id, &Touch::id);
        if (known == touches.end()) continue;
        known->delta = finger.position - known->position;
        known->position = finger.position;
        known->hasEnded = finger.ended;
        known->isCanceled = finger.isCanceled;
    }
}

void Gestures::UpdateDrag() {
    if (isPinching || touches.size() != 1) return;
    // Who has pinched lifts both fingers on the move, one after the other: that throws the view nowhere.
    if (Time::Real() < pinchEnd + LeavingTime) touches.front().start = touches.front().position;
    const Touch touch = touches.front();  // a handler may switch this off
    if (!isDragging && isDragEnabled) {
        const Vec2 way = touch.position - touch.start;
        const float length = Length(way), threshold = Touches::GetSlip();
        if (length <= threshold) return;
        touches.front().canTap = false;
        isDragging = true;
        // Between two frames a quick finger goes far beyond the threshold: that is part of the drag.
        correction = way * (-threshold / length);
        speed = Vec2(0);
        onDragStart.Fire(touch.start, Time::Real() - touch.time >= LongTapTime);
    }
    if (!isDragging) return;
    if (const float seconds = Time::UnscaledDelta(); seconds > 0)
        speed = Lerp(speed, touch.delta / seconds, seconds / SpeedTime);
    onDragUpdate.Fire(touch.start, touch.position, correction);
    if (touch.hasEnded || !isDragEnabled) StopDrag(speed);
}

void Gestures::StopDrag(Vec2 lastSpeed) {
    if (!isDragging) return;
    isDragging = false;
    onDragStop.Fire(touches.front().position, lastSpeed);
}

void Gestures::UpdatePinch() {
    if (!isPinching && touches.size() < 2) return;
    const auto find = [this](int id) { return std::ranges::find(touches, id, &Touch::id); };
    const auto a = isPinching ? find(first) : touches.begin();
    const auto b = isPinching ? find(second) : a + 1;
    if (a == touches.end() || b == touches.end() || a->hasEnded || b->hasEnded) return StopPinch();

    const Vec2 now = b->position - a->position, before = now - (b->delta - a->delta);
    const Vec2 movedA = ToShares(a->delta), movedB = ToShares(b->delta);
    PinchUpdate update;
    update.center = (a->position + b->position) * 0.5f;
    update.distance = Length(ToShares(now));
    if (!isPinching) {
        isPinching = true;
        first = a->id;
        second = b->id;
        startDistance = update.distance;
        totalMovement = 0;
        for (Touch& touch : touches) {
            touch.canTap = false;
            touch.start = touch.position;
        }
        return onPinchStart.Fire(update.center, update.distance);
    }
    // A finger that rests on a sign meanwhile is no tap on it; beside one that only lies there, any may tap.
    const float threshold = Touches::GetSlip();
    if (Distance(a->position, a->start) > threshold || Distance(b->position, b->start) > threshold)
        for (const Touch& touch : touches) Single<Touches>().GiveAway(touch.id);
    totalMovement += Length(movedA) + Length(movedB);
    update.startDistance = startDistance;
    update.angleDelta = AngleBetween(before, now);
    if (const float seconds = Time::UnscaledDelta(); seconds > 0)
        update.angleDeltaNormalized = update.angleDelta / (seconds * 60);
    if (movedA.y * movedB.y > 0) update.tiltDelta = (movedA.y + movedB.y) * 0.5f;
    update.totalMovement = totalMovement;
    onPinchUpdate.Fire(update);
}

/// A finger that stays down begins anew: it may drag, but it is no tap any more.
void Gestures::StopPinch() {
    if (!isPinching) return;
    isPinching = false;
    for (Touch& touch : touches) {
        touch.start = touch.position;
        touch.time = Time::Real();
    }
    pinchEnd = Time::Real();
    onPinchStop.Fire();
}

void Gestures::Release(const Touch& touch) {
    const float now = Time::Real();
    if (touch.canTap && !touch.isCanceled) {
        const bool isNear = Length(touch.start - lastTap) < DoubleTapDistance * Screen::GetSize().y;
        const bool isDouble = isNear && touch.time - lastTapTime <= DoubleTapTime;
        lastTapTime = isDouble ? -1 : now;  // a third one is the first of the next two
        lastTap = touch.start;
        onClick.Fire(touch.position, isDouble, now - touch.time >= LongTapTime);
    }
    onFingerUp.Fire();
}

void Gestures::OnDisable() {
    StopDrag(Vec2(0));
    StopPinch();
    for (std::size_t left = std::exchange(touches, {}).size(); left > 0; --left) onFingerUp.Fire();
}

void Gestures::Describe(Class<Gestures>& c) {
    FIELD(isDragEnabled);
    METHOD(IsDragging);
    METHOD(IsPinching);
}
COMPONENT(Gestures);

}  // namespace rovane
