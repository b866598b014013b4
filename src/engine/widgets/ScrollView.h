#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Pivot.h"

namespace rovane {

class Panel;
class ScrollBar;

/// Which way the content is thrown.
ENUM(MoveDirection, None, Up, Down, Left, Right)

/// Scrolls the clipping Panel on its object: the panel moves, and its clip region the other way. The cells
/// are children; the content is what the active ones cover at that moment.
class ScrollView final : public Component {
public:
    NESTED_ENUM(Movement, Horizontal, Vertical, Unrestricted, Custom)
    NESTED_ENUM(DragEffect, None, Momentum, MomentumAndSpring)
    Movement movement = Movement::Horizontal;
    Vec2 customMovement{1, 0};  // how much of a drag counts, for Movement::Custom
    DragEffect dragEffect = DragEffect::MomentumAndSpring;
    bool isRestricted = true;             // content cannot leave the view
    Pivot contentPivot = Pivot::TopLeft;  // the side of the content where it starts
    float momentumAmount = 40;
    Ref<ScrollBar> horizontalBar;
    Ref<ScrollBar> verticalBar;
    Ref<Component> centerOnPage;  // while it is active it brings coasting content to rest, not the view
    Event<> onDragFinished;

    void ResetPosition();                     // to the start of the content
    void MoveRelative(Vec3 offset);           // units of the panel's parent
    void MoveAbsolute(Vec3 offset);           // world units
    bool RestrictNow(bool isInstant = true);  // true: content was outside; not instant: by a spring
    Rect GetContentBounds() const;            // in the panel's space
    Vec3 GetMomentum() const { return momentum; }
    void StopMomentum() { momentum = Vec3(0); }
    MoveDirection GetMoveDirection() const;
    bool IsDragging() const { return isPressed; }
    Ref<Panel> GetPanel() const;

    // Fingers reach a view through DragScroll, on a cell or on a sheet behind the cells.
    void Press(bool pressed);
    void Drag(Vec2 delta);  // canvas units

    void OnCreate() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnDisable() override;

    static void Describe(Class<ScrollView>& c);

private:
    Vec3 momentum{0, 0, 0};
    bool isPressed = false;
};

}  // namespace rovane
