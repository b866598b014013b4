/*
 * Turns the player's drags and taps into changes of the column. A vehicle change edits the user's
 * default list in place, gets it back wrapped as a DoiHinhInfo, and goes through SaveVehicleChange
 * to the profile and the server; after that the places are matched to the list again. A weapon
 * change takes another path: it writes the seats, the cards and the list of free weapons, and sets
 * isChangeWeapon, which OnDeactive acts on when the screen is left. The last part builds the two
 * views and the vehicle cards, and refreshes them when data changes elsewhere.
 */
#include "core/Host.h"
#include "data/AtLevel.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "formation/DragVehicleDoiHinhItem.h"
#include "formation/DragWeaponDoiHinhItem.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"
#include "ui/popups/MessagePopup.h"
#include "workshop/VehiclePopup.h"

// Vehicles and weapons change their places.
namespace rovane {

using Column = CustomizeDoiHinhScreen::Column;

// Returned by reference, so what the editing methods do to it is done to the user's own list,
// before any saving.
static Column& GetDefault() {
    return User().GetDefaultFormation();
}

// Answers the position in the column, or -1 when the vehicle is not in it.
static int FindVehicle(const Column& column, const std::string& id) {
    for (int i = 0; i < column.Count(); ++i)
        if (column[i]->VehicleID == id) return i;
    return -1;
}

static Shared<VehicleData> FindOwnVehicle(const std::string& id) {
    return FindById(&VehicleData::ID, id, User().ListVehicle);
}

// --- the column itself

Shared<DoiHinhInfo> CustomizeDoiHinhScreen::AddVehicleToDoiHinh(const Shared<VehicleData>& vehicle,
                                                                LoaiDoiHinh kind) {
    // The editing methods know the default column alone. For another kind they answer null, which
    // SaveVehicleChange takes as nothing to save.
    if (kind != LoaiDoiHinh::Default) return nullptr;
    Column& column = GetDefault();
    const int place = FindVehicle(column, vehicle->ID);
    // A vehicle that is in the column already keeps its entry, and with it the weapons on its
    // seats; a new entry is made just for a newcomer. Either way it ends up last: adding A to A,
    // B, C gives B, C, A. The pointer is held here, so the entry outlives its removal from the
    // list.
    const Shared<VehicleDoiHinhInfo> entry =
        place >= 0 ? column[place] : VehicleDoiHinhInfo::CreateNewFromVehicle(*vehicle);
    if (place >= 0) column.RemoveAt(place);
    column.Add(entry);
    return DoiHinhInfo::CreateDoiHinhInfo(column, kind);
}

Shared<DoiHinhInfo> CustomizeDoiHinhScreen::SetVehicleToDoiHinh(const Shared<VehicleDoiHinhInfo>& old,
                                                                const Shared<VehicleData>& vehicle,
                                                                LoaiDoiHinh kind) {
    // An empty place has nothing to replace, so the vehicle is added at the end instead.
    if (!old) return AddVehicleToDoiHinh(vehicle, kind);
    if (kind != LoaiDoiHinh::Default) return nullptr;
    Column& column = GetDefault();
    const Shared<VehicleDoiHinhInfo> entry = VehicleDoiHinhInfo::CreateNewFromVehicle(*vehicle);
    // The newcomer takes over the position of the old vehicle, so the order of the others stays.
    // If the old one has left the column meanwhile, the newcomer goes to the end.
    const int place = FindVehicle(column, old->VehicleID);
    if (place >= 0)
        column[place] = entry;
    else
        column.Add(entry);
    return DoiHinhInfo::CreateDoiHinhInfo(column, kind);
}

Shared<DoiHinhInfo> CustomizeDoiHinhScreen::RemoveVehicleFromDoiHinh(const std::string& vehicleId,
                                                                     LoaiDoiHinh kind) {
    if (kind != LoaiDoiHinh::Default) return nullptr;
    Column& column = GetDefault();
    const int place = FindVehicle(column, vehicleId);
    // An id that is not in the column is no failure: the answer is then the column as it was.
    if (place >= 0) column.RemoveAt(place);
    return DoiHinhInfo::CreateDoiHinhInfo(column, kind);
}

Shared<DoiHinhInfo> CustomizeDoiHinhScreen::SwapDoiHinh(int position1, int position2, LoaiDoiHinh kind) {
    if (kind != LoaiDoiHinh::Default) return nullptr;
    Column& column = GetDefault();
    // Both positions are checked before anything moves, so a bad one leaves the column untouched.
    // In a column of three, 0 to 2 are valid and 3 answers null.
    for (const int position : {position1, position2})
        if (position < 0 || position >= column.Count()) return nullptr;
    std::swap(column[position1], column[position2]);
    return DoiHinhInfo::CreateDoiHinhInfo(column, kind);
}

bool CustomizeDoiHinhScreen::SaveVehicleChange(const Shared<DoiHinhInfo>& column) {
    // The order matters: a null column stops here, then the profile is asked, and the server hears
    // of the change once the profile has not refused it. Callers go on with the display only after
    // true.
    if (!column || ShowRefusal(User().SaveFormation(column))) return false;
    ServerApiClient::Instance()->SaveDoiHinh(column);
    return true;
}

// --- vehicles dropped

void CustomizeDoiHinhScreen::DragVehicleToDoiHinh(const Ref<DragVehicleDoiHinhItem>& card,
                                                  const Ref<VehicleDoiHinhItem2D>& slot) {
    if (!card || !card->Data || !slot) return;
    // Taken now, because in an exchange the card is filled with the replaced vehicle further down,
    // while this one is still needed to find its entry.
    const Shared<VehicleData> vehicle = card->Data;
    Shared<DoiHinhInfo> changed;
    if (const Shared<VehicleDoiHinhInfo> old = slot->Info) {
        changed = SetVehicleToDoiHinh(old, vehicle, LoaiDH);
        const Shared<VehicleData> replaced = FindOwnVehicle(old->VehicleID);
        if (!replaced) return;
        // The two vehicles change places: the card that was dropped stays among the cards and from
        // now on stands for the vehicle that left the column.
        FillVehicleCard(card, replaced);
    } else {
        changed = AddVehicleToDoiHinh(vehicle, LoaiDH);
    }
    if (!SaveVehicleChange(changed)) return;
    // Read again after saving. The place must show its new entry before SetIndexLayOut runs, since
    // that pairs places and entries by vehicle id; otherwise the newcomer would find no place that
    // shows it.
    const Column column = GetColumn();
    const int place = FindVehicle(column, vehicle->ID);
    if (place >= 0) slot->Set(column[place]);
    SetIndexLayOut();
    SetPower();
}

// Answers -1 alike for no place, an empty place and a vehicle that is not in the column, so the
// caller can tell its cases apart by sign.
int CustomizeDoiHinhScreen::FindInColumn(const Ref<VehicleDoiHinhItem2D>& slot) const {
    return slot && slot->Info ? FindVehicle(GetColumn(), slot->Info->VehicleID) : -1;
}

void CustomizeDoiHinhScreen::DragLayoutVehicleToDoiHinh(const Ref<VehicleDoiHinhItem2D>& dragged,
                                                        const Ref<VehicleDoiHinhItem2D>& target) {
    // Three cases follow. With vehicles in both places they swap: dragging the first onto the
    // third turns A, B, C into C, B, A. With a vehicle in one of them, that vehicle moves to the
    // end: A dropped on an empty place turns A, B into B, A. Dropped outside any place, the
    // vehicle leaves the column.
    const int from = FindInColumn(dragged), to = FindInColumn(target);
    Shared<DoiHinhInfo> changed;
    Shared<VehicleData> leaving;
    if (target && from >= 0 && to >= 0) {
        // Dropped where it came from: nothing to swap and nothing to save.
        if (from != to) changed = SwapDoiHinh(from, to, LoaiDH);
    } else if (target && (from >= 0 || to >= 0)) {
        const std::string id = (from >= 0 ? dragged : target)->Info->VehicleID;
        if (const Shared<VehicleData> moved = FindOwnVehicle(id))
            changed = AddVehicleToDoiHinh(moved, LoaiDH);
    } else if (!target && from >= 0) {
        // Looked up before the removal, but its card is made only after the change has been saved.
        leaving = FindOwnVehicle(dragged->Info->VehicleID);
        changed = RemoveVehicleFromDoiHinh(dragged->Info->VehicleID, LoaiDH);
    }
    if (changed && SaveVehicleChange(changed) && leaving) {
        const Ref<DragVehicleDoiHinhItem> card = AddVehicleCard(leaving);
        // The card starts where the vehicle was let go, and Reposition then puts it in its cell.
        // The position is taken over with its depth, so the local z is set back to 0, the plane in
        // which AddVehicleCard puts new cards.
        card->GetObject().SetPosition(dragged->GetObject().GetPosition());
        const Vec3 place = card->GetObject().GetLocalPosition();
        card->GetObject().SetLocalPosition({place.x, place.y, 0});
        ItemRootVehicle->Reposition();
    }
    // Also when nothing has changed: the dragged place was emptied for the time of the drag.
    SetIndexLayOut();
    SetPower();
}

// Also used to give an existing card another vehicle. The callbacks hold a plain pointer to this
// screen, so a card must not outlive it.
void CustomizeDoiHinhScreen::FillVehicleCard(const Ref<DragVehicleDoiHinhItem>& card,
                                             const Shared<VehicleData>& vehicle) {
    card->Set(
        vehicle, [this](const auto& dropped, const auto& slot) { DragVehicleToDoiHinh(dropped, slot); },
        [this](const Ref<Object>& object) { OnSelectVehicle(object); });
}

Ref<DragVehicleDoiHinhItem> CustomizeDoiHinhScreen::AddVehicleCard(const Shared<VehicleData>& vehicle) {
    // Position, scale and activity are set by hand, so that the copy does not depend on the state
    // in which the template is kept. The grid is not arranged here: the callers do that once,
    // after their last card.
    const Ref<Object> made = Instantiate(VehicleCard, &ItemRootVehicle->GetObject());
    made->SetLocalPosition(Vec3(0));
    made->SetLocalScale(Vec3(1));
    made->SetActive(true);
    const Ref<DragVehicleDoiHinhItem> card = made->Get<DragVehicleDoiHinhItem>();
    FillVehicleCard(card, vehicle);
    return card;
}

// --- weapons dropped

/// The first seat that holds this weapon.
static void Replace(const VehicleDoiHinhInfo& vehicle, const std::string& weapon, const std::string& by) {
    // An empty `by` clears the seat. When no seat holds the weapon, the vehicle stays as it is, so
    // this can be called on vehicles that do not have it.
    for (const Shared<SoldierDoiHinhInfo>& seat : vehicle.ListSolider)
        if (seat->WeaponID == weapon) {
            seat->WeaponID = by;
            return;
        }
}

// Goes by the seat's PosSlot, not by its position in the list or by what it holds now. A number
// that no seat has changes nothing.
static void Arm(const VehicleDoiHinhInfo& vehicle, int place, const std::string& weapon) {
    for (const Shared<SoldierDoiHinhInfo>& seat : vehicle.ListSolider)
        if (seat->PosSlot == place) seat->WeaponID = weapon;
}

// `card` is the weapon being dragged and `seat` the card it was dropped on. `origin` is the
// vehicle it came from, or null when it came from the list of free weapons. What was on the seat
// goes back to where the dragged weapon came from.
void CustomizeDoiHinhScreen::UpdateWeaponInData(const Ref<VehicleDoiHinhItem2D>& origin,
                                                const Ref<VehicleDoiHinhItem2D>& target,
                                                const Ref<DragWeaponDoiHinhItem>& card,
                                                const Ref<DragWeaponDoiHinhItem>& seat) {
    if (!card || !seat || !target || !target->Info || !card->WData) return;
    isChangeWeapon = true;
    if (seat == card) return;
    // Both are read before the cards are filled anew, since each card is about to get the other's
    // weapon.
    const Shared<WeaponData> coming = card->WData, leaving = seat->WData;
    const std::string from = origin && origin->Info ? origin->Info->VehicleID : "";
    const std::string to = target->Info->VehicleID;

    // The leaving weapon has to appear on the card that belongs to the origin at that seat number,
    // which need not be the one that was dragged. Without an origin the dragged card itself takes
    // it.
    Ref<DragWeaponDoiHinhItem> left = card;
    if (origin)
        for (const Ref<DragWeaponDoiHinhItem>& each : origin->ListSlot)
            if (each->SlotIndex == card->SlotIndex) left = each;
    // Without an origin `from` is empty, which puts the leaving weapon on the list of free ones;
    // with an origin it stays off the list, as it gets a seat there.
    if (leaving) updateListDataWeapon(leaving, from);
    left->Set(leaving, "", -1);
    if (origin) origin->UpdateWeaponData(leaving, card->SlotIndex);
    seat->Set(coming, "", -1);
    target->UpdateWeaponData(coming, seat->SlotIndex);

    // Within one vehicle both apply, and the two seats change their weapons.
    for (const Shared<VehicleDoiHinhInfo>& vehicle : GetColumn()) {
        // Replace has to come before Arm. Take seats 0 and 1 with weapons P and Q, and Q dragged
        // onto seat 0: Replace turns Q into P on seat 1, then Arm puts Q on seat 0, giving Q, P.
        // The other way round, Arm would give Q, Q, and Replace would turn the first of them back
        // into P.
        if (vehicle->VehicleID == from) Replace(*vehicle, coming->WeaponID, leaving ? leaving->WeaponID : "");
        if (vehicle->VehicleID == to) Arm(*vehicle, seat->SlotIndex, coming->WeaponID);
    }
    updateListDataWeapon(coming, to);
    // Only after the weapon just seated has left the free list, or it could be handed out a second
    // time.
    if (GetLessonColumn(User().Gamer->CurTut) == LessonColumn::Shared) SeatOthers(*target);
    SortListWeaponAgain();
}

/// Once is enough to learn it: the rest of the first crew find their seats by themselves.
void CustomizeDoiHinhScreen::SeatOthers(VehicleDoiHinhItem2D& slot) {
    for (const Ref<DragWeaponDoiHinhItem>& seat : slot.ListSlot) {
        // Cards beyond the vehicle's seats are kept but inactive, so an empty card counts as a
        // free seat only while it is active. Each TakeWeapon shortens the list; once it is empty,
        // the remaining seats stay free.
        const bool isFree = seat->GetObject().IsActiveSelf() && !seat->WData;
        if (isFree) TakeWeapon(slot, *seat);
    }
}

/// For a free seat: the first one that nobody has, as they are sorted now.
void CustomizeDoiHinhScreen::TakeWeapon(VehicleDoiHinhItem2D& slot, DragWeaponDoiHinhItem& seat) {
    // Neither an empty place nor an empty list is an error; the tap then has no effect and marks
    // no change.
    if (!slot.Info || ListWeaponData.IsEmpty()) return;
    isChangeWeapon = true;
    // Held by its own pointer, as the list gives it up below.
    const Shared<WeaponData> weapon = ListWeaponData.First();
    seat.Set(weapon, "", -1);
    slot.UpdateWeaponData(weapon, seat.SlotIndex);
    for (const Shared<VehicleDoiHinhInfo>& vehicle : GetColumn())
        if (vehicle->VehicleID == slot.Info->VehicleID) Arm(*vehicle, seat.SlotIndex, weapon->WeaponID);
    updateListDataWeapon(weapon, slot.Info->VehicleID);
    // Taking the first one out leaves the rest in order, so the list is handed over without
    // sorting.
    LoadListAgain();
    SetPower();
}

void CustomizeDoiHinhScreen::RemoveWeaponFromDoiHinh(const Ref<DragWeaponDoiHinhItem>& card,
                                                     const Ref<VehicleDoiHinhItem2D>& slot) {
    if (!card || !card->WData) return;
    isChangeWeapon = true;
    const Shared<WeaponData> weapon = card->WData;
    // Every vehicle is asked, so the caller need not know which one holds the weapon, and `slot`
    // may be null.
    for (const Shared<VehicleDoiHinhInfo>& vehicle : GetColumn()) Replace(*vehicle, weapon->WeaponID, "");
    updateListDataWeapon(weapon, "");
    // The seat number is read from the card before SetEmpty, which therefore comes last of the
    // changes to it.
    if (slot) slot->UpdateWeaponData(nullptr, card->SlotIndex);
    card->SetEmpty();
    SortListWeaponAgain();
}

// --- tapped

void CustomizeDoiHinhScreen::OnSelectVehicle(const Ref<Object>& object) {
    if (!object) return;
    const Ref<DragVehicleDoiHinhItem> card = object->Get<DragVehicleDoiHinhItem>();
    const Ref<VehicleDoiHinhItem2D> slot = object->Get<VehicleDoiHinhItem2D>();
    // One handler for both kinds of object: a card among the vehicles at home, or a place of the
    // column. With neither, or with an empty one, there is no vehicle to show and the tap counts
    // as one on a free place.
    const Shared<VehicleData> vehicle = card ? card->Data : slot ? slot->VData : nullptr;
    if (!vehicle) return TakeVehicle(slot);
    DisplayInfoVehicle(*vehicle);
    VehiclePopup::Create(vehicle);
    if (slot) slot->SetVehicleData(vehicle);  // it is no longer new
}

/// A free place was tapped: it leads to the vehicles, and there takes the first one.
void CustomizeDoiHinhScreen::TakeVehicle(const Ref<VehicleDoiHinhItem2D>& slot) {
    // In the weapon view the first tap only changes the view; it takes another tap there to bring
    // a vehicle in.
    if (mViewMode == EViewMode::Weapon) return SwitchToViewMode(EViewMode::Vehicle);
    Ref<DragVehicleDoiHinhItem> first;  // as they are sorted now
    // The smallest by CompareVehicle is searched, so the order of the children does not matter; of
    // equals the earlier child stays. With no card at all `first` stays null, and the drop below
    // ignores it.
    for (const auto& card : ItemRootVehicle->GetObject().GetAllInChildren<DragVehicleDoiHinhItem>())
        if (!first || CompareVehicle(card->Data, first->Data) < 0) first = card;
    DragVehicleToDoiHinh(first, slot);
    // The cards are built anew, because the one just taken would otherwise still stand among those
    // at home.
    ShowVehicleCards();
}

void CustomizeDoiHinhScreen::DisplayInfoVehicle(const VehicleData& vehicle) {
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle.Name);
    // For a vehicle without a configuration the panel keeps what it showed, and shownVehicle still
    // names that one.
    if (!cfg) return;
    shownVehicle = vehicle.ID;
    const VehicleLevelStats& stats = *AtLevel(cfg->LevelStats, vehicle.Level);
    // The fraction is cut off, not rounded: 1250.9 reads 1250.
    HPVehicleLabel->text = std::to_string(int(stats.HP));
    SlotVehicleLabel->text = std::to_string(stats.ResourceSlot);
    NameVehicleLabel->text = GameConfig::GetDisplayName(cfg->CodeName);
}

// --- changed elsewhere

/// The column stays as it is put together; what its cards say may be out of date.
void CustomizeDoiHinhScreen::ShowNews() {
    GetObject().SendDown("UpdateDragWeaponData");
    // The places hold on to vehicle data from earlier, so each is given the present data for the
    // same id.
    for (const Ref<VehicleDoiHinhItem2D>& slot : ListVehicleLayout)
        if (slot->VData) slot->SetVehicleData(FindOwnVehicle(slot->VData->ID));
    // Only the list of the view in sight is refreshed; the other one is filled when its view is
    // opened.
    if (mViewMode == EViewMode::Weapon)
        UpdateListWeaponData();
    else
        ShowVehicleCards();
    ShowFreePlaces();
    SetPower();
}

// --- the views

void CustomizeDoiHinhScreen::SetGUIWeapon() {
    ShowView(EViewMode::Weapon);
    // Those that show a vehicle first, as they stand.
    Sort(ListVehicleLayout, [](const Ref<VehicleDoiHinhItem2D>& a, const Ref<VehicleDoiHinhItem2D>& b) {
        // Negative means that `a` goes first. Places with Index 0 (empty), 1 and 2 (both with a
        // vehicle) come out as 1, 2, 0. This has to precede LayOutSlots, which gives entry i of
        // the column to place i of this list.
        if (bool(a->Info) != bool(b->Info)) return a->Info ? -1 : 1;
        return a->Index - b->Index;
    });
    LayOutSlots();
    DisplayAllInfo();
}

void CustomizeDoiHinhScreen::SetGUIVehicle() {
    // Forgets the earlier choice, so that the panel begins with the first vehicle in the present
    // order.
    shownVehicle.clear();
    ShowView(EViewMode::Vehicle);
    LayOutSlots();
    ShowVehicleCards();
    ShowSortLabels();
    SetPower();
}

/// Of those that stay at home.
void CustomizeDoiHinhScreen::ShowVehicleCards() {
    // Goes over a copy of the children, so that destroying them cannot disturb the loop.
    for (const Ref<Object>& card : std::vector(ItemRootVehicle->GetObject().Children())) Destroy(card);
    // Copied before sorting, to leave the order of the user's list alone.
    List<Shared<VehicleData>> vehicles = User().GetOwnedVehicles().Copy();
    Sort(vehicles, [this](const auto& a, const auto& b) { return CompareVehicle(a, b); });
    const Column column = GetColumn();
    const Shared<VehicleData> shown = FindOwnVehicle(shownVehicle);
    if (!vehicles.IsEmpty()) DisplayInfoVehicle(shown ? *shown : *vehicles[0]);
    for (const Shared<VehicleData>& vehicle : vehicles) {
        if (FindVehicle(column, vehicle->ID) < 0) AddVehicleCard(vehicle);
        // The card is made first, while the vehicle still counts as new. Then the mark is cleared,
        // for vehicles in the column as well, so each is reported to the server once and not at
        // every rebuild.
        if (!vehicle->IsNew) continue;
        vehicle->IsNew = false;
        ServerApiClient::Instance()->UnNewVehicle(vehicle->ID);
    }
    ItemRootVehicle->Reposition();
}

}  // namespace rovane
