/*
 * Keeps one 3D figure for the loading screens to share. `Create` builds it from a template when
 * there is none and otherwise shows it again; `Release` hides only its mesh, once neither loading
 * popup is active. The object stays, and `OnLateFrame` keeps its panel above those popups.
 */
#include "ui/popups/Loading3DGrp.h"

#include <algorithm>

#include "core/CodeName.h"
#include "engine/render/Renderer.h"
#include "engine/resources/Resources.h"
#include "engine/widgets/Panel.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

Ref<Loading3DGrp> Loading3DGrp::instance;

void Loading3DGrp::OnCreate() {
    instance = this;
}

Ref<Loading3DGrp> Loading3DGrp::Create() {
    if (instance) {
        instance->GetObject().SetActive(true);
    } else {
        const Ref<PopupManager> popups = PopupManager::Instance();
        const Ref<Object> original = Resources::Load<Object>("GUI/Popup/Loading3DGrp"_template);
        // Without the popup manager or the template there is no figure, and the caller gets null.
        if (!popups || !original) return nullptr;
        const Ref<Object> object = Instantiate(original, popups->OnTopPopupParent);
        object->SetLocalPosition(Vec3(0));
        object->SetLocalScale(Vec3(1));
        object->SetLocalRotation(Quat());
        instance = object->Get<Loading3DGrp>();
    }
    if (instance) instance->Show3D();
    return instance;
}

/// The loading screens that are on the screen, the lowest first.
static std::vector<Ref<PopupBase>> GetShowing() {
    std::vector<Ref<PopupBase>> popups{LoadScenePopup::instance, NetworkLoadingPopup::instance};
    std::erase_if(popups, [](const Ref<PopupBase>& each) { return !each || !each->IsActiveAndEnabled(); });
    return popups;
}

void Loading3DGrp::Release() {
    // A popup calling this from its `OnDisable` must no longer count as active by then, or it
    // would keep the figure shown itself.
    if (instance && GetShowing().empty()) instance->Hide3d();
}

void Loading3DGrp::OnLateFrame() {
    // Ends one above the highest panel of the showing popups: depths 10 and 14 give 15. With none
    // showing it is 0.
    int depth = 0;
    for (const Ref<PopupBase>& popup : GetShowing())
        for (const Ref<Panel>& panel : popup->GetObject().GetAllInChildren<Panel>())
            depth = std::max(depth, panel->depth + 1);
    GetObject().Get<Panel>()->depth = depth;
}

void Loading3DGrp::Show3D() {
    meshRenderer->isShown = true;
}

void Loading3DGrp::Hide3d() {
    meshRenderer->isShown = false;
}

void Loading3DGrp::Describe(Class<Loading3DGrp>& c) {
    FIELD(meshRenderer).Needed();
}
COMPONENT(Loading3DGrp);

}  // namespace rovane
