/*
 * Searches around its unit ten times a second and, once somebody of the target kinds stands within
 * rangeBoom, spawns the effect, hurts whoever is in the wider search of Explode and then lets the
 * unit die. Setup has to give the numbers first, since a rangeBoom of 0 keeps OnFrame from
 * searching. Explode may also be called from outside; it hurts others then, but the death of the
 * unit itself is left to the caller. hasExploded stops the search until Setup clears it.
 */
#include "battle/projectiles/SelfExplosion.h"

#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitHealth.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Time.h"
#include "engine/audio/AudioSource.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

static constexpr UnitKinds BlastTargets{UnitType::SOLIDER, UnitType::VEHICLE, UnitType::ALLIED,
                                        UnitType::TARGET};

void SelfExplosion::OnStart() {
    ownerUnit = GetObject().Get<UnitBase>();
    // Replaces a team that SetTeam gave earlier, so a different one has to be set after the start.
    if (ownerUnit) teamId = ownerUnit->TeamID;
}

void SelfExplosion::Setup(float range, float radius, float damage) {
    hasExploded = hasSwollen = false;
    rangeBoom = range;
    explosionRadius = radius;
    explosionDamage = damage;
}

void SelfExplosion::OnFrame() {
    constexpr float checkInterval = 0.1f;
    if (!ownerUnit || hasExploded || rangeBoom <= 0 || !ownerUnit->IsAlive()) return;
    checkTimer += Time::Delta();
    if (checkTimer < checkInterval) return;
    checkTimer = 0;
    if (!ownerUnit->CollectUnitsInSphere(rangeBoom, BlastTargets, LayerIds::NotZombieMask)) return Warn();
    Explode();
    if (ownerUnit && ownerUnit->unitHealth) ownerUnit->unitHealth->Die();
}

/// Who listens has about a second to step back.
void SelfExplosion::Warn() {
    // With a rangeBoom of 3, the sound comes at 6.
    constexpr float near = 2;  // times the range that sets it off
    if (!SoundManager::instance || SFX_Swell.empty()) return;
    const bool isNear =
        ownerUnit->CollectUnitsInSphere(near * rangeBoom, BlastTargets, LayerIds::NotZombieMask);
    // Played on coming near, not on staying there; whoever leaves the outer range and returns
    // hears it again.
    if (isNear && !hasSwollen) SoundManager::instance->PlayLimited(SFX_Swell, GetObject().Get<AudioSource>());
    hasSwollen = isNear;
}

void SelfExplosion::Explode() {
    ObjectPoolManager::SpawnTimed("FX1/Prefabs/FX_ZomBoom_Explosion"_template, GetObject().GetPosition(), {},
                                  2);
    hasExploded = true;
    // Explode may be called before OnStart has found the unit.
    if (!ownerUnit) ownerUnit = GetObject().Get<UnitBase>();
    if (!ownerUnit) return;
    UnitList hit = UnitList::Empty();
    ownerUnit->CollectUnitsInSphere(explosionRadius, BlastTargets, LayerIds::NotZombieMask, &hit);
    for (const Ref<UnitBase>& unit : hit) {
        if (!unit || unit->TeamID == teamId || !unit->unitHealth) continue;
        const auto* const vehicle = dynamic_cast<const VehicleUnit*>(unit.Get());
        if (vehicle && vehicle->IsInvisible) continue;
        unit->unitHealth->TakeDamage(explosionDamage, true, ownerUnit);
    }
}

void SelfExplosion::Describe(Class<SelfExplosion>& c) {
    FIELD(rangeBoom).Range(0, 100);
    FIELD(explosionRadius).Range(0, 100);
    FIELD(explosionDamage);
    FIELD(SFX_Swell).Naming(Names::Sound);
    METHOD(Explode);
    METHOD(SetTeam);
}
COMPONENT(SelfExplosion);

}  // namespace rovane
