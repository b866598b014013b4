/*
 * Turns each enabled hit area on a layer of the mask into a box around the plane z = 0, casts the
 * ray at it and keeps the nearest hit. An area in which the ray starts is not hit.
 */
#include "engine/physics/Physics.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/HitArea.h"

namespace rovane {

std::optional<Hit> Physics::RaycastWidgets(Vec2 from, Vec2 direction, float length, LayerMask mask) {
    std::optional<Hit> nearest;
    const Vec3 start(from, 0), along = Normalized(Vec3(direction, 0));
    for (const Ref<HitArea>& area : Scenes::FindAll<HitArea>()) {
        const Object& object = area->GetObject();
        if (!area->IsEnabled() || !mask.Has(object.GetLayer())) continue;
        const Rect rect = area->GetRect();
        Solid slab;
        slab.centre = object.ToWorld(Vec3(rect.Center(), 0));
        slab.centre.z = 0;
        for (Vec3& axis : slab.axes) axis = object.GetRotation() * axis;
        // Half the scaled size: a width of 200 at a scale of 1.5 gives 150. The depth keeps the
        // ray's plane inside the box.
        slab.halfSize = Vec3(rect.width, rect.height, 1) * object.GetScale() * 0.5f;
        const std::optional<float> distance = slab.Raycast(start, along, length);
        if (distance && (!nearest || *distance < nearest->distance))
            nearest = {nullptr, start + along * *distance, *distance};
    }
    return nearest;
}

}  // namespace rovane
