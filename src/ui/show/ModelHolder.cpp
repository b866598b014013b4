/*
 * Gives a holder a single model, recognised by its object name. A child that already has the name
 * is returned untouched, so a changed ModelPlace has no effect on it; otherwise the children go
 * before the new template is loaded.
 */
#include "ui/show/ModelHolder.h"

#include "core/Maths.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

Ref<Object> ShowModel(const Ref<Object>& root, const std::string& folder, const std::string& name,
                      const ModelPlace& place) {
    for (const Ref<Object>& child : root->Children())
        if (child && child->name == name) return child;
    for (const Ref<Object>& child : root->Children()) Destroy(child);

    const Ref<SceneLoader> loader = SceneLoader::Instance();
    Ref<Object> original = loader->LoadTemplate(folder + name);
    // Chosen before the fallback is tried: a fallback stands at scale 1, but still gets the
    // angles.
    const float scale = original ? place.scale : 1;  // of the wanted one only
    if (!original && !place.fallback.empty()) original = loader->LoadTemplate(folder + place.fallback);
    if (!original) return nullptr;
    const Ref<Object> model = Instantiate(original, root);
    // A fallback bears the wanted name too, so the next call for that name finds it above.
    model->name = name;
    model->SetLocalPosition(Vec3(0));
    model->SetLocalRotation(Euler(place.angles));
    model->SetLocalScale(Vec3(scale));
    model->SetLayer(root->GetLayer(), true);
    return model;
}

}  // namespace rovane
