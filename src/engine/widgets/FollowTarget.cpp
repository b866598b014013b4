/*
 * Carries a target's position from the game camera through the screen to the UI camera, on
 * enabling, on a new target and in each late frame.
 */
#include "engine/widgets/FollowTarget.h"

#include "engine/render/Camera.h"

namespace rovane {

void FollowTarget::SetTarget(Ref<Object> next) {
    target = next;
    Place();
}

void FollowTarget::FindCameras() {
    if (!target) return;
    // Cameras that are already set are kept, even when the target changes.
    if (!gameCamera) gameCamera = Camera::ForLayer(target->GetLayer());
    if (!uiCamera) uiCamera = Camera::ForLayer(GetObject().GetLayer());
}

/// At once: it may be drawn before its first late frame.
void FollowTarget::OnEnable() {
    Place();
}

void FollowTarget::OnLateFrame() {
    Place();
}

void FollowTarget::Place() {
    FindCameras();
    if (!target || !gameCamera || !uiCamera) return;
    Object& object = GetObject();
    object.SetPosition(uiCamera->FromScreen(gameCamera->ToScreen(target->ToWorld(offset))));
    const Vec3 place = object.GetLocalPosition();
    // `aside` is added in the parent's space, and the depth that came with the projection is
    // dropped.
    object.SetLocalPosition({place.x + aside.x, place.y + aside.y, 0});
}

void FollowTarget::Describe(Class<FollowTarget>& c) {
    FIELD(target);
    FIELD(offset);
    FIELD(aside);
    FIELD(gameCamera);
    FIELD(uiCamera);
}
COMPONENT(FollowTarget);

}  // namespace rovane
