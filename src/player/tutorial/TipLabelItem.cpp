/*
 * Lays a hint over a control, makes it a little larger than that and shows the hand for the chosen
 * side. The placing is repeated late in each frame, so the hint stays with a target that moves.
 */
#include "player/tutorial/TipLabelItem.h"

#include "core/Texts.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Label.h"
#include "ui/show/ScreenPlace.h"

namespace rovane {

void TipLabelItem::Show(const std::string& GUIObj, int side, const std::string& text) {
    target = GUIObj.empty() ? nullptr : Scenes::FindPath(GUIObj);
    if (!target) return;
    const Ref<Widget> own = GetObject().Get<Widget>(), frame = Widget::FrameOf(*target);
    if (own && frame) {
        constexpr float Border = 20;  // a button's name stands on its edge
        own->width = frame->GetSize().x + Border;
        own->height = frame->GetSize().y + Border;
    }
    if (side >= 1) {
        // Side 2 shows the hand at index 1; a side below 1 leaves the hands as they are.
        for (int i = 0; i < grpHands.Count(); ++i) grpHands[i]->SetActive(i == side - 1);
        if (side <= labels.Count()) labels[side - 1]->text = L(text);
        if (side <= grpHands.Count()) shown = grpHands[side - 1];
        if (side <= pointers.Count()) pointer = pointers[side - 1];
    }
    if (shown) place = shown->GetLocalPosition();
    Follow();
}

void TipLabelItem::Follow() {
    if (!target) return;
    ScreenPlace::PutOver(GetObject(), *target);
    if (!shown) return;
    // Back to its own place first, or the shifts of successive frames would add up.
    shown->SetLocalPosition(place);
    ScreenPlace::KeepInside(*shown, *shown->Get<Widget>());
    // Only the words make room: beside the border the hand would point at the next button.
    const Vec3 way = shown->GetLocalPosition() - place;
    // Applies only the change since the last frame. A first shift of -30 moves the pointer by +30;
    // the same shift again moves it by 0.
    if (pointer) pointer->SetLocalPosition(pointer->GetLocalPosition() + wayOfWords - way);
    wayOfWords = way;
}

void TipLabelItem::Describe(Class<TipLabelItem>& c) {
    FIELD(labels).Needed();
    FIELD(grpHands).Needed();
    FIELD(pointers).Needed();
}
COMPONENT(TipLabelItem);

}  // namespace rovane
