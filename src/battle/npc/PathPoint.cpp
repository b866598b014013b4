/*
 * Keeps a point and the end of its handle in world space, renewed when the handle is set or the
 * object has moved.
 */
#include "battle/npc/PathPoint.h"

#include "core/Maths.h"

namespace rovane {

Vec3 PathPoint::GetHandle() const {
    // Unlike Tangent this leaves out the position, being a direction and not a place.
    return GetObject().GetRotation() * (GetObject().GetScale() * mLocalHandle);
}

void PathPoint::SetLocalHandle(Vec3 handle) {
    mLocalHandle = handle;
    UpdatePoints();
}

void PathPoint::UpdatePoints() {
    Point = GetObject().GetPosition();
    Tangent = GetObject().ToWorld(mLocalHandle);
}

void PathPoint::OnFrame() {
    if (!GetObject().hasMoved) return;
    // Cleared here, so the next frame does no work unless the object moves again.
    GetObject().hasMoved = false;
    UpdatePoints();
}

void PathPoint::Describe(Class<PathPoint>& c) {
    FIELD(mLocalHandle);
    FIELD(Point).ReadOnly();
    FIELD(Tangent).ReadOnly();
}
COMPONENT(PathPoint);

}  // namespace rovane
