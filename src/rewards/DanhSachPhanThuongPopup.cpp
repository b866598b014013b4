#include "rewards/DanhSachPhanThuongPopup.h"

#include <utility>

#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "profile/messages/RewardMessages.h"
#include "ui/ScreenManager.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/lists/Cells.h"
#include "ui/views/Popups.h"

namespace rovane {

void DanhSachPhanThuongPopup::Create(const List<Shared<PhanThuong>>& rewards) {
    const Ref<DanhSachPhanThuongPopup> popup = Open();
    if (!popup) return;
    const List<Ref<PhanThuongItem>> cells = ShowCells<PhanThuongItem>(popup->ITemRoot, rewards.Count());
    for (int i = 0; i < rewards.Count(); ++i) cells[i]->Set(rewards[i], true, false);
    // A handful lies in the middle; what does not fit at once begins at the top.
    constexpr int InSight = 10;
    const Ref<ScrollView> view = popup->GetObject().GetInChildren<ScrollView>();
    if (!view || rewards.Count() > InSight) return;
    view->contentPivot = Pivot::Center;
    view->ResetPosition();
}

void DanhSachPhanThuongPopup::Create(const Shared<HTTPPhanThuongResponse>& reply, const std::string& title) {
    if (reply) Create(reply->PhanThuongList);
    if (!instance || title.empty()) return;
    instance->lbTitle->key.clear();
    instance->lbTitle->text = title;
}

void DanhSachPhanThuongPopup::Close() {
    const Action onClosed = std::exchange(OnDestroyPopup, {});
    SinglePopup::Close();
    onClosed.Run();  // it may open the next one
}

void DanhSachPhanThuongPopup::Describe(Class<DanhSachPhanThuongPopup>& c) {
    c.Base<PopupBase>();
    FIELD(ITemRoot).Needed();
    FIELD(lbTitle).Needed();
}
COMPONENT(DanhSachPhanThuongPopup);

/// On a slow line he may be in a battle by now. What he reads of here is his already.
static void Show(const List<Shared<PhanThuong>>& rewards, const std::string& title) {
    if (ScreenManager::instance().CurrentScreen() == GAME_SCREEN::PlayScreen) return;
    const auto found = New<HTTPPhanThuongResponse>();
    found->PhanThuongList = rewards;
    DanhSachPhanThuongPopup::Create(found, title);
}
ANSWERS(ShowRewards, &Show);

}  // namespace rovane
