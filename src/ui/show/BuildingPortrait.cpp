/*
 * Fills the portrait of a building from the player's data: texts from the configuration, model and
 * ground from the BuildingModels helpers. The created objects stay in the fields between calls, so
 * showing the same look again does not rebuild them.
 */
#include "ui/show/BuildingPortrait.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/player/BuildingInfo.h"
#include "engine/widgets/Label.h"
#include "ui/show/BuildingModels.h"

namespace rovane {

/// The ground has two places to build on, one in its middle.
static bool StandsInTheMiddle(const std::string& name) {
    return name == "B_Farm"_building || name == "B_Vehicle"_building || name == "B_WeaponWorkshop"_building;
}

void BuildingPortrait::Show(const Shared<BuildingInfo>& info) {
    if (info) {
        BuildingName->text = GameConfig::GetDisplayName(info->Name);
        BuildingLevel->text = L("GUI_Level"_text) + " " + std::to_string(info->Level);
        MoTaLabel->text = GameConfig::GetDescription(info->Name);
        ShowBuildingModel(ModelBuilding, ItemRootModel, info->Name, info->Level);
        // The model stands at the root's origin, so the ground is what moves: by -10 on x and z it
        // brings its other place under the building.
        ShowGround(Ground3DBuilding, ItemRootModel,
                   StandsInTheMiddle(info->Name) ? Vec3(0, -0.1f, 0) : Vec3(-10, -0.1f, -10));
    }
    // Stands outside the check, so a null info hides the description as well.
    MoTaLabel->GetObject().SetActive(false);
}

void BuildingPortrait::OnInfoBtnClick() {
    // The first click after Show reveals the description, the next one hides it again.
    Object& words = MoTaLabel->GetObject();
    words.SetActive(!words.IsActiveSelf());
}

void BuildingPortrait::Describe(Class<BuildingPortrait>& c) {
    FIELD(BuildingName).Needed();
    FIELD(BuildingLevel).Needed();
    FIELD(MoTaLabel).Needed();
    FIELD(ItemRootModel).Needed();
    METHOD(OnInfoBtnClick);
}
COMPONENT(BuildingPortrait);

}  // namespace rovane
