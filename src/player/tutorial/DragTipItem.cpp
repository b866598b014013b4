/*
 * Shows a copy of a draggable item and passes the drag of that copy on to the real one.
 * SetTargetItem has to come first, as a drag without a target is refused. Start, move and release
 * each reach both the real item and the base class, and the tutorial hears of the start and of how
 * it ended.
 */
#include "player/tutorial/DragTipItem.h"

#include "core/Log.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Ui.h"
#include "player/tutorial/TutorialPopup.h"

namespace rovane {

void DragTipItem::SetTargetItem(const Ref<Object>& go) {
    targetItem = go->Get<DragItem>();
    // The former copy has to go first, or it would stay in the panel with nothing referring to it.
    HideClone();
    visualClone = Instantiate(go, Ref<Object>(&visualPanel->GetObject()));
    visualClone->SetLayer(GetObject().GetLayer(), true);
    visualClone->SetLocalPosition(Vec3(0));
    // It is only looked at.
    const auto switchOff = [](const auto& components) {
        for (const auto& each : components) each->SetEnabled(false);
    };
    switchOff(visualClone->GetAllInChildren<HitArea>(true));
    switchOff(visualClone->GetAllInChildren<Control>(true));
    switchOff(visualClone->GetAllInChildren<DragItem>(true));
}

void DragTipItem::HideClone() {
    if (!visualClone) return;
    visualClone->SetActive(false);
    Destroy(visualClone);
    visualClone = nullptr;
}

void DragTipItem::OnDragStart() {
    if (!isInteractable || !IsActiveAndEnabled() || !touch || !(touch == Ui::GetTouch())) return;
    if (!targetItem) return Log::Info("targetItem = nuLl");
    DragItem::OnDragStart();
    // The base class may decline to start; then the real item must not start either.
    if (!isDragging) return;
    // The finger pressed the copy, so the real item has no touch of its own until it is given this
    // one.
    targetItem->touch = touch;
    targetItem->OnDragStart();
    if (const Ref<TutorialPopup> tutorial = TutorialPopup::instance) tutorial->OnDragStart();
}

void DragTipItem::OnDragDropMove(Vec2 delta) {
    if (targetItem) targetItem->OnDragDropMove(delta);
    DragItem::OnDragDropMove(delta);
}

void DragTipItem::OnDragDropRelease(Ref<Object> surface) {
    const Ref<TutorialPopup> tutorial = TutorialPopup::instance;
    // The surface only tells that there is something below; which holder it is, the tutorial finds
    // out. None makes the drop a failure for both items.
    const Ref<Object> holder = surface && tutorial ? tutorial->FindHolder() : nullptr;
    if (targetItem) targetItem->OnDragDropRelease(holder);
    HideClone();
    DragItem::OnDragDropRelease(holder);
    // Last, because the next step may begin.
    if (tutorial) holder ? tutorial->OnDragDropSuccess() : tutorial->OnDragDropFail();
}

void DragTipItem::OnDisable() {
    // Nobody will let go of the real one any more.
    if (isDragging && targetItem) targetItem->OnDragDropRelease(nullptr);
    DragItem::OnDisable();
}

void DragTipItem::Describe(Class<DragTipItem>& c) {
    c.Base<DragItem>();
    FIELD(visualPanel).Needed();
}
COMPONENT(DragTipItem);

}  // namespace rovane
