/*
 * Lays a pooled effect over a box's area, with the position and rotation of the box's object, and
 * stretches it to fit.
 */
#include "battle/scripting/AreaHighlight.h"

#include "app/pools/ObjectPoolManager.h"
#include "core/CodeName.h"
#include "engine/physics/BoxCollider.h"

namespace rovane {

Ref<Object> ShowAreaHighlight(const BoxCollider& area) {
    constexpr float FrameSize = 3;  // of the effect at scale 1
    const Object& place = area.GetObject();
    const Ref<Object> frame = ObjectPoolManager::SpawnByPath("FX1/Prefabs/FX_MISC_Prop_Highlight"_template,
                                                             place.GetPosition(), place.GetRotation());
    if (!frame) return nullptr;
    const Vec3 size = area.GetSize() * place.GetScale();
    // Only the ground size matters, so y stays 1: a box of 6 by 12 gives {2, 1, 4}.
    frame->SetLocalScale({size.x / FrameSize, 1, size.z / FrameSize});
    return frame;
}

}  // namespace rovane
