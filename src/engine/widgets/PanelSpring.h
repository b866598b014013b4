#pragma once

#include "engine/widgets/Spring.h"

namespace rovane {

/// A spring that scrolls: the panel's clip region stays in its place, and `onClipMove` hears each step.
class PanelSpring final : public Spring {
public:
    static Ref<PanelSpring> Begin(Ref<Object> panel, Vec3 target, float strength);

    static void Describe(Class<PanelSpring>& c);

protected:
    void MoveBy(Vec3 offset) override;
};

}  // namespace rovane
