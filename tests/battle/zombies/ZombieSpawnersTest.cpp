/*
 * Checks the two kinds of zombie spawner: one that puts out a wave when Spawn is called, and one
 * that follows a timetable of its own. The spawners get their fields from JSON, the tests move the
 * clock, and the results are read from the battle's zombie count, the spawner's child objects or
 * its AllZombieDieEvents. Zombies come over several frames, so a check has to wait before it
 * counts them. Bodies are pooled as well, which is why a spawner must tell a zombie it made from
 * the same body in later use.
 */
#include <cmath>

#include "battle/zombies/Horde.h"
#include "battle/zombies/ZombieTimerSpawner.h"
#include "battle/zombies/ZombieTriggerSpawner.h"
#include "core/Maths.h"

namespace rovane {
namespace {

int CountLiving(const GameManager& battle) {
    return battle.GetZombieCount();
}

TEST(ZombieSpawners, tell_once_all_their_zombies_are_dead) {
    Horde field;
    const Ref<ZombieTriggerSpawner> den = field.Add<ZombieTriggerSpawner>(R"({"Quantity": 3})");
    int told = 0;
    den->AllZombieDieEvents.Add(den, [&] { ++told; });
    den->Spawn();
    field.Advance(2);
    // Were this second call obeyed, six zombies would stand below instead of three.
    den->Spawn();  // once is enough for this one
    field.Advance(2);
    ASSERT_EQ(CountLiving(*field.battle), 3);
    EXPECT_EQ(told, 0);

    // Taken once before the first death, so the indexes keep pointing at the same three zombies.
    const List<Ref<ZombieBase>> zombies = den->GetObject().GetAllInChildren<ZombieBase>();
    zombies[0]->Die();
    zombies[1]->Die();
    field.Advance(1);
    EXPECT_EQ(told, 0);
    zombies[2]->Die();
    field.Advance(0.6f);
    EXPECT_EQ(told, 1);
}

// Lets one pooled body pass from the first spawner to the second and checks that the first gives
// up its claim on it.
TEST(ZombieSpawners, count_only_what_is_still_theirs) {
    Horde field;
    const Ref<ZombieTriggerSpawner> first = field.Add<ZombieTriggerSpawner>(),
                                    second = field.Add<ZombieTriggerSpawner>();
    int told = 0;
    first->AllZombieDieEvents.Add(first, [&] { ++told; });
    first->Spawn();
    field.Advance(0.5f);
    const Ref<ZombieBase> zombie = first->GetObject().GetInChildren<ZombieBase>();
    EXPECT_TRUE(first->HasSpawned(zombie));
    zombie->Die();
    // Longer than the three seconds or so that a body lies before it can be used again.
    field.Advance(3.5f);  // back in the pool
    second->Spawn();
    field.Advance(0.5f);
    ASSERT_EQ(second->GetObject().GetInChildren<ZombieBase>(), zombie);  // the same body again

    // Counts afresh from the moment the body belongs to the second spawner. If the first still
    // took the living zombie for its own, it would not tell that all of its zombies are dead.
    told = 0;
    field.Advance(1);
    EXPECT_GT(told, 0);
    EXPECT_FALSE(first->HasSpawned(zombie));
    EXPECT_TRUE(second->HasSpawned(zombie));
    // The first spawner must spare a zombie that is no longer its own, though it is the very
    // object it once made.
    first->KillAll();
    EXPECT_FALSE(zombie->IsDead());
    second->KillAll();
    EXPECT_TRUE(zombie->IsDead());
    EXPECT_FALSE(first->HasSpawned(nullptr));
}

// None of the five zombies can be made, yet the wave must be told as over, or whoever waits for
// that event would wait forever.
TEST(ZombieSpawners, finish_a_wave_that_the_battle_cannot_make) {
    Horde field;
    const Ref<ZombieTriggerSpawner> den =
        field.Add<ZombieTriggerSpawner>(R"({"Quantity": 5, "ZombieName": "Nobody"})");
    bool isOver = false;
    den->AllZombieDieEvents.Add(den, [&] { isOver = true; });
    field.AllowErrors();
    den->Spawn();
    field.Advance(1);
    EXPECT_TRUE(isOver);
}

TEST(ZombieSpawners, place_each_zombie_and_its_patrol_alike) {
    Horde field;
    const std::vector<Ref<Object>> scene = field.Load(R"({"objects": [
        {"id": "den", "pos": [-9, 0, 0], "components": [{"is": "ZombieTriggerSpawner", "set": {
            "Quantity": 6, "delaySpawnEachZombie": 0, "aoeSpawnRange": 2, "IsNeedFinishPatrolPath": true,
            "listSpawnPosition": ["@door"], "listPatrol": ["@a", null, "@b"]}}]},
        {"id": "door", "pos": [5, 0, 5]}, {"id": "a", "pos": [5, 0, 15]}, {"id": "b", "pos": [15, 0, 15]}]})");
    // The empty entry between the two patrol points must be skipped, so the zombies get two points
    // and not three.
    scene[0]->Get<ZombieTriggerSpawner>()->Spawn();
    const auto stand = [&] { return scene[0]->GetAllInChildren<ZombieBase>(); };
    // Goes frame by frame and stops as soon as six are there, after 20 frames at the latest, so
    // they have had little time to walk.
    for (int i = 0; i < 20 && stand().Count() < 6; ++i) field.Frame();
    ASSERT_EQ(stand().Count(), 6);
    for (const Ref<ZombieBase>& zombie : stand()) {
        ASSERT_EQ(zombie->listPatrol.Count(), 2);
        // One offset, up to 2 along x and z, is shared by the whole path. With (1, 0, -2) the
        // points become (6, 0, 13) and (16, 0, 13), so the path keeps its shape.
        const Vec3 offset = zombie->listPatrol[0] - Vec3(5, 0, 15);
        EXPECT_LE(std::abs(offset.x), 2);
        EXPECT_LE(std::abs(offset.z), 2);
        EXPECT_LT(Distance(zombie->listPatrol[1], Vec3(15, 0, 15) + offset), 0.001f);
        // A zombie that must finish its patrol may not look for targets yet.
        EXPECT_FALSE(zombie->canFindTargetAndAttack);
    }
}

TEST(ZombieSpawners, keep_their_timetable) {
    struct Case {
        const char* rule;
        const char* fields;
        float time;
        int zombies;
    };
    // Entries without a Quantity send one zombie. Repeated waves start their delay anew once a
    // wave is out: a fixed beat of 5 would give three waves, nine zombies, by 16 seconds, but only
    // six are expected. With MaxZombie 5 and pairs, the third wave is cut to one. At level 1 the
    // entries with FromLevel 1 and ToLevel 1 count, 2 + 4 = 6, while FromLevel 2 and ToLevel 0
    // stay out.
    const Case cases[] = {
        {"nothing before its time", R"("SpawnData": [{"Delay": 5, "Quantity": 2}])", 4.8f, 0},
        {"a wave at its time, and only once", R"("SpawnData": [{"Delay": 5, "Quantity": 2}])", 20, 2},
        {"again and again, after each wave",
         R"("SpawnData": [{"Delay": 5, "Quantity": 3, "spawnOnce": false}])", 16, 6},
        {"at the start, and at its time as well", R"("SpawnData": [{"Delay": 5, "spawnAtStart": true}])", 6,
         2},
        {"no more waves than allowed", R"("MaxWave": 2, "SpawnData": [{"Delay": 2, "spawnOnce": false}])", 20,
         2},
        {"no more zombies than allowed",
         R"("MaxZombie": 5, "SpawnData": [{"Delay": 2, "Quantity": 2, "spawnOnce": false}])", 20, 5},
        {"only waves for zombies of this level",
         R"("SpawnData": [{"Delay": 1, "Quantity": 2, "FromLevel": 1}, {"Delay": 1, "FromLevel": 2},
                          {"Delay": 1, "Quantity": 4, "ToLevel": 1}, {"Delay": 1, "ToLevel": 0}])",
         5, 6},
        {"never while paused", R"("IsPauseAtStart": true, "SpawnData": [{"Delay": 1}])", 5, 0},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.rule);
        // A new battle for each row, because the count covers the whole battle.
        Horde field;
        field.Add<ZombieTimerSpawner>("{" + std::string(each.fields) + "}");
        field.Advance(each.time);
        EXPECT_EQ(CountLiving(*field.battle), each.zombies);
    }
}

TEST(ZombieSpawners, hold_their_clock_while_they_warn) {
    Horde field;
    field.Load(R"({"id": "den", "components": [
        {"is": "SpawnIndicator", "set": {"DelaySpawn": 3, "ShowIndicatorEverySpawn": false}},
        {"is": "ZombieTimerSpawner", "set": {"SpawnData": [{"Delay": 1}, {"Delay": 2}]}}]})");
    // The first wave is due at 1 and the warning holds it for 3 more seconds, so it comes at about
    // 4: none at 3.8, one at 4.3. The warning is not repeated, so the second comes at about 2 + 3
    // = 5, before the last check at 5.3.
    field.Advance(3.8f);
    EXPECT_EQ(CountLiving(*field.battle), 0);
    field.Advance(0.5f);
    EXPECT_EQ(CountLiving(*field.battle), 1);
    field.Advance(1);  // the second wave was due a second after the first, by a clock that stood for three
    EXPECT_EQ(CountLiving(*field.battle), 2);
}

}  // namespace
}  // namespace rovane
