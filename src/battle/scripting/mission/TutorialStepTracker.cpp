/*
 * Sends the step number held by the component to the analytics whenever a scene event calls for
 * it.
 */
#include "battle/scripting/mission/TutorialStepTracker.h"

#include "net/AnalyticsTracker.h"

namespace rovane {

void TutorialStepTracker::TrackStep() {
    AnalyticsTracker::LogC1L0Step(StepID);
}

void TutorialStepTracker::Describe(Class<TutorialStepTracker>& c) {
    FIELD(StepID);
    METHOD(TrackStep);
}
COMPONENT(TutorialStepTracker);

}  // namespace rovane
