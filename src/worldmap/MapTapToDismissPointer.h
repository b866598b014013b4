#pragma once

#include <optional>

#include "engine/scene/Object.h"
#include "ui/tools/Action.h"

namespace rovane {

class GUIFollow3D;

/// Points at something on the home base until the player taps anywhere.
class MapTapToDismissPointer final : public Component {
public:
    /// `onTap`: in place of hiding the pointer, with every tap.
    void Set(const Ref<Object>& target, const std::optional<Action>& onTap);

    void OnFrame() override;
    static void Describe(Class<MapTapToDismissPointer>& c);

private:
    Ref<GUIFollow3D> Follow;
    std::optional<Action> DismissAction;
    float ArmTimer = 0;  // seconds in which a tap is still the one that has opened it
};

}  // namespace rovane
