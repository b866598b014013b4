/*
 * Keeps a swarm's visible rats, size and bite in step with its hit points. Setup starts a life
 * with the full number; the first frame after it measures what one rat is worth, and later frames
 * divide the hit points by that and call Shrink when rats are lost. Size and damage of the full
 * swarm are kept aside, and each shrink is reckoned from them, not from the last result.
 */
#include "battle/zombies/ZombieRatManager.h"

#include <algorithm>

#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Numbers.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"

namespace rovane {

void ZombieRatManager::Init() {
    // Setup may come before OnStart and again for another life; a second reading would take the
    // shrunken collider and agent for the full ones.
    if (initialised) return;
    initialised = true;
    zombieBase = GetObject().Get<ZombieBase>();
    unitHealth = GetObject().Get<UnitHealth>();
    navAgent = GetObject().Get<NavAgent>();
    unitWeapon = zombieBase ? zombieBase->unitWeapon : nullptr;
    boxCollider = GetObject().Get<BoxCollider>();
    if (boxCollider) baseColliderSize = boxCollider->GetSize();
    if (navAgent) ratBaseRadius = navAgent->radius;
}

void ZombieRatManager::Setup(int rats, float dotFactor) {
    Init();
    maxRats = CurrentNumberOfRatRemain = rats;
    multilpleDoTDamage = dotFactor;
    if (navAgent) navAgent->radius = ratBaseRadius;
    if (boxCollider) boxCollider->SetSize(baseColliderSize);
    hpPerRatReady = false;
    for (int i = 0; i < ratList.Count() && i < maxRats; ++i)
        if (ratList[i]) ratList[i]->SetActive(true);
}

void ZombieRatManager::OnFrame() {
    if (!zombieBase || !unitHealth || maxRats < 1) return;
    if (!hpPerRatReady) {
        // Not in Setup: the zombie gets its hit points and its bite after it.
        hpPerRatReady = true;
        hpPerRat = unitHealth->MaxHP / float(CurrentNumberOfRatRemain);
        zombieBase->MaxReceiveDamage = hpPerRat;
        baseDamage = unitWeapon ? unitWeapon->wInfo->Damage : 0;
        return;
    }
    // With 500 hit points and 10 rats one is worth 50, so 499 left gives 9.98, cut to 9: the first
    // scratch already costs a rat.
    const int remaining = unitHealth->HP > 0 && hpPerRat > 0 ? Truncate(unitHealth->HP / hpPerRat) : 0;
    if (remaining < CurrentNumberOfRatRemain) Shrink(remaining);
}

void ZombieRatManager::Shrink(int remaining) {
    CurrentNumberOfRatRemain = remaining;
    for (int i = remaining; i < ratList.Count(); ++i)
        if (ratList[i]) ratList[i]->SetActive(false);
    const float share = float(remaining) / float(maxRats);
    if (remaining > 0) {
        if (boxCollider) boxCollider->SetSize(baseColliderSize * Vec3(share, 1, share));
        // With a base of 0.6 and 3 of 10 rats left, 0.27 is raised to 0.3.
        if (navAgent) navAgent->radius = std::max(0.3f, share * 1.5f * ratBaseRadius);
    }
    if (unitWeapon) unitWeapon->wInfo->Damage = share * baseDamage;
}

void ZombieRatManager::Describe(Class<ZombieRatManager>& c) {
    FIELD(ratList).Needed();
    FIELD(CurrentNumberOfRatRemain).ReadOnly();
}
COMPONENT(ZombieRatManager);

}  // namespace rovane
