/*
 * Draws the icon of a blueprint and answers its tap. SetData and SetPhanThuong both end in Set,
 * which keeps the code and levels for the details and fills whichever widgets the cell has. A tap
 * goes to OnEventClick if the owner has set it, otherwise to ShowDetailAvatar, which uses what Set
 * kept.
 */
#include "ui/goods/BluePrintsAvatar.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/goods/RarityFrame.h"
#include "ui/goods/Tints.h"
#include "ui/goods/WeaponAvatar.h"
#include "ui/views/Popups.h"

namespace rovane {

constexpr int BlueprintDigits = 6;

void BluePrintsAvatar::Set(const std::string& code, int level, int baseLevel, std::int64_t count) {
    Level = level;
    BaseLevel = baseLevel;
    StrCodeName = code;
    const GameConfig& tables = Single<GameConfig>();
    // The code is looked for among weapons and vehicles; where both are asked, the weapon comes
    // first.
    const Shared<WeaponCfg> weapon = tables.m_weaponCfg.Find(code);
    const Shared<VehicleCfg> vehicle = tables.m_vehicleCfg.Find(code);

    if (SmallIconSprite) {
        // A weapon names its own picture; for a vehicle or an unknown code the code itself is the
        // sprite name.
        SmallIconSprite->spriteName = weapon ? weapon->Visual2DName : code;
        // Takes off the tint that Select may have left on a cell used before.
        SmallIconSprite->color = White;
    }
    if (AvatarSprite) {
        AvatarSprite->spriteName = "Blue_Prints"_sprite;
        AvatarSprite->color = White;
    }
    if (QualitySprite) QualitySprite->GetObject().SetActive(false);
    // A code found in neither table gets the COMMON frame.
    BGSprite->spriteName = GetRarityFrame(weapon    ? weapon->Rarity
                                          : vehicle ? vehicle->Rarity
                                                    : RarityType::COMMON);
    // The base level counts for weapons only; all others pass 0.
    if (LevelLabel)
        LevelLabel->text = level < 1 ? "" : WeaponAvatar::GetLevelText(level, weapon ? baseLevel : 0);
    if (DigitLabel) DigitLabel->text = level < 1 ? "" : std::to_string(level);
    if (CountLabel)
        CountLabel->text = count < 2 ? "" : "x" + GameConfig::FormatShortNumber(count, BlueprintDigits);
    if (TenHienThi) TenHienThi->text = GameConfig::GetDisplayName(code);
}

void BluePrintsAvatar::SetData(const Shared<BlueprintData>& blueprint) {
    Set(blueprint->Name, blueprint->Level, blueprint->BaseLevel, blueprint->Quantity);
}

void BluePrintsAvatar::SetPhanThuong(const Shared<PhanThuong>& pt, bool showInfo) {
    // Without showInfo, -1 and 0 fall below what Set shows, so level and count stay blank. A
    // missing base level falls back to the level: base 0 with level 3 passes 3.
    Set(pt->Name, showInfo ? pt->Level : -1, pt->BaseLevel >= 1 ? pt->BaseLevel : pt->Level,
        showInfo ? pt->Count : 0);
}

void BluePrintsAvatar::Select(bool isSelected) {
    Selected = isSelected;
    for (const Ref<Sprite>& sprite : {SmallIconSprite, AvatarSprite, QualitySprite, BGSprite})
        if (sprite) sprite->color = isSelected ? Dark : White;
}

void BluePrintsAvatar::OnAvatarClick() {
    if (OnEventClick)
        OnEventClick(this);
    else
        ShowDetailAvatar();
}

void BluePrintsAvatar::ShowDetailAvatar() {
    // Before Set has given a code there is nothing to tell, and the tap does nothing.
    if (!StrCodeName.empty()) Popups::ShowBlueprint(StrCodeName, Level, BaseLevel);
}

void BluePrintsAvatar::Describe(Class<BluePrintsAvatar>& c) {
    // Set uses BGSprite without a test, so it alone is Needed; the other widgets are tested before
    // use.
    FIELD(AvatarSprite);
    FIELD(SmallIconSprite);
    FIELD(QualitySprite);
    FIELD(BGSprite).Needed();
    FIELD(LevelLabel);
    FIELD(DigitLabel);
    FIELD(CountLabel);
    FIELD(TenHienThi);
    METHOD(OnAvatarClick);
}
COMPONENT(BluePrintsAvatar);

}  // namespace rovane
