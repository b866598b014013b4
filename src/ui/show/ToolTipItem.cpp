/*
 * Puts the tip at the target's position with a local depth of 0, fills in the words, fits the box
 * to them and then moves the whole tip onto the screen. The order matters: the size comes from the
 * text, and the shift from the size. OnFrame hides the tip again when input is down.
 */
#include "ui/show/ToolTipItem.h"

#include <algorithm>

#include "core/Texts.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "ui/show/ScreenPlace.h"

namespace rovane {

void ToolTipItem::OnShowToolTip(const std::string& text, Ref<Object> target) {
    if (!target) return;
    Object& tip = GetObject();
    tip.SetActive(true);
    tip.SetPosition(target->GetPosition());
    const Vec3 place = tip.GetLocalPosition();
    tip.SetLocalPosition({place.x, place.y, 0});
    TextLabel->text = Texts::Has(text) ? L(text) : text;
    FitBox();
}

/// As large as the words, and whole on the screen wherever the target stands.
void ToolTipItem::FitBox() {
    constexpr Vec2 Border{56, 36};
    constexpr float Widest = 560;
    // The label is narrowed to its text, up to 560, before its printed size is read. Words printed
    // at 200 by 40 give a box of 256 by 76.
    TextLabel->width = std::min(TextLabel->GetNaturalSize().x + 1, Widest);
    const Vec2 words = TextLabel->GetPrintedSize();
    box->width = words.x + Border.x;
    box->height = words.y + Border.y;
    ScreenPlace::KeepInside(GetObject(), *box);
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
