/*
 * Shows one chest in a cell: Set looks its code name up in the config for frame and model, and
 * keeps the name so that a tap can open ChestPopup for the same chest.
 */
#include "rewards/shop/Chest3DItem.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/RuongConfig.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "rewards/shop/ChestPopup.h"
#include "rewards/shop/ChestView.h"
#include "ui/goods/RarityFrame.h"

namespace rovane {

void Chest3DItem::Set(const std::string& codeName) {
    CodeName = codeName;
    const Shared<RuongConfig> cfg = Single<GameConfig>().DicRuongCfg.Find(codeName);
    if (cfg) RaritySprite->spriteName = GetRarityFrame(cfg->Rarity);
    // A name the config lacks gives an empty model name, for which ShowChestModel picks one
    // itself.
    ShowChestModel(ItemRootChest, cfg ? cfg->ModelName : "");
    if (NameLabel) NameLabel->text = GameConfig::GetDisplayName(codeName);
}

void Chest3DItem::OnAvatarClick() {
    ChestPopup::Create(CodeName);
}

void Chest3DItem::Describe(Class<Chest3DItem>& c) {
    FIELD(NameLabel);
    FIELD(RaritySprite).Needed();
    FIELD(ItemRootChest).Needed();
    FIELD(CodeName).ReadOnly();
    METHOD(OnAvatarClick);
}
COMPONENT(Chest3DItem);

}  // namespace rovane
