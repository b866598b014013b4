#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Tells how far players come in their first battle.
class TutorialStepTracker final : public Component {
public:
    int StepID = 0;

    void TrackStep();

    static void Describe(Class<TutorialStepTracker>& c);
};

}  // namespace rovane
