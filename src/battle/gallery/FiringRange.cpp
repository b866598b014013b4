/*
 * Sets up a row of lanes once the battle is on, each with a copy of the dummy as target and an
 * allied soldier who carries the lane's weapon. A listener on the target's health adds up hits and
 * damage, and OnFrame turns them into damage per second and reads the ammunition left.
 */
#include "battle/gallery/FiringRange.h"

#include "battle/control/UnitSpawner.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/soldiers/AlliedSoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void FiringRange::OnStart() {
    Run(Prepare());
}

Routine FiringRange::Prepare() {
    co_await Until([] { return BattleState::IsBattleOn(); });
    // Centres the row on the object: three lanes of width 4 stand at -4, 0 and 4.
    for (int i = 0; i < lanes.Count(); ++i)
        Fill(lanes[i], GetObject().ToWorld({(float(i) - float(lanes.Count() - 1) / 2) * width, 0, 0}));
}

void FiringRange::Fill(const Shared<FiringLane>& lane, Vec3 place) {
    const Ref<Object> body = Instantiate(dummy, place + Vec3(0, 0, lane->distance), Euler(0, 180, 0));
    body->SetActive(true);
    lane->target = body->Get<UnitBase>();
    // The listener holds its own share of the lane, so the lane lives as long as the listener
    // does.
    lane->target->unitHealth->AddDamageTakenListener(this, [lane](float amount) {
        ++lane->hits;
        lane->damage += amount;
    });

    AlliedSoldierSpawn spawn;
    spawn.WeaponName = lane->weapon;
    spawn.WeaponLevel = level;
    spawn.position = spawn.holdPosition = place;
    lane->shooter = UnitSpawner::SpawnAlliedSoldier(spawn);
    // Without a soldier the lane keeps its target, but clip and ammunition stay at 0.
    if (!lane->shooter) return;
    lane->shooter->CanChasing = false;
    WeaponInfo& weapon = *lane->shooter->unitWeapon->wInfo;
    weapon.weaponType = lane->type;
    lane->clip = weapon.AmmoClip;
}

void FiringRange::OnFrame() {
    if (!BattleState::IsBattleOn()) return;
    elapsed += Time::Delta();
    for (const Shared<FiringLane>& lane : lanes) {
        // An average since the battle began, so time before the first hit counts: 200 damage after
        // 8 seconds is 25.
        lane->damagePerSecond = lane->damage / elapsed;
        if (lane->shooter) lane->ammunition = lane->shooter->unitWeapon->GetAmmo();
    }
}

void FiringLane::Describe(Class<FiringLane>& c) {
    FIELD(weapon);
    FIELD(type);
    FIELD(distance).Range(0, 100);
    FIELD(hits).ReadOnly();
    FIELD(damage).ReadOnly();
    FIELD(damagePerSecond).ReadOnly();
    FIELD(ammunition).ReadOnly();
    FIELD(clip).ReadOnly();
}

void FiringRange::Describe(Class<FiringRange>& c) {
    FIELD(dummy).Needed();
    FIELD(lanes);
    FIELD(width).Range(2, 20);
    FIELD(level).Range(0, 10);
    FIELD(elapsed).ReadOnly();
}
COMPONENT(FiringRange);

}  // namespace rovane
