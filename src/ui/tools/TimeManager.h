#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Stops and starts the game's time. Whoever waits for a finger meanwhile counts unscaled time.
class TimeManager final : public Component {
public:
    static Ref<TimeManager> Instance();             // always there
    static Ref<TimeManager> GetInstanceIfExists();  // or none

    void Pause();   // time stands still, and the screen may sleep
    void Resume();  // at normal speed, whatever it was before
    void SetTimeScale(float scale);
    float GetTimeScale() const;

    static void Describe(Class<TimeManager>& c);
};

}  // namespace rovane
