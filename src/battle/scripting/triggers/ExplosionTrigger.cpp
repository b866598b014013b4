/*
 * Deals the same damage to every unit found in a sphere, however far from the middle, and pushes
 * it away. StartRoutine may first raise the damage to the zombies' level, once the battle is on.
 * StartExplosion then settles the place, shows the effect, gathers the units and strikes them, and
 * may destroy its own object at the end.
 */
#include "battle/scripting/triggers/ExplosionTrigger.h"

#include <array>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "engine/physics/Physics.h"

namespace rovane {

Routine ExplosionTrigger::StartRoutine() {
    co_await Until([] { return BattleState::IsBattleOn(); });
    const Ref<GameManager> battle = GameManager::Instance();
    if (battle->ScaleDesignUnitByZombieLevel) explosionDamage *= battle->GetZombieLevelScale();
}

void ExplosionTrigger::StartExplosion(Ref<Object> trigger) {
    // Must come before the place is read, as the effect, the search and the push all use it.
    if (ShouldTeleportToTriggerObj && trigger) GetObject().SetPosition(trigger->GetPosition());
    const Vec3 place = GetObject().GetPosition();
    if (visualPrefab) ObjectPoolManager::SpawnTimed(visualPrefab, place, {}, 3);

    std::array<Ref<Collider>, 256> colliders;  // a whole crowd may stand round it
    const int count = Physics::OverlapSphere(place, explosionRadius, m_TargetMask, colliders);
    UnitList units = UnitList::Empty();
    for (int i = 0; i < count; ++i) {
        const Ref<UnitBase> unit = colliders[std::size_t(i)]->GetObject().GetInParents<UnitBase>();
        // A unit with several colliders is found several times but must be hurt once.
        if (unit && !units.Contains(unit)) units.Add(unit);
    }
    constexpr float Push = 2;
    for (const Ref<UnitBase>& unit : units) {
        if (!unit || !unit->unitHealth) continue;
        // Leaves no earlier attacker on record for this hit.
        unit->SetLastAttacker(nullptr);
        unit->unitHealth->TakeDamage(explosionDamage, true);
        // The push grows with the damage: 50 damage gives a force of 100.
        unit->unitHealth->TakeForce(explosionDamage * Push, place);
    }
    if (DestroyAfterExplosion) Destroy(&GetObject());
}

void ExplosionTrigger::Describe(Class<ExplosionTrigger>& c) {
    FIELD(explosionRadius).Needed().Range(0, 1000);
    FIELD(explosionDamage).Needed();
    FIELD(visualPrefab);
    FIELD(m_TargetMask).Needed();
    FIELD(DestroyAfterExplosion);
    FIELD(ShouldTeleportToTriggerObj);
    METHOD(StartExplosion);
}
COMPONENT(ExplosionTrigger);

}  // namespace rovane
