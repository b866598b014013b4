/*
 * Opens a popup with one line per received item and closes it by a countdown: Create fills the
 * lines once, and OnFrame lets the time run out.
 */
#include "base/DropNotifyRecyclePopup.h"

#include "core/Format.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "ui/lists/Cells.h"

namespace rovane {

Ref<DropNotifyRecyclePopup> DropNotifyRecyclePopup::Create(const List<Shared<PhanThuong>>& items) {
    const Ref<DropNotifyRecyclePopup> popup = Open<DropNotifyRecyclePopup>({.isAlwaysOnTop = true});
    if (!popup) return nullptr;
    const List<Ref<Label>> lines = ShowCells<Label>(popup->GridMessage, items.Count());
    for (int i = 0; i < items.Count(); ++i)
        lines[i]->text =
            Format("Received {0} {1}", items[i]->Count, GameConfig::GetDisplayName(items[i]->Name));
    return popup;
}

void DropNotifyRecyclePopup::OnFrame() {
    ShowTime -= Time::UnscaledDelta();
    // With 2 and 0.5 it closes once 2.5 seconds have passed; unscaled time keeps the countdown
    // going while the game is slowed or paused.
    if (ShowTime <= -tweenTime) Close();
}

void DropNotifyRecyclePopup::Describe(Class<DropNotifyRecyclePopup>& c) {
    c.Base<PopupBase>();
    FIELD(GridMessage).Needed();
    FIELD(tweenTime);
    FIELD(ShowTime);
}
COMPONENT(DropNotifyRecyclePopup);

}  // namespace rovane
