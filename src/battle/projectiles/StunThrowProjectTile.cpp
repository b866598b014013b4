/*
 * Takes its damage, radius and stun time from the zombie config at the start, and leaves the
 * flight to ProjectTile with no pull. On impact it searches around the point, hurts those who are
 * not of the thrower's team and stuns the vehicles among them. The thrower must still exist, for
 * he does the search and is named as the source of the damage.
 */
#include "battle/projectiles/StunThrowProjectTile.h"

#include "battle/units/UnitHealth.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/GeneralAI.h"
#include "engine/physics/Collider.h"

namespace rovane {

static constexpr UnitKinds HitKinds{UnitType::VEHICLE, UnitType::ALLIED, UnitType::SOLIDER};

void StunThrowProjectTile::OnStart() {
    const OtherConfig::GeneralAICfg& config = *GetGeneralAI();
    stunTime = config.ZombieTankThrowStun;
    throwDamage = config.ZomebieTankThrowDamage;
    throwRadius = config.ZombieTankThrowAOE;
}

void StunThrowProjectTile::OnImpact(Vec3 point) {
    if (!source) return;
    // A copy of its own, because the struck unit may be added below.
    UnitList hit = source->FindUnitsInRadius(point, throwRadius, HitKinds).Copy();
    // A long vehicle that is struck at its end has its middle farther off.
    const Ref<UnitBase> first = struck->GetObject().Get<UnitBase>();
    // The check for a double entry keeps it from being hurt twice.
    if (first && HitKinds.Has(first->unitType) && !hit.Contains(first)) hit.Add(first);
    for (const Ref<UnitBase>& unit : hit) {
        if (!unit || unit->TeamID == team) continue;
        if (unit->unitHealth) unit->unitHealth->TakeDamage(throwDamage, true, source);
        if (auto* const vehicle = dynamic_cast<VehicleUnit*>(unit.Get())) vehicle->Stun(stunTime);
    }
}

void StunThrowProjectTile::Describe(Class<StunThrowProjectTile>& c) {
    c.Base<ProjectTile>();
}
COMPONENT(StunThrowProjectTile);

}  // namespace rovane
