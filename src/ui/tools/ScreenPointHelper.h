#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Camera;

namespace ScreenPointHelper {

inline bool ContainsTransform(const List<Ref<Object>>& objects, const Ref<Object>& object) {
    return objects.Contains(object);
}
inline float SumComponents(Vec3 vector) {
    return vector.x + vector.y + vector.z;
}
/// In front of the camera and on its picture, the edges included.
bool IsInView(const Camera& camera, Vec3 point);

}  // namespace ScreenPointHelper

}  // namespace rovane
