/*
 * Lets the player pick one of his vehicles and hands its id to the caller. Create opens the popup
 * and SetGUI filters the player's list and passes it to Show, which sorts it and fills the cells
 * through SelectVehicleItem::Set. A tap on a cell stores the id, and the select button reports it.
 */
#include "formation/SelectVehiclePopup.h"

#include "core/CodeName.h"
#include "data/GameConfig.h"
#include "engine/widgets/Label.h"
#include "ui/goods/VehicleAvatar.h"

namespace rovane {

void SelectVehicleItem::Set(const Shared<VehicleData>& vehicle) {
    Data = vehicle;
    VAvatar->setData(vehicle);
    NameLabel->text = GameConfig::GetDisplayName(vehicle->Name);
    LevelLabel->text = L("Level2CLabel"_text, vehicle->Level);
}

void SelectVehicleItem::Describe(Class<SelectVehicleItem>& c) {
    FIELD(NameLabel).Needed();
    FIELD(LevelLabel).Needed();
    FIELD(VAvatar).Needed();
    FIELD(Data).ReadOnly();
}
COMPONENT(SelectVehicleItem);

void SelectVehiclePopup::Create(const OnSelected& onSelected, const List<std::string>& ignored,
                                const std::string& sameName, int minLevel) {
    if (const Ref<SelectVehiclePopup> popup = Open()) popup->SetGUI(onSelected, ignored, sameName, minLevel);
}

void SelectVehiclePopup::SetGUI(const OnSelected& onSelected, const List<std::string>& ignored,
                                const std::string& sameName, int minLevel) {
    mOnSelected = onSelected;
    UserInfo& user = User();
    // An empty name or a low minimum lets everything through: with "Sedan_B1" and 3, a Sedan_B1 of
    // level 3 passes and one of level 2 does not.
    const auto fits = [&](const VehicleData& vehicle) {
        return !ignored.Contains(vehicle.ID) && (sameName.empty() || vehicle.Name == sameName) &&
               vehicle.Level >= minLevel;
    };
    // The column is fetched once and kept for all comparisons. Show swaps the two arguments, so
    // what this order puts last is listed first.
    const auto order = [column = user.GetDefaultFormation()](const auto& a, const auto& b) {
        return GameConfig::CompareVehicles(a, b, column);
    };
    Show(user.ListVehicle, &VehicleData::ID, fits, order, "Mes_DontHaveVehilce"_text);
}

void SelectVehiclePopup::Describe(Class<SelectVehiclePopup>& c) {
    c.Base<PopupBase>();
    FIELD(WList).Needed();
    FIELD(mIDSelected).ReadOnly();
    METHOD(OnSelectBtnClick);
}
COMPONENT(SelectVehiclePopup);

}  // namespace rovane
