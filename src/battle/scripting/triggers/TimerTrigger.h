#pragma once

#include "battle/scripting/Pausable.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Calls what a scene wants when the battle has lasted so long.
class TimerTrigger final : public Component, public Pausable {
public:
    struct TimerTriggerData {
        std::string Name;  // for those who read the scene
        float TimeFromStart = 5;
        EventList Events;
        bool isExecued = false;

        static void Describe(Class<TimerTriggerData>& c);
    };

    List<Shared<TimerTriggerData>> EventsData = List<Shared<TimerTriggerData>>::Empty();
    float timeCount = 0;

    void Restart();  // all of them come again

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<TimerTrigger>& c);
};

}  // namespace rovane
