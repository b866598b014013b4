/*
 * Update follows the fingers from Input, asks Find what lies under each, and sends those objects
 * hover, press, drag, tooltip and click messages. Find compares hit areas and models met by a ray
 * in drawing order, and lets a near miss still reach a small control. A finger goes through Begin,
 * then Move and Hold, then End, where the flags gathered on its way decide whether it was a tap.
 * HitArea registers itself while enabled, and Listener passes the messages on as events. Positions
 * stay in screen pixels; deltas and limits are in canvas units.
 */
#include "engine/widgets/Touches.h"

#include <algorithm>
#include <glm/common.hpp>

#include "core/Host.h"
#include "core/Time.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/DragItem.h"
#include "engine/widgets/DragScroll.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TapSound.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Ui.h"

namespace rovane {

constexpr float TooltipTime = 0.5f;
constexpr float FingerSize = 140;                              // canvas units: 9 mm on a phone
constexpr float SecondTapTime = 0.3f, SecondTapDistance = 40;  // canvas units
constexpr float SeeingTime = 0.5f;                             // until what has come can be meant

/// Canvas units for one of the screen.
static float GetUnit() {
    return Screen::GetCanvasSize().y / Screen::GetSize().y;
}

float Touches::GetSlip() {
    return Slip / GetUnit();
}

// --- what lies under a finger

namespace {

/// A candidate, and what decides which one is drawn last.
struct Candidate {
    const Object* object = nullptr;
    int camera = -1;
    const Panel* panel = nullptr;
    bool isModel = false;
    int depth = 0;
};

int PlaceAmongSiblings(const Object& object) {
    const Ref<Object> parent = object.GetParent();
    if (!parent) return 0;
    const std::vector<Ref<Object>>& all = parent->Children();
    for (std::size_t i = 0; i < all.size(); ++i)
        if (all[i].Get() == &object) return int(i);
    return 0;
}

/// Whether `a` stands later in the tree than `b`; what stands below another comes later.
bool StandsLater(const Object& a, const Object& b) {
    // The way lists the places from the root down, hence the reverse. Vectors compare element by
    // element and a prefix is the smaller, so a child at {0, 2, 1} comes after its parent at {0,
    // 2} but before {0, 3}.
    const auto wayTo = [](const Object& object) {
        std::vector<int> way;
        for (const Object* each = &object; each; each = each->GetParent().Get())
            way.push_back(PlaceAmongSiblings(*each));
        std::reverse(way.begin(), way.end());
        return way;
    };
    return wayTo(a) > wayTo(b);
}

// The first difference decides: camera, panel, model over widgets, depth, and last the place in
// the tree. Depths are summed only up to the panel, so panels have to be compared before them.
// Equal candidates give false, and the one found earlier stays.
bool IsDrawnLater(const Candidate& a, const Candidate& b) {
    if (a.camera != b.camera) return a.camera > b.camera;
    if (a.panel != b.panel) {
        if (!a.panel || !b.panel) return a.panel;
        if (a.panel->depth != b.panel->depth) return a.panel->depth > b.panel->depth;
        return a.panel->GetTurn() > b.panel->GetTurn();
    }
    if (a.isModel != b.isModel) return a.isModel;
    if (a.depth != b.depth) return a.depth > b.depth;
    return StandsLater(*a.object, *b.object);
}

// The object's plane is z = 0 in its own space. Two points of the ray are brought there and the
// line through them is followed to it: from z 10 to 8 the step is -2, so the crossing lies 5 steps
// along. A ray nearly parallel to the plane gives none.
std::optional<Vec2> Cross(const Ray& ray, const Object& object) {
    const Vec3 from = object.ToLocal(ray.origin), to = object.ToLocal(ray.origin + ray.direction);
    const float step = to.z - from.z;
    if (std::abs(step) < 1e-6f) return {};
    const Vec3 point = from + (to - from) * (-from.z / step);
    return Vec2(point);
}

// Each clipping panel on the way up has to contain the point, since an inner one may itself be cut
// off by an outer one. A floating panel still clips what is in it but ends the walk. Going on from
// the panel's parent avoids finding the same panel again.
bool IsClippedAway(const Object& object, const Ray& ray) {
    for (Ref<Panel> panel = object.GetInParents<Panel>(); panel;) {
        if (panel->clipping == Panel::Clipping::Clip && panel->IsEnabled()) {
            const std::optional<Vec2> point = Cross(ray, panel->GetObject());
            if (!point || !panel->GetRect().Contains(*point)) return true;
        }
        if (panel->floats) break;
        const Ref<Object> above = panel->GetObject().GetParent();
        panel = above ? above->GetInParents<Panel>() : nullptr;
    }
    return false;
}

int DepthAbove(const Object& object) {
    const Ref<Widget> above = Widget::FrameAbove(object);
    return above ? above->GetFinalDepth() : 0;
}

bool IsInvisible(const Object& object) {
    Ref<Widget> frame = Widget::FrameOf(object);
    if (!frame) frame = Widget::FrameAbove(object);
    return frame && frame->GetFinalAlpha() <= 0;
}

// What hangs from the finger lies right under it, so a drop would otherwise find the dragged item
// and not its target. Items may be nested, so the walk goes on past one that is not being dragged.
bool IsCarried(const Object& object) {
    if (DragItem::Dragged().IsEmpty()) return false;
    for (Ref<DragItem> item = object.GetInParents<DragItem>(); item;) {
        if (item->isDragging) return true;
        const Ref<Object> above = item->GetObject().GetParent();
        item = above ? above->GetInParents<DragItem>() : nullptr;
    }
    return false;
}

/// What lies on top at this point.
Candidate FindTop(const std::vector<HitArea*>& areas, Vec2 point) {
    std::vector<const Camera*> cameras;
    std::vector<Ray> rays;
    for (const Ref<Camera>& camera : Camera::GetActive()) {
        if (!camera || !camera->takesTouches) continue;
        cameras.push_back(camera.Get());
        rays.push_back(camera->ScreenRay(point));
    }

    Candidate top;
    // The order is compared first, because hiding and clipping cost walks up the tree that only a
    // would-be winner needs. A refused candidate leaves the best so far in place.
    const auto consider = [&](const Candidate& candidate) {
        const Object& object = *candidate.object;
        if (top.object && !IsDrawnLater(candidate, top)) return;
        if (IsInvisible(object) || IsCarried(object) ||
            IsClippedAway(object, rays[std::size_t(candidate.camera)]))
            return;
        top = candidate;
    };
    for (const HitArea* area : areas) {
        const Object& object = area->GetObject();
        // Of several cameras that draw this layer the last one counts, as its picture lies on top.
        int camera = int(cameras.size()) - 1;
        while (camera >= 0 && !cameras[std::size_t(camera)]->mask.Has(object.GetLayer())) --camera;
        if (camera < 0) continue;
        const std::optional<Vec2> met = Cross(rays[std::size_t(camera)], object);
        if (!met || !area->GetRect().Contains(*met)) continue;
        const Ref<Widget> frame = Widget::FrameOf(object);
        consider({&object, camera, object.GetInParents<Panel>().Get(), false,
                  frame ? frame->GetFinalDepth() : DepthAbove(object)});
    }
    // Models need no HitArea: whatever collider the ray meets takes part, and can cover widgets
    // even when it does nothing with a tap.
    for (std::size_t i = 0; i < cameras.size(); ++i) {
        const std::optional<Hit> hit =
            Physics::Raycast(rays[i].origin, rays[i].direction, cameras[i]->farPlane, cameras[i]->mask);
        if (!hit || !hit->collider) continue;
        const Object& object = hit->collider->GetObject();
        consider({&object, int(i), object.GetInParents<Panel>().Get(), true, 0});
    }
    return top;
}

/// How far from a control a finger may come down, and where on the control that would have been; none: it is
/// too far away.
struct Miss {
    // In canvas units, while `meant` is in screen pixels, ready for FindTop.
    float distance;
    Vec2 meant;
};
std::optional<Miss> Measure(const HitArea& area, Vec2 point) {
    const Object& object = area.GetObject();
    const Ref<Camera> camera = Camera::ForLayer(object.GetLayer());
    if (!camera) return {};
    const Rect rect = area.GetRect();
    const Vec2 a(camera->ToScreen(object.ToWorld({rect.x, rect.y, 0}))),
        b(camera->ToScreen(object.ToWorld({rect.XMax(), rect.YMax(), 0})));
    const Vec2 low = glm::min(a, b), high = glm::max(a, b);
    // One pixel inside the edge, so that rounding does not put the point outside when FindTop
    // tries it. The inner max keeps the upper bound from falling below the lower one on a control
    // under two pixels wide.
    const Vec2 meant = glm::clamp(point, low + Vec2(1), glm::max(high - Vec2(1), low + Vec2(1)));
    const float unit = GetUnit();
    const Vec2 miss = glm::abs(point - meant) * unit;
    // A control is widened to the size of a finger: one 60 units wide gets (140 - 60) / 2 = 40 on
    // either side. A larger one keeps two pixels, which covers the one lost to the clamp.
    const Vec2 reach = glm::max((Vec2(FingerSize) - (high - low) * unit) * 0.5f, Vec2(2 * unit));
    if (miss.x > reach.x || miss.y > reach.y) return {};
    return Miss{Length(miss), meant};
}

}  // namespace

/// A small control is meant by whoever just misses it and meets nothing else that could be tapped.
Ref<Object> Touches::Find(Vec2 point) const {
    const Candidate top = FindTop(areas, point);
    Ref<Object> found = const_cast<Object*>(top.object);
    // A direct hit on something tappable wins. While an item is dragged there is no help for near
    // misses, so a drop goes just where the finger is.
    if ((found && Ui::TakesTaps(*found)) || !DragItem::Dragged().IsEmpty()) return found;
    float nearest = FingerSize;
    for (const HitArea* area : areas) {
        if (!area->GetObject().Get<Control>()) continue;
        const std::optional<Miss> miss = Measure(*area, point);
        if (!miss || miss->distance >= nearest) continue;
        const Candidate there = FindTop(areas, miss->meant);
        // The control has to be on top at its own nearest point and above what was hit directly;
        // otherwise a button would react through a window that covers it.
        if (there.object != &area->GetObject() || (top.object && !IsDrawnLater(there, top))) continue;
        nearest = miss->distance;
        found = const_cast<Object*>(there.object);
    }
    return found;
}

void Touches::Add(HitArea& area) {
    // IsDoubleTap reads this time. The list holds bare pointers, so an area has to leave it before
    // it is destroyed; HitArea::OnDisable sees to that.
    area.cameAt = now;
    areas.push_back(&area);
}
void Touches::Remove(HitArea& area) {
    std::erase(areas, &area);
}

// --- messages

template <class... A>
static void Tell(const Ref<Object>& object, std::string_view message, const A&... values) {
    if (object) object->Send(message, values...);
}

/// Whether drags that begin on an object are for the object itself. A DragItem may refuse them, and then its
/// list scrolls.
static bool TakesDrags(const Object& object) {
    for (const Component* component : object.Components()) {
        if (dynamic_cast<const DragScroll*>(component)) return true;  // switched off, it wants no scrolling
        if (!component->IsEnabled() || dynamic_cast<const DragItem*>(component)) continue;
        // Every Listener has an OnDrag method, so only its handlers tell whether anybody wants the
        // drag.
        if (const auto* listener = dynamic_cast<const Listener*>(component)) {
            if (listener->onDrag.Count() + listener->onDragStart.Count() > 0) return true;
        } else if (component->GetClass().Info().FindMethod("OnDrag")) {
            return true;
        }
    }
    return false;
}

static bool Explains(const Object& object) {
    for (const Component* component : object.Components()) {
        const auto* listener = dynamic_cast<const Listener*>(component);
        if (listener ? listener->onTooltip.Count() > 0
                     : component->GetClass().Info().FindMethod("OnTooltip") != nullptr)
            return true;
    }
    return false;
}

static bool IsBeingDragged(const Ref<Object>& object) {
    const Ref<DragItem> item = object ? object->Get<DragItem>() : nullptr;
    return item && item->isDragging;
}

bool Touches::IsDoubleTap(Vec2 point) const {
    if (Distance(point, tappedAt) * GetUnit() >= SecondTapDistance) return false;
    if (now - tappedTime < SecondTapTime) return true;
    // A slower second tap still counts if the area under it is new. After a tap at 10.0 a window
    // comes at 10.1; at 10.4 the tap is 0.4 s old, too long for the first test, but the area only
    // 0.3 s, below 0.5.
    const Ref<Object> under = Find(point);
    const Ref<HitArea> area = under ? under->Get<HitArea>() : nullptr;
    return area && now - area->cameAt < SeeingTime;
}

void Touches::Begin(Finger& finger) {
    Touch& touch = *finger.touch;
    touch.current = touch.pressed = touch.last = finger.began = Find(touch.position);
    if (!finger.began) return;
    // Many tap everything twice. The second tap is no answer to a question that the first one has opened, is
    // not for the screen that it has led to, and does not switch back what it has switched.
    finger.isRepeating =
        IsDoubleTap(touch.position) && (!(finger.began == tapped) || finger.began->Get<Toggle>());
    // IsRushing is asked before Press below can change the answer. A finger that stops rushing
    // content must not tap what happens to lie there.
    const Ref<ScrollView> around = finger.began->GetInParents<ScrollView>();
    finger.isStopping = around && around->IsRushing();
    if (!TakesDrags(*finger.began)) finger.view = around;
    if (finger.view) finger.view->Press(true);
    Tell(touch.current, "OnHover", true);
    Tell(touch.pressed, "OnPress", true);
}

void Touches::Move(Finger& finger, Vec2 delta) {
    Touch& touch = *finger.touch;
    touch.totalDelta += delta;
    const Ref<Object> under = Find(touch.position);
    if (!(under == touch.current)) {
        touch.last = touch.current;
        touch.current = under;
        Tell(touch.last, "OnHover", false);
        Tell(touch.current, "OnHover", true);
    }
    if (!finger.isDragging) {
        if (Length(touch.totalDelta) < Slip) return;
        finger.isDragging = true;
        EndTooltip(finger);
        const Ref<HitArea> area = touch.pressed ? touch.pressed->Get<HitArea>() : nullptr;
        finger.isGivenAway = area && area->passesDrags;
        if (finger.isGivenAway) return;
        // Steps of 8, 8 and 8 units pass the slip of 20 at the third, and the first OnDrag reports
        // 24.
        delta = touch.totalDelta;  // nothing of the way is lost
        touch.dragged = touch.pressed;
        Tell(touch.dragged, "OnDragStart");
    }
    if (finger.isGivenAway) return;
    Tell(touch.dragged, "OnDrag", delta);
    // Asked after OnDragStart, in which an item may take or refuse the drag: the list scrolls only
    // if it is not being dragged.
    if (finger.view && !IsBeingDragged(touch.dragged)) finger.view->Drag(delta);
}

void Touches::Hold(Finger& finger) {
    if (finger.isDragging || finger.isExplaining || !finger.touch->pressed) return;
    finger.held += Time::UnscaledDelta();
    if (finger.held < TooltipTime || !Explains(*finger.touch->pressed)) return;
    finger.isExplaining = true;
    Tell(finger.touch->pressed, "OnTooltip", true);
}

void Touches::EndTooltip(Finger& finger) {
    // isExplaining stays set, because End looks at it after this call to refuse the tap.
    if (finger.isExplaining) Tell(finger.touch->pressed, "OnTooltip", false);
    finger.held = 0;
}

void Touches::GiveAway(int finger) {
    for (const Shared<Finger>& each : fingers) {
        if (each->touch->finger != finger || each->isGivenAway) continue;
        EndTooltip(*each);
        // isDragging is set as well, which keeps Hold from explaining; isGivenAway silences the
        // drag messages of Move and End and rules out a tap.
        each->isDragging = each->isGivenAway = true;
    }
}

// isTap is settled before the drop and drag messages go out, since their handlers could change
// what it depends on. A finger that slips 30 units on a plain button outside a list still taps if
// it ends there; inside a list the same slip was scrolling. A touch whose `pressed` is no longer
// what the finger began on is no tap either.
void Touches::End(Finger& finger, bool isCanceled) {
    Touch& touch = *finger.touch;
    EndTooltip(finger);
    // Whoever was dragged, scrolled or explained was not tapped.
    const bool isTap =
        !isCanceled && !finger.isExplaining && !finger.isGivenAway && !finger.isStopping &&
        !finger.isRepeating && touch.pressed && touch.current == touch.pressed &&
        touch.pressed == finger.began &&
        !(finger.isDragging && (finger.view || TakesDrags(*touch.pressed) || IsBeingDragged(touch.dragged)));
    if (finger.isDragging && !finger.isGivenAway) {
        if (isCanceled) touch.current = nullptr;
        if (touch.current && !(touch.current == touch.dragged)) Tell(touch.current, "OnDrop", touch.dragged);
        Tell(touch.dragged, "OnDragEnd");
    }
    if (finger.view) finger.view->Press(false);
    Tell(touch.pressed, "OnPress", false);
    if (isTap) {
        // Noted before OnClick, so that a SpendTap called by its handler clears this tap and is
        // not overwritten.
        tapped = touch.pressed;
        tappedAt = touch.position;
        tappedTime = now;
        Tell(touch.pressed, "OnClick");
    }
    Tell(touch.current, "OnHover", false);
}

void Touches::Update() {
    constexpr float LongestFrame = 0.1f;  // what is tapped during a hitch has not been seen yet
    // A stall of 0.8 s adds only 0.1 to `now`, by which taps and new areas are timed.
    now += std::min(Time::UnscaledDelta(), LongestFrame);
    const float unit = GetUnit();
    for (const Input::Finger& input : Input::Fingers()) {
        const auto isSame = [&](const Shared<Finger>& each) { return each->touch->finger == input.id; };
        const auto found = std::find_if(fingers.begin(), fingers.end(), isSame);
        Shared<Finger> finger = found == fingers.end() ? nullptr : *found;
        if (!finger) {
            if (!input.began) continue;
            finger = New<Finger>();
            finger->touch = New<Touch>();
            finger->touch->finger = input.id;
            fingers.push_back(finger);
        }
        // Set before any message, so that handlers get this finger's touch from Ui::GetTouch.
        running = finger->touch;
        finger->touch->position = input.position;
        if (input.began) {
            Begin(*finger);
        } else if (input.delta != Vec2(0)) {
            Move(*finger, input.delta * unit);
        }
        Hold(*finger);
        // A finger that came and went within one frame gets both Begin and End in this round.
        if (!input.ended) continue;
        End(*finger, input.isCanceled);
        std::erase(fingers, finger);
    }
    running = fingers.empty() ? nullptr : fingers[0]->touch;

    if (const float wheel = Input::Wheel(); wheel != 0)
        if (const Ref<Object> under = Find(Input::Pointer()))
            if (const Ref<ScrollView> view = under->GetInParents<ScrollView>()) view->Turn(wheel);
}

// --- for everybody

namespace Ui {

Ref<Listener> Listen(Ref<Object> object) {
    HitArea::Ensure(*object);
    const Ref<Listener> listener = object->Get<Listener>();
    return listener ? listener : object->Add<Listener>();
}

Shared<Touch> GetTouch() {
    return Single<Touches>().running;
}
void SetTouch(Shared<Touch> touch) {
    Single<Touches>().running = std::move(touch);
}
// Forgets the object but not the place and time of the tap, so in Begin a quick second tap there
// matches no object and counts as repeating.
void SpendTap() {
    Single<Touches>().SpendTap();
}

Ref<Object> FindAt(Vec2 point) {
    return Single<Touches>().Find(point);
}

// A Listener has an OnClick method in any case, so its handlers are counted instead.
bool TakesTaps(const Object& object) {
    for (const Component* component : object.Components()) {
        const auto* listener = dynamic_cast<const Listener*>(component);
        if (listener ? listener->onClick.Count() + listener->onPress.Count() > 0
                     : component->GetClass().Info().FindMethod("OnClick") != nullptr)
            return true;
    }
    return false;
}

std::optional<Vec2> PointOn(const Object& object, Vec2 point) {
    const Ref<Camera> camera = Camera::ForLayer(object.GetLayer());
    return camera ? Cross(camera->ScreenRay(point), object) : std::nullopt;
}

}  // namespace Ui

// --- hit areas

Rect HitArea::GetRect() const {
    const Ref<Widget> frame = Widget::FrameOf(GetObject());
    // Both sides must be positive to count: 100 by 0 falls back to the frame. Center (10, 0) with
    // size (100, 40) gives a low corner of (-40, -20).
    if (size.x > 0 && size.y > 0) return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    return frame ? frame->GetRect() : Rect();
}

void HitArea::Ensure(Object& object) {
    if (!object.Get<HitArea>()) object.Add<HitArea>();
}

// Coming back after being disabled stamps the area anew, so IsDoubleTap takes it for new again.
void HitArea::OnEnable() {
    Single<Touches>().Add(*this);
}

void HitArea::OnDisable() {
    Single<Touches>().Remove(*this);
}

void HitArea::Describe(Class<HitArea>& c) {
    FIELD(center);
    FIELD(size);
    FIELD(passesDrags);
}
COMPONENT(HitArea);

// --- listeners

void Listener::OnClick() {
    if (onClick.Count() > 0) TapSound::Play();
    onClick.Fire(&GetObject());
}
void Listener::OnPress(bool isPressed) {
    onPress.Fire(isPressed);
}
void Listener::OnHover(bool isOver) {
    onHover.Fire(isOver);
}
void Listener::OnDragStart() {
    onDragStart.Fire();
}
void Listener::OnDrag(Vec2 delta) {
    onDrag.Fire(delta);
}
void Listener::OnDragEnd() {
    onDragEnd.Fire();
}
void Listener::OnDrop(Ref<Object> dropped) {
    onDrop.Fire(dropped);
}
void Listener::OnTooltip(bool isShown) {
    onTooltip.Fire(isShown);
}

void Listener::Describe(Class<Listener>& c) {
    FIELD(onClick);
    FIELD(onPress);
    FIELD(onHover);
    FIELD(onDragStart);
    FIELD(onDrag);
    FIELD(onDragEnd);
    FIELD(onDrop);
    FIELD(onTooltip);
    METHOD(OnClick);
    METHOD(OnPress);
    METHOD(OnHover);
    METHOD(OnDragStart);
    METHOD(OnDrag);
    METHOD(OnDragEnd);
    METHOD(OnDrop);
    METHOD(OnTooltip);
}
COMPONENT(Listener);

}  // namespace rovane
