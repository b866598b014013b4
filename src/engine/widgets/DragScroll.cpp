#include "engine/widgets/DragScroll.h"

#include "engine/widgets/HitArea.h"
#include "engine/widgets/ScrollView.h"

namespace rovane {

void DragScroll::OnCreate() {
    if (!scrollView) scrollView = GetObject().GetInParents<ScrollView>();
    HitArea::Ensure(GetObject());
}

void DragScroll::OnDisable() {
    // In the middle of a drag: a card that leaves its list lets go of it.
    if (pressed) pressed->Press(false);
    pressed = nullptr;
}

void DragScroll::OnPress(bool isPressed) {
    if (!IsActiveAndEnabled()) return;
    if (pressed) pressed->Press(false);
    pressed = isPressed ? scrollView : nullptr;
    if (pressed) pressed->Press(true);
}

void DragScroll::OnDrag(Vec2 delta) {
    if (IsActiveAndEnabled() && pressed) pressed->Drag(delta);
}

void DragScroll::Describe(Class<DragScroll>& c) {
    FIELD(scrollView);
    METHOD(OnPress);
    METHOD(OnDrag);
}
COMPONENT(DragScroll);

}  // namespace rovane
