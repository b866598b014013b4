#pragma once

#include <array>
#include <string_view>

#include "core/Maths.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Anchor.h"
#include "engine/widgets/Pivot.h"

namespace rovane {

class Canvas;
struct Style;

/// What a widget takes over from what stands above it when it is drawn.
struct WidgetState {
    float alpha = 1;
    const Style* ground = nullptr;  // the nearest box beneath it; none: the bare world
    bool isOff = false;             // its control cannot be used
    float sink = 0;                 // of its own object's control, 0 to 1
    std::string_view boxStyle;      // in place of its own
    Color tint;                     // of a control's box
};

/// A rectangle of the interface; alone it groups what lies below it. An object may carry several widgets: a
/// button is a Sprite, a Label and a Button. The first one is the object's frame. Its alpha covers the object
/// and all below, and the others lie inside it, where their `pivot` says.
class Widget : public Component {
public:
    float width = 0;  // 0: what the text, the picture, the style or the frame asks for; see GetSize
    float height = 0;
    int depth = 0;  // higher is drawn later, of equal ones the later in the tree; lifts all below it, too
    Color color;
    float alpha = 1;
    Pivot pivot = Pivot::Center;
    Anchor anchor;  // applied on enabling, under a new parent and when parent or screen change their size

    void UpdateAnchors();
    void DetachAnchors();

    /// What it takes now, right after a new text too. `width` and `height` are only what was asked for.
    virtual Vec2 GetSize() const;
    /// The same as a rectangle in its object's space.
    virtual Rect GetRect() const;
    /// What the anchors of widgets below it refer to.
    virtual Rect GetInnerRect() const { return GetRect(); }
    /// Where the other widgets of its object lie.
    virtual Rect GetContentRect() const { return GetInnerRect(); }
    /// Bottom left, top left, top right, bottom right.
    std::array<Vec3, 4> GetWorldCorners() const;
    /// The rectangle as another object sees it; neither is turned.
    Rect GetRectIn(const Object& space) const;
    bool Overlaps(const Widget& other) const;  // neither is turned
    /// Its alpha times those above it in the tree.
    float GetFinalAlpha() const;
    /// Its depth and those above it, up to the panel.
    int GetFinalDepth() const;
    bool IsFrame() const;

    virtual void Draw(Canvas&, const WidgetState&) const {}
    /// The box on which the widgets after and below it stand.
    virtual const Style* GetGround(const WidgetState& state) const { return state.ground; }
    /// Says how texts on its object look.
    virtual const Style& GetStyle() const;

    static Ref<Widget> FrameOf(const Object& object);     // none: the object has no widget
    static Ref<Widget> FrameAbove(const Object& object);  // of the nearest object above that has one
    static Rect RoomAbove(const Object& object);          // that frame's inner rectangle, or the canvas

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Widget>& c);

private:
    friend class Layout;
    bool HasAnchors() const;
    void RefreshAnchors(int pass);

    // What the anchors were last applied to.
    Anchor appliedAnchor;
    Vec2 appliedSize{0, 0};
    const void* appliedParent = nullptr;
    int pass = 0;
};

}  // namespace rovane
