#pragma once

#include <array>

#include "core/Maths.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Anchor.h"
#include "engine/widgets/Pivot.h"

namespace rovane {

/// A rectangle of the interface. An object may carry several: a button is a Sprite, a Label and a Button. The
/// first is the object's frame: the others lie inside it unless they have a size of their own, and its alpha
/// and its tint of a pressed or switched-off control cover the whole object with all below it.
class Widget : public Component {
public:
    float width = 0;  // 0: as much as the text, the picture, the style or the frame asks for; see GetSize
    float height = 0;
    int depth = 0;  // higher is drawn later; of equal ones the later in the tree
    Color color;
    float alpha = 1;
    Pivot pivot = Pivot::Center;
    Anchor anchor;  // applied on enabling, under a new parent and when parent or screen change their size

    void UpdateAnchors();
    void DetachAnchors();

    /// What it takes on the canvas now, also right after a new text. `width` and `height` are what was asked
    /// for.
    virtual Vec2 GetSize() const;
    /// The same as a rectangle in its object's space.
    virtual Rect GetRect() const;
    /// Bottom left, top left, top right, bottom right.
    std::array<Vec3, 4> GetWorldCorners() const;
    /// Its alpha times those above it in the tree.
    float GetFinalAlpha() const;

    static Ref<Widget> FrameOf(const Object& object);  // none: the object has no widget

    void OnEnable() override;
    static void Describe(Class<Widget>& c);

protected:
    bool IsFrame() const;
};

}  // namespace rovane
