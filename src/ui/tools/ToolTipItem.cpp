/*
 * Shows a tooltip at a target object, sized to its words and moved back inside the canvas, and
 * hides it on input. The tip is placed and given its text first, because FitBox measures that text
 * and then corrects that place.
 */
#include "ui/tools/ToolTipItem.h"

#include <algorithm>

#include "core/Texts.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/UiRoot.h"

namespace rovane {

void ToolTipItem::OnShowToolTip(const std::string& text, Ref<Object> target) {
    if (!target) return;
    Object& tip = GetObject();
    tip.SetActive(true);
    tip.SetPosition(target->GetPosition());
    const Vec3 place = tip.GetLocalPosition();
    // The target's depth is dropped: in its parent's space the tip lies at z 0.
    tip.SetLocalPosition({place.x, place.y, 0});
    TextLabel->text = Texts::Has(text) ? L(text) : text;
    FitBox();
}

/// As large as the words, and whole on the screen wherever the target stands.
void ToolTipItem::FitBox() {
    constexpr Vec2 Border{56, 36};
    constexpr float Widest = 560, Margin = 24;
    // The width comes first, capped at 560, because the printed size read next is that of the
    // words within it.
    TextLabel->width = std::min(TextLabel->GetNaturalSize().x + 1, Widest);
    const Vec2 words = TextLabel->GetPrintedSize();
    box->width = words.x + Border.x;
    box->height = words.y + Border.y;

    const Ref<UiRoot> canvas = GetObject().GetInParents<UiRoot>();
    if (!canvas) return;
    const Rect all = canvas->GetRect(), taken = box->GetRectIn(canvas->GetObject());
    const auto inside = [](float low, float size, float from, float room) {
        // Gives the shift, not the place. With low 500, size 200, from 0 and room 600 the upper
        // bound is 376, so the result is -124. The inner max keeps the upper bound from falling
        // below the lower one, which std::clamp does not allow; a box too large for the room then
        // starts at the low margin.
        return std::clamp(low, from + Margin, std::max(from + Margin, from + room - Margin - size)) - low;
    };
    GetObject().SetLocalPosition(GetObject().GetLocalPosition() +
                                 Vec3(inside(taken.x, taken.width, all.x, all.width),
                                      inside(taken.y, taken.height, all.y, all.height), 0));
}

void ToolTipItem::OnFrame() {
    if (Input::IsDown()) OnHideToolTip();
}

void ToolTipItem::Describe(Class<ToolTipItem>& c) {
    FIELD(TextLabel).Needed();
    FIELD(box).Needed();
    METHOD(OnShowToolTip);
    METHOD(OnHideToolTip);
}
COMPONENT(ToolTipItem);

}  // namespace rovane
