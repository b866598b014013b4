/*
 * Draws the icon of an item, resource, weapon or reward, and leads a tap to its details. The
 * setters all end in Set, which paints either an empty place or a full one; SetPhanThuong picks
 * the setter by the kind of reward. Cells may be filled again and again, so Set has to undo what
 * an earlier call left. The details work from the StrCodeName Set stored and from the count read
 * back out of CountLabel.
 */
#include "ui/goods/ItemAvatar.h"

#include <charconv>

#include "core/CodeName.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/VPTTConfig.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/goods/ItemAvatarPopup.h"
#include "ui/goods/ResourceIcon.h"
#include "ui/goods/Tints.h"
#include "ui/views/Popups.h"

namespace rovane {

constexpr const char* ItemPlate = "bgr_vatpham"_sprite;
constexpr int ItemDigits = 4;

void ItemAvatar::OnCreate() {
    // Hidden from the start, and again by each full Set.
    if (QualitySprite) QualitySprite->GetObject().SetActive(false);
}

void ItemAvatar::Set(const std::string& code, int lvl, std::int64_t count) {
    Level = lvl;
    StrCodeName = code;
    const bool isEmpty = code.empty() || code == "empty";
    // An empty place hides its labels by alpha and leaves their texts alone, so a full one must
    // turn alpha back to 1.
    LevelLabel->alpha = CountLabel->alpha = isEmpty ? 0.f : 1.f;
    if (isEmpty) {
        AvatarSprite->alpha = 0;
        BGSprite->spriteName = "bgr_rank_white"_sprite;
        BGSprite->color = Grey;
        ShowSmallIcon("");
        return;
    }

    // Undoes the grey of an empty place and the tint of Select.
    BGSprite->color = White;
    LevelLabel->text = lvl >= 1 ? std::to_string(lvl) : "";
    CountLabel->text = count > 0 ? GameConfig::FormatShortNumber(count, ItemDigits) : "";

    const bool isBlueprint = GameConfig::IsBlueprintCode(code);
    if (isBlueprint || code.starts_with("VP_")) BGSprite->spriteName = ItemPlate;
    // The part after the last underscore names what the blueprint builds: "A_B_Axe" gives "Axe".
    // Without an underscore, npos + 1 is 0 and the whole code is used. Other items pass an empty
    // name, which hides an icon left from before.
    ShowSmallIcon(isBlueprint ? code.substr(code.rfind('_') + 1) : "");
    if (TenHienThi) {
        const Shared<GamerData>& gamer = User().Gamer;
        // The player's avatar carries the player's own name, once the gamer data is there; until
        // then it gets the name from the config.
        TenHienThi->text =
            code.starts_with("NV_Avatar") && gamer ? gamer->DisplayName : GameConfig::GetDisplayName(code);
    }
    AvatarSprite->spriteName = isBlueprint ? "Blue_Prints"_sprite : code;
    AvatarSprite->color = White;
    // The picture was made invisible if this place was empty before.
    AvatarSprite->alpha = 1;
    if (QualitySprite) QualitySprite->GetObject().SetActive(false);
}

/// On the sheet of a blueprint: what it is for. An empty name hides it.
void ItemAvatar::ShowSmallIcon(const std::string& sprite) {
    // Most of the work happens once: the icon is created at the first name that is not empty, and
    // later calls only switch it and change its sprite.
    if (!SmallIconObj) {
        if (sprite.empty()) return;
        SmallIconObj = NewObject("SmaillIcon", &GetObject())->Add<Sprite>();
        const Vec2 size = AvatarSprite->GetSize();
        // Three quarters of the picture, cut to whole units: 90 gives 67. The size is taken at
        // creation and does not follow later changes of the picture.
        SmallIconObj->width = float(int(size.x * 0.75f));
        SmallIconObj->height = float(int(size.y * 0.75f));
        SmallIconObj->depth = AvatarSprite->depth + 1;
    }
    SmallIconObj->GetObject().SetActive(!sprite.empty());
    SmallIconObj->spriteName = sprite;
}

void ItemAvatar::SetResource(const std::string& code, std::int64_t count, bool showCount) {
    // Resources have no level, and a hidden count goes in as -1, which Set leaves blank.
    Set(code, -1, showCount ? count : -1);
    // Set gives this plate only to blueprints and "VP_" codes, so it is put on here, after Set.
    BGSprite->spriteName = ItemPlate;
}

void ItemAvatar::SetScrap(int count, bool showCount) {
    SetResource(GetResourceIcon(LoaiPhanThuong::Scrap), count, showCount);
}

void ItemAvatar::SetFood(int count, bool showCount) {
    SetResource(GetResourceIcon(LoaiPhanThuong::Food), count, showCount);
}

void ItemAvatar::SetSurvivor(int count, bool showCount) {
    SetResource(GetResourceIcon(LoaiPhanThuong::Survivor), count, showCount);
}

void ItemAvatar::SetGem(int count, bool showCount) {
    SetResource(GetResourceIcon(LoaiPhanThuong::Gem), count, showCount);
}

void ItemAvatar::SetExp(std::int64_t count, bool showCount) {
    SetResource("exp"_sprite, count, showCount);
}

void ItemAvatar::SetVPTT(const std::string& name, int count, bool showCount) {
    Set(name, -1, showCount ? count : -1);
    // Set blanks a count of 0, so the zero has to be written after it.
    if (showCount && count == 0) CountLabel->text = "0";
}

void ItemAvatar::SetWeapon(const std::string& name, int level, bool showLevel) {
    Set(name, showLevel ? level : -1, -1);
}

void ItemAvatar::SetPhanThuong(const Shared<PhanThuong>& pt, bool showInfo) {
    // Without a reward the icon keeps what it showed.
    if (!pt) return;
    const int count = int(pt->Count);
    switch (pt->Loai) {
        case LoaiPhanThuong::Scrap: return SetScrap(count, showInfo);
        case LoaiPhanThuong::Food: return SetFood(count, showInfo);
        case LoaiPhanThuong::Survivor: return SetSurvivor(count, showInfo);
        case LoaiPhanThuong::Gem: return SetGem(count, showInfo);
        // Exp and the default case pass pt->Count itself; the other counts go through int, as
        // their setters take it.
        case LoaiPhanThuong::Exp: return SetExp(pt->Count, showInfo);
        case LoaiPhanThuong::VatPhamTieuThu: return SetVPTT(pt->Name, count, showInfo);
        case LoaiPhanThuong::Weapon: return SetWeapon(pt->Name, pt->Level, showInfo);
        // Any other kind may show both level and count.
        default: return Set(pt->Name, showInfo ? pt->Level : -1, showInfo ? pt->Count : -1);
    }
}

void ItemAvatar::Select(bool isSelect) {
    Selected = isSelect;
    for (const Ref<Sprite>& sprite : {AvatarSprite, QualitySprite, BGSprite})
        if (sprite) sprite->color = isSelect ? Dark : White;
}

// --- details

void ItemAvatar::OnAvatarClick() {
    // A handler set by the owner replaces the details altogether.
    if (OnEventClick)
        OnEventClick(this);
    else
        ShowDetailAvatar();
}

static bool IsShown(GAME_SCREEN name) {
    // A screen may not be found at all, or be found but not active; both count as not shown.
    const Ref<GameScreen> screen = ScreenManager::Find<GameScreen>(name);
    return screen && screen->IsActiveAndEnabled();
}

void ItemAvatar::ShowDetailAvatar() {
    if (StrCodeName.empty()) return;
    // While the map or mail screen is shown, a tap goes straight to the plain popup. Elsewhere the
    // popups of sources are tried first, and the plain one opens when they return false or do not
    // apply.
    if (!IsShown(GAME_SCREEN::MapScreen) && !IsShown(GAME_SCREEN::MailScreen)) {
        if (Single<GameConfig>().DicVPTTCfg.Has(StrCodeName) && Popups::ShowItemSources(StrCodeName)) return;
        if (StrCodeName == "Item_Food" && Popups::ShowFoodSources(StrCodeName)) return;
    }
    ShowItemAvatarPopup();
}

void ItemAvatar::ShowItemAvatarPopup() {
    if (!StrCodeName.empty()) ItemAvatarPopup::Create(StrCodeName, GetShownCount());
}

/// A shortened count, "12k", is no number.
int ItemAvatar::GetShownCount() const {
    const std::string& text = CountLabel->text;
    int count = 0;
    // The whole text must be a number: "250" gives 250, while an empty label or a number too large
    // for int gives 0. ItemAvatarPopup hides a count of 0.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    return error == std::errc() && end == text.data() + text.size() ? count : 0;
}

void ItemAvatar::Describe(Class<ItemAvatar>& c) {
    // The four Needed widgets are used by Set without a test; QualitySprite and TenHienThi may be
    // absent and are tested.
    FIELD(AvatarSprite).Needed();
    FIELD(QualitySprite);
    FIELD(BGSprite).Needed();
    FIELD(LevelLabel).Needed();
    FIELD(CountLabel).Needed();
    FIELD(TenHienThi);
    FIELD(StrCodeName);
    METHOD(OnAvatarClick);
    METHOD(ShowItemAvatarPopup);
}
COMPONENT(ItemAvatar);

}  // namespace rovane
