#include "engine/widgets/ScrollBar.h"

#include <algorithm>

#include "engine/render/Canvas.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Style.h"

namespace rovane {

void ScrollBar::Show(Ref<ScrollView> shownView, float newPosition, float newShare) {
    view = shownView;
    position = std::clamp(newPosition, 0.0f, 1.0f);
    share = std::clamp(newShare, 0.0f, 1.0f);
}

void ScrollBar::Draw(Canvas& canvas, const WidgetState&) const {
    if (share >= 1) return;
    const Rect rect = GetRect();
    canvas.DrawBox(rect.Center(), {rect.width, rect.height}, Style::Get("track").box, color);
    const bool lies = rect.width > rect.height;
    const float room = lies ? rect.width : rect.height, thickness = lies ? rect.height : rect.width;
    const float length = std::max(thickness * 2, room * share),
                start = position * (room - length) + length / 2;
    canvas.DrawBox(lies ? Vec2(rect.x + start, rect.Center().y) : Vec2(rect.Center().x, rect.YMax() - start),
                   lies ? Vec2(length, thickness) : Vec2(thickness, length), Style::Get("scroll").box, color);
}

void ScrollBar::OnCreate() {
    HitArea::Ensure(GetObject());
}

void ScrollBar::OnPress(bool isPressed) {
    if (!view) return;
    view->Press(isPressed);
    if (!isPressed) onDragFinished.Fire();
}

void ScrollBar::OnDrag(Vec2 delta) {
    if (!view || share <= 0 || share >= 1) return;
    // The thumb stays under the finger: content moves the other way, and farther.
    view->MoveRelative({-delta.x / share, -delta.y / share, 0});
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
