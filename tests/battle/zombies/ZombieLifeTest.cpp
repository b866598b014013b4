/*
 * Runs zombies through a small simulated battle and checks how they appear, hunt, patrol, burst,
 * die and come back from the pool. A test builds its own Horde, puts zombies and soldiers into it,
 * moves the clock with Advance and then reads states, targets and positions. Because the zombies
 * act as that clock moves, what is set up before an Advance decides what the checks after it can
 * see. Times and distances are chosen to leave a margin on both sides of the expected moment.
 */
#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/projectiles/SelfExplosion.h"
#include "battle/units/UnitEffect.h"
#include "battle/zombies/Horde.h"
#include "battle/zombies/ZombieTriggerSpawner.h"
#include "core/Maths.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {
namespace {

// Loads one zombie with a spawner, a team limit, an attacker and a slowing effect, lets it die and
// return to the pool, then expects the next one sent to be the same object with all of that gone.
TEST(Zombies, come_out_of_the_pool_as_new) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0));
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {0, 0, 3});
    zombie->SetSpawner(field.Add<ZombieTriggerSpawner>(), {0, 7});
    zombie->OnAttackedBy(soldier);
    EffectConfig slow;
    slow.Type = EffectType::Slow;
    slow.Duration = 60;
    slow.Param1 = 50;
    zombie->AddEffect(New<UnitEffect>(slow));
    field.Advance(1);
    // Makes sure the effect really bites; otherwise finding speedEff at 1 after the reuse would
    // prove nothing.
    ASSERT_LT(zombie->speedEff, 1);

    zombie->Die();
    // A second death must change nothing, so the count ends at 0 and the body still leaves on
    // time.
    zombie->Die();
    EXPECT_EQ(field.battle->GetZombieCount(), 0);
    // The body is still there 2.9 seconds after death and gone at 3.2.
    field.Advance(2.9f);
    EXPECT_TRUE(zombie->GetObject().IsActive());  // it lies there for a while
    field.Advance(0.3f);
    EXPECT_FALSE(zombie->GetObject().IsActive());

    // With the soldier gone, nothing draws the reused zombie away from the walk at the end.
    soldier->GetObject().SetActive(false);
    const Ref<ZombieBase> next = field.Send({5, 0, 0});
    // Stops here if the pool gave another object, since a fresh one would pass the checks below
    // without any reset.
    ASSERT_EQ(next, zombie);
    EXPECT_TRUE(next->IsAlive());
    EXPECT_EQ(next->unitHealth->HP, next->unitHealth->MaxHP);
    EXPECT_EQ(next->speedEff, 1);
    EXPECT_TRUE(next->LimitTargetTeamIDs.IsEmpty());
    EXPECT_FALSE(next->MySpawner);
    EXPECT_FALSE(next->GetLastAttacker());
    EXPECT_FALSE(next->target);
    EXPECT_TRUE(next->AvaiableTargetUnit.IsEmpty());
    EXPECT_TRUE(next->navAgent->IsActiveAndEnabled());
    next->MoveToPoint({5, 0, 9});
    field.Advance(3);
    EXPECT_GT(next->GetObject().GetPosition().z, 1) << "it stands no more, as the dead do";
}

TEST(Zombies, killed_as_they_appear_stay_dead) {
    Horde field;
    // It dies before the first frame, so whatever start-up work the next second brings must
    // neither revive it nor count it.
    const Ref<ZombieBase> zombie = UnitSpawner::SpawnZombie(ZombieSpawn())->Get<ZombieBase>();
    zombie->Die();
    field.Advance(1);
    EXPECT_TRUE(zombie->IsDead());
    EXPECT_EQ(field.battle->GetZombieCount(), 0);
}

TEST(Zombies, chase_whom_they_see_and_bite) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0));
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {0, 0, 10});
    field.Advance(1);
    EXPECT_EQ(zombie->GetState(), UnitState::CHASING);
    // The expected chasing speed is 1.3 * 1.5 = 1.95, enough to cover the 10 units within the
    // eight seconds that follow.
    EXPECT_NEAR(zombie->navAgent->speed, 1.3f * 1.5f, 0.01f);
    field.Advance(8);
    EXPECT_EQ(zombie->GetState(), UnitState::FIGHTING);
    EXPECT_LT(soldier->unitHealth->HP, 100);
    soldier->Die();
    field.Advance(0.5f);
    EXPECT_EQ(zombie->GetState(), UnitState::IDLE);
}

TEST(Zombies, on_patrol_hunt_only_once_they_have_arrived_if_told_so) {
    Horde field;
    ZombieSpawn spawn;
    spawn.patrolPoints = {{0, 0, 3}, {0, 0, 6}};
    spawn.mustFinishPatrol = true;
    const Ref<ZombieBase> zombie = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
    // The soldier stands 4 units beside the first patrol point, and is still ignored until the
    // last point is reached.
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {4, 0, 3});
    field.Advance(2);
    EXPECT_EQ(zombie->GetState(), UnitState::PATROLING);
    EXPECT_FALSE(zombie->target);
    field.Advance(6);
    EXPECT_EQ(zombie->target, soldier);
}

TEST(Zombies, sent_somewhere_never_take_up_their_patrol_again) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0), ZombieType::Zombie, {{0, 0, 9}});
    zombie->SendToPoint({4, 0, 0});
    field.Advance(12);
    // The old patrol point (0, 0, 9) is almost 10 units from (4, 0, 0), so a zombie that went back
    // to it would fail here.
    EXPECT_LT(Distance(zombie->GetObject().GetPosition(), Vec3(4, 0, 0)), 4);  // strolls around there
    zombie->NextPatrolPoint();
    field.Advance(1);
    EXPECT_EQ(zombie->GetState(), UnitState::IDLE);
}

TEST(Zombies, that_burst_say_so_when_somebody_comes_near) {
    Horde field;
    Single<GameConfig>().OtherCfg->SoundFXConfig.Set("Swell", {100, 9, false});
    const Ref<ZombieBase> zombie = field.Send(Vec3(0), ZombieType::ZomBoom);
    // Held at the origin, the zombie is as far from the soldier as the soldier's z says.
    zombie->CanChasing = false;
    const Ref<SelfExplosion> explosion = zombie->GetObject().Get<SelfExplosion>();
    explosion->SFX_Swell = "Swell";
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {0, 0, 9});
    const auto walkTo = [&](float z) {
        soldier->GetObject().SetPosition({0, 0, z});
        field.Advance(0.5f);
        return SoundManager::instance->CountActiveShots("Swell");
    };
    const float range = explosion->rangeBoom;
    // The sound starts somewhere between 3 and 1.8 times the bursting range; coming closer, to
    // 1.6, must not start it again.
    EXPECT_EQ(walkTo(range * 3), 0);
    EXPECT_EQ(walkTo(range * 1.8f), 1);
    EXPECT_EQ(walkTo(range * 1.6f), 1) << "once for each coming";
    EXPECT_FALSE(zombie->IsDead());
    walkTo(range * 0.8f);
    EXPECT_TRUE(zombie->IsDead());
}

TEST(Zombies, that_burst_leave_at_once) {
    Horde field;
    const Ref<ZombieBase> zombie = field.Send(Vec3(0), ZombieType::ZomBoom);
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, {0, 0, 2});
    field.Advance(0.5f);
    EXPECT_TRUE(zombie->IsDead());
    // Unlike the other dead, which lie for about three seconds, this body is gone within half a
    // second.
    EXPECT_FALSE(zombie->GetObject().IsActive());
    EXPECT_EQ(soldier->unitHealth->HP, 70);
}

}  // namespace
}  // namespace rovane
