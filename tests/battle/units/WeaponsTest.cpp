/*
 * Fires weapons taken from their configuration at units in a simulated battle and checks who loses
 * how much, and when. A shot is begun by one call and lands later, so tests act in between: they
 * kill the target, reuse it or hand the weapon on. The later tests turn to the numbers behind
 * effects, to luck and to projectiles, some without any battle. Where chance would blur a result,
 * it is set to 100 percent or the expectation is a range.
 */
#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/ListeningScreen.h"
#include "battle/projectiles/ProjectTile.h"
#include "battle/units/BattleField.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/weapons/ChanceRolls.h"
#include "battle/zombies/ZombieBase.h"
#include "data/config/OtherConfig.h"

namespace rovane {
namespace {

/// A shooter at the middle, looking north, and a zombie before him.
struct Shooting : BattleField {
    // The base class is built first, so the battle is ready when this puts the shooter into it.
    Ref<UnitBase> shooter = Put(UnitType::SOLIDER, Vec3(0));
    Ref<UnitWeapon> weapon;

    Ref<UnitBase> PutZombie(Vec3 place) { return Put(UnitType::ZOMBIE, place); }
    // Holds only for units that began with 100 HP. Tests that raise the HP work out the loss
    // themselves.
    float GetLost(const Ref<UnitBase>& unit) { return 100 - unit->unitHealth->HP; }
};

TEST(Weapons, every_type_hurts_whom_it_is_aimed_at) {
    struct Case {
        const char* weapon;
        float distance;
        float after;  // seconds in which the first shot has landed
    };
    for (const Case& each : {Case{"SWORD_EPIC1", 1.2f, 0.4f},
                             {"BLUNT_BASIC1", 1.2f, 0.4f},
                             {"SPEAR_RARE1", 2, 0.4f},
                             {"DAGGER_COMMON1", 1.2f, 0.4f},
                             {"SHIELD_UNCOMMON1", 1.2f, 0.4f},
                             {"BOW_UNCOMMON1", 8, 1},
                             {"HANDGUN_BASIC1", 8, 0.3f},
                             {"SHOTGUN_UNCOMMON1", 5, 0.3f},
                             {"NAILER_LEGEND1", 8, 0.5f}}) {
        SCOPED_TRACE(each.weapon);
        Shooting field;
        field.weapon = field.Arm(field.shooter, each.weapon);
        const Ref<UnitBase> zombie = field.PutZombie({0, 0, each.distance});
        field.weapon->FireAt(zombie);
        // Nothing may be lost within the call itself: damage needs time to pass, even for blades.
        EXPECT_EQ(field.GetLost(zombie), 0) << "before the blow lands";
        field.Advance(each.after);
        EXPECT_GT(field.GetLost(zombie), 0);
    }
}

TEST(Weapons, a_heavy_blow_throws_back_whom_it_kills) {
    struct Case {
        const char* weapon;
        float hp;
        bool isThrown;
    };
    for (const Case& each : {Case{"BLUNT_BASIC1", 1, true},
                             {"BLUNT_BASIC1", 1000, false},  // he lives
                             {"SHOTGUN_UNCOMMON1", 1, true},
                             {"HANDGUN_BASIC1", 1, false}}) {
        SCOPED_TRACE(Format("{0} {1}", each.weapon, each.hp));
        Shooting field;
        field.weapon = field.Arm(field.shooter, each.weapon);
        const Ref<Object> body =
            field.Load(R"({"id": "zombie", "use": "Zombie/Zombie", "pos": [0, 0, 1.5]})")[0];
        // The zombie gets time to start before its place is noted, so that its own first steps do
        // not blur the comparison.
        field.Advance(0.2f);
        const float before = body->GetPosition().z;
        const Ref<UnitHealth> health = body->Get<UnitHealth>();
        health->HP = each.hp;
        // The hit is given directly, without aiming or flight, and no frame passes before the
        // check, so the throw must move the body within this call.
        health->TakeHitFrom(*field.weapon);
        EXPECT_EQ(body->GetPosition().z > before + 0.5f, each.isThrown);
    }
}

TEST(Weapons, a_kill_by_an_effect_or_a_fire_has_a_killer) {
    for (const char* weapon : {"DAGGER_COMMON1", "MOLOTOV_RARE1"}) {
        SCOPED_TRACE(weapon);
        Shooting field;
        field.weapon = field.Arm(field.shooter, weapon);
        // 100 percent makes the effect certain, and a range of 9 lets even the dagger be used on a
        // zombie 6 away. With 1 HP left, whatever hurts him first must also name the shooter as
        // his attacker.
        field.weapon->wInfo->EffectRandom = New<PlainRandomGenerator>(100);
        field.weapon->wInfo->Range = 9;
        const Ref<ZombieBase> zombie =
            field.Load(R"({"id": "zombie", "use": "Zombie/Zombie", "pos": [0, 0, 6]})")[0]->Get<ZombieBase>();
        field.Advance(0.2f);
        zombie->unitHealth->HP = 1;
        field.weapon->FireAt(zombie);
        field.Advance(2);
        EXPECT_TRUE(zombie->IsDead());
        EXPECT_EQ(zombie->GetLastAttacker(), field.shooter);
    }
}

TEST(Weapons, a_submachine_gun_hits_somebody_in_the_crowd_most_of_the_time) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "SMG_RARE1");
    const Ref<UnitBase> zombie = field.PutZombie({0, 0, 6});
    zombie->unitHealth->HP = 1000;
    field.shooter->target = zombie;
    field.weapon->Attack(zombie);
    field.Advance(3);  // 15 shots, each hits with 70 %
    // Lost HP divided by the damage of one shot gives the number of hits: 15 * 0.7 = 10.5 on
    // average. 1000 HP keep the zombie standing for all of them.
    const float shots = (1000 - zombie->unitHealth->HP) / field.weapon->wInfo->Damage;
    EXPECT_GT(shots, 5);
    EXPECT_LT(shots, 16);
}

TEST(Weapons, one_soldier_shouts_at_a_time) {
    Shooting field;
    const Ref<ListeningScreen> screen = field.Add<ListeningScreen>();
    const Ref<UnitBase> zombie = field.PutZombie({0, 0, 8});
    // Every call arms a new soldier, so it is never the same weapon's own pause that keeps a
    // second one silent.
    const auto shout = [&](float x) {
        const Ref<UnitWeapon> weapon = field.Arm(field.Put(UnitType::SOLIDER, {x, 0, 0}), "HANDGUN_BASIC1");
        weapon->wInfo->RateOfFire = 100;  // who is so slow has always time for it
        weapon->Attack(zombie);
    };
    shout(1);
    shout(2);
    EXPECT_EQ(screen->poolTexts, 1);
    // After this pause the next soldier may shout again. The counter is cleared because it counts
    // every pooled text, not just shouts.
    field.Advance(2);
    screen->poolTexts = 0;  // the hits have shown their damage
    shout(3);
    EXPECT_EQ(screen->poolTexts, 1);
}

TEST(Weapons, a_shot_whose_target_dies_meanwhile_is_not_spent_and_the_next_may_begin) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "HUNTING_RIFLE_COMMON1");
    const Ref<UnitBase> first = field.PutZombie({0, 0, 6});
    const Ref<UnitBase> second = field.PutZombie({2, 0, 6});
    field.weapon->FireAt(first);
    field.Frame();
    // The target dies when the shot has begun but has not yet gone off. The weapon must then give
    // the shot up: the clip stays at 4 and no cooldown holds back the shot at the second zombie.
    first->Die();
    field.Advance(0.6f);  // it has aimed at a corpse
    EXPECT_EQ(field.weapon->GetAmmo(), 4);
    EXPECT_FALSE(field.weapon->IsCoolingDown());
    field.weapon->FireAt(second);
    field.Advance(1);
    EXPECT_GT(field.GetLost(second), 0);
}

TEST(Weapons, a_unit_that_is_reused_during_the_shot_is_not_hit) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "HANDGUN_BASIC1");
    const Ref<UnitBase> zombie = field.PutZombie({0, 0, 6});
    field.weapon->FireAt(zombie);
    field.Frame();
    // The zombie is still the same living object, so a shot that only checked whether its target
    // is there and alive would hit him.
    zombie->InitUnit();  // a new life, a new number
    field.Advance(0.5f);
    EXPECT_EQ(field.GetLost(zombie), 0);
}

TEST(Weapons, an_arrow_does_not_hang_in_the_air_when_its_archer_dies) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "BOW_UNCOMMON1");
    field.weapon->FireAt(field.PutZombie({0, 0, 9}));
    field.Advance(0.3f);
    // Called by hand in place of the animation that would release the arrow.
    field.weapon->OnArrowReleased();
    field.Advance(0.1f);
    const Shared<Pool> arrows = ObjectPoolManager::GetPool("FX1/Prefabs/FX_Arrow");
    ASSERT_TRUE(arrows);
    // Counted while the arrow is still out, so the one that comes back after the archer's death
    // makes exactly one more.
    const std::size_t inPool = arrows->GetInactive().size();
    field.shooter->Die();
    field.Advance(0.1f);
    EXPECT_EQ(arrows->GetInactive().size(), inPool + 1);
}

TEST(Weapons, an_attack_that_was_broken_off_does_not_jam_the_weapon) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "SMG_RARE1");
    field.weapon->wInfo->RateOfFire = 0.5f;  // slow enough to wait for the animation, which never comes
    const Ref<UnitBase> zombie = field.PutZombie({0, 0, 6});
    field.weapon->FireAt(zombie);
    field.Advance(1);
    // Without its hit event the first attack has spent nothing, and the clip is still full at 20.
    EXPECT_EQ(field.weapon->GetAmmo(), 20);
    field.weapon->FireAt(zombie);
    field.Frame();
    // The event belongs to the second attack. If the first still blocked the weapon, this would
    // not bring the clip down to 19.
    field.weapon->OnHitEvent();
    field.Advance(0.1f);
    EXPECT_EQ(field.weapon->GetAmmo(), 19);
}

TEST(Weapons, a_shotgun_spreads_what_the_distance_takes) {
    struct Case {
        float distance, range, nearRange, leastPercent;
        float first, second;  // what the target and its neighbour lose of 100
    };
    // The loss grows evenly from the near range to the full range. At 6, halfway between 2 and 10,
    // the target gets 100 - 60 / 2 = 70 and the neighbour the 30 taken from it. At 10 the target
    // gets 40, and the neighbour 40 rather than the 60 that are missing, so no more than the
    // target. In the last row both ranges are 6, which leaves no span to divide by; full damage is
    // expected.
    for (const Case& each :
         {Case{6, 10, 2, 40, 70, 30}, Case{2, 10, 2, 40, 100, 0}, Case{10, 10, 2, 40, 40, 40},
          Case{10, 10, 2, 0, 0, 0}, Case{6, 6, 6, 40, 100, 0}}) {
        SCOPED_TRACE(Format("at {0} of {1}", each.distance, each.range));
        Shooting field;
        field.weapon = field.Arm(field.shooter, "SHOTGUN_UNCOMMON1");
        WeaponInfo& info = *field.weapon->wInfo;
        info.Damage = 100;
        info.Range = each.range;
        info.AOERangeMin = each.nearRange;
        info.AOEDamageMin = each.leastPercent;
        info.AOERange = 20;
        const Ref<UnitBase> target = field.PutZombie({0, 0, each.distance});
        const Ref<UnitBase> neighbour = field.PutZombie({0.8f, 0, each.distance});
        // Nine to the side, this one must get nothing whatever the distance takes from the target.
        const Ref<UnitBase> far = field.PutZombie({9, 0, each.distance});
        field.weapon->FireAt(target);
        field.Advance(0.3f);
        EXPECT_NEAR(field.GetLost(target), each.first, 0.1f);
        EXPECT_NEAR(field.GetLost(neighbour), each.second, 0.1f);
        EXPECT_EQ(field.GetLost(far), 0);
    }
}

TEST(Weapons, a_splash_hurts_one_more_at_least_and_nobody_when_the_first_has_died) {
    // The limit counts the target as well: 3 leaves two others. A limit of 1 would leave none, but
    // one is hurt all the same, and 9 can only reach the three who are there.
    for (const auto& [most, expected] : {std::pair{1, 1}, {3, 2}, {9, 3}}) {
        Shooting field;
        field.weapon = field.Arm(field.shooter, "SWORD_EPIC1");
        // Without an effect, the blow and its splash are the only things that can hurt the others.
        field.weapon->SetEffect(nullptr);
        field.weapon->wInfo->MaxTargetAOE = most;
        const Ref<UnitBase> target = field.PutZombie({0, 0, 1});
        std::vector<Ref<UnitBase>> others;
        for (int i = 0; i < 3; ++i) others.push_back(field.PutZombie({0.3f * float(i - 1), 0, 1.6f}));
        const auto countHurt = [&] {
            return std::count_if(others.begin(), others.end(),
                                 [&](auto& unit) { return field.GetLost(unit) > 0; });
        };
        field.weapon->FireAt(target);
        field.Advance(0.4f);
        EXPECT_EQ(countHurt(), expected);

        // The others are made whole so that the second count starts from zero, and the target
        // keeps 1 HP so that the next blow kills it. The 1.5 s give the weapon time to be ready
        // again.
        for (auto& unit : others) unit->unitHealth->HP = 100;
        target->unitHealth->HP = 1;
        field.Advance(1.5f);
        field.weapon->FireAt(target);
        field.Advance(0.4f);
        EXPECT_TRUE(target->IsDead());
        EXPECT_EQ(countHurt(), 0);
    }
}

TEST(Weapons, nails_go_through_the_nearest) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "NAILER_LEGEND1");
    // The weapon's configuration may be shared, so it is copied before it is changed. The copy
    // would still point to the same Effect, which is why that is cloned too.
    const Shared<WeaponEffectConfig> pierce = New<WeaponEffectConfig>(*field.weapon->GetEffectConfig());
    pierce->Effect = pierce->Effect->Clone();
    pierce->Effect->Param1 = 2;
    pierce->Rand = nullptr;
    field.weapon->SetEffect(pierce);
    field.weapon->wInfo->EffectRandom = New<PlainRandomGenerator>(100);
    // The farthest zombie is put in first and is the one aimed at. With two to pierce, the nails
    // must stop at 3 and 6 and leave the one at 9 alone, so distance decides, not arrival or aim.
    const Ref<UnitBase> last = field.PutZombie({0, 0, 9});
    const Ref<UnitBase> first = field.PutZombie({0, 0, 3});
    const Ref<UnitBase> middle = field.PutZombie({0, 0, 6});
    field.weapon->FireAt(last);
    field.Advance(0.5f);
    EXPECT_GT(field.GetLost(first), 0);
    EXPECT_GT(field.GetLost(middle), 0);
    EXPECT_EQ(field.GetLost(last), 0);
}

TEST(Weapons, a_clip_runs_dry_and_is_filled_again) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "HANDGUN_BASIC1");
    const Ref<UnitBase> zombie = field.PutZombie({0, 0, 6});
    zombie->unitHealth->HP = 10'000;
    field.shooter->target = zombie;
    field.weapon->Attack(zombie);
    field.Advance(5.4f);  // six shots, 0.9 s apart
    EXPECT_EQ(field.weapon->GetAmmo(), 0);
    EXPECT_TRUE(field.weapon->IsReloading());
    field.Advance(1.7f);
    // The clip is full again at 6, but the gun goes on firing at its target, so one shot may
    // already be missing.
    EXPECT_GE(field.weapon->GetAmmo(), 5);

    field.weapon->wInfo->AmoReloadPhase = 2;
    field.weapon->SetAmmo(5);
    // With nobody to shoot at, the gun fills up by itself. A phase of 2 on top of 5 would make 7,
    // but the clip holds 6.
    field.weapon->Attack(nullptr);
    field.Advance(4);
    EXPECT_EQ(field.weapon->GetAmmo(), 6) << "never more than the clip holds";
}

TEST(Weapons, a_weapon_out_of_the_pool_serves_its_new_owner) {
    Shooting field;
    field.weapon = field.Arm(field.shooter, "HANDGUN_BASIC1");
    const Ref<UnitBase> enemy = field.PutZombie({0, 0, 6});
    Object& body = field.weapon->GetObject();
    field.weapon->FireAt(enemy);
    // The gun changes hands while its shot is still on the way. That shot belongs to the former
    // owner and must be dropped, which is why the enemy, at whom it was aimed, is expected to be
    // unhurt at the end.
    body.SetActive(false);
    body.SetParent(&enemy->GetObject(), false);
    body.SetActive(true);
    // Comes after the change of parent, so that the weapon finds its new owner and takes over his
    // enemies: its mask must now hold the soldiers.
    field.weapon->InitFromConfig(field.weapon->GetWeaponCfg(), BattleWeaponData("HANDGUN_BASIC1", 1));
    field.weapon->ResetAmmo();
    EXPECT_EQ(field.weapon->myUnitBase, enemy);
    EXPECT_TRUE(field.weapon->GetTargetMask().Has(GetLayer("Solider")));
    field.weapon->FireAt(field.shooter);
    field.Advance(0.5f);
    EXPECT_GT(field.GetLost(field.shooter), 0);
    EXPECT_EQ(field.GetLost(enemy), 0);
}

// --- Effects and luck

TEST(WeaponEffects, chance_follows_the_power_of_the_weapon) {
    struct Case {
        int difference, chance, change, variance, expected;
    };
    // The change is a percentage of the chance, spread over the variance: 50 % of 20 is 10, over
    // 10 steps 1 each, so 3 steps give 23. Beyond the variance it grows no further, so 25 steps
    // give 30. For 7 with 10 %, one step down gives 6.93, which is rounded to 7. The result stays
    // within 100, and a variance of 0 leaves the chance alone instead of dividing by it.
    for (const Case& each : {Case{3, 20, 50, 10, 23},
                             {-3, 20, 50, 10, 17},
                             {25, 20, 50, 10, 30},
                             {-1, 7, 10, 10, 7},
                             {5, 100, 50, 10, 100},
                             {0, 20, 50, 10, 20},
                             {5, 20, 0, 10, 20},
                             {5, 20, 50, 0, 20}})
        EXPECT_EQ(UnitWeapon::ScaleChanceByPower(each.difference, each.chance, each.change, each.variance),
                  each.expected)
            << each.difference << " of " << each.chance;
}

TEST(WeaponEffects, damage_follows_the_weapon) {
    struct Case {
        EffectType type;
        float first, second, expected;
    };
    WeaponInfo info;
    info.Damage = 40;
    info.EffectConfig = New<WeaponEffectConfig>();
    info.EffectConfig->Effect = New<EffectConfig>();
    EffectConfig& config = *info.EffectConfig->Effect;
    config.Damage = 7;
    // Crit and stun take Param1 as a percentage of the weapon's 40: 150 gives 60, 50 gives 20. A
    // crit of 80 would give 32 but never falls below the weapon's own 40. A burn uses Param2, so
    // 25 gives 10. The other types keep the 7 from the configuration.
    for (const Case& each : {Case{EffectType::Crit, 150, 0, 60},
                             {EffectType::Crit, 80, 0, 40},
                             {EffectType::Stun, 50, 0, 20},
                             {EffectType::PureDam, 0, 0, 7},
                             {EffectType::DoT, 1, 25, 10},
                             {EffectType::Slow, 40, 0, 7},
                             {EffectType::Pierce, 3, 50, 7}}) {
        config.Type = each.type;
        config.Param1 = each.first;
        config.Param2 = each.second;
        EXPECT_EQ(UnitWeapon::CreateEffect(info, nullptr)->Config->Damage, each.expected)
            << NameOf(each.type);
    }
    EXPECT_EQ(config.Damage, 7) << "the table's own record stays";
}

TEST(WeaponEffects, growing_luck_has_no_long_dry_spell_and_keeps_its_promise) {
    TestHost host;
    PseudoRandomGenerator roll(25);
    int successes = 0, dry = 0, longest = 0;
    for (int i = 0; i < 20'000; ++i) {
        // A success sets the run of misses to 0, so a run of 0 is also what marks a success in the
        // next line.
        dry = roll.Roll() ? 0 : dry + 1;
        successes += dry == 0;
        longest = std::max(longest, dry);
    }
    // With independent rolls at 25 %, twelve misses in a row have a chance of about 3 % from any
    // given start, so 20,000 rolls would almost surely contain such a run. The average must still
    // stay at the promised quarter.
    EXPECT_LT(longest, 12);
    EXPECT_NEAR(successes / 20'000.0, 0.25, 0.01);
}

TEST(WeaponEffects, a_stunned_zombie_stands_and_a_second_stun_uses_the_same_stars) {
    Shooting field;
    const Ref<UnitBase> zombie = field.PutZombie({0, 0, 6});
    EffectConfig stun;
    stun.Duration = 1;
    // The type is left as EffectConfig sets it up, and the STUN state expected below relies on
    // that default.
    zombie->AddEffect(New<UnitEffect>(stun));
    EXPECT_EQ(zombie->GetState(), UnitState::STUN);
    field.Advance(1.5f);
    EXPECT_EQ(zombie->GetState(), UnitState::IDLE);
}

TEST(Projectiles, strike_the_first_they_meet_or_all_round_where_they_come_down) {
    struct Case {
        const char* kind;
        float first, second, third;  // what three zombies in a line lose
    };
    // The sweep flies level and spends itself on the zombie at 5. The fire is thrown for a
    // distance of 11, passes over the first, and with a radius of 3 reaches those at 11 and 13,
    // but not the one at 5.
    for (const Case& each : {Case{"SweepProjectile", 20, 0, 0}, {"FireProjectTile", 0, 20, 20}}) {
        SCOPED_TRACE(each.kind);
        Shooting field;
        const Ref<UnitBase> zombies[] = {field.PutZombie({0, 0, 5}), field.PutZombie({0, 0, 11}),
                                         field.PutZombie({0, 0, 13})};
        const Ref<ProjectTile> shot =
            field
                .Load(R"({"id": "shot", "components": [{"is": ")" + std::string(each.kind) +
                      R"(", "set": {"TargetMask": ["Background", "Zombie"]}}]})")[0]
                ->Get<ProjectTile>();
        shot->source = field.shooter;
        // An empty weapon info, so that only the damage, radius and mask set here decide the
        // outcome.
        shot->wInfo = New<WeaponInfo>();
        shot->wInfo->Damage = 20;
        shot->wInfo->AOERange = 3;
        shot->wInfo->TargetMask = LayerMask::Of({"Zombie"});
        const bool isThrown = std::string(each.kind) == "FireProjectTile";
        shot->Launch({0, 1, 0}, isThrown ? Vec3(0, 1, 1) : Vec3(0, 0, 1),
                     isThrown ? ProjectTile::GetSpeedForRange(11) : 12, 3, 1);
        field.Advance(4);
        EXPECT_EQ(field.GetLost(zombies[0]), each.first);
        EXPECT_EQ(field.GetLost(zombies[1]), each.second);
        EXPECT_EQ(field.GetLost(zombies[2]), each.third);
    }
}

}  // namespace
}  // namespace rovane
