/*
 * Exercises what units share: hit points, timed effects, searches, death, reuse and noise. A test
 * puts units into a fresh battlefield, acts on them, lets simulated time run, and reads the
 * outcome from the units or from the register and pools they have in common. Many expectations
 * depend on exact moments, so the calls that advance time belong to what is tested. Units made
 * with Put start at 100 HP, which the expected numbers build on.
 */
#include "app/pools/ObjectPoolManager.h"
#include "battle/projectiles/ProjectTile.h"
#include "battle/units/BattleField.h"
#include "battle/units/FindTargetExceptionList.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/UnitTarget.h"
#include "core/Random.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"

namespace rovane {
namespace {

// Param2 is left at its default. For a slow, first is the percentage taken off the speed; for a
// burn, first is the seconds between ticks and third is the slowing percentage.
EffectConfig MakeEffect(EffectType type, float duration, float damage, float first = 0, float third = 0) {
    EffectConfig config;
    config.Type = type;
    config.Duration = duration;
    config.Damage = damage;
    config.Param1 = first;
    config.Param3 = third;
    return config;
}

// --- Hit points

TEST(UnitHealth, armour_and_bullet_proofing_take_their_share) {
    struct Case {
        WeaponType weapon;
        UnitType victim;
        float damage, armor, blocked, bulletProof;
        float taken;
    };
    const UnitType zombie = UnitType::ZOMBIE, ally = UnitType::ALLIED;
    BattleField field;
    // Armour is a percentage: 80 with 25 gives 60. Bullets first lose the blocked amount, then the
    // bullet-proof percentage: (20 - 5) * 50 % = 7.5. A bullet of 4 against a block of 5 still
    // counts as 1 before halving, hence 0.5. The last two rows show that neither protection works
    // against a blunt weapon or for an ally.
    for (const Case& each : {Case{WeaponType::BLUNT, zombie, 80, 25, 0, 0, 60},
                             {WeaponType::BLUNT, zombie, 80, 100, 0, 0, 0},
                             {WeaponType::HANDGUN, zombie, 20, 0, 5, 50, 7.5f},
                             {WeaponType::HANDGUN, zombie, 4, 0, 5, 50, 0.5f},
                             {WeaponType::HANDGUN, zombie, 20, 100, 0, 50, 0},
                             {WeaponType::BLUNT, zombie, 20, 0, 5, 50, 20},
                             {WeaponType::HANDGUN, ally, 20, 0, 5, 50, 20}}) {
        SCOPED_TRACE(NameOf(each.weapon) + Format(" with {0}", each.damage));
        const Ref<UnitHealth> health = field.Put(each.victim, Vec3(0))->unitHealth;
        health->Armor = each.armor;
        health->BlockBulletDamage = each.blocked;
        health->BulletProof = each.bulletProof;
        WeaponInfo weapon;
        weapon.weaponType = each.weapon;
        EXPECT_FLOAT_EQ(health->TakeWeaponHit(weapon, each.damage, nullptr), each.taken);
        EXPECT_FLOAT_EQ(health->HP, 100 - each.taken);
    }
}

TEST(UnitHealth, nobody_is_hurt_once_the_battle_is_over) {
    BattleField field;
    const Ref<UnitBase> unit = field.Put(UnitType::WALL, Vec3(0));
    // The return value is the damage that was really dealt, so after the win the same call gives 0
    // and the HP stay at 70.
    EXPECT_EQ(unit->unitHealth->TakeDamage(30, true), 30);
    field.battle->WinGame();
    EXPECT_EQ(unit->unitHealth->TakeDamage(30, true), 0);
    EXPECT_EQ(unit->unitHealth->HP, 70);
}

// --- Timed effects

TEST(UnitEffects, the_strongest_slow_counts_and_its_end_gives_the_speed_back) {
    BattleField field;
    const Ref<UnitBase> unit = field.Put(UnitType::ZOMBIE, Vec3(0));
    const auto slow = [&](float percent, float duration) {
        unit->AddEffect(New<UnitEffect>(MakeEffect(EffectType::Slow, duration, 5, percent)));
    };
    slow(30, 2);
    EXPECT_FLOAT_EQ(unit->speedEff, 0.7f);
    slow(50, 2);
    EXPECT_FLOAT_EQ(unit->speedEff, 0.5f);
    // Weaker than the running 50, so it must not change the speed, nor wait behind it with its 9
    // seconds. Its 5 damage still counts: three slows make 15, which leaves 85.
    slow(30, 9);
    EXPECT_FLOAT_EQ(unit->speedEff, 0.5f);
    EXPECT_EQ(unit->unitHealth->HP, 85) << "one that is kept off still hurts";
    field.Advance(1);
    slow(50, 2);  // begins anew
    // At 2.5 s the first 50 % slow would have run out at 2 s; only the renewal at 1 s carries it
    // on to 3 s. At 3.5 s the speed is whole again, which also proves that the 9 second slow was
    // not kept.
    field.Advance(1.5f);
    EXPECT_FLOAT_EQ(unit->speedEff, 0.5f);
    field.Advance(1);
    EXPECT_FLOAT_EQ(unit->speedEff, 1);
}

TEST(UnitEffects, a_burn_hurts_at_once_and_every_second_and_slows) {
    BattleField field;
    const Ref<UnitBase> unit = field.Put(UnitType::ZOMBIE, Vec3(0));
    // Ticks fall at 0, 1, 2 and 3 s, and the burn ends at 3.5 s before a fifth: 4 * 10 = 40 lost.
    // The 40 in third brings the speed down to 0.6 until then.
    unit->AddEffect(New<UnitEffect>(MakeEffect(EffectType::DoT, 3.5f, 10, 1, 40)));
    EXPECT_EQ(unit->unitHealth->HP, 90);
    EXPECT_FLOAT_EQ(unit->speedEff, 0.6f);
    field.Advance(4);
    EXPECT_EQ(unit->unitHealth->HP, 60);
    EXPECT_FLOAT_EQ(unit->speedEff, 1);
}

TEST(UnitEffects, a_burn_may_kill_while_it_is_ticked) {
    BattleField field;
    const Ref<UnitBase> unit = field.Put(UnitType::ZOMBIE, Vec3(0));
    unit->AddEffect(New<UnitEffect>(MakeEffect(EffectType::DoT, 9, 60, 1)));
    // The stun gives the list a second entry. The burn takes 60 at once and kills with its tick at
    // 1 s, so death empties the list while the effects are being worked through.
    unit->AddEffect(New<UnitEffect>(MakeEffect(EffectType::Stun, 9, 0)));
    field.Advance(1.5f);
    EXPECT_TRUE(unit->IsDead());
    EXPECT_TRUE(unit->mListEffect.IsEmpty());
}

// --- Looking around

TEST(UnitSearch, finds_by_kind_distance_and_what_the_battle_allows) {
    BattleField field;
    const Ref<UnitBase> soldier = field.Put(UnitType::SOLIDER, Vec3(0));
    const Ref<UnitBase> near = field.Put(UnitType::ZOMBIE, {0, 0, 5});
    // The radius includes its edge: 5 is found, 5.1 is not.
    const Ref<UnitBase> far = field.Put(UnitType::ZOMBIE, {0, 0, 5.1f});
    const Ref<UnitBase> wall = field.Put(UnitType::WALL, {2, 0, 0});
    const Ref<UnitBase> dead = field.Put(UnitType::ZOMBIE, {1, 0, 0});
    dead->Die();
    const auto find = [&](UnitKinds kinds) { return soldier->FindUnitsInRadius(5, kinds).Copy().Items(); };
    using testing::ElementsAre;
    EXPECT_THAT(find({UnitType::ZOMBIE}), ElementsAre(near));
    // The result follows the order in which the units came, neither their distance nor the order
    // of the kinds: the wall is only 2 away but comes last. The searcher finds himself too if his
    // kind is asked for.
    EXPECT_THAT(find({UnitType::ZOMBIE, UnitType::WALL, UnitType::SOLIDER}),
                ElementsAre(soldier, near, wall));
    // Here the search goes out from the wall's collider. The soldier who asks is only 2 from the
    // wall's middle, yet he is not expected in the result.
    EXPECT_THAT(soldier->FindUnitsInRadius(*wall->GetCollider(), 3, {UnitType::SOLIDER, UnitType::WALL})
                    .Copy()
                    .Items(),
                ElementsAre(wall));

    const Ref<FindTargetExceptionList> peace = field.battle->GetObject().Add<FindTargetExceptionList>();
    // One entry works both ways: the soldier no longer finds zombies, and the far zombie, 5.1 away
    // from him, does not find the soldier within 9.
    peace->AddException(UnitType::ZOMBIE, UnitType::SOLIDER);
    UnitRegister::Instance()->SetTargetExceptions(peace);
    EXPECT_THAT(find({UnitType::ZOMBIE, UnitType::WALL}), ElementsAre(wall));
    EXPECT_TRUE(far->FindUnitsInRadius(9, {UnitType::SOLIDER}).IsEmpty());
    const Ref<UnitWeapon> claws = field.Arm(near, "BLUNT_BASIC1");
    claws->wInfo->Range = 9;
    // The soldier is nearer to the claws, 5 against about 5.4 for the wall, so only the exception
    // makes the wall the best target.
    EXPECT_EQ(near->FindBestTargetForWeapon(*claws, {UnitType::SOLIDER, UnitType::WALL}), wall);
}

// Compares the search with a plain walk over the whole horde. No frame passes between moving the
// zombies and asking, so the search must see positions as they are now and not as of the last
// frame. Some 60 zombies over a width of 600 put about eight into a reach of 40 on each side,
// enough for a wrong order to show.
TEST(UnitSearch, a_moving_horde_is_found_where_it_stands_in_the_order_of_its_arrival) {
    BattleField field;
    std::vector<Ref<UnitBase>> horde;
    for (int i = 0; i < 60; ++i) horde.push_back(field.Put(UnitType::ZOMBIE, Vec3(0)));
    for (int round = 0; round < 20; ++round) {
        for (const Ref<UnitBase>& zombie : horde)
            zombie->GetObject().SetPosition({Random::Float(-300, 300), 0, Random::Float(-9, 9)});
        if (round == 10) Destroy(&horde[30]->GetObject());
        const Vec3 point{Random::Float(-300, 300), 0, 0};
        std::vector<Ref<UnitBase>> near;
        for (const Ref<UnitBase>& zombie : horde)
            if (zombie && zombie->IsAlive() && Distance(zombie->GetObject().GetPosition(), point) <= 40)
                near.push_back(zombie);
        EXPECT_THAT(horde[0]->FindUnitsInRadius(point, 40, {UnitType::ZOMBIE}).Copy().Items(),
                    testing::ElementsAreArray(near));
    }
}

TEST(UnitSearch, range_counts_heights_only_when_they_are_out_of_reach) {
    BattleField field;
    const Ref<UnitBase> soldier = field.Put(UnitType::TRU, Vec3(0));
    field.Arm(soldier, "HANDGUN_BASIC1")->wInfo->Range = 5;
    // Range is measured to the body: 5.3 - 0.4 = 4.9, within 5. At height 1.9 the slanted distance
    // less the body would be about 5.2, so true there means that the height is ignored. At height
    // 4 it counts, and about 6.2 is too far.
    for (const auto& [height, isInRange] : {std::pair{0.0f, true}, {1.9f, true}, {4.0f, false}}) {
        soldier->target = field.Put(UnitType::ZOMBIE, {0, height, 5.3f});  // its body is 0.4 thick
        EXPECT_EQ(soldier->IsTargetInRange(), isInRange) << height;
    }
}

// --- Death

/// Kills somebody at each thought.
struct Hunter final : UnitBase {
    std::vector<Ref<UnitBase>> prey;
    void UpdateIdle() override {
        // All hunters share the same list, themselves included, so one may kill himself here.
        // Returning right after the first kill keeps each thought to a single death.
        for (const Ref<UnitBase>& unit : prey)
            if (unit && !unit->IsDead()) return unit->Die();
    }
};

TEST(UnitDeath, units_may_die_while_the_battle_lets_all_of_them_think) {
    BattleField field;
    std::vector<Ref<Hunter>> hunters;
    for (int i = 0; i < 40; ++i) {
        hunters.push_back(field.Add<Hunter>());
        hunters.back()->unitType = UnitType::ALLIED;
    }
    // The lists are filled only when all hunters exist, so that each one knows all the others.
    for (const Ref<Hunter>& hunter : hunters) hunter->prey.assign(hunters.begin(), hunters.end());
    field.Advance(1.5f);
    int living = 0;
    for (const Ref<Hunter>& hunter : hunters) living += hunter && !hunter->IsDead();
    // One may be left over, or none if the last one turned on himself. A hunter whose object is
    // already gone counts as dead.
    EXPECT_LE(living, 1);
}

TEST(UnitDeath, takes_along_whom_it_carries_and_frees_who_aimed_at_it) {
    BattleField field;
    const Ref<UnitBase> wagon = field.Put(UnitType::VEHICLE, Vec3(0));
    const Ref<UnitBase> rider = field.Put(UnitType::TRU, Vec3(0));
    const Ref<UnitBase> enemy = field.Put(UnitType::ZOMBIE, {3, 0, 0});
    rider->GetObject().SetParent(&wagon->GetObject());
    enemy->target = rider;
    int deaths = 0;
    rider->AddDeathListener(enemy, [&] { ++deaths; });
    wagon->unitHealth->TakeDamage(1000, true);
    // The damage has already killed the wagon, so this second death must do nothing: the rider's
    // listener is expected to have run once.
    wagon->Die();
    EXPECT_TRUE(rider->IsDead());
    EXPECT_EQ(deaths, 1);
    EXPECT_FALSE(enemy->target);
    EXPECT_FALSE(UnitRegister::Instance()->GetAllUnits().Contains(rider));
    // Everything about the rider is checked before this frame, because the wagon's object, his
    // parent, is gone after it.
    field.Frame();
    EXPECT_FALSE(wagon) << "a vehicle is gone at once";
}

// --- A life after death

TEST(UnitReuse, a_lure_enters_the_battle_whole_each_time_and_grows_only_once) {
    BattleField field;
    field.battle->ScaleDesignUnitByZombieLevel = true;
    field.battle->ZombieLevel = 3;
    const Ref<UnitTarget> lure = field
                                     .Load(R"({"id": "lure", "components": [{"is": "SphereCollider"},
        {"is": "UnitHealth", "set": {"HP": 100, "MaxHP": 100}},
        {"is": "UnitTarget", "set": {"unitType": "TARGET", "showHightlight": false}}]})")[0]
                                     ->Get<UnitTarget>();
    field.Frame();
    // Taken after the first frame, when the growth for level 3 has been applied. The second life
    // must show the same number: growing again from the grown value would exceed it.
    const float strong = lure->unitHealth->MaxHP;
    EXPECT_GT(strong, 101);
    const int firstLife = lure->unitID;
    lure->unitHealth->TakeDamage(1000, false);
    EXPECT_TRUE(lure->IsDead());
    lure->Activate();
    EXPECT_FALSE(lure->IsDead());
    EXPECT_EQ(lure->unitHealth->MaxHP, strong);
    EXPECT_EQ(lure->unitHealth->HP, strong);
    // A new number for each life lets others tell this life from the last one, although the object
    // is the same.
    EXPECT_NE(lure->unitID, firstLife);
}

TEST(UnitReuse, an_alarm_clock_hurts_nobody_of_the_side_that_has_thrown_it) {
    BattleField field;
    for (const int team : {1, 0}) {  // the second one takes the first one's clock out of the pool
        const Vec3 place(0, 0, 20 * float(team));
        const Ref<UnitBase> thrower = field.Put(UnitType::SOLIDER, place, Format(R"("TeamID": {0})", team));
        const Ref<ProjectTile> clock =
            ObjectPoolManager::Spawn("Prefabs/ProjectTile/PipeBomb")->Get<ProjectTile>();
        // The source and the weapon info are set for every throw, because a clock out of the pool
        // has already served another thrower. If it kept team 1 from the first round, the thrower
        // of team 0 could be taken for an enemy.
        clock->source = thrower;
        clock->wInfo = New<WeaponInfo>();
        clock->Launch(place + Vec3(0, 1, 0), {0, 1, 1}, 4, 0, 1);
        field.Advance(8);
        EXPECT_FALSE(clock->GetObject().IsActive()) << "it has gone off";
        EXPECT_EQ(thrower->unitHealth->HP, 100) << "team " << team;
    }
}

TEST(UnitReuse, an_alarm_clock_that_was_smashed_right_before_its_end_can_be_thrown_again) {
    BattleField field;
    const Ref<UnitBase> zombie = field.Put(UnitType::ZOMBIE, {0, 0, 9});
    // Throws a clock out of the pool and returns its object, so that the caller can see whether
    // the second throw gets the same one.
    const auto toss = [&] {
        const Ref<Object> clock = ObjectPoolManager::Spawn("Prefabs/ProjectTile/PipeBomb");
        const Ref<ProjectTile> flying = clock->Get<ProjectTile>();
        flying->wInfo = New<WeaponInfo>();
        flying->wInfo->NoiseRange = 25;
        flying->Launch({0, 1, 0}, {0, 1, 1}, 6, 0, 1);
        return clock;
    };
    const Ref<Object> clock = toss();
    const Ref<UnitTarget> lure = clock->Get<UnitTarget>();
    const Ref<UnitNoise> noise = clock->Get<UnitNoise>();
    field.Advance(0.3f);
    EXPECT_FALSE(noise->CanBeHeardAt(Vec3(0))) << "not yet down";
    field.Advance(2);
    EXPECT_TRUE(noise->CanBeHeardAt(Vec3(0)));
    EXPECT_EQ(zombie->FindNearestUnit(20, {UnitType::TARGET}), lure);
    field.Advance(4);
    // The lure is smashed 6.3 s after the throw, and by 7.8 s the clock must be back in the pool.
    lure->unitHealth->TakeDamage(1000, false);
    field.Advance(1.5f);
    EXPECT_FALSE(clock->IsActive()) << "it has gone off and lies in the pool";

    EXPECT_EQ(toss(), clock);
    // Anything left pending from the first life, such as the end of the smashed lure, would strike
    // during these 4 seconds and take the clock or its hit points.
    field.Advance(4);
    ASSERT_TRUE(clock);
    EXPECT_FALSE(lure->IsDead());
    EXPECT_EQ(lure->unitHealth->HP, lure->unitHealth->MaxHP);
}

TEST(UnitNoise, is_heard_within_its_range_while_it_lasts) {
    BattleField field;
    const Ref<UnitNoise> noise = field.Add<UnitNoise>(R"({"Range": 10})");
    field.Frame();
    EXPECT_FALSE(noise->CanBeHeardAt({1, 0, 0}));
    noise->EnableFor(0.2f);
    EXPECT_TRUE(noise->CanBeHeardAt({9.9f, 0, 0}));
    // The edge is outside here, unlike in the unit search: 9.9 is heard, 10 is not.
    EXPECT_FALSE(noise->CanBeHeardAt({10, 0, 0}));
    field.Advance(0.15f);
    noise->EnableFor(0.2f);  // the next shot begins anew
    // At 0.3 s the first noise would have ended at 0.2 s; the second lasts until 0.35 s.
    field.Advance(0.15f);
    EXPECT_TRUE(noise->CanBeHeardAt({1, 0, 0}));
    field.Advance(0.2f);
    EXPECT_FALSE(noise->CanBeHeardAt({1, 0, 0}));
    // A noise that has faded stays in the list until it is destroyed, and renewing it has not
    // entered it twice.
    EXPECT_EQ(UnitNoise::GetActiveNoises().Count(), 1);
    Destroy(noise);
    field.Frame();
    EXPECT_EQ(UnitNoise::GetActiveNoises().Count(), 0);
}

TEST(UnitNoise, of_a_gun_is_heard_from_the_first_shot_on) {
    BattleField field;
    const Ref<UnitNoise> noise = field.Add<UnitNoise>(R"({"Range": 10})");
    // Switched off before its first frame, it must still enter the list, and just once, when the
    // first shot turns it on. That shot at 0.1 s is heard at 0.2 s and over by 0.4 s.
    noise->SetOn(false);  // as a soldier gets it: silent before its first frame
    field.Advance(0.1f);
    noise->EnableFor(0.2f);
    field.Advance(0.1f);
    EXPECT_TRUE(noise->CanBeHeardAt({1, 0, 0}));
    EXPECT_EQ(UnitNoise::GetActiveNoises().Count(), 1);
    field.Advance(0.2f);
    EXPECT_FALSE(noise->CanBeHeardAt({1, 0, 0}));
}

}  // namespace
}  // namespace rovane
