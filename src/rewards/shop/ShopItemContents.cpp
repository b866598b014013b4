/*
 * Fills a card with what its offer holds. ShowContents first clears what the offer before left
 * behind, since cards are used again, then chooses one display by kind and by the number of chests
 * and rewards together. ShowRewards is the shared row of small cells: it is emptied at the start,
 * and a single chest fills it again with its highlights. Only mItemCfg and mType decide the
 * outcome, so both must be set before.
 */
#include "core/Host.h"
#include "core/Log.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/RuongConfig.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "rewards/shop/ChestView.h"
#include "rewards/shop/PTShopItem.h"
#include "rewards/shop/ShopItem.h"
#include "ui/lists/Cells.h"

// What an offer holds: gems, one reward, one chest, or several of both.
namespace rovane {

constexpr int MostCells = 5;

void ShopItem::ShowContents() {
    const List<std::string>& chests = mItemCfg->ListRuongOffer;
    const List<Shared<PhanThuong>>& rewards = mItemCfg->ListPT;
    const int count = chests.Count() + rewards.Count();
    ShowRewards({});
    ShowDescription("");
    BGSprite->SetActive(mType == Kind::Gem || (count == 1 && chests.IsEmpty()));
    // Asked before the count: a gem offer without rewards hides its package and logs no error.
    if (mType == Kind::Gem) return ShowGemPackage();
    if (count == 0) return Log::Error("shop khong co phan thuong:" + mItemCfg->CodeName);
    if (count > 1) return ShowMixed();
    if (!chests.IsEmpty()) return ShowChest(chests.First());

    ItemGroup->SetActive(true);
    PTSItem->GetObject().SetActive(true);
    PTSItem->Set(rewards.First());
    ShowDescription(GameConfig::GetDescription(PTSItem->GetCode()));
}

void ShopItem::ShowGemPackage() {
    const Shared<PhanThuong> gems = mItemCfg->ListPT.IsEmpty() ? nullptr : mItemCfg->ListPT.First();
    const bool isShown = gems && gems->Loai == LoaiPhanThuong::Gem;
    GemPackageObj->SetActive(isShown);
    if (!isShown) return;
    GemPackageValue->text = std::to_string(gems->Count);
    GemPackageIcon->spriteName = mItemCfg->ModelName;
}

// Chests take the first cells and rewards the rest, up to MostCells. With 2 chests and 4 rewards,
// cells 0 and 1 hold the chests, cells 2 to 4 the rewards 0 to 2, and the last reward gets no
// cell.
void ShopItem::ShowMixed() {
    const List<std::string>& chests = mItemCfg->ListRuongOffer;
    const List<Shared<PhanThuong>>& rewards = mItemCfg->ListPT;
    const int count = std::min(chests.Count() + rewards.Count(), MostCells);
    const auto cells = ShowCells<PTShopItem>(PTItemRoot, count, PTItemPrefab);
    for (int i = 0; i < count; ++i) {
        if (i < chests.Count())
            cells[i]->Set(chests[i]);
        else
            cells[i]->Set(rewards[i - chests.Count()]);
    }
    ChestGroup->SetActive(true);
    ItemRootChest->SetActive(true);
    ShowChestModel(ItemRootChest, mItemCfg->ModelName, {0, 180, 0});
}

/// The chest stands in the main cell, so that a tap on it tells more.
void ShopItem::ShowChest(const std::string& chest) {
    const Shared<RuongConfig> cfg = Single<GameConfig>().DicRuongCfg.Find(chest);
    ChestGroup->SetActive(true);
    BGSprite->SetActive(false);
    ItemRootChest->SetActive(false);
    PTSItem->GetObject().SetActive(true);
    PTSItem->Set(chest);
    // A chest without a config still shows its cell and texts, with an empty row below.
    ShowRewards(cfg ? GetChestHighlights(*cfg, MostCells) : List<Shared<PhanThuong>>());
    TenHienThiLabel->text = GameConfig::GetDisplayName(chest);
    ShowDescription(GameConfig::GetDescription(chest));
}

void ShopItem::ShowRewards(const List<Shared<PhanThuong>>& rewards) {
    const auto cells = ShowCells<PTShopItem>(PTItemRoot, rewards.Count(), PTItemPrefab);
    for (int i = 0; i < cells.Count(); ++i) cells[i]->Set(rewards[i]);
}

}  // namespace rovane
