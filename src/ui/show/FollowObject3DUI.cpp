/*
 * Keeps its own object over a followed one that another camera may draw. SetTarget chooses the
 * target and fills in missing cameras by layer; OnLateFrame then places the object, in the world
 * if Cam3D exists, otherwise on the canvas.
 */
#include "ui/show/FollowObject3DUI.h"

#include "core/Log.h"
#include "engine/helpers/SceneGameUtils.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

namespace rovane {

constexpr float RayLength = 1000;

void FollowObject3DUI::SetTarget(const Ref<Object>& target, Vec3 offset) {
    FollowObj = target;
    LocalPosOffset = offset;
    // Without a target the component switches itself off until SetTarget gets a real one.
    SetEnabled(bool(target));
    if (!target) return Log::Error("Expected to have 'target' set to a valid transform");
    // Only empty cameras are filled, so those already set stay even if a later target is on
    // another layer.
    if (!Cam2D) Cam2D = Camera::ForLayer(target->GetLayer());
    if (!Cam3D) Cam3D = Camera::ForLayer(GetObject().GetLayer());
}

void FollowObject3DUI::OnStart() {
    SetTarget(FollowObj, LocalPosOffset);
}

Vec3 FollowObject3DUI::FindPlace() const {
    if (LayerCastRay >= 0) {
        // With a layer to cast on, the object goes where the pointer's ray hits; a miss falls
        // through to the followed object.
        const Ray ray = Cam3D->ScreenRay(Input::Pointer());
        const LayerMask mask = LayerMask::OfLayer(LayerCastRay % 32);
        if (const std::optional<Hit> hit = Physics::Raycast(ray.origin, ray.direction, RayLength, mask))
            return hit->point;
    }
    const Vec3 seen = Cam2D->ToScreen(FollowObj->ToWorld(LocalPosOffset));
    const Vec3 eye = Cam3D->GetObject().GetPosition();
    // Depth 1 serves only to get a direction. The object moves along it at its present distance
    // from the eye, so following does not bring it nearer.
    const Vec3 ahead = Cam3D->FromScreen({seen.x, seen.y, 1}) - eye;
    return eye + Normalized(ahead) * Distance(GetObject().GetPosition(), eye);
}

void FollowObject3DUI::OnLateFrame() {
    if (!FollowObj || !Cam2D) return;
    if (Cam3D)
        GetObject().SetPosition(FindPlace());
    else
        GetObject().SetLocalPosition(GameUtils::WorldToCanvasPoint(FollowObj->GetPosition(), Cam2D));
}

void FollowObject3DUI::Describe(Class<FollowObject3DUI>& c) {
    FIELD(FollowObj);
    FIELD(Cam3D);
    FIELD(Cam2D);
    FIELD(LayerCastRay).Range(-1, 31);
    FIELD(LocalPosOffset);
}
COMPONENT(FollowObject3DUI);

}  // namespace rovane
