/*
 * Writes a vehicle's name, its remaining health in percent and its living crew out of the whole
 * into three labels. They are cleared first, so a row used again shows nothing old.
 */
#include "battle/screen/VehicleResultItem.h"

#include <algorithm>

#include "core/Format.h"
#include "core/Numbers.h"
#include "data/GameConfig.h"
#include "data/player/BattleVehicleData.h"
#include "engine/widgets/Label.h"

namespace rovane {

void VehicleResultItem::setData(const Shared<BattleVehicleData>& data) {
    for (const Ref<Label>& label : {lbName, lbRemainHP, lbSurvivalInfo}) label->text = "";
    if (!data) return;
    lbName->text = GameConfig::GetDisplayName(data->VehicleName);
    // Cut off, not rounded: 199 of 200 shows 99%, so 100% means undamaged. A maximum of zero gives
    // 0 without dividing.
    const int percent = data->MaxHP > 0 ? Truncate(data->RemainHP * 100 / data->MaxHP) : 0;
    lbRemainHP->text = Format("{0}%", percent);
    const List<Shared<BattleSoliderData>>& crew = data->ListSoliders;
    // An empty place in the crew counts in the total but not among the living.
    const auto living = std::ranges::count_if(
        crew, [](const Shared<BattleSoliderData>& soldier) { return soldier && !soldier->IsDied; });
    lbSurvivalInfo->text = crew ? Format("{0}/{1}", living, crew.Count()) : "0/0 ";
}

void VehicleResultItem::Describe(Class<VehicleResultItem>& c) {
    FIELD(lbName).Needed();
    FIELD(lbRemainHP).Needed();
    FIELD(lbSurvivalInfo).Needed();
}
COMPONENT(VehicleResultItem);

}  // namespace rovane
