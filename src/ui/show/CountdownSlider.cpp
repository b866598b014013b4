/*
 * Fills a slider over a given number of seconds while it follows an object in the scene, then
 * fires the callbacks. StartCountdown sets the state, OnLateFrame advances it, and Finish hides
 * the bar before it tells the callers.
 */
#include "ui/show/CountdownSlider.h"

#include "core/Time.h"
#include "engine/helpers/SceneGameUtils.h"
#include "engine/render/Camera.h"
#include "engine/widgets/Slider.h"

namespace rovane {

void CountdownSlider::OnCreate() {
    slider = GetObject().Get<Slider>();
    GetObject().SetActive(false);
}

void CountdownSlider::StartCountdown(float seconds, EventList called) {
    duration = seconds;
    elapsed = 0;
    callbacks = called;
    isRunning = isRunCountDown = true;
    slider->Set(0);
    GetObject().SetActive(true);
}

void CountdownSlider::OnLateFrame() {
    constexpr float height = 80;  // above the middle of the object, in canvas units
    if (parentObj) {
        const Vec3 place = GameUtils::WorldToCanvasPoint(parentObj->GetPosition(), Camera::Main());
        GetObject().SetLocalPosition({place.x, place.y + height, 0});
    }
    if (isRunning) {
        elapsed += Time::Delta();
        // A duration of 0 or less counts as full, so it finishes in this same call and never
        // divides by zero.
        slider->Set(duration > 0 ? elapsed / duration : 1);
    }
    if (slider->value >= 1) Finish();
}

void CountdownSlider::Finish() {
    GetObject().SetActive(false);
    // Fires a copy, since a callback may call StartCountdown and so replace the member while the
    // list is running.
    EventList called = callbacks;
    called.Fire();
    // If a callback has started a new countdown, the slider is back at 0 and this call returns
    // early, leaving the new one running.
    StopCountdown();
}

void CountdownSlider::StopCountdown() {
    if (slider->value <= 0) return;
    GetObject().SetActive(false);
    isRunning = isRunCountDown = false;
    elapsed = 0;
    slider->Set(0);
}

void CountdownSlider::Describe(Class<CountdownSlider>& c) {
    FIELD(parentObj);
    FIELD(isRunCountDown).ReadOnly();
    METHOD(StartCountdown);
    METHOD(StopCountdown);
    METHOD(Finish);
}
COMPONENT(CountdownSlider);

}  // namespace rovane
