/*
 * Shows one part of a cost as "owned/needed" and tells the caller whether it falls short. setData
 * stores the requirement, shows one of two avatars and takes the player's amount from GetOwned. A
 * tap on the item avatar comes back through OnItemClick, which reads the stored requirement, so
 * setData has to come before the first tap.
 */
#include "ui/goods/RequirementItem.h"

#include "core/Format.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/BluePrintsAvatar.h"
#include "ui/goods/ItemAvatar.h"
#include "ui/goods/Tints.h"

namespace rovane {

void RequirementItem::OnCreate() {
    // Set once for all requirements that follow, because OnItemClick looks at itemRequire only
    // when the tap comes.
    ava->OnEventClick = [this](const Ref<ItemAvatar>& clicked) { OnItemClick(clicked); };
}

/// Other kinds are never asked for in such amounts: they count as missing.
static std::int64_t GetOwned(const PhanThuong& item) {
    const UserInfo& user = User();
    switch (item.Loai) {
        case LoaiPhanThuong::Food: return user.Gamer->Food;
        case LoaiPhanThuong::Survivor: return user.Gamer->Survivor;
        case LoaiPhanThuong::VatPhamTieuThu: {
            const Shared<VPTTData> owned = user.FindItem(item.Name);
            return owned ? owned->Quantity : 0;
        }
        case LoaiPhanThuong::BluePrints: {
            // Looked up by name and level together: blueprints of another level don't count.
            const Shared<BlueprintData> owned = user.FindBlueprint(item.Name, item.Level);
            return owned ? owned->Quantity : 0;
        }
        default: return 0;
    }
}

bool RequirementItem::setData(const Shared<PhanThuong>& item) {
    itemRequire = item;
    const bool isBlueprint = item->Loai == LoaiPhanThuong::BluePrints;
    // Both are switched each time, since the cell may have shown the other sort before.
    ava->GetObject().SetActive(!isBlueprint);
    blueAva->GetObject().SetActive(isBlueprint);
    if (isBlueprint)
        blueAva->Set(item->Name, item->Level, -1, 0);
    else
        ava->SetPhanThuong(item, false);
    const std::int64_t owned = GetOwned(*item);
    lbInfo->text = Format("{0}/{1}", owned, item->Count);
    // Exactly enough is enough: 5/5 is white and returns false, 4/5 is red and returns true.
    lbInfo->color = owned < item->Count ? Red : White;
    return owned < item->Count;
}

void RequirementItem::OnItemClick(const Ref<ItemAvatar>& clicked) {
    if (itemRequire->Loai == LoaiPhanThuong::VatPhamTieuThu || itemRequire->Loai == LoaiPhanThuong::Food)
        clicked->ShowDetailAvatar();
}

void RequirementItem::Describe(Class<RequirementItem>& c) {
    FIELD(ava).Needed();
    FIELD(blueAva).Needed();
    FIELD(lbInfo).Needed();
    FIELD(itemRequire).ReadOnly();
}
COMPONENT(RequirementItem);

}  // namespace rovane
