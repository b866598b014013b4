#include "engine/camera/FollowCamera.h"

#include "core/Maths.h"
#include "core/Time.h"

namespace rovane {

void FollowCamera::OnCameraStep() {
    if (!target) return;
    Object& camera = GetObject();
    const Vec3 position = camera.GetPosition(), forward = camera.GetForward();
    // Where it must stand, at its own height, to look at the target.
    const Vec3 middle = target->GetPosition() + ahead;
    const float way = forward.y < 0 ? (middle.y - position.y) / forward.y : 0;
    const Vec3 goal = middle - forward * way;
    camera.SetPosition(SmoothDamp(position, goal, velocity, followTime, Time::Delta()));
}

void FollowCamera::Describe(Class<FollowCamera>& c) {
    FIELD(target);
    FIELD(ahead);
    FIELD(followTime).Range(0, 10);
}
COMPONENT(FollowCamera);

}  // namespace rovane
