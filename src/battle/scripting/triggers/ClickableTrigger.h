#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// Calls what a scene wants when the player taps its collider, also through others.
class ClickableTrigger final : public Component {
public:
    bool TriggerOnce = true;
    rovane::EventList EventList;

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<ClickableTrigger>& c);

private:
    bool IsPointedAt(const Camera& camera) const;

    bool isPressed = false;
    bool wasClicked = false;
};

}  // namespace rovane
