/*
 * Fills the sheet for one vehicle kind at a given level: name, seats, figures and the crew's bonus
 * lines. Show does the texts and cells, while ShowModel places the ground and the model
 * separately, so a caller needs both for the whole picture. The sheet keeps no vehicle of its own,
 * and everything comes in with each call.
 */
#include "workshop/VehicleSheet.h"

#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "ui/lists/Cells.h"
#include "ui/show/BuildingModels.h"
#include "ui/show/ModelHolder.h"
#include "ui/show/ToolTipItem.h"
#include "workshop/DTTItem.h"

namespace rovane {

constexpr float GroundScale = 1.5f;

void VehicleSheet::Show(const VehicleCfg& vehicle, int level, bool showsGains) {
    NameLabel->text = GameConfig::GetDisplayName(vehicle.CodeName);
    LevelLabel->text = L("GUI_Level"_text) + " " + std::to_string(level);
    // Up to two seats stand in one column and more take two, so 5 seats fill three rows.
    ItemRootSlot->columns = vehicle.Count <= 2 ? 1 : 2;
    ShowCells(&ItemRootSlot->GetObject(), vehicle.Count);
    ShowFigures(vehicle, level, showsGains);
    for (const Ref<Object>& word : roomForGains) word->SetActive(!showsGains);

    const List<Shared<DongThuocTinhCfg>>& lines = vehicle.ListDongThuocTinh;
    const List<Ref<DTTItem>> cells = ShowCells<DTTItem>(ItemRootDTT, lines.Count());
    // A line counts as reached from its own level on: with RequireLevel 3 it gets false at level 2
    // and true at level 3.
    for (int i = 0; i < lines.Count(); ++i) cells[i]->Set(lines[i], level >= lines[i]->RequireLevel);
}

void VehicleSheet::Celebrate() {
    TweenScale::Jump(ModelRoot, 1.2f);
}

static std::string WithGain(float now, float next) {
    // Their difference has more digits than the tables gave either.
    const auto gain = float(RoundHalfEven(next - now, 2));
    return gain > 0 ? Format("{0}  [00ff00]+{1}", now, gain) : Format("{0}", now);
}

void VehicleSheet::ShowFigures(const VehicleCfg& vehicle, int level, bool showsGains) {
    const Shared<VehicleLevelStats> now = AtLevel(vehicle.LevelStats, level);
    // Without stats for this level the four labels keep their earlier text.
    if (!now) return;
    // Without gains, next is now itself, so each difference is 0 and WithGain adds nothing.
    const Shared<VehicleLevelStats> next = showsGains ? AtLevel(vehicle.LevelStats, level + 1) : now;
    HPLabel->text = WithGain(now->HP, next->HP);
    AtkLabel->text = WithGain(now->Damage, next->Damage);
    // Speed belongs to the kind and not to a level, so it has no gain to show.
    SpeedLabel->text = Format("{0}", vehicle.Speed);
    SlotResourceLabel->text = WithGain(now->ResourceSlot, next->ResourceSlot);
}

void VehicleSheet::ShowModel(const VehicleCfg& vehicle) {
    ShowGround(Ground3D, ItemRootVehicle, Vec3(0), GroundScale);
    // The namespace is needed here, since the plain name would find this member function instead.
    rovane::ShowModel(ModelRoot, "Prefabs/Vehicle/Models/", vehicle.CodeName,
                      {.fallback = "ATV_B1", .scale = vehicle.Scale > 0 ? vehicle.Scale : 1});
}

void VehicleSheet::ShowTip(const std::string& words, const Ref<Object>& target) {
    ToolTipObj->OnShowToolTip(words, target);
}

void VehicleSheet::Describe(Class<VehicleSheet>& c) {
    FIELD(NameLabel).Needed();
    FIELD(LevelLabel).Needed();
    FIELD(HPLabel).Needed();
    FIELD(AtkLabel).Needed();
    FIELD(SpeedLabel).Needed();
    FIELD(SlotResourceLabel).Needed();
    FIELD(ItemRootSlot).Needed();
    FIELD(ItemRootDTT).Needed();
    FIELD(ItemRootVehicle).Needed();
    FIELD(ModelRoot).Needed();
    FIELD(ToolTipObj).Needed();
    FIELD(roomForGains);
}
COMPONENT(VehicleSheet);

}  // namespace rovane
