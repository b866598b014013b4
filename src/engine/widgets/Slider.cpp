/*
 * Draws a bar filled to a share of its width and lets a finger change it. `value` is kept as
 * written, and GetShare() turns it into the 0 to 1 that drawing uses. Draw() paints the parts the
 * slider plays itself, while OnLateFrame() fits parts that are other widgets to the same share.
 * Press and drag both end in TakeFinger(), which passes a share to Set(), and that fires
 * `onChange`.
 */
#include "engine/widgets/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Camera.h"
#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Style.h"
#include "engine/widgets/Ui.h"

namespace rovane {

float Slider::GetShare() const {
    return std::isnan(value) ? 0 : std::clamp(value, 0.0f, 1.0f);
}

void Slider::Set(float next, bool silently) {
    // Not-a-number equals nothing, itself included, so setting it counts as a change each time.
    const bool isChange = !(next == value);
    value = next;
    if (isChange && !silently) onChange.Fire(value);
}

const Style& Slider::GetStyle() const {
    return Style::Get("track");
}

const Style* Slider::GetGround(const WidgetState&) const {
    return &GetStyle();
}

Vec2 Slider::GetSize() const {
    Vec2 size = Widget::GetSize();
    if (size.y <= 0) size.y = Theme::GetNumber("bar.height");
    return size;
}

void Slider::Draw(Canvas& canvas, const WidgetState& state) const {
    const Rect rect = GetRect();
    const float share = GetShare();
    if (background.Get() == this) {
        canvas.DrawBox(rect.Center(), {rect.width, rect.height}, GetStyle().box);
    }
    if (foreground.Get() == this && share > 0) {
        const Style& fill = Style::Get(state.isOff ? "line" : "bar." + style);
        const float inset = GetStyle().box.edge;
        // The fill lies inside the track's edge: a 200 by 20 bar with an edge of 2 leaves 196 by
        // 16. A share of 0.05 would be 9.8 wide and is drawn 16 wide.
        const float height = rect.height - 2 * inset, length = rect.width - 2 * inset;
        // Never narrower than its round ends.
        const float width = std::max(height, length * share);
        canvas.DrawBox({rect.x + inset + width / 2, rect.y + rect.height / 2}, {width, height}, fill.box,
                       color);
    }
    if (!isInteractable || thumb) return;
    // The thumb's centre runs from half its size to the width less that half, so it stays within
    // the bar.
    const float size = Style::Get("thumb").size.x;
    canvas.DrawBox({rect.x + size / 2 + share * (rect.width - size), rect.y + rect.height / 2}, Vec2(size),
                   Style::Get("thumb").box);
}

/// Parts made of other widgets follow the value, whoever wrote it.
void Slider::OnLateFrame() {
    const bool hasOwnFill = !foreground || foreground.Get() == this;
    if (hasOwnFill && !thumb) return;
    const Rect rect = GetRect();
    const float share = GetShare();
    if (!hasOwnFill) {
        foreground->width = rect.width * share;
        foreground->GetObject().SetActive(share > 0);
    }
    if (thumb) {
        const Vec3 place = GetObject().ToWorld({rect.x + share * rect.width, rect.y + rect.height / 2, 0});
        thumb->GetObject().SetPosition(place);
    }
}

void Slider::OnCreate() {
    // Draw() and OnLateFrame() tell by this self-reference which parts the slider paints itself.
    if (!foreground) foreground = this;
    if (!background) background = this;
    if (isInteractable) HitArea::Ensure(GetObject());
}

void Slider::TakeFinger() {
    const Shared<Touch> touch = Ui::GetTouch();
    if (!touch || !isInteractable) return;
    const std::optional<Vec2> point = Ui::PointOn(GetObject(), touch->position);
    if (!point) return;
    const Rect rect = GetRect();
    // Undoes the placing of the thumb: the drawn one keeps half its size from either end, a
    // separate one goes from end to end. With a width of 200 and a drawn thumb of 20, a finger 55
    // from the left gives (55 - 10) / 180 = 0.25. The divisor is at least 1, so a very narrow bar
    // does not divide by zero.
    const float border = thumb ? 0 : Style::Get("thumb").size.x / 2;
    Set(std::clamp((point->x - rect.x - border) / std::max(1.0f, rect.width - 2 * border), 0.0f, 1.0f));
}

void Slider::OnPress(bool isPressed) {
    if (isPressed) TakeFinger();
}

void Slider::OnDrag(Vec2) {
    TakeFinger();
}

void Slider::Describe(Class<Slider>& c) {
    c.Base<Widget>();
    FIELD(value);
    FIELD(style);
    FIELD(isInteractable);
    FIELD(foreground);
    FIELD(background);
    FIELD(thumb);
    FIELD(onChange);
    METHOD(OnPress);
    METHOD(OnDrag);
}
COMPONENT(Slider);

}  // namespace rovane
