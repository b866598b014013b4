#include "engine/widgets/DragItem.h"

#include <cmath>

#include "core/Host.h"
#include "core/Time.h"
#include "engine/render/Screen.h"
#include "engine/widgets/DragScroll.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Spring.h"
#include "engine/widgets/TapSound.h"
#include "engine/widgets/Ui.h"

namespace rovane {

constexpr float Slant = 0.26f;      // how far off its direction a restricted drag may begin
constexpr int CarriedDepth = 9000;  // above every panel
constexpr float HomeStrength = 14;  // of the spring that brings an item home

namespace {
struct Carried {
    List<Ref<DragItem>> items = List<Ref<DragItem>>::Empty();
};
}  // namespace

List<Ref<DragItem>>& DragItem::Dragged() {
    return Single<Carried>().items;
}

/// The list closes the gap, or opens it again, before the player's eyes. False: there is no grid.
static bool LayOutSmoothly(const Ref<Object>& list) {
    const Ref<Grid> grid = list ? list->Get<Grid>() : nullptr;
    if (!grid) return false;
    const float smoothing = grid->smoothing;
    if (smoothing <= 0) grid->smoothing = HomeStrength;
    grid->Reposition();
    grid->smoothing = smoothing;
    return true;
}

// --- the steps

void DragItem::OnDragStart() {
    if (!isInteractable || isDragging || !IsActiveAndEnabled() || !touch || !(touch == Ui::GetTouch()))
        return;
    const Vec2 way{std::abs(touch->totalDelta.x), std::abs(touch->totalDelta.y)};
    switch (restriction) {
        case Restriction::None: break;
        case Restriction::Horizontal:
            if (way.x < way.y * Slant) return;
            break;
        case Restriction::Vertical:
            if (way.x * Slant > way.y) return;
            break;
        case Restriction::PressAndHold: return;  // begins by holding
    }
    StartDragging();
}

/// The nearest panel that shows its content whole: a copy must not become one of the list's cells.
static Ref<Object> PlaceForCopy(const Object& source) {
    Ref<Object> place = source.GetParent();
    for (Ref<Object> above = place; above; above = above->GetParent()) {
        const Ref<Panel> panel = above->Get<Panel>();
        if (panel && panel->clipping != Panel::Clipping::Clip) return above;
    }
    return place;
}

void DragItem::StartDragging() {
    if (!isInteractable || isDragging) return;
    if (!cloneOnDrag) {
        isDragging = true;
        return OnDragDropStart();
    }

    isPressed = false;
    Object& source = GetObject();
    const Ref<Object> made = Instantiate(&source, PlaceForCopy(source));
    made->SetPosition(source.GetPosition());
    made->SetRotation(source.GetRotation());
    made->SetLocalScale(source.GetLocalScale());
    copy = made->Get<DragItem>();
    copy->isCopy = true;
    copy->touch = touch;
    copy->isPressed = copy->isDragging = true;
    if (touch && touch->pressed.Get() == &source)
        touch->current = touch->pressed = touch->dragged = touch->last = made;
    if (!Ui::GetTouch()) Ui::SetTouch(touch);
    copy->OnClone(&source);
    copy->OnDragDropStart();

    touch = nullptr;
    source.Send("OnPress", false);
    source.Send("OnHover", false);
}

void DragItem::OnClone(Ref<Object>) {}

void DragItem::OnDragDropStart() {
    if (!Dragged().Contains(this)) Dragged().Add(this);
    Object& object = GetObject();
    // Switched off, it lets go of the list.
    for (const Ref<DragScroll>& scroll : object.GetAllInChildren<DragScroll>(true)) scroll->SetEnabled(false);
    if (const Ref<Spring> spring = object.Get<Spring>()) spring->SetEnabled(false);
    home = object.GetParent();
    homePlace = object.GetLocalPosition();

    Ref<Panel> panel = object.Get<Panel>();
    if (!panel) panel = object.Add<Panel>();
    panel->depth = CarriedDepth;
    panel->floats = true;
    LayOutSmoothly(home);
}

void DragItem::OnDragDropMove(Vec2 delta) {
    if (!isDragging && copy) return copy->OnDragDropMove(delta);
    const float unit = 2 / Screen::GetCanvasSize().y;
    GetObject().SetPosition(GetObject().GetPosition() + Vec3(delta * unit, 0));
}

void DragItem::OnDragDropRelease(Ref<Object> surface) {
    if (!isDragging && copy) return copy->OnDragDropRelease(surface);
    OnDragDropEnd();
    if (isCopy) return Destroy(Ref<Object>(&GetObject()));
    Object& object = GetObject();
    if (home && !(object.GetParent() == home)) object.SetParent(home);
    isLanding = true;
    if (!LayOutSmoothly(home)) Spring::Begin(&object, homePlace, HomeStrength);
}

void DragItem::OnDragDropEnd() {
    Dragged().Remove(this);
    isDragging = isPressed = false;
    touch = nullptr;
    for (const Ref<DragScroll>& scroll : GetObject().GetAllInChildren<DragScroll>(true))
        scroll->SetEnabled(true);
}

// --- fingers

void DragItem::OnCreate() {
    HitArea::Ensure(GetObject());
}

void DragItem::OnPress(bool pressed) {
    if (pressed) {
        if (!isInteractable || touch) return;
        touch = Ui::GetTouch();
        isPressed = true;
        held = 0;
        return;
    }
    // Held until it came loose, but never moved: there is no OnDragEnd.
    if (isDragging) return OnDragEnd();
    isPressed = false;
    touch = nullptr;
}

/// Whether the finger has left the list in the direction in which that does not scroll.
bool DragItem::HasLeftList() const {
    const Ref<ScrollView> view = GetObject().GetInParents<ScrollView>();
    const std::optional<Vec2> point = view ? Ui::PointOn(view->GetObject(), touch->position) : std::nullopt;
    if (!point) return false;
    const Rect list = view->GetPanel()->GetRect();
    switch (restriction) {
        case Restriction::Horizontal: return point->x < list.x || point->x > list.XMax();
        case Restriction::Vertical: return point->y < list.y || point->y > list.YMax();
        default: return false;
    }
}

void DragItem::OnDrag(Vec2 delta) {
    if (!IsActiveAndEnabled() || !(touch == Ui::GetTouch())) return;
    if (isDragging) return OnDragDropMove(delta);
    // The straight way to a far place begins as if to scroll.
    if (!touch || !HasLeftList()) return;
    const std::optional<Vec2> toFinger = Ui::PointOn(GetObject(), touch->position);
    StartDragging();
    if (isDragging || copy) OnDragDropMove(toFinger.value_or(delta));
}

void DragItem::OnDragEnd() {
    if (!isDragging || !(touch == Ui::GetTouch())) return;
    // A touch that the system took away has nothing under it.
    const bool isOverSomething = touch && touch->current;
    TapSound::Play();
    OnDragDropRelease(isOverSomething ? Ui::FindAt(touch->position) : nullptr);
}

void DragItem::OnFrame() {
    if (isPressed && !isDragging && restriction == Restriction::PressAndHold && touch && !touch->dragged) {
        held += Time::UnscaledDelta();
        if (held >= holdTime) StartDragging();
    }
    if (!isLanding || isDragging) return;
    const Ref<Spring> spring = GetObject().Get<Spring>();
    if (spring && spring->IsEnabled()) return;
    // Home again: among the others, and cut off like them.
    isLanding = false;
    const Ref<Panel> panel = GetObject().Get<Panel>();
    if (!panel || !panel->floats) return;
    Destroy(Ref<Component>(panel));
    // The only card left its list empty, and so wherever it had been scrolled to.
    if (const Ref<ScrollView> list = GetObject().GetInParents<ScrollView>()) list->Settle();
}

void DragItem::OnDisable() {
    // Hidden in the finger's hand: nothing will end the drag any more.
    if (isDragging) OnDragDropEnd();
    isPressed = false;
    touch = nullptr;
}

void DragItem::Describe(Class<DragItem>& c) {
    FIELD(isInteractable);
    FIELD(cloneOnDrag);
    FIELD(restriction);
    FIELD(holdTime).Range(0, 10);
    FIELD(isDragging).ReadOnly();
    METHOD(OnDragStart);
    METHOD(OnPress);
    METHOD(OnDrag);
    METHOD(OnDragEnd);
}
COMPONENT(DragItem);

}  // namespace rovane
