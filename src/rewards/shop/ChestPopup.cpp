/*
 * Shows a chest with its name, description, model and up to six of its rewards, while an open
 * ShopItemPopup is switched off behind it. Create hides the offer and fills the popup; Close
 * brings the offer back, so the popup has to be left through it. The model is kept in mChestModel
 * so that it can be hidden while another popup lies on top.
 */
#include "rewards/shop/ChestPopup.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/RuongConfig.h"
#include "engine/widgets/Label.h"
#include "rewards/shop/ChestView.h"
#include "rewards/shop/PTShopItem.h"
#include "rewards/shop/ShopItemPopup.h"
#include "ui/lists/Cells.h"
#include "ui/views/Popups.h"

namespace rovane {

static void ShowOffer(bool isShown) {
    if (ShopItemPopup::instance) ShopItemPopup::instance->GetObject().SetActive(isShown);
}

void ChestPopup::Create(const std::string& codeName) {
    const Ref<ChestPopup> popup = Open();
    if (!popup) return;
    // Must come before SetGUI: for an unknown chest that closes the popup at once, and Close shows
    // the offer again.
    ShowOffer(false);
    popup->SetGUI(codeName);
}

void ChestPopup::SetGUI(const std::string& codeName) {
    const Shared<RuongConfig> cfg = Single<GameConfig>().DicRuongCfg.Find(codeName);
    if (!cfg) return Close();
    TenHienThiLabel->text = GameConfig::GetDisplayName(codeName);
    MoTaLabel->text = GameConfig::GetDescription(codeName);

    constexpr int most = 6;
    const List<Shared<PhanThuong>> rewards = GetChestHighlights(*cfg, most);
    const auto cells = ShowCells<PTShopItem>(PTItemRoot, rewards.Count(), PTItemPrefab);
    for (int i = 0; i < cells.Count(); ++i) cells[i]->Set(rewards[i]);
    mChestModel = ShowChestModel(ItemRootChest, cfg->ModelName);
}

void ChestPopup::Close() {
    ShowOffer(true);
    SinglePopup::Close();
}

/// The model would be drawn over it.
void ChestPopup::OnNewPopup(const std::string& newPopup) {
    // A message or a wait popup leaves the model on; another one hides it until
    // OnDestroyFrontPopup.
    if (mChestModel) mChestModel->SetActive(IsPassing(newPopup));
}

void ChestPopup::OnDestroyFrontPopup() {
    if (mChestModel) mChestModel->SetActive(true);
}

void ChestPopup::Describe(Class<ChestPopup>& c) {
    c.Base<PopupBase>();
    FIELD(TenHienThiLabel).Needed();
    FIELD(MoTaLabel).Needed();
    FIELD(PTItemPrefab);
    FIELD(PTItemRoot).Needed();
    FIELD(ItemRootChest).Needed();
    FIELD(mChestModel).ReadOnly();
}
COMPONENT(ChestPopup);

static bool OpenFor(const std::string& codeName) {
    ChestPopup::Create(codeName);
    return bool(ChestPopup::instance);
}
ANSWERS(ShowChest, &OpenFor);

}  // namespace rovane
