#pragma once

#include "core/Maths.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Keeps what is anchored in its Panel away from the notches of phones that do not report them: their areas
/// come with the remote configuration. Panels that constrain by themselves keep off them without it.
class ZabriSafeArea final : public Component {
public:
    static Rect safeArea;  // shares of the screen; without a height: nothing is known
    static void SetSafeArea(const Rect& area);
    bool HeightEscape = false;  // only the sides count

    void OnCreate() override;
    static void Describe(Class<ZabriSafeArea>& c);
};

}  // namespace rovane
