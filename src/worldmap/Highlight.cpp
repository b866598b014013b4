/*
 * Spawns the mission highlight from the object pool under a parent, slightly enlarged and on the
 * parent's layer; gives null when the spawn fails.
 */
#include "worldmap/Highlight.h"

#include "app/pools/ObjectPoolManager.h"
#include "core/CodeName.h"

namespace rovane {

Ref<Object> ShowHighlight(const Ref<Object>& parent) {
    const Ref<Object> effect =
        ObjectPoolManager::SpawnByPath("FX1/Prefabs/FX_GUI_MissionHighlight"_template, Vec3(0), {}, parent);
    if (!effect) return nullptr;
    effect->name = "FX_Common";
    effect->SetLocalScale(Vec3(1.2f));
    effect->SetLayer(parent->GetLayer(), true);
    return effect;
}

}  // namespace rovane
