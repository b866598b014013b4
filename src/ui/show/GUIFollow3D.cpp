/*
 * Takes a point given in the 3D object's space to the screen through one camera and back into the
 * world through the widget's camera, then sets the widget's local depth to 0. SetTarget fills in
 * cameras that are still unset and places the widget at once; OnStart takes the same way for a
 * target set in a template. After that OnLateFrame repeats the placing.
 */
#include "ui/show/GUIFollow3D.h"

#include "core/Log.h"
#include "engine/helpers/SceneGameUtils.h"
#include "engine/render/Camera.h"

namespace rovane {

void GUIFollow3D::SetTarget(const Ref<Object>& target, Vec3 offset) {
    FollowObj = target;
    LocalPosOffset = offset;
    SetEnabled(bool(target));
    if (!target) return Log::Error("Expected to have 'target' set to a valid transform");
    if (!Cam3D) Cam3D = Camera::ForLayer(target->GetLayer());
    if (!Cam2D) Cam2D = Camera::ForLayer(GetObject().GetLayer());
    OnLateFrame();  // made late in a frame, it is in the picture already
}

void GUIFollow3D::SetScaleHeight(float height) {
    scaleHeight = height;
    if (Cam3D) ScaleWithHeight();
}

void GUIFollow3D::ScaleWithHeight() {
    // With a scaleHeight of 10 and the camera at a local y of 20 the widget gets a scale of 0.5.
    // At a height of 0 or below the old scale stays, which also avoids a division by zero.
    const float height = Cam3D->GetObject().GetLocalPosition().y;
    if (height > 0) GetObject().SetLocalScale(Vec3(scaleHeight / height));
}

void GUIFollow3D::OnStart() {
    SetTarget(FollowObj, LocalPosOffset);
}

void GUIFollow3D::OnLateFrame() {
    if (!FollowObj || !Cam3D) return;
    Object& object = GetObject();
    if (!Cam2D)
        return object.SetLocalPosition(GameUtils::WorldToCanvasPoint(FollowObj->GetPosition(), Cam3D));
    object.SetPosition(Cam2D->FromScreen(Cam3D->ToScreen(FollowObj->ToWorld(LocalPosOffset))));
    const Vec3 place = object.GetLocalPosition();
    object.SetLocalPosition({place.x, place.y, 0});
    if (scaleHeight > 0) ScaleWithHeight();
}

void GUIFollow3D::Describe(Class<GUIFollow3D>& c) {
    FIELD(FollowObj);
    FIELD(Cam3D);
    FIELD(Cam2D);
    FIELD(LocalPosOffset);
}
COMPONENT(GUIFollow3D);

}  // namespace rovane
