/*
 * Counts frames and writes their rate at the end of each period of real time.
 */
#include "engine/helpers/FpsDisplay.h"

#include "core/Format.h"
#include "core/Time.h"
#include "engine/widgets/Label.h"

namespace rovane {

constexpr float Period = 0.5f;  // real time between two texts

void FpsDisplay::OnStart() {
    label = GetObject().Get<Label>();
}

void FpsDisplay::OnEnable() {
    nextUpdate = Time::Real() + Period;
    frames = 0;
}

void FpsDisplay::OnFrame() {
    ++frames;
    const float now = Time::Real();
    if (now > nextUpdate + 1) return OnEnable();  // the application was asleep
    if (now < nextUpdate) return;
    // 30 frames in half a second give 60.
    if (label) label->text = Format("{0} FPS - {1}", int(float(frames) / Period), "GLES3");
    frames = 0;
    // Advances from the planned time, not from now, so late frames do not add up.
    nextUpdate += Period;
}

void FpsDisplay::Describe(Class<FpsDisplay>&) {}
COMPONENT(FpsDisplay);

}  // namespace rovane
