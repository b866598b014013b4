/*
 * Shows a weapon, a blueprint or an empty place for recycling, and what taking it apart gives once
 * it is chosen. SetData and SetBlueprintsData leave at most one of WData and BData set, then Show
 * stores the gain and drops the selection. ShowSide derives what is visible from those fields, so
 * it has to run after a change to them, to IsSelect or to sort.
 */
#include "workshop/weapons/WeaponDragRecycleItem.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/WeaponData.h"
#include "ui/goods/BluePrintsAvatar.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/goods/PowerBadge.h"
#include "ui/goods/WeaponAvatar.h"
#include "ui/lists/Cells.h"

namespace rovane {

/// A tap anywhere on it chooses it: the icons don't open their details here.
void WeaponDragRecycleItem::OnStart() {
    ListenToCell(&GetObject());
}

void WeaponDragRecycleItem::SetData(const Shared<WeaponData>& weapon, bool inUse) {
    BData = nullptr;
    WData = weapon && weapon->IsValid() ? weapon : nullptr;
    if (!WData) {
        // Undoes the disabled state that a weapon in use may have left on this avatar.
        WAvatar->SetEnable(true);
        WAvatar->setAvaEmpty();
        return Show(nullptr);
    }
    WAvatar->setData(weapon, inUse);
    // Disabled while in use or still being worked on: a FinishTime of 100 gives false at 90 and
    // true from 100 on. This is worked out once per SetData.
    WAvatar->SetEnable(!inUse && weapon->FinishTime <= ServerNow());
    Show(Single<GameConfig>().GetWeaponRecycleReward(weapon->WeaponName, weapon->BaseLevel, weapon->Level));
}

// Needs a blueprint, unlike SetData, which takes null for an empty place.
void WeaponDragRecycleItem::SetBlueprintsData(const Shared<BlueprintData>& blueprint) {
    BData = blueprint;
    WData = nullptr;
    BAvatar->SetData(blueprint);
    Show(Single<GameConfig>().GetBlueprintRecycleReward(blueprint->Name, blueprint->BaseLevel,
                                                        blueprint->Quantity));
}

void WeaponDragRecycleItem::Show(const Shared<PhanThuong>& gain) {
    mPTRecycle = gain;
    if (gain) PtItem->Set(gain, true, false);
    IsSelect = false;
    ShowSide();
}

void WeaponDragRecycleItem::ShowSide() {
    BAvatar->GetObject().SetActive(!IsSelect && BData);
    WAvatar->GetObject().SetActive(!IsSelect && !BData);
    // Chosen without a gain, both avatars and this item are hidden and the mark alone remains.
    PtItem->GetObject().SetActive(IsSelect && mPTRecycle);
    ChosenMark->SetActive(IsSelect);
    // An empty place has no power to show; past this line one of the two is set.
    if (IsSelect || !(BData || WData)) return Power->Hide();
    BData ? Power->Show(sort, BData->Name, BData->Level) : Power->Show(sort, WData->WeaponName, WData->Level);
}

void WeaponDragRecycleItem::ShowPower(SortType order) {
    // Kept for entries set later, too; the selection stays as it is.
    sort = order;
    ShowSide();
}

void WeaponDragRecycleItem::OnClickItem() {
    IsSelect = !IsSelect;
    ShowSide();
}

void WeaponDragRecycleItem::Describe(Class<WeaponDragRecycleItem>& c) {
    FIELD(BAvatar).Needed();
    FIELD(WAvatar).Needed();
    FIELD(PtItem).Needed();
    FIELD(Power).Needed();
    FIELD(ChosenMark).Needed();
    FIELD(IsSelect).ReadOnly();
}
COMPONENT(WeaponDragRecycleItem);

}  // namespace rovane
