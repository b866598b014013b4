/*
 * Projects a world point through the camera and accepts it within 0 to 1 on both picture axes,
 * provided its depth is not negative.
 */
#include "ui/tools/ScreenPointHelper.h"

#include "engine/render/Camera.h"

namespace rovane::ScreenPointHelper {

bool IsInView(const Camera& camera, Vec3 point) {
    const Vec3 seen = camera.ToViewport(point);
    return seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1 && seen.z >= 0;
}

}  // namespace rovane::ScreenPointHelper
