/*
 * Strikes the zombies nearer than the weapon's range when activeBomb is called, going by distance
 * alone, so nothing standing between shields them.
 */
#include "battle/projectiles/Bomb.h"

#include "battle/control/UnitRegister.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Maths.h"

namespace rovane {

void Bomb::OnStart() {
    weapon = GetObject().Get<UnitWeapon>();
}

void Bomb::activeBomb() {
    const Ref<UnitRegister> everybody = UnitRegister::Instance();
    // Without a weapon on the same object the call does nothing.
    if (!weapon || !everybody) return;
    const UnitList units = everybody->GetAllUnits().Copy();  // they die of it
    // Each entry is tested again, as an earlier hit may have changed those still to come.
    for (const Ref<UnitBase>& unit : units)
        if (unit && unit->IsZombie() && unit->unitHealth &&
            Distance(unit->GetObject().GetPosition(), GetObject().GetPosition()) < weapon->GetRange())
            unit->unitHealth->TakeWeaponHit(*weapon->wInfo, 0, nullptr);
}

void Bomb::Describe(Class<Bomb>& c) {
    METHOD(activeBomb);
}
COMPONENT(Bomb);

}  // namespace rovane
