/*
 * Tests areas that slow or hurt whoever stands in them. Area sets up one such area at the origin
 * and one zombie outside it, and Stand moves the zombie in or out and lets time pass. Health is
 * not restored between calls, so the damage returned is the sum since the start.
 */
#include "battle/scripting/triggers/TriggerEffect.h"
#include "battle/zombies/Horde.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {
namespace {

/// A zombie that stands at (9, 0, 0), beside an area of this effect.
struct Area : Horde {
    explicit Area(const std::string& fields) {
        // The box is 6 wide around the origin and so ends at x = 3; x = 0 is inside it and x = 9
        // well outside.
        area = Load(
            R"({"id": "area", "components": [{"is": "BoxCollider", "set": {"size": [6, 2, 6], "isTrigger": true}},
            {"is": "TriggerEffect", "set": {"TargetMask": ["Zombie"], )" +
            fields + "}}]}")[0];
        zombie = Send({9, 0, 0});
        Advance(0.2f);
        // The zombie must stay where it is put and keep a known health, or the figures below would
        // depend on its own moves.
        zombie->canFindTargetAndAttack = false;
        zombie->unitHealth->HP = zombie->unitHealth->MaxHP = 1000;
        zombie->CanChasing = false;  // does not stroll, either
    }
    float Stand(float x, float seconds) {
        zombie->navAgent->Warp({x, 0, 0});
        Advance(seconds);
        return 1000 - zombie->unitHealth->HP;
    }
    Ref<Object> area;
    Ref<ZombieBase> zombie;
};

TEST(Areas, slow_who_stands_in_them) {
    Area field(R"("Effect": {"Type": "Slow", "Param1": 40})");
    // The longer stay gives the same 0.6, which is 1 - 40 / 100: the slowing does not add up over
    // time.
    for (const float seconds : {0.2f, 2.0f}) {
        field.Stand(0, seconds);
        EXPECT_NEAR(field.zombie->speedEff, 0.6f, 0.001f);
    }
    field.Stand(9, 0.6f);
    EXPECT_NEAR(field.zombie->speedEff, 1, 0.001f);
}

TEST(Areas, burn_every_second_or_strike_once) {
    // Damage over time strikes on entry and then each second, so 2.5 seconds make three strikes of
    // 10. The second, longer stand outside must leave the sum unchanged.
    const struct {
        std::string fields;
        float damage;  // of 2.5 seconds
        bool isUsedUp;
    } cases[] = {{R"("Effect": {"Type": "DoT", "Damage": 10, "Param1": 1})", 30, false},
                 {R"("Effect": {"Type": "PureDam", "Damage": 25})", 25, false},
                 {R"("Effect": {"Type": "PureDam", "Damage": 25}, "TriggerOnce": true)", 25, true},
                 {R"("Effect": {"Type": "PureDam", "Damage": 25}, "SourceTeamID": 10)", 0, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.fields);
        Area field(each.fields);
        EXPECT_EQ(field.Stand(0, 2.5f), each.damage);
        EXPECT_EQ(!field.area->IsActive(), each.isUsedUp);
        EXPECT_EQ(field.Stand(9, 2), each.damage) << "it has left";
    }
}

TEST(Areas, grow_with_the_battle_unless_a_weapon_made_them) {
    Area field(R"("Effect": {"Type": "DoT", "Damage": 10, "Param1": 1})");
    field.battle->ScaleDesignUnitByZombieLevel = true;
    field.battle->ZombieLevel = 2;
    Single<GameConfig>().OtherCfg->RateScaleByZombieLevel = 1.5f;
    // The first strike of 10 is scaled by 1.5. Level and rate are set after the area was made, so
    // they are taken into account when it strikes.
    EXPECT_EQ(field.Stand(0, 0.5f), 15);
    field.Stand(9, 2);
    const Ref<TriggerEffect> fire = field.area->Get<TriggerEffect>();
    // Handing over the same effect through SetEffect ends the scaling: the next strike adds a
    // plain 10 to the 15.
    fire->SetEffect(*fire->Effect, fire->TargetMask, 0, -1);
    EXPECT_EQ(field.Stand(0, 1), 15 + 10);
}

}  // namespace
}  // namespace rovane
