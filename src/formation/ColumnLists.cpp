/*
 * Keeps ListWeaponData, the sorted weapons that no vehicle of the column uses, and hands it to the
 * scrolling list WLWeapon. Opening the weapon view collects it from scratch; while the player
 * drags, updateListDataWeapon adds or removes single weapons, and the change shows after
 * SortListWeaponAgain or LoadListAgain. The info panel follows the weapon last shown, remembered
 * by its id. The order of the vehicles is decided here too, by one comparison that the grid and
 * the rebuilding of the cards share.
 */
#include "core/Host.h"
#include "core/Texts.h"
#include "data/AtLevel.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "formation/DragWeaponDoiHinhItem.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/lists/WrapList.h"
#include "workshop/arms/WeaponPopup.h"

// The weapons and vehicles that are not in the column, and their order.
namespace rovane {

void CustomizeDoiHinhScreen::DisplayAllInfo() {
    // Has to be set first: CollectWeapons tests every weapon against this column to tell whether
    // it is free.
    ListDoiHinh = GetColumn();
    GetListWeapon();
    SetPower();
}

void CustomizeDoiHinhScreen::CollectWeapons() {
    ListWeaponData = List<Shared<WeaponData>>::Empty();
    for (const Shared<WeaponData>& weapon : User().GetOwnedWeapons())
        if (!weapon->IsWeaponInUsed(ListDoiHinh)) ListWeaponData.Add(weapon);
    SortWeapons();
}

void CustomizeDoiHinhScreen::GetListWeapon() {
    CollectWeapons();
    ShowSortLabels();
    // When every weapon has a seat, the info panel falls back on all owned ones, so it still has
    // something to show. The scrolling list itself stays empty then.
    const List<Shared<WeaponData>> shown =
        ListWeaponData.IsEmpty() ? User().GetOwnedWeapons() : ListWeaponData;
    // Found again by id in the user's present list; a weapon that is gone gives null, and the
    // first of those shown takes its place.
    const Shared<WeaponData> last =
        mItemSelected ? FindById(&WeaponData::WeaponID, shownWeapon, User().ListWeapon) : nullptr;
    if (last || !shown.IsEmpty()) DisplayInfoWeapon(last ? last : shown[0]);
    WLWeapon->Init(
        ListWeaponData,
        [this](const Ref<Object>& item, const Shared<WeaponData>& weapon) { OnUpdateItemData(item, weapon); },
        [this](const Ref<Object>& item) { OnClickWeaponItem(item); });
    // Goes over all owned weapons, those on seats included. The mark is cleared together with the
    // report, so a second pass sends nothing.
    for (const Shared<WeaponData>& weapon : User().GetOwnedWeapons()) {
        if (!weapon->IsNew) continue;
        weapon->IsNew = false;
        ServerApiClient::Instance()->UnNewWeapon(weapon->WeaponID);
    }
}

// For news while the view is open: new contents for the list without Init, so its callbacks stay.
// The panel is filled again because the same weapon may have changed; if it is gone, the old text
// remains.
void CustomizeDoiHinhScreen::UpdateListWeaponData() {
    CollectWeapons();
    LoadListAgain();
    if (const auto shown = FindById(&WeaponData::WeaponID, shownWeapon, User().ListWeapon))
        DisplayInfoWeapon(shown);
}

/// A weapon leaves the list for a vehicle's seat, or comes back to it without one.
void CustomizeDoiHinhScreen::updateListDataWeapon(const Shared<WeaponData>& weapon,
                                                  const std::string& vehicleId) {
    // Ends at Count() when the weapon is not listed. Both directions can be repeated without harm:
    // a listed weapon is not added twice, and an unlisted one is not removed. A returning weapon
    // goes to the end, so the callers sort afterwards.
    int place = 0;
    while (place < ListWeaponData.Count() && ListWeaponData[place]->WeaponID != weapon->WeaponID) ++place;
    const bool isListed = place < ListWeaponData.Count();
    if (vehicleId.empty() && !isListed) ListWeaponData.Add(weapon);
    if (!vehicleId.empty() && isListed) ListWeaponData.RemoveAt(place);
}

void CustomizeDoiHinhScreen::OnUpdateItemData(const Ref<Object>& item, const Shared<WeaponData>& weapon) {
    const Ref<DragWeaponDoiHinhItem> card = item->GetInChildren<DragWeaponDoiHinhItem>(true);
    card->Set(weapon, "", -1);
    // After Set, as the value to show belongs to the weapon and depends on the present sort order.
    card->ShowPower(WeaponCurSortType);
}

void CustomizeDoiHinhScreen::OnClickWeaponItem(const Ref<Object>& object) {
    const Ref<DragWeaponDoiHinhItem> card = object ? object->GetInChildren<DragWeaponDoiHinhItem>() : nullptr;
    if (!card) return;
    mItemSelectedObj = object;
    // Set even when the card is empty, so a tap on a free seat also drops the earlier choice.
    mItemSelected = card->WData;
    if (!mItemSelected) {
        // Only a card inside a vehicle's place is a seat that can take a weapon; an empty card
        // elsewhere has no such parent and the tap ends here.
        if (const auto slot = object->GetInParents<VehicleDoiHinhItem2D>()) TakeWeapon(*slot, *card);
        return;
    }
    OnClickWeaponDetailInfo();
    DisplayInfoWeapon(mItemSelected);
}

void CustomizeDoiHinhScreen::OnClickWeaponDetailInfo() {
    if (mItemSelected) WeaponPopup::CreateDetail(mItemSelected);
}

void CustomizeDoiHinhScreen::DisplayInfoWeapon(const Shared<WeaponData>& weapon) {
    const Shared<WeaponCfg> cfg = Single<GameConfig>().m_weaponCfg.Find(weapon->WeaponName);
    // Without a configuration, labels and shownWeapon both stay with the previous weapon, so they
    // keep matching. The weapon itself must not be null; the callers see to that.
    if (!cfg) return;
    shownWeapon = weapon->WeaponID;
    NameWeaponLabel->text = GameConfig::GetDisplayName(cfg->CodeName);
    HPWeaponLabel->text = Format("{0}", AtLevel(cfg->LevelStats, weapon->Level)->HP);
    AttWeaponLabel->text = std::to_string(int(cfg->CalculateDPS(weapon->Level, true)));
}

// --- order

void CustomizeDoiHinhScreen::SortWeapons() {
    Sort(ListWeaponData, WeaponOrder{WeaponCurSortType});
}

void CustomizeDoiHinhScreen::SortListWeaponAgain() {
    // With no list there is nothing to sort or hand over; the sort button can be tapped all the
    // same.
    if (!ListWeaponData) return;
    SortWeapons();
    LoadListAgain();
}

void CustomizeDoiHinhScreen::LoadListAgain() {
    WLWeapon->UpdateData(ListWeaponData);
}

void CustomizeDoiHinhScreen::ShowSortLabels() {
    WeaponSortLabel->text = GetSortText(WeaponCurSortType);
    VehicleSortLabel->text = GetSortText(VehicleCurSortType);
}

void CustomizeDoiHinhScreen::OnClickBtnWeaponSort() {
    WeaponCurSortType = GetNextSort(WeaponCurSortType);
    SortListWeaponAgain();
    ShowSortLabels();
    // The weapons on the vehicles' seats show their value by the same order as the list, so they
    // have to follow the change.
    for (const Ref<VehicleDoiHinhItem2D>& slot : ListVehicleLayout) slot->ShowPowerWeapon(WeaponCurSortType);
}

void CustomizeDoiHinhScreen::OnClickBtnVehicleSort() {
    VehicleCurSortType = VehicleCurSortType == SortType::Level ? SortType::Rarity : SortType::Level;
    // No sorting is seen here because the grid does it: OnCreate gave it CompareVehicle, which
    // reads VehicleCurSortType. The type must therefore change before this call.
    ItemRootVehicle->Reposition();
    ShowSortLabels();
}

int CustomizeDoiHinhScreen::CompareVehicle(const Shared<VehicleData>& a, const Shared<VehicleData>& b) const {
    // Cells without a vehicle go last: with only `a` missing this gives 1, with only `b` missing
    // -1, with both 0.
    if (!a || !b) return int(!a) - int(!b);
    const auto& tables = Single<GameConfig>().m_vehicleCfg;
    const Shared<VehicleCfg> kindA = tables.Find(a->Name), kindB = tables.Find(b->Name);
    // Taken as b minus a, so the higher one comes first: level 5 against level 8 gives 3, and `b`
    // goes ahead. The chosen criterion decides, the other breaks a tie, and the name settles the
    // rest in rising order. A vehicle without a configuration counts as rarity 0.
    const int level = b->Level - a->Level;
    const int rarity = (kindB ? int(kindB->Rarity) : 0) - (kindA ? int(kindA->Rarity) : 0);
    const bool isByLevel = VehicleCurSortType == SortType::Level;
    if (const int first = isByLevel ? level : rarity) return first;
    if (const int second = isByLevel ? rarity : level) return second;
    return a->Name.compare(b->Name);
}

}  // namespace rovane
