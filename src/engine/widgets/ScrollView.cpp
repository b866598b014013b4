#include "engine/widgets/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "core/Host.h"
#include "core/Time.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/PanelSpring.h"
#include "engine/widgets/ScrollBar.h"

namespace rovane {

constexpr float Strength = 9;         // of the damping
constexpr float Rest = 0.0001f;       // momentum below this is none
constexpr float Overshoot = 90;       // how far thrown content leaves the view before it comes back
constexpr float SpringStrength = 13;  // of the way back
constexpr float WheelMomentum = 0.045f;
constexpr float PageMomentum = 0.25f;  // turns one page, not many
constexpr float RushMomentum = 0.01f;  // some 300 canvas units a second
constexpr float RushWay = 40;          // that a spring still has to go: about as fast

Ref<Panel> ScrollView::GetPanel() const {
    return GetObject().Get<Panel>();
}

static bool IsActive(const Ref<Component>& component) {
    return component && component->IsActiveAndEnabled();
}

// --- the content

static void Include(const Object& object, const Object& space, bool& isFirst, Rect& bounds) {
    for (const Ref<Object>& child : object.Children()) {
        const Ref<Panel> panel = child->Get<Panel>();
        // A card in the hand, or on its way back from there, is nothing to scroll to.
        if (!child->IsActiveSelf() || (panel && panel->floats)) continue;
        const Ref<Widget> frame = Widget::FrameOf(*child);
        if (frame) {
            const Rect rect = frame->GetRectIn(space);
            if (isFirst) bounds = rect;
            isFirst = false;
            const float x = std::min(bounds.x, rect.x), y = std::min(bounds.y, rect.y);
            bounds = {x, y, std::max(bounds.XMax(), rect.XMax()) - x,
                      std::max(bounds.YMax(), rect.YMax()) - y};
        }
        // Names below a cell and badges at its corner belong to it; what a window in it shows does not.
        if (!panel) Include(*child, space, isFirst, bounds);
    }
}

void ScrollView::SetContentBounds(const Rect& bounds) {
    givenContent = bounds;
    isContentGiven = true;
    UpdateBars();
}

Rect ScrollView::GetContentBounds() const {
    if (isContentGiven) return givenContent;
    Rect bounds;
    bool isFirst = true;
    Include(GetObject(), GetObject(), isFirst, bounds);
    return bounds;
}

/// How far content has to go, in one direction, to lie in the view as it should.
static float ExcessOf(float content, float contentLength, float view, float viewLength, float share) {
    if (contentLength <= viewLength) return view + share * viewLength - content - share * contentLength;
    if (content > view) return view - content;
    return std::max(0.0f, view + viewLength - content - contentLength);
}

Vec2 ScrollView::GetExcess(Vec2 way) const {
    Rect content = GetContentBounds();
    const Rect view = GetPanel()->GetRect();
    if (content.width <= 0 && content.height <= 0) return Vec2(0);
    content.x += way.x;
    content.y += way.y;
    const Vec2 share = ShareOf(contentPivot);
    const Vec2 excess{ExcessOf(content.x, content.width, view.x, view.width, share.x),
                      ExcessOf(content.y, content.height, view.y, view.height, share.y)};
    return Allowed(excess);
}

/// Only the part that the view's movement lets through.
Vec2 ScrollView::Allowed(Vec2 offset) const {
    switch (movement) {
        case Movement::Horizontal: return {offset.x, 0};
        case Movement::Vertical: return {0, offset.y};
        case Movement::Unrestricted: return offset;
        case Movement::Custom: return offset * customMovement;
    }
    return offset;
}

// --- moving it

void ScrollView::MoveRelative(Vec3 offset) {
    wasPlaced = true;
    if (offset == Vec3(0)) return;
    const Ref<Panel> panel = GetPanel();
    Object& object = GetObject();
    object.SetLocalPosition(object.GetLocalPosition() + offset);
    const Vec3 scale = object.GetLocalScale();
    panel->clipOffset -=
        Vec2(offset.x / (scale.x != 0 ? scale.x : 1), offset.y / (scale.y != 0 ? scale.y : 1));
    UpdateBars();
    panel->onClipMove.Fire();
}

void ScrollView::MoveAbsolute(Vec3 offset) {
    const Ref<Object> parent = GetObject().GetParent();
    MoveRelative(parent ? parent->ToLocal(offset) - parent->ToLocal(Vec3(0)) : offset);
}

void ScrollView::ResetPosition() {
    if (const Ref<PanelSpring> spring = GetObject().Get<PanelSpring>()) spring->SetEnabled(false);
    wasHeldUp = false;
    momentum = Vec3(0);
    // Cells that have just been put in may not have found their places.
    for (const Ref<Grid>& grid : GetObject().GetAllInChildren<Grid>())
        if (grid->isRepositionDue) grid->Reposition();
    const Rect content = GetContentBounds(), view = GetPanel()->GetRect();
    const Vec2 share = ShareOf(contentPivot);
    const Vec2 start{view.x + share.x * view.width - content.x - share.x * content.width,
                     view.y + share.y * view.height - content.y - share.y * content.height};
    const bool isEmpty = content.width <= 0 && content.height <= 0;
    // An empty view goes home, for the cells that will come.
    const Vec2 offset = isEmpty ? GetPanel()->clipOffset : Allowed(start);
    MoveRelative(Vec3(offset, 0) * GetObject().GetLocalScale());
    edge = FindEdge();  // it lies there in the window's present shape
    UpdateBars();
    if (isEmpty && IsActiveAndEnabled()) wasPlaced = false;
}

/// Of the view, where its content begins.
Vec2 ScrollView::FindEdge() const {
    const Rect view = GetPanel()->GetInnerRect();
    return Vec2(view.x, view.y) + ShareOf(contentPivot) * Vec2(view.width, view.height);
}

/// In another shape of the window it lies elsewhere, and the content goes with it.
void ScrollView::FollowEdge() {
    MoveRelative(Vec3(Allowed(FindEdge() - edge), 0) * GetObject().GetLocalScale());
    RestrictNow();
}

void ScrollView::RestrictNow() {
    if (!isRestricted) return;
    if (const Ref<PanelSpring> spring = GetObject().Get<PanelSpring>()) spring->SetEnabled(false);
    MoveRelative(Vec3(GetExcess(), 0) * GetObject().GetLocalScale());
}

void ScrollView::Settle() {
    if (!isRestricted || presses > 0 || GetSpring()) return;
    const Rect view = GetPanel()->GetRect();
    const Vec2 excess = GetExcess();
    // Nobody waits for a long way through nothing.
    const bool isFar = std::abs(excess.x) > view.width || std::abs(excess.y) > view.height;
    if (dragEffect == DragEffect::MomentumAndSpring && !isFar)
        SpringBack();
    else
        RestrictNow();
}

void ScrollView::SpringBack() {
    const Vec3 excess = Vec3(GetExcess(), 0) * GetObject().GetLocalScale();
    if (Length(excess) < 0.5f) return;
    momentum = Vec3(0);
    PanelSpring::Begin(&GetObject(), GetObject().GetLocalPosition() + excess, SpringStrength);
}

// --- fingers

Ref<PanelSpring> ScrollView::GetSpring() const {
    const Ref<PanelSpring> spring = GetObject().Get<PanelSpring>();
    return IsActive(spring) ? spring : nullptr;
}

bool ScrollView::IsRushing() const {
    if (Length(momentum) > RushMomentum) return true;
    const Ref<PanelSpring> spring = GetSpring();
    return spring && Distance(spring->target, GetObject().GetLocalPosition()) > RushWay;
}

void ScrollView::Press(bool isPressed) {
    presses = std::max(0, presses + (isPressed ? 1 : -1));
    if (isPressed) {
        const Ref<PanelSpring> spring = GetSpring();
        // Whoever brings content to rest has to do so again when the finger lets go.
        wasMoved = wasMoved || momentum != Vec3(0);
        momentum = Vec3(0);
        if (!spring) return;
        spring->SetEnabled(false);
        wasHeldUp = true;
        return;
    }
    if (presses > 0) return;
    // A tap turns nothing back: what was on its way goes on.
    if (std::exchange(wasHeldUp, false) && !wasMoved) return GetObject().Get<PanelSpring>()->SetEnabled(true);
    if (std::exchange(wasMoved, false)) onDragFinished.Fire();
    if (isRestricted && dragEffect == DragEffect::MomentumAndSpring && !IsActive(centerOnPage)) SpringBack();
}

void ScrollView::Drag(Vec2 delta) {
    if (!IsActiveAndEnabled()) return;
    wasMoved = true;
    Vec3 offset = Vec3(Allowed(delta), 0) * (2 / Screen::GetCanvasSize().y);
    const bool springs = dragEffect == DragEffect::MomentumAndSpring;
    if (dragEffect != DragEffect::None) {
        const Vec3 pushed = momentum + offset * (momentumAmount * 0.01f);
        momentum = Lerp(momentum, pushed, 0.67f);
    }
    // Content that has left the view follows the finger only half the way.
    if (isRestricted && springs && Length(GetExcess()) > 0.5f) offset *= 0.5f;
    MoveAbsolute(offset);
    if (isRestricted && !springs) RestrictNow();
}

void ScrollView::Turn(float clicks) {
    if (!IsActiveAndEnabled() || presses > 0) return;
    float push = clicks * WheelMomentum;
    const bool hasPages = IsActive(centerOnPage);
    if (hasPages) {
        // A touchpad tells of the least slip of a finger: a page takes a whole click, and the last one's
        // rest.
        pageClicks = IsRushing() ? 0 : clicks + (pageClicks * clicks > 0 ? pageClicks : 0);
        if (std::abs(pageClicks) < 1) return;
        push = std::copysign(PageMomentum, std::exchange(pageClicks, 0.0f));
    }
    momentum += Vec3(Allowed(movement == Movement::Horizontal ? Vec2(push, 0) : Vec2(0, -push)), 0);
    if (hasPages) onDragFinished.Fire();  // nobody else would bring them to rest
}

MoveDirection ScrollView::GetMoveDirection() const {
    if (momentum.x > 0) return MoveDirection::Right;
    if (momentum.x < 0) return MoveDirection::Left;
    if (momentum.y > 0) return MoveDirection::Up;
    if (momentum.y < 0) return MoveDirection::Down;
    return MoveDirection::None;
}

void ScrollView::OnLateFrame() {
    if (momentum == Vec3(0)) return;
    if (Length(momentum) <= Rest) {
        momentum = Vec3(0);
        return;
    }
    const Vec3 travel = SpringDampen(momentum, Strength, Time::UnscaledDelta());
    if (presses > 0) return;
    MoveAbsolute(travel);
    if (!isRestricted || IsActive(centerOnPage)) return;
    const Vec2 excess = GetExcess();
    const float distance = Length(excess);
    if (distance < 0.5f) return;
    if (dragEffect != DragEffect::MomentumAndSpring) {
        momentum = Vec3(0);
        return RestrictNow();
    }
    if (distance > Overshoot)
        MoveRelative(Vec3(excess * (1 - Overshoot / distance), 0) * GetObject().GetLocalScale());
    SpringBack();
}

// --- bars

void ScrollView::UpdateBars() {
    if (!horizontalBar && !verticalBar) return;
    const Rect content = GetContentBounds(), view = GetPanel()->GetRect();
    if (horizontalBar) {
        const float way = content.width - view.width;
        horizontalBar->Show(this, way > 0 ? (view.x - content.x) / way : 0,
                            content.width > 0 ? view.width / content.width : 1);
    }
    if (verticalBar) {
        const float way = content.height - view.height;
        verticalBar->Show(this, way > 0 ? (content.YMax() - view.YMax()) / way : 0,
                          content.height > 0 ? view.height / content.height : 1);
    }
}

// --- hooks

void ScrollView::OnCreate() {
    Ref<Panel> panel = GetPanel();
    if (!panel) panel = GetObject().Add<Panel>();
    if (panel->clipping == Panel::Clipping::None) panel->clipping = Panel::Clipping::Clip;
    HitArea::Ensure(GetObject());
    canvas = Screen::GetCanvasSize();
}

void ScrollView::OnEnable() {
    Single<Layout>().Add(*this);
}

void ScrollView::OnDisable() {
    Single<Layout>().Remove(*this);
    momentum = Vec3(0);
    presses = 0;
    wasMoved = wasHeldUp = false;
}

void ScrollView::Describe(Class<ScrollView>& c) {
    FIELD(movement);
    FIELD(customMovement);
    FIELD(dragEffect);
    FIELD(isRestricted);
    FIELD(contentPivot);
    FIELD(momentumAmount).Range(0, 100);
    FIELD(horizontalBar);
    FIELD(verticalBar);
    FIELD(centerOnPage);
    FIELD(onDragFinished);
    METHOD(GetMomentum);
    METHOD(GetMoveDirection);
    METHOD(ResetPosition);
    METHOD(RestrictNow);
}
COMPONENT(ScrollView);

}  // namespace rovane
