/*
 * Finds building models by name and level and puts them into a scene, together with the ground
 * below them. ShowBuildingModel compares names to see whether a new look is needed, and gets it
 * from LoadBuildingModel, which falls back to lower levels.
 */
#include "ui/show/BuildingModels.h"

#include "core/CodeName.h"
#include "core/Format.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

std::string GetBuildingModelName(const std::string& name, int level) {
    return Format("{0}_{1}", name, (level + 1) / 2);
}

Ref<Object> LoadBuildingModel(const std::string& name, int level) {
    // Two levels share a name, so from level 4 it tries _2, _2, _1 and _1. A level below 1 gives
    // none at once.
    for (; level > 0; --level) {
        const std::string path = "Prefabs/BaseMap/Model/" + GetBuildingModelName(name, level);
        if (const Ref<Object> original = SceneLoader::Instance()->LoadTemplate(path))
            return Instantiate(original);
    }
    return nullptr;
}

void ShowBuildingModel(Ref<Object>& model, const Ref<Object>& root, const std::string& name, int level) {
    const std::string wanted = GetBuildingModelName(name, level);
    if (model && model->name == wanted) return;
    // Loaded before the old model is destroyed, so that a failure leaves the old one standing.
    const Ref<Object> made = LoadBuildingModel(name, level);
    if (!made) return;
    const Ref<Object> holder = model ? model->GetParent() : root;
    Destroy(model);
    made->SetParent(holder, false);
    made->SetLocalPosition(Vec3(0));
    made->SetLocalRotation(Quat());
    made->SetLocalScale(Vec3(1));
    made->SetLayer(holder->GetLayer(), true);
    // Takes the wanted name even if a lower look was loaded; otherwise the check above would fail
    // at the next call and build the same model again.
    made->name = wanted;
    model = made;
}

void ShowGround(Ref<Object>& ground, const Ref<Object>& root, Vec3 place, float scale) {
    // A ground that is already there keeps its place and scale, whatever the arguments say.
    if (ground) return;
    const Ref<Object> original =
        SceneLoader::Instance()->LoadTemplate("Prefabs/BaseMap/Ground_Vehicle"_template);
    if (!original) return;
    ground = Instantiate(original, root);
    ground->SetLayer(root->GetLayer(), true);
    ground->SetLocalPosition(place);
    ground->SetLocalRotation(Quat());
    ground->SetLocalScale(Vec3(scale));
}

}  // namespace rovane
