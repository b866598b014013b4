/*
 * Draws a weapon's icon, level, rarity plate and marks. Set draws a kind from its code and levels,
 * setData a weapon of the player's, while SetEmpty and setAvaEmpty draw a place without one. A tap
 * prefers mWeaponData and otherwise opens the kind that Set stored; setData doesn't touch those
 * stored values, and of these methods only setAvaEmpty clears mWeaponData.
 */
#include "ui/goods/WeaponAvatar.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/RarityFrame.h"
#include "ui/goods/Tints.h"
#include "ui/views/Popups.h"

namespace rovane {

// Hides by alpha, which leaves the object active, and skips widgets that the template lacks.
static void Show(const Ref<Widget>& widget, bool isShown) {
    if (widget) widget->alpha = isShown ? 1.f : 0.f;
}

static Shared<WeaponCfg> FindWeapon(const std::string& code) {
    return Single<GameConfig>().m_weaponCfg.Find(code);
}

static std::string GetPicture(const std::string& code) {
    const Shared<WeaponCfg> cfg = FindWeapon(code);
    // Without a configuration entry the code itself serves as the sprite name.
    return cfg ? cfg->Visual2DName : code;
}

static std::string GetFrame(const std::string& code) {
    const Shared<WeaponCfg> cfg = FindWeapon(code);
    return GetRarityFrame(cfg ? cfg->Rarity : RarityType::COMMON);
}

std::string WeaponAvatar::GetLevelText(int level, int baseLevel) {
    // A base below 1 means that no highest level is known, so the level stands alone.
    if (baseLevel < 1) return L("ShortLevelLabel"_text) + std::to_string(level);
    return Format("{0} {1}/{2}", L("ShortLevelLabel"_text), level, baseLevel + WeaponData::LevelsAboveBase);
}

void WeaponAvatar::ShowLevel(const std::string& text, const std::string& digit) {
    if (lbInfo) lbInfo->text = text;
    if (lbDigit) lbDigit->text = digit;
}

void WeaponAvatar::Set(const std::string& code, int level, int baseLevel) {
    WeaponName = code;
    Level = level;
    BaseLevel = baseLevel;
    if (spWeaponAva) spWeaponAva->spriteName = GetPicture(code);
    // Either number will do: level 0 with base 2 still shows "0" and its highest level, and only 0
    // with 0 leaves both labels empty.
    const bool hasLevel = level > 0 || baseLevel > 0;
    ShowLevel(hasLevel ? GetLevelText(level, baseLevel) : "", hasLevel ? std::to_string(level) : "");
    Show(spUse, false);
    if (spQuality) spQuality->spriteName = GetFrame(code);
    Show(spBkg, false);
}

void WeaponAvatar::setData(const Shared<WeaponData>& weapon, bool inUse) {
    ShowLevel("", "");
    if (spBkg) spBkg->spriteName = "bgr_frame_item"_sprite;
    Show(spBkg, false);
    // Null ends here, with the level texts emptied and the frame hidden; picture, plate and
    // mWeaponData stay as they were.
    if (!weapon) return;

    mWeaponData = weapon;
    // SetEmpty may have hidden these three and greyed the plate, so a cell that is used again must
    // get them back.
    Show(spWeaponAva, true);
    Show(lbInfo, true);
    Show(lbDigit, true);
    if (spWeaponAva) spWeaponAva->spriteName = GetPicture(weapon->WeaponName);
    ShowLevel(GetLevelText(weapon->Level, weapon->BaseLevel), std::to_string(weapon->Level));
    Show(spUse, inUse);
    if (spQuality) {
        spQuality->color = White;
        spQuality->spriteName = GetFrame(weapon->WeaponName);
    }
    // Takes away the marks of the weapon before. A caller that wants them calls
    // ShowNotification(true) after setData.
    ShowNotification(false);
}

void WeaponAvatar::ShowNotification(bool show) {
    const bool isNew = show && mWeaponData && mWeaponData->IsNew;
    Show(newGrp, isNew);
    // "New" goes first: a new weapon that could also be upgraded shows just the one mark.
    Show(upgradable, show && mWeaponData && !isNew && User().CanUpgradeWeapon(mWeaponData));
}

void WeaponAvatar::SetEmpty() {
    // Has to come first: it paints the plate white and would wipe out the grey set below.
    SetEnable(true);
    if (spQuality) {
        spQuality->color = Grey;
        spQuality->spriteName = "bgr_rank_white"_sprite;
    }
    for (const Ref<Widget>& widget : {Ref<Widget>(spWeaponAva), Ref<Widget>(spBkg), Ref<Widget>(spUse),
                                      newGrp, upgradable, Ref<Widget>(lbInfo), Ref<Widget>(lbDigit)})
        Show(widget, false);
}

void WeaponAvatar::setAvaEmpty() {
    mWeaponData = nullptr;
    if (spBkg) spBkg->spriteName = "bgr_frame_item_none"_sprite;
    // The other ways of drawing hide this frame; in a free place it is what one sees.
    Show(spBkg, true);
    if (spQuality) {
        spQuality->spriteName = "bgr_alpha"_sprite;
        if (spWeaponAva) spWeaponAva->spriteName = "bgr_alpha"_sprite;
    }
    Show(spUse, false);
    ShowLevel("", "");
}

void WeaponAvatar::SetEnable(bool enable) {
    // Paints the plate too, so a grey one from SetEmpty loses its shade here.
    for (const Ref<Sprite>& sprite : {spWeaponAva, spQuality, spBkg, spUse})
        if (sprite) sprite->color = enable ? White : Dark;
}

void WeaponAvatar::OnAvatarClick() {
    if (mWeaponData)
        Popups::ShowWeapon(mWeaponData);
    else
        Popups::ShowWeaponKind(WeaponName, Level, BaseLevel);
}

void WeaponAvatar::Describe(Class<WeaponAvatar>& c) {
    FIELD(spUse);
    FIELD(spBkg);
    FIELD(spQuality);
    FIELD(spWeaponAva);
    FIELD(newGrp);
    FIELD(upgradable);
    FIELD(lbInfo);
    FIELD(lbDigit);
    FIELD(mWeaponData).ReadOnly();
    METHOD(OnAvatarClick);
}
COMPONENT(WeaponAvatar);

}  // namespace rovane
