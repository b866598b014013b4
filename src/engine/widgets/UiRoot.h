#pragma once

#include "engine/widgets/Widget.h"

namespace rovane {

/// The canvas: stands above all widgets, gives its object the scale 1/540 and covers the screen.
class UiRoot final : public Widget {
public:
    Vec2 GetSize() const override;

    void OnCreate() override;

    static void Describe(Class<UiRoot>& c);
};

}  // namespace rovane
