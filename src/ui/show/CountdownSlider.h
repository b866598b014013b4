#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Slider;

/// A bar over a 3D object that fills in a given time. Hidden while it does not run.
class CountdownSlider final : public Component {
public:
    Ref<Object> parentObj;  // none: the bar stays where it is
    bool isRunCountDown = false;

    void StartCountdown(float seconds, EventList callbacks);
    void StopCountdown();  // nothing before any time has passed: a callback may have started the next one
    void Finish();

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(Class<CountdownSlider>& c);

private:
    Ref<Slider> slider;
    EventList callbacks;
    float duration = 0;
    float elapsed = 0;
    bool isRunning = false;
};

}  // namespace rovane
