/*
 * Fills one button of the vehicle bar from a vehicle's data and from the unit that UnitRegister
 * finds under its ID. Set does the full reset of icon, soldier count, marks and seating dots; the
 * small setters then change one of these at a time as things happen to the vehicle. Layout holds
 * the seating that the dots show, and a click on the seating button moves it on and passes it to
 * the Column.
 */
#include "battle/screen/SelectVehiclePlayItem.h"

#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/screen/BuildWallContainer.h"
#include "battle/vehicles/LayoutVehicleBase.h"
#include "battle/vehicles/VehicleBuildWallController.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BattleVehicleData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Toggle.h"

namespace rovane {

// Only soldiers who carry a weapon count: an empty place, an empty weapon name and "None" are left
// out. Three soldiers of whom one has "None" give 2.
static int CountSoldiers(const BattleVehicleData& data) {
    int count = 0;
    for (const Shared<BattleSoliderData>& soldier : data.ListSoliders)
        if (soldier && !soldier->WeaponName.empty() && soldier->WeaponName != "None") ++count;
    return count;
}

void SelectVehiclePlayItem::Set(const Shared<BattleVehicleData>& data) {
    const Ref<GameManager> battle = GameManager::Instance();
    const Ref<VehicleUnit> vehicle =
        data && battle ? UnitRegister::Instance()->FindVehicle(data->ID) : nullptr;
    // A second Set for the same unit ends here, so its died mark, lock and soldier count outlive a
    // refill of the bar.
    if (vehicle && vehicle == mVehicle) return;
    mVehicle = vehicle;
    VData = data;
    GetObject().SetActive(true);
    // Without data the contents turn transparent, but the object stays active and keeps its place
    // in the bar.
    grpVehicleInfo->alpha = data ? 1 : 0;
    if (!vehicle) return;

    VehicleIcon->color = Color();
    VehicleIcon->spriteName = vehicle->VehicleName;
    if (battle->InvisibleVehicle && vehicle->GetVehicleCfg()) {
        const List<Color>& colors = GameConfig::VehicleColorsSpec();
        VehicleIcon->spriteName = GameConfig::GetVehicleSizeIconName(*vehicle->GetVehicleCfg());
        // The index wraps around the colours: with 6 of them, index 7 takes colour 1. A negative
        // index keeps the default colour.
        if (vehicle->VIndex >= 0) VehicleIcon->color = colors[vehicle->VIndex % colors.Count()];
    }
    SetNumSoldier(CountSoldiers(*data));
    SetVehicleDied(false);
    toggle->isInteractable = true;
    wLock->alpha = 0;
    SetRepair(false);
    if (vehicle->vehicleLayout) Layout = int(vehicle->vehicleLayout->GetLayout());
    ShowLayout();

    const auto builder = vehicle->GetObject().Get<VehicleBuildWallController>();
    // For a wall builder this replaces the count taken from the crew, so it has to come after that
    // one.
    if (builder) SetNumSoldier(builder->BuilderNumber);
    if (buildWallGrp) buildWallGrp->SetBuildController(builder);
}

void SelectVehiclePlayItem::SetVehicleDied(bool isDied) {
    spDied->alpha = isDied ? 1 : 0;
}

void SelectVehiclePlayItem::LockVehicle(bool isLocked) {
    // Deselects first, so a locked vehicle does not stay chosen. Unlocking does not select it
    // again.
    if (isLocked) Select(false);
    wLock->alpha = isLocked ? 1 : 0;
}

void SelectVehiclePlayItem::SetNumSoldier(int count) {
    lblNumSoldiers->text = std::to_string(count);
}

void SelectVehiclePlayItem::SetRepair(bool isRepairing) {
    if (RepairGroup) RepairGroup->SetActive(isRepairing);
}

void SelectVehiclePlayItem::Select(bool isSelected, bool isAlone) {
    toggle->Set(isSelected);
    if (layoutBtn) layoutBtn->SetActive(isAlone && mVehicle && mVehicle->HasLayouts());
}

void SelectVehiclePlayItem::OnSoliderDirectionBtnClick() {
    constexpr int Layouts = 3;
    // Goes round: 0, 1, 2, then (2 + 1) % 3 = 0. The words below and the dots are indexed by the
    // same number, so their order has to follow ELayoutVehicle.
    Layout = (Layout + 1) % Layouts;
    ShowLayout();
    const Ref<Column> column = Column::Instance();
    if (VData && column) column->SwitchVehicleLayout(VData->ID, ELayoutVehicle(Layout));
    static const std::string words[] = {"ON_LAYOUT_LEFT"_text, "ON_LAYOUT_BOTH"_text, "ON_LAYOUT_RIGHT"_text};
    if (const Ref<BattleScreen> screen = BattleScreen::Find(); screen && mVehicle)
        screen->AddPoolText(L(words[Layout]), &mVehicle->GetObject(), Color());
}

void SelectVehiclePlayItem::ShowLayout() const {
    for (int i = 0; i < layoutDots.Count(); ++i) layoutDots[i]->alpha = i == Layout ? 1 : 0.3f;
}

// The fields that are not Needed are those the methods can do without: each is tested, or walked
// as a list, before use.
void SelectVehiclePlayItem::Describe(Class<SelectVehiclePlayItem>& c) {
    FIELD(toggle).Needed();
    FIELD(buildWallGrp);
    FIELD(VehicleIcon).Needed();
    FIELD(grpVehicleInfo).Needed();
    FIELD(RepairGroup);
    FIELD(lblNumSoldiers).Needed();
    FIELD(spDied).Needed();
    FIELD(wLock).Needed();
    FIELD(layoutBtn);
    FIELD(layoutDots);
    METHOD(OnSoliderDirectionBtnClick);
}
COMPONENT(SelectVehiclePlayItem);

}  // namespace rovane
