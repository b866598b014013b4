#include "player/tutorial/TipLabelItem.h"

#include "core/Texts.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Label.h"
#include "ui/show/ScreenPlace.h"

namespace rovane {

void TipLabelItem::Show(const std::string& GUIObj, int side, const std::string& text) {
    const Ref<Object> control = GUIObj.empty() ? nullptr : Scenes::FindPath(GUIObj);
    if (!control) return;
    ScreenPlace::PutOver(GetObject(), *control);
    const Ref<Widget> own = GetObject().Get<Widget>(), frame = Widget::FrameOf(*control);
    if (own && frame) {
        own->width = frame->GetSize().x;
        own->height = frame->GetSize().y;
    }
    if (side < 1) return;
    for (int i = 0; i < grpHands.Count(); ++i) grpHands[i]->SetActive(i == side - 1);
    if (side <= labels.Count()) labels[side - 1]->text = L(text);
    const Ref<Object> shown = side <= grpHands.Count() ? grpHands[side - 1] : nullptr;
    if (shown) ScreenPlace::KeepInside(*shown, *shown->Get<Widget>());
}

void TipLabelItem::Describe(Class<TipLabelItem>& c) {
    FIELD(labels).Needed();
    FIELD(grpHands).Needed();
}
COMPONENT(TipLabelItem);

}  // namespace rovane
