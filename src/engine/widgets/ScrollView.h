#pragma once

#include "core/Maths.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Pivot.h"

namespace rovane {

class Panel;
class PanelSpring;
class ScrollBar;

/// Which way the content is thrown.
ENUM(MoveDirection, None, Up, Down, Left, Right)

/// Scrolls the Panel on its object, which it makes one that clips: the panel moves, and its clip region the
/// other way. The cells are children; the content is what the active ones cover at that moment. First seen,
/// it stands at the start. A drag that begins anywhere in the view scrolls it, unless what lies under the
/// finger wants drags itself.
class ScrollView final : public Component {
public:
    NESTED_ENUM(Movement, Horizontal, Vertical, Unrestricted, Custom)
    NESTED_ENUM(DragEffect, None, Momentum, MomentumAndSpring)
    Movement movement = Movement::Horizontal;
    Vec2 customMovement{1, 0};  // how much of a drag counts, for Movement::Custom
    DragEffect dragEffect = DragEffect::MomentumAndSpring;
    bool isRestricted = true;             // content does not leave the view
    Pivot contentPivot = Pivot::TopLeft;  // where the content begins
    float momentumAmount = 40;
    Ref<ScrollBar> horizontalBar;
    Ref<ScrollBar> verticalBar;
    Ref<Component> centerOnPage;  // while it is active it brings coasting content to rest, not the view
    Event<> onDragFinished;

    void ResetPosition();            // to the start of the content
    void MoveRelative(Vec3 offset);  // units of the panel's parent
    void MoveAbsolute(Vec3 offset);  // world units
    void RestrictNow();              // at once; see `isRestricted`
    void Settle();                   // the same as after a drag: content that springs comes back gently
    Rect GetContentBounds() const;   // in the panel's space
    /// For a list that keeps cells for a part of its entries alone: what all of them would cover.
    void SetContentBounds(const Rect& bounds);
    /// How far content would have to come back to lie in the view, if it went this way first.
    Vec2 GetExcess(Vec2 way = Vec2(0)) const;

    Vec3 GetMomentum() const { return momentum; }  // world units
    void StopMomentum() { momentum = Vec3(0); }
    MoveDirection GetMoveDirection() const;
    bool IsPressed() const { return presses > 0; }
    bool IsRushing() const;  // too fast to tap anything in it
    Ref<Panel> GetPanel() const;

    // From whatever passes a finger on.
    void Press(bool isPressed);
    void Drag(Vec2 delta);    // canvas units
    void Turn(float clicks);  // the wheel

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

    static void Describe(Class<ScrollView>& c);

private:
    friend class Layout;
    Vec2 Allowed(Vec2 offset) const;
    Vec2 FindEdge() const;
    void FollowEdge();
    void UpdateBars();
    void SpringBack();
    Ref<PanelSpring> GetSpring() const;  // none when it does not run

    Vec3 momentum{0, 0, 0};
    float pageClicks = 0;  // of the wheel, towards the next page
    int presses = 0;
    bool wasMoved = false;   // since the press, or stopped by it
    bool wasHeldUp = false;  // by the press, on the way of its spring
    bool wasPlaced = false;
    Vec2 canvas{0}, edge{0};  // when the view was last seen
    bool isContentGiven = false;
    Rect givenContent;
};

}  // namespace rovane
