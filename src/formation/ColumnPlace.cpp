/*
 * Fills one place of a column with weapon cards, one for each seat of its vehicle, and fits the
 * panel behind them. A derived class goes through the seats from 0 up to CountCards() with
 * ShowSeat and then calls LayOutSeats; Info has to be set for all three. Cards are kept and reused
 * when the vehicle changes.
 */
#include "formation/ColumnPlace.h"

#include <algorithm>

#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "formation/DragWeaponDoiHinhItem.h"
#include "formation/SeatNames.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

// A missing card is added at the end, so seats have to be asked for in rising order: with two
// cards, seat 2 makes the third.
Ref<DragWeaponDoiHinhItem> ColumnPlace::GetCard(int seat) {
    if (seat < ListSlot.Count()) return ListSlot[seat];
    const Ref<Object> made = Instantiate(DragWeaponItemPrefab, &ItemRootDragWeapon->GetObject());
    made->SetLocalPosition(Vec3(0));
    made->SetLocalScale(Vec3(1));
    ListSlot.Add(made->Get<DragWeaponDoiHinhItem>());
    ListSlot.Last()->SetAction([this](const Ref<Object>& card) { OnClickWeaponItem(card); });
    return ListSlot.Last();
}

int ColumnPlace::CountCards() const {
    // With four cards from an earlier vehicle and two seats now this is 4, so the last two get
    // emptied and hidden.
    return std::max(Info->ListSolider.Count(), ListSlot.Count());
}

Shared<WeaponData> ColumnPlace::ShowSeat(int seat, int number) {
    const List<Shared<SoldierDoiHinhInfo>>& seats = Info->ListSolider;
    const Ref<DragWeaponDoiHinhItem> card = GetCard(seat);
    // Two digits keep order by name: 02 comes before 10.
    card->GetObject().name = Format("{0}_{1:00}", "DragWeaponDoiHinhItem", number);
    card->GetObject().SetActive(seat < seats.Count());
    if (seat >= seats.Count()) {
        card->SetEmpty();
        return nullptr;
    }
    const Shared<WeaponData> weapon =
        FindById(&WeaponData::WeaponID, seats[seat]->WeaponID, User().ListWeapon);
    card->SetViTri(L(GetSeatKey(seat, seats.Count())));
    card->Set(weapon, Info->VehicleID, seat);
    return weapon;
}

Vec2 ColumnPlace::LayOutSeats(Vec2 card, Vec2 edge) {
    const int count = Info->ListSolider.Count();
    // Rows are rounded up: three seats give two columns and (3 + 1) / 2 = 2 rows; two seats give
    // one column and two rows.
    const int columns = count <= 2 ? 1 : 2, rows = (count + columns - 1) / columns;
    ItemRootDragWeapon->columns = columns;
    ItemRootDragWeapon->Reposition();
    const Vec2 size = card * Vec2(columns, rows) + edge;
    BGSlotWeapon->width = size.x;
    BGSlotWeapon->height = size.y;
    return size;
}

void ColumnPlace::OnClickWeaponItem(const Ref<Object>& card) {
    if (OnClickWeaponAction) OnClickWeaponAction(card);
}

void ColumnPlace::SetTouchable(bool isTouchable) {
    if (const Ref<HitArea> area = GetObject().Get<HitArea>()) area->SetEnabled(isTouchable);
}

void ColumnPlace::OnDisable() {
    // Read before the base class handles the end of the drag. Only a travelling copy is destroyed;
    // the place itself stays.
    const bool isLost = isDragging;  // with the screen, out of the player's hand
    DragItem::OnDisable();
    if (isLost && IsCopy()) Destroy(Ref<Object>(&GetObject()));
}

void ColumnPlace::Describe(Class<ColumnPlace>& c) {
    c.Base<DragItem>();
    FIELD(DragWeaponItemPrefab).Needed();
    FIELD(GroupWeapon).Needed();
    FIELD(ItemRootDragWeapon).Needed();
    FIELD(NameLabel).Needed();
    FIELD(BGSlotWeapon).Needed();
    FIELD(ListSlot).ReadOnly();
    FIELD(Info).ReadOnly();
    FIELD(Index).ReadOnly();
}

}  // namespace rovane
