/*
 * Draws a track with a thumb on it and turns drags of the thumb into moves of a ScrollView. The
 * view hands over position and share through Show whenever it updates its bars, and a drag comes
 * back the same way: it moves the content, and the view then reports the new position. Until the
 * first Show there is no view, and presses and drags do nothing.
 */
#include "engine/widgets/ScrollBar.h"

#include <algorithm>

#include "engine/render/Canvas.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Style.h"

namespace rovane {

void ScrollBar::Show(Ref<ScrollView> shownView, float newPosition, float newShare) {
    view = shownView;
    position = std::clamp(newPosition, 0.0f, 1.0f);
    share = std::clamp(newShare, 0.0f, 1.0f);
}

float ScrollBar::GetThumbLength() const {
    const Rect rect = GetRect();
    // Never shorter than twice the bar's thickness: on a bar of 400 by 10 a share of 0.25 gives
    // 100, but 0.01 gives 20, not 4.
    return std::max(std::min(rect.width, rect.height) * 2, std::max(rect.width, rect.height) * share);
}

float ScrollBar::GetWay() const {
    return std::max(GetRect().width, GetRect().height) - GetThumbLength();
}

void ScrollBar::Draw(Canvas& canvas, const WidgetState&) const {
    if (share >= 1) return;
    const Rect rect = GetRect();
    canvas.DrawBox(rect.Center(), {rect.width, rect.height}, Style::Get("track").box, color);
    const bool lies = rect.width > rect.height;
    const float thickness = lies ? rect.height : rect.width, length = GetThumbLength();
    // The thumb's middle, counted from the left or the top: length 100, way 300 and position 0.5
    // give 200.
    const float start = position * GetWay() + length / 2;
    canvas.DrawBox(lies ? Vec2(rect.x + start, rect.Center().y) : Vec2(rect.Center().x, rect.YMax() - start),
                   lies ? Vec2(length, thickness) : Vec2(thickness, length), Style::Get("scroll").box, color);
}

void ScrollBar::OnCreate() {
    HitArea::Ensure(GetObject());
}

void ScrollBar::OnPress(bool isPressed) {
    if (!view) return;
    // Counts as a finger on the view, which stops its momentum and spring until release.
    view->Press(isPressed);
    if (!isPressed) onDragFinished.Fire();
}

void ScrollBar::OnDrag(Vec2 delta) {
    // On a bar shorter than its thumb the way is not positive and cannot be divided by.
    if (!view || share >= 1 || GetWay() <= 0) return;
    const Rect content = view->GetContentBounds(), seen = view->GetPanel()->GetRect();
    // The thumb stays under the finger: content moves the other way, and farther.
    if (GetRect().width > GetRect().height)
        view->MoveRelative({-delta.x * (content.width - seen.width) / GetWay(), 0, 0});
    else
        view->MoveRelative({0, -delta.y * (content.height - seen.height) / GetWay(), 0});
    // Takes back what went past the content's ends, if the view is restricted.
    view->RestrictNow();
}

void ScrollBar::Describe(Class<ScrollBar>& c) {
    c.Base<Widget>();
    FIELD(onDragFinished);
    METHOD(GetPosition);
    METHOD(OnPress);
    METHOD(OnDrag);
}
COMPONENT(ScrollBar);

}  // namespace rovane
