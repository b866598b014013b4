#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Switches its children, or one component, some time after the scene has begun.
class TimerObject final : public Component {
public:
    bool TurnOn = false;
    float Time = 0;
    bool AllChildren = false;
    Ref<Component> target;
    EventList Callback;

    void EnableChild();  // at once, and only the component

    void OnStart() override { Run(StartRoutine()); }
    static void Describe(Class<TimerObject>& c);

private:
    Routine StartRoutine();
};

}  // namespace rovane
