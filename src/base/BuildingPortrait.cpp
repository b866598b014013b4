/*
 * Fills a panel with one building's name, level, description and 3D model, and lays a ground under
 * the model. Show writes the texts and the model, then calls ShowGround. The description starts
 * hidden, and OnInfoBtnClick turns it on and off.
 */
#include "base/BuildingPortrait.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "base/BuildingModels.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/player/BuildingInfo.h"
#include "engine/widgets/Label.h"

namespace rovane {

void BuildingPortrait::Show(const Shared<BuildingInfo>& info) {
    if (info) {
        BuildingName->text = GameConfig::GetDisplayName(info->Name);
        BuildingLevel->text = L("GUI_Level") + " " + std::to_string(info->Level);
        MoTaLabel->text = GameConfig::GetDescription(info->Name);
        ShowBuildingModel(ModelBuilding, ItemRootModel, info->Name, info->Level);
        ShowGround(info->Name);
    }
    // Runs for a null info too: the earlier texts and model stay, but the description is hidden.
    MoTaLabel->GetObject().SetActive(false);
}

/// The ground has two places to build on, one in its middle.
static bool StandsInTheMiddle(const std::string& name) {
    return name == "B_Farm" || name == "B_Vehicle" || name == "B_WeaponWorkshop";
}

void BuildingPortrait::ShowGround(const std::string& name) {
    // One ground is made and kept, so later calls neither load nor place another.
    if (Ground3DBuilding) return;
    const Ref<Object> ground = BaseManager::Instance()->LoadAsset<Object>("Prefabs/BaseMap/Ground_Vehicle");
    if (!ground) return;
    Ground3DBuilding = Instantiate(ground, ItemRootModel);
    Ground3DBuilding->SetLayer(ItemRootModel->GetLayer(), true);
    // B_Farm gets (0, -0.1, 0); a name outside the three gets (-10, -0.1, -10), which shifts the
    // ground so that its other place lies under the model.
    Ground3DBuilding->SetLocalPosition(StandsInTheMiddle(name) ? Vec3(0, -0.1f, 0) : Vec3(-10, -0.1f, -10));
    Ground3DBuilding->SetLocalRotation(Quat());
    Ground3DBuilding->SetLocalScale(Vec3(1));
}

void BuildingPortrait::OnInfoBtnClick() {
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
