#pragma once

#include "engine/widgets/Panel.h"

namespace rovane {

/// The canvas: stands above all widgets, covers the screen, and gives its object the scale at which the
/// screen is 2 world units high.
class UiRoot final : public Panel {
public:
    void OnCreate() override;
    void OnFrame() override;  // a window may have got another shape

    static void Describe(Class<UiRoot>& c);
};

}  // namespace rovane
