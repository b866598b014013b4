/*
 * Fills a reward cell in two steps: the kind of the reward picks one of five avatars, then the
 * caption is written below its picture. Set is the way in for a whole reward; it stores the
 * reward, goes through SetAvatar and ends in DisplayInfo. The setters for single avatars start
 * with ShowOnly, so a cell that is used again drops the picture of its last kind. SetChest takes
 * no argument and reads PhanThuongData, so the reward must be stored before it runs.
 */
#include "ui/goods/PhanThuongItem.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/VPTTConfig.h"
#include "engine/widgets/Label.h"
#include "ui/goods/BluePrintsAvatar.h"
#include "ui/goods/ChestItem.h"
#include "ui/goods/ItemAvatar.h"
#include "ui/goods/VehicleAvatar.h"
#include "ui/goods/WeaponAvatar.h"

namespace rovane {

static std::string GetName(const PhanThuong& pt) {
    switch (pt.Loai) {
        case LoaiPhanThuong::Scrap: return L("ScrapLabel"_text);
        case LoaiPhanThuong::Food: return L("FoodLabel"_text);
        case LoaiPhanThuong::Survivor: return L("SurvivorLabel"_text);
        // Empty here because Set puts the text of gemName in its place when the cell has such a
        // key.
        case LoaiPhanThuong::Gem: return "";
        case LoaiPhanThuong::VatPhamTieuThu: {
            const Shared<VPTTConfig> cfg = Single<GameConfig>().DicVPTTCfg.Find(pt.Name);
            // An item that the configuration doesn't know gets an empty caption.
            return cfg ? GameConfig::GetDisplayName(cfg->Name) : "";
        }
        case LoaiPhanThuong::Exp: return GameConfig::GetDisplayName("exp");
        default: return pt.Name.empty() ? "" : GameConfig::GetDisplayName(pt.Name);
    }
}

void PhanThuongItem::Set(const Shared<PhanThuong>& pt, bool showCount, bool isBonus) {
    PhanThuongData = pt;
    // Null clears the stored reward, so GetCode returns an empty string; picture and caption stay
    // as they were.
    if (!pt) return;
    SetAvatar(pt, showCount);
    if (BonusGrp) BonusGrp->SetActive(isBonus);
    DisplayInfo(pt->Loai == LoaiPhanThuong::Gem && !gemName.empty() ? L(gemName) : GetName(*pt));
}

void PhanThuongItem::SetAvatar(const Shared<PhanThuong>& pt, bool showCount) {
    switch (pt->Loai) {
        case LoaiPhanThuong::Weapon: return SetWeapon(pt->Name, pt->Level, pt->BaseLevel);
        case LoaiPhanThuong::Vehicle: return SetVehicle(pt->Name, pt->Level);
        case LoaiPhanThuong::BluePrints: return SetBluePrints(pt);
        case LoaiPhanThuong::Chest: return SetChest();
        // Their count is all that they say.
        case LoaiPhanThuong::Time:
        case LoaiPhanThuong::Exp: return SetItem(pt, true);
        default: return SetItem(pt, showCount);
    }
}

// Compares addresses. Null, from a template that lacks the wanted avatar, matches none of them, so
// all that exist are hidden.
void PhanThuongItem::ShowOnly(const Component* avatar) {
    const auto show = [avatar](const auto& each) {
        if (each) each->GetObject().SetActive(each.Get() == avatar);
    };
    show(IAvatar);
    show(WAvatar);
    show(VAvatar);
    show(BAvatar);
    show(ChestAvatar);
}

void PhanThuongItem::SetItem(const Shared<PhanThuong>& pt, bool showCount) {
    ShowOnly(IAvatar.Get());
    if (IAvatar) IAvatar->SetPhanThuong(pt, showCount);
}

void PhanThuongItem::SetWeapon(const std::string& code, int level, int baseLevel) {
    ShowOnly(WAvatar.Get());
    if (WAvatar) WAvatar->Set(code, level, baseLevel);
}

void PhanThuongItem::SetVehicle(const std::string& code, int level) {
    ShowOnly(VAvatar.Get());
    // A reward without a level, 0, is shown as level 1.
    if (VAvatar) VAvatar->Set(code, std::max(level, 1));
}

void PhanThuongItem::SetBluePrints(const Shared<PhanThuong>& pt) {
    ShowOnly(BAvatar.Get());
    if (BAvatar) BAvatar->SetPhanThuong(pt, true);
}

void PhanThuongItem::SetChest() {
    ShowOnly(ChestAvatar.Get());
    if (ChestAvatar) ChestAvatar->Set(PhanThuongData);
}

void PhanThuongItem::DisplayInfo(const std::string& name) {
    if (InfoLabel) InfoLabel->text = name;
}

std::string PhanThuongItem::GetCode() const {
    if (!PhanThuongData) return "";
    // The test is "no name and an item avatar": only then does StrCodeName stand in. Without that
    // avatar the empty name is returned.
    return PhanThuongData->Name.empty() && IAvatar ? IAvatar->StrCodeName : PhanThuongData->Name;
}

void PhanThuongItem::Describe(Class<PhanThuongItem>& c) {
    FIELD(InfoLabel);
    FIELD(gemName).Naming(Names::Text);
    FIELD(IAvatar);
    FIELD(WAvatar);
    FIELD(VAvatar);
    FIELD(BAvatar);
    FIELD(ChestAvatar);
    FIELD(BonusGrp);
    FIELD(PhanThuongData).ReadOnly();
}
COMPONENT(PhanThuongItem);

}  // namespace rovane
