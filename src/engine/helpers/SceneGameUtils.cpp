/*
 * Sets layers, spells out an object's place in the tree, makes instances of templates and turns
 * world points into canvas points. The overloads that take a name look up the number or the camera
 * and leave the work to those that take the thing itself. Nothing is kept between calls.
 */
#include "engine/helpers/SceneGameUtils.h"

#include <algorithm>

#include "core/Log.h"
#include "engine/physics/LayerMask.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"

namespace rovane::GameUtils {

int SetLayer(Ref<Object> object, std::string_view layerName, bool recursive) {
    const int layer = GetLayer(layerName);
    // 0 is a valid layer, so a negative number alone means unknown; the object then keeps the
    // layer it had.
    if (layer >= 0) return SetLayer(object, layer, recursive);
    Log::Info("SetLayer: Sai ten layer: " + std::string(layerName));
    return layer;
}

int SetLayer(Ref<Object> object, int layer, bool recursive) {
    object->SetLayer(layer, recursive);
    return layer;
}

std::string GetHierarchyPath(Ref<Object> object) {
    if (!object) return "";
    std::string path = object->name;
    // Ends at the object that has no parent. From C under B under A under the root it starts with
    // "C" and puts B, then A in front.
    for (Ref<Object> each = object->GetParent(); each && each->GetParent(); each = each->GetParent())
        path = each->name + "=>" + path;
    return path;
}

Ref<Object> InstantiateResource(std::string_view path, Ref<Object> parent, bool resetRotation,
                                bool resetPosition) {
    const Ref<Object> original = Resources::Load<Object>(path);
    if (!original) throw std::invalid_argument("there is no template '" + std::string(path) + "'");
    // The two reset flags count only under a parent; there the scale becomes 1 whatever they say.
    if (!parent) return Instantiate(original);
    const Ref<Object> object = Instantiate(original, parent);
    object->SetLocalScale(Vec3(1));
    if (resetPosition) object->SetLocalPosition(Vec3(0));
    if (resetRotation) object->SetLocalRotation(Quat());
    return object;
}

bool IsInsideAnyRect(Vec2 point, const List<RectItem>& items) {
    return std::any_of(items.begin(), items.end(),
                       [&](const RectItem& item) { return item.Contains(point); });
}

Vec3 WorldToCanvasPoint(Vec3 point, std::string_view cameraName) {
    if (cameraName.empty()) return WorldToCanvasPoint(point, Camera::Main());
    const Ref<Object> object = Scenes::Find(cameraName);
    // An unknown name passes on a null camera, which gives the zero vector.
    return WorldToCanvasPoint(point, object ? object->Get<Camera>() : nullptr);
}

Vec3 WorldToCanvasPoint(Vec3 point, Ref<Camera> camera) {
    if (!camera) return Vec3(0);
    const Vec3 seen = camera->ToScreen(point);
    const Vec2 screen = Screen::GetSize(), canvas = Screen::GetCanvasSize();
    // On a screen 1000 wide with a canvas of 500, x = 750 gives (0.75 - 0.5) * 500 = 125, to the
    // right of the middle.
    return {(seen.x / screen.x - 0.5f) * canvas.x, (seen.y / screen.y - 0.5f) * canvas.y, seen.z};
}

}  // namespace rovane::GameUtils
