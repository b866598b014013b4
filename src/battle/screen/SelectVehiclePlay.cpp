/*
 * Runs the bar of vehicle buttons. Set hands out the buttons of listItem from the front and
 * records the used ones in mListItem; later calls look there by vehicle ID, and do nothing for an
 * ID without a button. A tap goes to OnVehicleSelected, which may turn the camera and then asks
 * the Column to select. Selections reported from the 3D side arrive through the two On3D methods,
 * which only set the buttons. AllItem carries no vehicle data, and that is how the code tells it
 * from the others.
 */
#include "battle/screen/SelectVehiclePlay.h"

#include <algorithm>

#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/screen/BuildWallContainer.h"
#include "battle/screen/SelectVehiclePlayItem.h"
#include "battle/vehicles/VehicleUnit.h"
#include "data/player/BattleVehicleData.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Toggle.h"
#include "ui/tools/ScreenPointHelper.h"

namespace rovane {

void SelectVehiclePlay::OnCreate() {
    AllItem->toggle->onClick.Set(this, [this] { OnVehicleSelected(AllItem); });
    for (const Ref<SelectVehiclePlayItem>& item : listItem)
        item->toggle->onClick.Set(this, [this, item] { OnVehicleSelected(item); });
}

void SelectVehiclePlay::Set(const List<Shared<BattleVehicleData>>& column) {
    mListItem = List<Ref<SelectVehiclePlayItem>>::Empty();
    AllItem->GetObject().SetActive(!column.IsEmpty());
    for (const Shared<BattleVehicleData>& vehicle : column) AddButton(vehicle);
    // Vehicles of the scene join only a column that has some of its own; with an empty column the
    // bar stays without buttons.
    if (const Ref<UnitRegister> units = UnitRegister::Instance(); units && !column.IsEmpty())
        for (const Shared<BattleVehicleData>& vehicle : units->GetSceneVehicleData()) AddButton(vehicle);
    // With 3 vehicles and 5 buttons, places 3 and 4 are emptied here, so nothing of an earlier
    // column remains on them.
    for (int i = mListItem.Count(); i < listItem.Count(); ++i) listItem[i]->Set(nullptr);
    ItemRoot->Reposition();
}

/// Those beyond the last button get none.
void SelectVehiclePlay::AddButton(const Shared<BattleVehicleData>& vehicle) {
    // The count is also the next free place. A null vehicle uses none, so the buttons fill without
    // gaps.
    const int place = mListItem.Count();
    if (!vehicle || place >= listItem.Count()) return;
    const Ref<SelectVehiclePlayItem> item = listItem[place];
    item->GetObject().name = "VehicleID_" + std::to_string(place);
    item->Set(vehicle);
    mListItem.Add(item);
}

Ref<SelectVehiclePlayItem> SelectVehiclePlay::Find(const std::string& vehicleId) const {
    for (const Ref<SelectVehiclePlayItem>& item : mListItem)
        if (item->VData && item->VData->ID == vehicleId) return item;
    return nullptr;
}

// --- Selection

/// Turns to them when none is in sight. False: the view stays.
static bool TurnTo(const VehicleList& vehicles, TouchCamera& view) {
    const auto isInView = [&](const Ref<VehicleUnit>& vehicle) {
        return ScreenPointHelper::IsInView(*view.GetCamera(), vehicle->GetObject().GetPosition());
    };
    // One vehicle in sight is enough to keep the view still. Otherwise the first in the list is
    // the one turned to.
    return !vehicles.IsEmpty() && std::ranges::none_of(vehicles, isInView) &&
           view.TurnTo(vehicles[0]->GetObject().GetPosition());
}

VehicleList SelectVehiclePlay::GetVehiclesOf(const SelectVehiclePlayItem& button) const {
    VehicleList vehicles = VehicleList::Empty();
    for (const Ref<SelectVehiclePlayItem>& item : mListItem) {
        const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicle(item->VData->ID);
        // A button without vehicle data stands for all, so every manned vehicle passes; any other
        // button yields its own vehicle or nothing.
        if (vehicle && vehicle->IsManned() && (!button.VData || item.Get() == &button)) vehicles.Add(vehicle);
    }
    return vehicles;
}

void SelectVehiclePlay::OnVehicleSelected(const Ref<SelectVehiclePlayItem>& clicked) {
    // Comes before the column is looked up, so building on the other buttons stops even when there
    // is no column.
    for (const Ref<SelectVehiclePlayItem>& item : listItem)
        if (item != clicked && item->buildWallGrp) item->buildWallGrp->StopBuilding();
    const Ref<Column> column = Column::Instance();
    if (!column) return;
    const Ref<VehicleUnit> chosen = column->GetSelectedVehicle();
    const bool isChosen =
        clicked->VData ? chosen && chosen->ID == clicked->VData->ID : column->IsAllSelected();
    if (const Ref<TouchCamera> view = GameManager::GetView()) {
        view->StandStill();
        // Whoever has moved the view away chooses who shall come there.
        const bool staysThere = view->IsDraggedView() && !isChosen;
        // When staysThere is true TurnTo is not called at all. For a vehicle already chosen but
        // out of sight, the view turns and the toggle is flipped back, leaving the selection as it
        // was. One not yet chosen is turned to and then selected below.
        const bool wasOutOfSight = !staysThere && TurnTo(GetVehiclesOf(*clicked), *view);
        // Whoever has lost sight of what he leads asks where it is, and does not let go of it.
        if (wasOutOfSight && isChosen) return clicked->toggle->Set(!clicked->toggle->isOn);
    }
    if (clicked->VData)
        column->SelectVehicleFromHud(clicked->VData->ID);
    else
        column->SelectAllVehicles();
    // The tap has switched the button, though the column may have refused.
    AllItem->Select(column->IsAllSelected());
}

void SelectVehiclePlay::Beckon() const {
    const Ref<Column> column = Column::Instance();
    // The bar jumps only while nothing is selected, neither all nor a single vehicle.
    if (column && !column->IsAllSelected() && !column->GetSelectedVehicle())
        TweenScale::Jump(&ItemRoot->GetObject(), 1.15f);
}

void SelectVehiclePlay::On3DVehicleSelectedToGUI(const std::string& vehicleId, bool isBuildVeh) {
    AllItem->Select(false);
    for (const Ref<SelectVehiclePlayItem>& item : mListItem) {
        const bool isIt = item->VData->ID == vehicleId;
        // The second argument is true only for a vehicle selected singly; UnLockVehicle follows
        // the same rule.
        item->Select(isIt, isIt);
        if (isIt && item->buildWallGrp) item->buildWallGrp->OnBuildWallVehicleSelected(isBuildVeh);
    }
}

void SelectVehiclePlay::On3DSelectAllVehicle(const VehicleList& vehicles) {
    AllItem->Select(!vehicles.IsEmpty());
    for (const Ref<SelectVehiclePlayItem>& item : mListItem)
        item->Select(std::ranges::any_of(vehicles, [&](const Ref<VehicleUnit>& vehicle) {
            // Null entries in the list are skipped, and a vehicle that is not in it has its button
            // cleared.
            return vehicle && vehicle->ID == item->VData->ID;
        }));
}

// --- What becomes of a vehicle

void SelectVehiclePlay::OnVehicleDied(const std::string& vehicleId) {
    const Ref<SelectVehiclePlayItem> item = Find(vehicleId);
    if (!item) return;
    item->Select(false);
    item->toggle->isInteractable = false;
    item->SetVehicleDied(true);
}

void SelectVehiclePlay::LockVehicle(const std::string& vehicleId) {
    if (const Ref<SelectVehiclePlayItem> item = Find(vehicleId)) item->LockVehicle(true);
}

void SelectVehiclePlay::UnLockVehicle(const std::string& vehicleId) {
    const Ref<SelectVehiclePlayItem> item = Find(vehicleId);
    if (!item) return;
    item->LockVehicle(false);
    // It has stayed chosen on the road meanwhile.
    const Ref<Column> column = Column::Instance();
    const Ref<VehicleUnit> vehicle = column ? UnitRegister::Instance()->FindVehicle(vehicleId) : nullptr;
    // Read from the column, since the button alone cannot tell whether its vehicle is selected
    // singly or along with others.
    if (vehicle && column->IsSelected(vehicle)) item->Select(true, column->GetSelectedVehicle() == vehicle);
}

void SelectVehiclePlay::OnSoldierDied(const std::string& vehicleId, int living) {
    const Ref<SelectVehiclePlayItem> item = Find(vehicleId);
    if (!item) return;
    // A count of 0 clears, disables and marks the button. A later count of 2 enables it again and
    // takes the mark away, but does not select it.
    const bool isLost = living < 1;
    if (isLost) item->Select(false);
    item->SetNumSoldier(living);
    item->toggle->isInteractable = !isLost;
    item->SetVehicleDied(isLost);
}

void SelectVehiclePlay::OnVehicleRepair(const std::string& vehicleId, bool isRepairing) {
    if (const Ref<SelectVehiclePlayItem> item = Find(vehicleId)) item->SetRepair(isRepairing);
}

void SelectVehiclePlay::OnVehicleHide(const std::string& vehicleId, bool isHidden) {
    const Ref<SelectVehiclePlayItem> item = Find(vehicleId);
    if (!item) return;
    item->GetObject().SetActive(!isHidden);
    // Closes the gap, or opens it again. A hidden button stays in mListItem, so Find still reaches
    // it.
    ItemRoot->Reposition();
}

void SelectVehiclePlay::Describe(Class<SelectVehiclePlay>& c) {
    FIELD(ItemRoot).Needed();
    FIELD(AllItem).Needed();
    FIELD(listItem).Needed();
}
COMPONENT(SelectVehiclePlay);

}  // namespace rovane
