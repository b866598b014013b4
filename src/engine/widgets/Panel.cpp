/*
 * Draws a panel's part of the object tree and works out the regions that cut it. Panel::Draw
 * pushes the clips of the panels around it, outermost first, then lets a PanelPainter collect the
 * widgets and draw them in order of depth. While it walks down the tree, the painter hands on
 * opacity, the box beneath, the state of controls and the shift of pressed ones. An enabled panel
 * further down is left out with all below it, as it has its own Draw. GetDrawn uses the same walk
 * without a canvas, and the UiRoot at the end scales the canvas to the world.
 */
#include "engine/widgets/Panel.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/render/Canvas.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/Style.h"
#include "engine/widgets/UiRoot.h"

namespace rovane {

void ClipRegion::Describe(Class<ClipRegion>& c) {
    FIELD(center);
    FIELD(size);
}

// --- the clip region

Vec2 Panel::GetSize() const {
    // A base clip counts only with both sides above 0, and then overrides width and height.
    // Otherwise each side that is not set takes the room above.
    if (baseClip.size.x > 0 && baseClip.size.y > 0) return baseClip.size;
    if (width > 0 && height > 0) return {width, height};
    const Rect room = RoomAbove(GetObject());
    return {width > 0 ? width : room.width, height > 0 ? height : room.height};
}

Rect Panel::GetInnerRect() const {
    const Vec2 size = GetSize(), share = ShareOf(pivot);
    if (baseClip.size.x > 0 && baseClip.size.y > 0)
        return {baseClip.center.x - size.x / 2, baseClip.center.y - size.y / 2, size.x, size.y};
    // The pivot is the origin: 200 wide and centred reaches from -100 to 100. With margins of 10
    // left and right, Constrain makes that -90 to 90.
    Rect rect{-share.x * size.x, -share.y * size.y, size.x, size.y};
    if (clipping != Clipping::Constrain) return rect;
    const Screen::Margins notch = Screen::GetSafeMargins();
    rect.x += notch.left;
    rect.y += notch.bottom;
    rect.width = std::max(0.0f, rect.width - notch.left - notch.right);
    rect.height = std::max(0.0f, rect.height - notch.bottom - notch.top);
    return rect;
}

// The inner rectangle moved by clipOffset. This is what clips the content, so changing the offset
// moves the window and not the widgets.
Rect Panel::GetRect() const {
    Rect rect = GetInnerRect();
    rect.x += clipOffset.x;
    rect.y += clipOffset.y;
    return rect;
}

ClipRegion Panel::GetFinalClip() const {
    const Rect rect = GetRect();
    return {rect.Center(), {rect.width, rect.height}};
}

// --- drawing

namespace {

/// Gathers the widgets of one panel and draws them by depth, then as they stand in the tree.
class PanelPainter {
public:
    struct Item {
        const Widget* widget;
        WidgetState state;
        int depth;
        Vec2 shift;  // under a pressed control everything goes down with it
    };

    /// Without a canvas it only gathers.
    explicit PanelPainter(const Panel& panel, Canvas* canvas = nullptr);
    const std::vector<Item>& GetItems() const { return items; }
    /// `seen`: what is left of the world after clipping; without a size, all of it.
    void Paint(const Rect& seen);

private:
    void Gather(const Object& object, const Panel* panel, WidgetState state, int depth, Vec2 shift);
    static bool IsOutside(const Widget& widget, const Rect& seen);

    Canvas* const canvas;
    std::vector<Item> items;
};

enum class Role : signed char { Unknown, Other, Widget, Panel, Control };

/// Asked for every component in every frame, so it is remembered for each class.
Role RoleOf(const Component& component) {
    static std::vector<Role> known;
    const std::size_t id = std::size_t(component.GetClass().Id());
    if (id >= known.size()) known.resize(id + 64, Role::Unknown);
    // Panel is asked for before Widget, because a Panel is a Widget too and would be taken for a
    // plain one.
    if (known[id] == Role::Unknown)
        known[id] = dynamic_cast<const Panel*>(&component)     ? Role::Panel
                    : dynamic_cast<const Widget*>(&component)  ? Role::Widget
                    : dynamic_cast<const Control*>(&component) ? Role::Control
                                                               : Role::Other;
    return known[id];
}

PanelPainter::PanelPainter(const Panel& panel, Canvas* canvas) : canvas(canvas) {
    // The panel starts with what it would have inherited from the frames above. They are found
    // from the inside out and applied from the outside in, since each ground builds on the state
    // before it. Opacities multiply: 0.5 and 0.8 give 0.4.
    std::vector<const Widget*> above;
    for (Ref<Widget> frame = Widget::FrameAbove(panel.GetObject()); frame;
         frame = Widget::FrameAbove(frame->GetObject()))
        above.push_back(frame.Get());
    WidgetState state;
    for (auto frame = above.rbegin(); frame != above.rend(); ++frame) {
        state.alpha *= (*frame)->alpha;
        state.ground = (*frame)->GetGround(state);
    }
    Gather(panel.GetObject(), &panel, state, 0, Vec2(0));
    const auto isBefore = [](const Item& a, const Item& b) { return a.depth < b.depth; };
    // The sort must be stable: widgets of equal depth keep their order in the tree, parents before
    // children.
    if (!std::is_sorted(items.begin(), items.end(), isBefore))
        std::stable_sort(items.begin(), items.end(), isBefore);
}

// State, depth and shift are passed by value, so what an object changes reaches its children but
// not its siblings.
void PanelPainter::Gather(const Object& object, const Panel* panel, WidgetState state, int depth,
                          Vec2 shift) {
    const Widget* frame = nullptr;
    const Control* control = nullptr;
    for (const Component* component : object.Components()) {
        const Role role = RoleOf(*component);
        if (role == Role::Panel && component != panel && component->IsEnabled()) return;  // draws itself
        if (role == Role::Control && !control) control = static_cast<const Control*>(component);
        if ((role == Role::Widget || role == Role::Panel) && !frame)
            frame = static_cast<const Widget*>(component);
    }
    if (frame) state.alpha *= frame->alpha;
    // Opacity only multiplies on the way down, so the whole branch is dropped here.
    if (state.alpha < 0.002f) return;
    // Depths add up along the tree: a frame of 3 in a frame of 2 is drawn at 5. The panel's own
    // depth is left out, as it would be the same for all its widgets.
    if (frame && frame != panel) depth += frame->depth;

    float sink = 0;
    if (control && control->IsEnabled()) {
        // Once off, everything below stays off, even a control that is interactable itself.
        state.isOff = state.isOff || !control->isInteractable;
        state.boxStyle = control->GetBoxStyle();
        state.tint = control->defaultColor;
        sink = control->GetSink();
    }
    state.sink = sink;
    // The frame is drawn on what lies beneath it, while the other widgets here and the children
    // stand on the frame. So the former ground is kept for the frame's own item.
    const Style* const ground = state.ground;
    if (frame) state.ground = frame->GetGround(state);

    for (const Component* component : object.Components()) {
        if (!component->IsEnabled() || RoleOf(*component) != Role::Widget) continue;
        const auto* widget = static_cast<const Widget*>(component);
        // The frame's depth and opacity are already in the inherited values; each other widget
        // adds its own to its item alone.
        items.push_back({widget, state, widget == frame ? depth : depth + widget->depth, shift});
        if (widget == frame) {
            items.back().state.ground = ground;
            if (sink == 0 || !canvas) continue;
            const float lip = frame->GetStyle().box.lip;
            canvas->SetPlace(object);
            // Down is against the object's y axis as the canvas places it, so the shift follows
            // its scale and turn. The lip limits the way: with a lip of 4 and a press depth of 6,
            // a sink of 0.5 moves by 2. Children get the same shift, and the frame with a lip
            // stays where it is.
            shift -= canvas->GetPlace().y *
                     (sink * (lip > 0 ? std::min(lip, Style::PressDepth()) : Style::PressDepth()));
            // What has no lip to sink into goes down as a whole.
            if (lip <= 0) items.back().shift = shift;
        } else {
            items.back().state.alpha *= widget->alpha;
        }
    }

    // Look, tint and sink belong to the control's own object; left in place, they would restyle
    // the boxes of its children.
    state.boxStyle = {};
    state.tint = {};
    state.sink = 0;
    for (const Ref<Object>& child : object.Children())
        if (child && child->IsActiveSelf()) Gather(*child, nullptr, state, depth, shift);
}

bool PanelPainter::IsOutside(const Widget& widget, const Rect& seen) {
    const Rect rect = widget.GetRect();
    const Object& object = widget.GetObject();
    const Vec3 a = object.ToWorld({rect.x, rect.y, 0}), b = object.ToWorld({rect.XMax(), rect.YMax(), 0});
    // A little room for shadows, badges and turned widgets.
    const float spare = std::abs(b.x - a.x) + std::abs(b.y - a.y);
    return std::max(a.x, b.x) + spare < seen.x || std::min(a.x, b.x) - spare > seen.XMax() ||
           std::max(a.y, b.y) + spare < seen.y || std::min(a.y, b.y) - spare > seen.YMax();
}

void PanelPainter::Paint(const Rect& seen) {
    for (const Item& item : items) {
        if (seen.width > 0 && IsOutside(*item.widget, seen)) continue;
        canvas->SetPlace(item.widget->GetObject());
        if (item.shift != Vec2(0)) {
            Place2D place = canvas->GetPlace();
            place.origin += item.shift;
            canvas->SetPlace(place);
        }
        canvas->SetAlpha(item.state.alpha);
        item.widget->Draw(*canvas, item.state);
    }
}

/// The panels whose clip regions cut this one's content, the innermost first.
std::vector<const Panel*> ClippingPanels(const Panel& panel) {
    std::vector<const Panel*> found;
    for (Ref<Panel> each = panel.GetObject().GetInParents<Panel>(); each;) {
        if (each->clipping == Panel::Clipping::Clip && each->IsEnabled()) found.push_back(each.Get());
        if (each->floats) break;
        const Ref<Object> above = each->GetObject().GetParent();
        each = above ? above->GetInParents<Panel>() : nullptr;
    }
    return found;
}

// Two opposite corners are enough for a panel that is not turned.
Rect WorldRect(const Panel& panel) {
    const std::array<Vec3, 4> corners = panel.GetWorldCorners();
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

// Without an overlap a side comes out negative: 0 to 10 and 15 to 20 give a width of -5. Callers
// have to check for that.
Rect Common(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.XMax(), b.XMax()) - x, std::min(a.YMax(), b.YMax()) - y};
}

}  // namespace

void Panel::Draw(Canvas& canvas) {
    const std::vector<const Panel*> clips = ClippingPanels(*this);
    Rect seen;
    for (auto clip = clips.rbegin(); clip != clips.rend(); ++clip) {
        const ClipRegion region = (*clip)->GetFinalClip();
        canvas.SetPlace((*clip)->GetObject());
        // A region is given in the space of its own panel, so the canvas has to be placed there
        // before each push.
        canvas.PushClip(region.center, region.size, (*clip)->softness);
        seen = clip == clips.rbegin() ? WorldRect(**clip) : Common(seen, WorldRect(**clip));
    }
    // Without clips `seen` has no size, which Paint takes as no limit. With clips that share no
    // area, not even the gathering is done. The pops below happen either way and match the pushes.
    if (clips.empty() || (seen.width > 0 && seen.height > 0)) PanelPainter(*this, &canvas).Paint(seen);
    for (std::size_t i = 0; i < clips.size(); ++i) canvas.PopClip();
}

std::vector<Panel::Drawn> Panel::GetDrawn() const {
    std::vector<Drawn> all;
    const PanelPainter painter(*this);
    for (const PanelPainter::Item& item : painter.GetItems()) all.push_back({item.widget, item.state});
    return all;
}

Rect Panel::GetModelClip() const {
    const std::vector<const Panel*> clips = ClippingPanels(*this);
    const Ref<Camera> camera = Camera::ForLayer(GetObject().GetLayer());
    if (clips.empty() || !camera) return {};
    Rect seen = WorldRect(*clips[0]);
    for (const Panel* clip : clips) seen = Common(seen, WorldRect(*clip));
    const Vec3 low = camera->ToScreen({seen.x, seen.y, 0}),
               high = camera->ToScreen({seen.XMax(), seen.YMax(), 0});
    // At least 1 by 1, so that a panel clipped to nothing differs from an unclipped one, which
    // gets an empty rectangle above.
    return {low.x, low.y, std::max(1.0f, high.x - low.x), std::max(1.0f, high.y - low.y)};
}

void Panel::OnEnable() {
    Widget::OnEnable();
    ShowLayer();
    static int turns = 0;
    // The count is shared by all panels: the one switched on last has the highest turn, and
    // switching on again gives a new one.
    turn = ++turns;
}

void Panel::OnDisable() {
    HideLayer();
    Widget::OnDisable();
}

void Panel::Describe(Class<Panel>& c) {
    c.Base<Widget>();
    FIELD(clipping);
    FIELD(baseClip);
    FIELD(clipOffset);
    FIELD(softness);
    FIELD(floats);
    FIELD(curtain);
    FIELD(onClipMove);
}
COMPONENT(Panel);

// --- the canvas

void UiRoot::OnCreate() {
    // The canvas height always spans 2 units of the world: at a height of 1000 the scale is 0.002.
    GetObject().SetLocalScale(Vec3(2 / Screen::GetCanvasSize().y));
}

void UiRoot::OnFrame() {
    // The same expression is compared with its own earlier result, so the scale is set again only
    // after the canvas height or the scale has changed.
    if (GetObject().GetLocalScale().y != 2 / Screen::GetCanvasSize().y) OnCreate();
}

void UiRoot::Describe(Class<UiRoot>& c) {
    c.Base<Panel>();
}
COMPONENT(UiRoot);

}  // namespace rovane
