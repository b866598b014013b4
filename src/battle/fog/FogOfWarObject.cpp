/*
 * Switches renderers on and off for the fog. Scenery waits for the manager's verdict each frame,
 * while the binder asks the layer itself whether its place has ever been seen.
 */
#include "battle/fog/FogOfWarObject.h"

#include "battle/fog/FogOfWar.h"
#include "battle/fog/FogOfWarManager.h"
#include "engine/render/Renderer.h"

namespace rovane {

void FogOfWarObject::OnStart() {
    renderers = GetObject().GetAllInChildren<Renderer>(true);
    FogOfWarManager::EnsureInstance()->FowObjList.Add(this);
}

void FogOfWarObject::OnDestroy() {
    // Asks with Instance so that no new manager is made just to leave its list.
    if (const Ref<FogOfWarManager> manager = FogOfWarManager::Instance()) manager->FowObjList.Remove(this);
}

void FogOfWarObject::SetShown(bool shown) {
    // The manager calls this each frame, so renderers are touched only on a change.
    if (isShown == shown) return;
    isShown = shown;
    for (const Ref<Renderer>& renderer : renderers)
        if (renderer) renderer->isShown = shown;
}

void FogOfWarObject::Describe(Class<FogOfWarObject>& c) {
    METHOD(Show);
    METHOD(Hide);
}
COMPONENT(FogOfWarObject);

void FogOfWarMaterialBinder::OnStart() {
    const Ref<FogOfWarManager> manager = FogOfWarManager::Instance();
    if (manager && !manager->FoWList.IsEmpty()) fog = manager->FoWList[0];
    picture = GetObject().Get<Renderer>();
}

void FogOfWarMaterialBinder::OnLateFrame() {
    if (fog && picture) picture->isShown = fog->IsRevealedAt(GetObject().GetPosition());
}

void FogOfWarMaterialBinder::Describe(Class<FogOfWarMaterialBinder>&) {}
COMPONENT(FogOfWarMaterialBinder);

}  // namespace rovane
