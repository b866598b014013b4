#pragma once

#include "engine/scene/Event.h"
#include "engine/widgets/Widget.h"

namespace rovane {

/// A rectangle by its middle.
struct ClipRegion {
    Vec2 center{0, 0};
    Vec2 size{0, 0};
    static void Describe(Class<ClipRegion>& c);
};

/// Draws all widgets below it together, before or after other panels by its `depth`, and can cut them off.
/// Without a size it is as large as its parent widget or the canvas.
class Panel final : public Widget {
public:
    NESTED_ENUM(Clipping, None, Clip, Constrain)
    Clipping clipping = Clipping::None;  // Constrain: content anchored to it stays inside, nothing is cut
    ClipRegion baseClip;                 // without a size: the panel's own rectangle
    Vec2 clipOffset{0, 0};               // a scrolled view's window moves over the content by this
    Event<> onClipMove;                  // one listener: use Set

    ClipRegion GetFinalClip() const;  // in the object's space
    Vec2 GetSize() const override;
    Rect GetRect() const override;  // the final clip

    static void Describe(Class<Panel>& c);
};

}  // namespace rovane
