/*
 * Works out an upgrade's progress from its finish time and duration, and hides the bar when it is
 * over.
 */
#include "workshop/UpgradeWatch.h"

#include "core/Clock.h"
#include "data/RequirementInfo.h"
#include "engine/widgets/Slider.h"

namespace rovane {

void UpgradeWatch::Begin(DateTime finish, const Shared<RequirementInfo>& step, const Ref<Slider>& progress) {
    finishTime = finish;
    if (step) duration = float(step->Time);
    isRunning = true;
    Update(progress);
}

void UpgradeWatch::Update(const Ref<Slider>& progress) {
    if (!isRunning) return;
    const double left = (finishTime - ServerNow()).TotalSeconds();
    // The call that finds the time run out still hides and empties the bar; later ones return at
    // once.
    isRunning = left > 0;
    if (!progress) return;
    progress->GetObject().SetActive(isRunning);
    // With 15 of 60 seconds left the bar stands at 1 - 15/60 = 0.75.
    progress->Set(isRunning ? float(1 - left / duration) : 0, true);
}

}  // namespace rovane
