#pragma once

#include <vector>

#include "engine/render/CanvasLayer.h"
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
class Panel : public Widget, public CanvasLayer {
public:
    /// Clip cuts off what lies outside. Constrain cuts nothing, but gives anchored content only the part of
    /// the screen that no notch covers, or `baseClip`.
    NESTED_ENUM(Clipping, None, Clip, Constrain)
    Clipping clipping = Clipping::None;
    ClipRegion baseClip;    // without a size: the panel's own rectangle
    Vec2 clipOffset{0, 0};  // how far a scrolled view's window has gone over the content
    float softness = 0;     // of the edges where content is cut off
    bool floats = false;    // the panels above it cut nothing off
    Ref<Widget> curtain;    // hides all that lies behind the panel, as long as it has not begun to fade
    Event<> onClipMove;     // one listener: use Set

    ClipRegion GetFinalClip() const;  // in the object's space
    Vec2 GetSize() const override;
    Rect GetRect() const override;       // the final clip
    Rect GetInnerRect() const override;  // the same before scrolling

    // Called by cameras.
    const Object& GetLayerObject() const override { return GetObject(); }
    int GetLayerDepth() const override { return depth; }
    using Widget::Draw;
    void Draw(Canvas& canvas) override;
    Rect GetModelClip() const override;
    bool HidesAll() const override { return curtain && curtain->alpha >= 1; }
    int GetTurn() const { return turn; }  // among panels of one depth a higher one is drawn later
    struct Drawn {
        const Widget* widget;
        WidgetState state;
    };
    std::vector<Drawn> GetDrawn() const;  // what lies on it, in the order in which it is drawn

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Panel>& c);

private:
    int turn = 0;
};

}  // namespace rovane
