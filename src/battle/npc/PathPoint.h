#pragma once

#include "core/geometry/BezierCurve.h"
#include "engine/scene/Object.h"

namespace rovane {

/// One point of the path on the parent object, with its handle and the curve that begins here.
class PathPoint final : public Component {
public:
    // In the world, as they were when the path or a move last renewed them.
    Vec3 Point{0};
    Vec3 Tangent{0};                  // where the handle ends
    rovane::BezierCurve BezierCurve;  // the path sets it

    Vec3 GetHandle() const;  // as a direction in the world
    void SetLocalHandle(Vec3 handle);
    void CopyHandle(const PathPoint& other) { SetLocalHandle(other.mLocalHandle); }
    void UpdatePoints();

    void OnFrame() override;
    static void Describe(Class<PathPoint>& c);

private:
    Vec3 mLocalHandle{0};
};

}  // namespace rovane
