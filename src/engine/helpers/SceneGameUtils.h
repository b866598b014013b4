#pragma once

#include "core/GameUtils.h"
#include "engine/helpers/RectItem.h"
#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// Small jobs on objects of the scene.
namespace GameUtils {

/// Answers the layer's number; below 0, and logged, when there is none of that name.
int SetLayer(Ref<Object> object, std::string_view layerName, bool recursive);
int SetLayer(Ref<Object> object, int layer, bool recursive);
/// For the view of a scene editor: no effect on play.
inline void HideChildren(Ref<Object>) {}
/// "A=>B=>C", without the root's own name unless it is the object.
std::string GetHierarchyPath(Ref<Object> object);
/// Throws std::invalid_argument when no template has this path.
Ref<Object> InstantiateResource(std::string_view path, Ref<Object> parent, bool resetRotation,
                                bool resetPosition);

bool IsInsideAnyRect(Vec2 point, const List<RectItem>& items);
inline bool MatchesAnyObject(const PositionEntry&, const List<Ref<Object>>&) {
    return false;
}

/// In canvas units from the middle of the screen; z: the distance from the camera.
Vec3 WorldToCanvasPoint(Vec3 point, std::string_view cameraName);  // none: the main camera
Vec3 WorldToCanvasPoint(Vec3 point, Ref<Camera> camera);

}  // namespace GameUtils

}  // namespace rovane
