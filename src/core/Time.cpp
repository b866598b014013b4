/*
 * Advances the clocks of the current Host in BeginFrame and lets the other functions read them or
 * set the scale. A changed scale or hold counts from the next BeginFrame, as the delta is worked
 * out there.
 */
#include "core/Time.h"

#include <algorithm>

#include "core/Host.h"
#include "core/HostParts.h"

namespace rovane::Time {

static auto& State() {
    return Host::Current().Parts().time;
}

float Delta() {
    return State().delta;
}
float UnscaledDelta() {
    return State().unscaledDelta;
}
float Step() {
    return 0.02f;
}
float Now() {
    return float(State().now);
}
float Real() {
    return float(State().real);
}
float SinceSceneLoad() {
    // Subtracts before converting to float.
    return float(State().now - State().sceneStart);
}
int Frame() {
    return State().frame;
}

float GetScale() {
    return State().isHeld ? 0 : State().scale;
}
void SetScale(float scale) {
    State().scale = std::max(0.0f, scale);
}

void Hold(bool isHeld) {
    State().isHeld = isHeld;
}

void BeginFrame(float seconds) {
    auto& time = State();
    time.unscaledDelta = seconds;
    // After a hitch the game is late; it does not leap.
    time.delta = std::min(seconds, 0.1f) * GetScale();
    // Uses the capped and scaled delta, real the full seconds: at scale 2 a frame of 0.5 s adds
    // 0.1 * 2 = 0.2 here and 0.5 there.
    time.now += time.delta;
    time.real += seconds;
    ++time.frame;
}

void BeginScene() {
    State().sceneStart = State().now;
}

}  // namespace rovane::Time
