/*
 * Handles the landing of a fire projectile: it shows flames, strikes the enemies around the point
 * once, and gives the projectile back to the pool. The flames are only for show; whoever walks
 * into them afterwards takes no damage from this code.
 */
#include "battle/projectiles/FireProjectTile.h"

#include <array>

#include "app/BaseManager.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/WeaponInfo.h"
#include "core/CodeName.h"
#include "engine/physics/Physics.h"
#include "engine/render/Particles.h"

namespace rovane {

void FireProjectTile::OnImpact(Vec3 point) {
    constexpr int MostHits = 30;
    constexpr float BurnTime = 1;
    if (!wInfo) return ReturnToPool();
    // A missing prefab costs only the flames; the hits below still follow.
    if (const Ref<Object> flames =
            BaseManager::Instance()->LoadAsset<Object>("FX/Prefabs/EFF_FIRE_02"_template)) {
        const Ref<Object> fire = Instantiate(flames, point, Quat());
        for (const Ref<Particles>& part : fire->GetAllInChildren<Particles>())
            part->sizeScale = wInfo->AOERange;
        Destroy(fire, BurnTime);
    }
    std::array<Ref<Collider>, MostHits> near;
    // Only the first count entries are filled, and the array has room for 30 colliders.
    const int count = Physics::OverlapSphere(point, wInfo->AOERange, wInfo->TargetMask, near);
    for (int i = 0; i < count; ++i) {
        const Ref<UnitBase> unit =
            near[std::size_t(i)] ? near[std::size_t(i)]->GetObject().Get<UnitBase>() : nullptr;
        // Those of the thrower's own team are spared.
        if (unit && !unit->IsDead() && unit->TeamID != team && unit->unitHealth)
            unit->unitHealth->TakeWeaponHit(*wInfo, 0, nullptr);
    }
    ReturnToPool();
}

void FireProjectTile::Describe(Class<FireProjectTile>& c) {
    c.Base<ProjectTile>();
}
COMPONENT(FireProjectTile);

}  // namespace rovane
