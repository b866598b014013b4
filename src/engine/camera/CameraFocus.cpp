/*
 * Turns a point or an object into a flight of the touch camera.
 */
#include "engine/camera/CameraFocus.h"

#include "engine/camera/TouchCamera.h"

namespace rovane {

void CameraFocus::FocusOn(Vec3 point) {
    const Ref<TouchCamera> camera = GetObject().Get<TouchCamera>();
    if (!camera) return;
    // The camera keeps its height and angle, whatever its zoom means.
    const Vec3 way = point + aside - camera->GetIntersectionPoint(camera->GetCenterRay());
    const Vec3 position = camera->GetCenterRay().origin;
    // Only the part of the way that lies in the camera's plane is added.
    const Vec2 goal = camera->ProjectVector3(position) + camera->ProjectVector3(way);
    camera->SetDesiredPosition(camera->WithPlaneCoordinates(position, goal), seconds);
}

void CameraFocus::FocusOn(Ref<Object> object) {
    // The position is read once, so an object that moves on is not followed.
    if (object) FocusOn(object->GetPosition());
}

void CameraFocus::Describe(Class<CameraFocus>& c) {
    FIELD(seconds).Range(0, 60);
    FIELD(aside);
}
COMPONENT(CameraFocus);

}  // namespace rovane
