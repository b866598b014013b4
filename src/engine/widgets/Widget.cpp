/*
 * Computes where widgets lie, how opaque they are and in what order they are drawn, and fits them
 * to the frame above them. The first widget of an object is its frame: the others are laid out
 * inside it, and alpha and depth are gathered from it upwards. Anchors move and stretch only
 * frames. UpdateAnchors applies them and notes what they were applied to, so that RefreshAnchors
 * redoes only what has changed.
 */
#include "engine/widgets/Widget.h"

#include <algorithm>

#include "core/Host.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Style.h"

namespace rovane {

const Type& TypeFor<AnchorSide>::Get() {
    // A side is described as a Vec2, so it has to have the size of one.
    static_assert(sizeof(AnchorSide) == sizeof(Vec2));
    static const Type type = PlainType<AnchorSide>(Type::Kind::Vec2);
    return type;
}

void Anchor::Describe(Class<Anchor>& c) {
    FIELD(left);
    FIELD(right);
    FIELD(bottom);
    FIELD(top);
}

Ref<Widget> Widget::FrameOf(const Object& object) {
    return object.Get<Widget>();
}

Ref<Widget> Widget::FrameAbove(const Object& object) {
    for (Ref<Object> above = object.GetParent(); above; above = above->GetParent())
        if (Ref<Widget> frame = FrameOf(*above)) return frame;
    return nullptr;
}

Rect Widget::RoomAbove(const Object& object) {
    if (const Ref<Widget> frame = FrameAbove(object)) return frame->GetInnerRect();
    const Vec2 canvas = Screen::GetCanvasSize();
    return {-canvas.x / 2, -canvas.y / 2, canvas.x, canvas.y};
}

const Style& Widget::GetStyle() const {
    return Style::Get("");
}

bool Widget::IsFrame() const {
    return FrameOf(GetObject()).Get() == this;
}

// --- size

Vec2 Widget::GetSize() const {
    if (width > 0 && height > 0) return {width, height};
    Vec2 room{0, 0};
    // A frame has nothing to fill and takes 0 for a missing measure, while the others fill the
    // frame's content rectangle.
    if (!IsFrame()) {
        const Rect inner = FrameOf(GetObject())->GetContentRect();
        room = {inner.width, inner.height};
    }
    return {width > 0 ? width : room.x, height > 0 ? height : room.y};
}

// A frame lies around its origin: 100 by 40 with shares of 0.5 starts at (-50, -20). Another
// widget divides the spare room: 60 wide in 100, it starts 20 in.
Rect Widget::GetRect() const {
    const Vec2 size = GetSize(), share = ShareOf(pivot);
    if (IsFrame()) return {-share.x * size.x, -share.y * size.y, size.x, size.y};
    const Rect room = FrameOf(GetObject())->GetContentRect();
    return {room.x + share.x * (room.width - size.x), room.y + share.y * (room.height - size.y), size.x,
            size.y};
}

std::array<Vec3, 4> Widget::GetWorldCorners() const {
    const Rect rect = GetRect();
    const Object& object = GetObject();
    return {object.ToWorld({rect.x, rect.y, 0}), object.ToWorld({rect.x, rect.YMax(), 0}),
            object.ToWorld({rect.XMax(), rect.YMax(), 0}), object.ToWorld({rect.XMax(), rect.y, 0})};
}

// Two opposite corners stand for the whole, which holds only while neither object is turned.
// Without `to` the result is in world space.
static Rect Moved(const Rect& rect, const Object& from, const Object* to) {
    Vec3 low = from.ToWorld({rect.x, rect.y, 0}), high = from.ToWorld({rect.XMax(), rect.YMax(), 0});
    if (to) low = to->ToLocal(low), high = to->ToLocal(high);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect Widget::GetRectIn(const Object& space) const {
    return Moved(GetRect(), GetObject(), &space);
}

bool Widget::Overlaps(const Widget& other) const {
    return GetRectIn(other.GetObject()).Overlaps(other.GetRect());
}

float Widget::GetFinalAlpha() const {
    // A frame starts at 1, as the next line multiplies its own alpha in; otherwise it would count
    // twice.
    float product = IsFrame() ? 1 : alpha;
    if (const Ref<Widget> frame = FrameOf(GetObject())) product *= frame->alpha;
    for (Ref<Widget> above = FrameAbove(GetObject()); above; above = FrameAbove(above->GetObject()))
        product *= above->alpha;
    return product;
}

int Widget::GetFinalDepth() const {
    int sum = IsFrame() ? 0 : depth;
    for (Ref<Object> object = &GetObject(); object; object = object->GetParent()) {
        const Ref<Widget> frame = FrameOf(*object);
        const Ref<Panel> panel = object->Get<Panel>();
        if (frame && frame != panel) sum += frame->depth;  // a panel's own is its place among panels
        // The sum ends at the nearest panel, so final depths compare only within one panel.
        if (panel) break;
    }
    return sum;
}

// --- anchors

static bool IsSame(const AnchorSide& a, const AnchorSide& b) {
    return a.IsSet() == b.IsSet() && (!a.IsSet() || (a.share == b.share && a.offset == b.offset));
}

static bool IsSame(const Anchor& a, const Anchor& b) {
    return IsSame(a.left, b.left) && IsSame(a.right, b.right) && IsSame(a.bottom, b.bottom) &&
           IsSame(a.top, b.top);
}

bool Widget::HasAnchors() const {
    return anchor.left.IsSet() || anchor.right.IsSet() || anchor.bottom.IsSet() || anchor.top.IsSet();
}

/// One direction: where the widget's low side lies, and how long it is.
struct Span {
    float low, length;
};
// A room from -100 to 100 with shares 0 and 1 and offsets 10 and -10 gives low -90 and length 180.
// A single side moves the widget and keeps its length; crossed sides give length 0.
static Span Fit(const AnchorSide& first, const AnchorSide& second, Span room, Span now) {
    const float low = room.low + first.share * room.length + first.offset;
    const float high = room.low + second.share * room.length + second.offset;
    if (first.IsSet() && second.IsSet()) return {low, std::max(0.0f, high - low)};
    if (first.IsSet()) return {low, now.length};
    if (second.IsSet()) return {high - now.length, now.length};
    return now;
}

void Widget::UpdateAnchors() {
    if (!HasAnchors() || !IsFrame()) return;
    if (IsActiveAndEnabled()) Single<Layout>().Add(*this);

    Object& object = GetObject();
    const Ref<Object> parent = object.GetParent();
    const Ref<Widget> above = FrameAbove(object);
    Rect room = RoomAbove(object);
    // Noted before the room is converted, since RefreshAnchors compares the unconverted size.
    appliedSize = {room.width, room.height};
    appliedParent = above.Identity();
    appliedAnchor = anchor;
    // The position is relative to the parent, which may be a plain object between this one and the
    // frame above.
    if (above && &above->GetObject() != parent.Get()) room = Moved(room, above->GetObject(), parent.Get());

    const Vec2 share = ShareOf(pivot);
    const Vec3 place = object.GetLocalPosition();
    // A scrolled panel's object has gone off, and its clip region the other way: anchors hold the region.
    const Rect own = GetInnerRect(), seen = GetRect();
    const Vec2 shift{seen.x - own.x, seen.y - own.y};
    const Vec2 size{own.width, own.height};
    const Vec2 low{place.x + shift.x - share.x * size.x, place.y + shift.y - share.y * size.y};
    const Span x = Fit(anchor.left, anchor.right, {room.x, room.width}, {low.x, size.x});
    const Span y = Fit(anchor.bottom, anchor.top, {room.y, room.height}, {low.y, size.y});
    // Only two opposite sides set a measure; with one, a width of 0 stays 0 and the size is still
    // worked out by GetSize.
    if (anchor.left.IsSet() && anchor.right.IsSet()) width = x.length;
    if (anchor.bottom.IsSet() && anchor.top.IsSet()) height = y.length;
    object.SetLocalPosition(
        {x.low + share.x * x.length - shift.x, y.low + share.y * y.length - shift.y, place.z});
}

// Place and size stay as the anchors left them.
void Widget::DetachAnchors() {
    anchor = Anchor();
    Single<Layout>().Remove(*this);
}

void Widget::RefreshAnchors(int now) {
    // Once per pass, however many widgets below ask. The frame above goes first, as its new size
    // decides the room here. A pass numbered 0 would be skipped, as the field starts there.
    if (pass == now) return;
    pass = now;
    const Ref<Widget> above = FrameAbove(GetObject());
    if (above) above->RefreshAnchors(now);
    if (!HasAnchors()) return;
    const Rect room = RoomAbove(GetObject());
    if (above.Identity() != appliedParent || Vec2(room.width, room.height) != appliedSize ||
        !IsSame(anchor, appliedAnchor))
        UpdateAnchors();
}

void Widget::OnEnable() {
    UpdateAnchors();
}

void Widget::OnDisable() {
    if (HasAnchors()) Single<Layout>().Remove(*this);
}

void Widget::Describe(Class<Widget>& c) {
    FIELD(width).Range(0, 10'000);
    FIELD(height).Range(0, 10'000);
    FIELD(depth);
    FIELD(color);
    FIELD(alpha).Range(0, 1);
    FIELD(pivot);
    FIELD(anchor);
}
COMPONENT(Widget);

}  // namespace rovane
