/*
 * Shows a chest from a reward, with frame, picture, name and count, and opens its details on a
 * tap. Set must come first, because OnAvatarClick works from the CodeName it stores.
 */
#include "ui/goods/ChestItem.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/RuongConfig.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/goods/ItemAvatarPopup.h"
#include "ui/goods/RarityFrame.h"
#include "ui/views/Popups.h"

namespace rovane {

void ChestItem::Set(const Shared<PhanThuong>& pt) {
    // A chest without a config still gets a cell: the reward's name serves as code and picture,
    // and the frame is COMMON.
    const Shared<RuongConfig> cfg = Single<GameConfig>().DicRuongCfg.Find(pt->Name);
    CodeName = cfg ? cfg->CodeName : pt->Name;
    if (RaritySprite) RaritySprite->spriteName = GetRarityFrame(cfg ? cfg->Rarity : RarityType::COMMON);
    AvatarSprite->spriteName = cfg ? cfg->ModelName : pt->Name;
    if (NameLabel) NameLabel->text = RuongConfig::GetTenHienThiRuong(CodeName);
    // A used cell must not keep the count of another chest.
    if (CountLabel) CountLabel->text = pt->Count >= 2 ? GameConfig::FormatShortNumber(pt->Count, 4) : "";
}

void ChestItem::OnAvatarClick() {
    // If ShowChest returns false, the plain item popup opens instead; the count of 0 keeps its
    // count label hidden.
    if (!Popups::ShowChest(CodeName)) ItemAvatarPopup::Create(CodeName, 0);
}

void ChestItem::Describe(Class<ChestItem>& c) {
    FIELD(RaritySprite);
    FIELD(AvatarSprite).Needed();
    FIELD(NameLabel);
    FIELD(CountLabel);
    FIELD(CodeName).ReadOnly();
    METHOD(OnAvatarClick);
}
COMPONENT(ChestItem);

}  // namespace rovane
