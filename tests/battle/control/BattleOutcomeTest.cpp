/*
 * Checks how a battle ends, what the screen hears of it and what is reported afterwards. Most
 * tests play a small battlefield, end it through GameManager or by deaths, let time pass and read
 * the texts that the listening screen has gathered. The rules for counting losses and for the
 * standing in the arena are also tested by themselves, without a battlefield. The last tests
 * follow the result outward, to the request for the service and to the saved values.
 */
#include "app/MapBattleData.h"
#include "battle/control/ArenaRace.h"
#include "battle/control/ListeningScreen.h"
#include "battle/control/UnitSpawner.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Json.h"
#include "core/Random.h"
#include "core/Saved.h"
#include "core/TextTools.h"
#include "core/bytes/AesCipher.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/MapData.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/VehicleData.h"
#include "engine/services/Device.h"
#include "net/ScriptedService.h"
#include "profile/messages/BattleMessages.h"

namespace rovane {

using testing::Contains;
using testing::ElementsAre;

namespace {

/// Two vehicles with two soldiers each, and a screen.
struct Battle : ColumnField {
    // The settings continue a JSON object that is already begun, so they start with a comma, as in
    // the arena tests below.
    explicit Battle(const std::string& settings = "")
        : ColumnField({"Sedan_B1", "PickUp_B1"}, "", settings) {}
    // It is added after the base class has built the battlefield, and its list "heard" keeps what
    // was told in order.
    const Ref<ListeningScreen> screen = Add<ListeningScreen>();

    void KillCrew(int vehicle) {
        // The loop runs over a copy, so a death that changes the crew's list cannot disturb it.
        for (const Ref<SoliderBase>& soldier : Vehicle(vehicle).listSoliders.Copy()) soldier->Die();
    }
};

}  // namespace

TEST(BattleOutcome, the_first_end_counts) {
    struct Case {
        const char* name;
        void (*end)(GameManager&);
        int result;
        // This holds the outcome, the number of dead and the reason for a defeat. A victory sets
        // no reason, so LOSE stands there too.
        const char* shown;
    };
    for (const Case& each : {
             Case{"victory", [](GameManager& battle) { battle.CAOIXYZSIH(); }, 1, "won, 0 dead, LOSE"},
             Case{"defeat", [](GameManager& battle) { battle.LoseGame(); }, 0, "lost, 0 dead, LOSE"},
             Case{"time", [](GameManager& battle) { battle.LoseGameTimeOut(); }, 0, "lost, 0 dead, TIME_OUT"},
             Case{"protection", [](GameManager& battle) { battle.LoseGameFailedProtection(); }, 0,
                  "lost, 0 dead, FAILED_PROTECTION"},
             Case{"retreat", [](GameManager& battle) { battle.Retreat(0); }, -1, "lost, 2 dead, RETREATED"},
         }) {
        SCOPED_TRACE(each.name);
        Battle game;
        each.end(*game.battle);
        // A defeat and a victory follow each end, and neither may change the result or be told to
        // the screen.
        game.battle->LoseGame();
        game.battle->CAOIXYZSIH();
        EXPECT_TRUE(game.battle->IsGameOver());
        // The wait leaves room for a second message, which ElementsAre would catch, as it allows
        // just one.
        game.Advance(2.2f);
        EXPECT_EQ(game.battle->GetBattleResult(), each.result);
        EXPECT_THAT(game.screen->heard, ElementsAre(each.shown));
    }
}

TEST(BattleOutcome, nobody_is_counted_after_the_end) {
    Battle game;
    const auto spawn = [] { return UnitSpawner::SpawnZombie(ZombieSpawn())->Get<ZombieBase>(); };
    const Ref<ZombieBase> zombie = spawn();
    game.Frame();
    EXPECT_EQ(game.battle->GetZombieCount(), 1);
    game.battle->CAOIXYZSIH();
    // One zombie dies and another arrives after the victory. The count must be 0, so the newcomer
    // is not in it.
    zombie->Die();
    spawn();
    game.Frame();
    EXPECT_EQ(game.battle->GetZombieCount(), 0);
}

TEST(BattleOutcome, the_worst_enemy_has_hurt_the_crews_most) {
    Battle game;
    EXPECT_EQ(game.battle->GetWorstEnemy(), "");
    // A new zombie strikes each time, so the damage has to be added up by kind and not by single
    // enemy.
    const auto hurt = [](const UnitBase& victim, ZombieType kind, float damage) {
        ZombieSpawn spawn;
        spawn.type = kind;
        const Ref<ZombieBase> enemy = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
        victim.unitHealth->TakeDamage(damage, true, enemy);
    };
    const Ref<SoliderBase> soldier = game.Vehicle().listSoliders[0];
    hurt(*soldier, ZombieType::Zombie, 3);
    hurt(*soldier, ZombieType::ZomBull, 5);
    EXPECT_EQ(game.battle->GetWorstEnemy(), "ZomBull");
    // The two blows of 3 make 6 for Zombie, which is more than the 5 of ZomBull.
    hurt(*soldier, ZombieType::Zombie, 3);
    EXPECT_EQ(game.battle->GetWorstEnemy(), "Zombie");
    // Damage equal to the vehicle's whole health destroys it, which puts ZomTank ahead of the 6
    // points of Zombie.
    hurt(game.Vehicle(), ZombieType::ZomTank, game.Vehicle().unitHealth->HP);  // with whoever is in it
    EXPECT_EQ(game.battle->GetWorstEnemy(), "ZomTank");
    EXPECT_FALSE(game.battle->HasLostMostOnTheMove());
}

TEST(BattleOutcome, zombies_drop_food_where_it_comes_home) {
    using enum UnitType;
    // Food is expected in the first case alone: in the arena nothing drops, and neither does it
    // for a killer of type ALLIED.
    for (const auto& [isArena, killer] : {std::pair(false, SOLIDER), {true, SOLIDER}, {false, ALLIED}}) {
        Battle game;
        game.battle->isNewPvPMode = isArena;
        const Ref<SoliderBase> soldier = game.Vehicle().listSoliders[0];
        soldier->unitType = killer;
        // With a chance of one in ten, sixty deaths without any food happen about twice in a
        // thousand runs.
        for (int i = 0; i < 60; ++i) {  // one in ten has some
            const auto zombie = UnitSpawner::SpawnZombie(ZombieSpawn())->Get<ZombieBase>();
            // Die takes no killer, so the zombie must learn beforehand who attacked it.
            zombie->OnAttackedBy(soldier);
            zombie->Die();
        }
        EXPECT_EQ(std::ranges::count(game.screen->heard, "10 food") > 0, !isArena && killer == SOLIDER);
    }
}

TEST(BattleOutcome, a_quiet_end_leaves_all_to_the_scene) {
    Battle game;
    // Unlike the other ends, WinGame tells the screen nothing, even after three seconds, though
    // the battle is over.
    game.battle->WinGame();
    game.Advance(3);
    EXPECT_TRUE(game.battle->IsGameOver());
    EXPECT_THAT(game.screen->heard, ElementsAre());
}

TEST(BattleOutcome, is_lost_with_the_last_crew) {
    Battle game;
    game.battle->LoseWhenAllVehicleDie = true;
    // The vehicles themselves are not struck: one without a living crew counts as lost. The second
    // crew brings the dead to 4 and ends the battle.
    game.KillCrew(0);
    EXPECT_FALSE(game.battle->IsGameOver());
    game.KillCrew(1);
    EXPECT_TRUE(game.battle->IsGameOver());
    game.Advance(2.2f);
    EXPECT_THAT(game.screen->heard, Contains("lost, 4 dead, WIPED_OUT"));
}

TEST(BattleOutcome, the_loss_of_an_enemys_vehicle_is_no_defeat) {
    Battle game;
    game.battle->LoseWhenAllVehicleDie = true;
    game.battle->ListVehicleData.Clear();
    // The first vehicle changes sides. Its loss is told to the screen but ends nothing, while the
    // loss of the second, still the player's own, does.
    game.Vehicle(0).TeamID = 1;
    game.Vehicle(0).Die();
    EXPECT_FALSE(game.battle->IsGameOver());
    EXPECT_THAT(game.screen->heard, Contains("vehicle 1, 0 lost"));
    game.Vehicle(1).Die();
    EXPECT_TRUE(game.battle->IsGameOver());
}

TEST(BattleOutcome, the_clock_calls_the_scene_once_and_stands_still) {
    Battle game;
    int calls = 0;
    // The clock only calls this handler and does not decide the battle, so the battle is not over
    // after the call.
    game.battle->onTimeIsUpEvents.Add(game.battle, [&] { ++calls; });
    game.Advance(177);
    EXPECT_EQ(calls, 0);
    // The time runs out somewhere between 177 and 187 seconds, and the seconds left over must not
    // bring a second call.
    game.Advance(10);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(game.battle->IsGameOver());
}

TEST(BattleOutcome, the_depot_gets_all_its_details_back) {
    Battle game;
    Device::SetShaderDetail(200);  // as from the farthest view
    // The manager's end has to restore the detail. A short while is played afterwards so that the
    // removal can take effect.
    Destroy(&game.battle->GetObject());
    game.Advance(0.1f);
    EXPECT_EQ(Device::GetShaderDetail(), 500);
}

TEST(BattleOutcome, who_retreats_loses_some_more) {
    List<Shared<BattleVehicleData>> column = List<Shared<BattleVehicleData>>::Empty();
    for (int i = 0; i < 2; ++i) {
        column.Add(New<BattleVehicleData>());
        for (int seat = 0; seat < 5; ++seat) column[i]->ListSoliders.Add(New<BattleSoliderData>());
    }
    // An empty place in the column must be passed over: the total stays at 2 times 5, which is 10.
    column.Add(nullptr);
    column[0]->ListSoliders[1]->IsDied = column[1]->ListSoliders[4]->IsDied = true;
    // With a result of 0 or 1 the dead are just those marked so, here one in each vehicle.
    EXPECT_EQ(GameManager::CountSoldierLosses(column, 0).dead, 2);
    EXPECT_EQ(GameManager::CountSoldierLosses(column, 1).total, 10);
    TestHost host;
    // The extra losses of a retreat vary, so the count is repeated. Two of ten are dead already,
    // and 5 or 6 in all means that 3 or 4 of the other eight are lost.
    for (int i = 0; i < 50; ++i) {
        const int dead = GameManager::CountSoldierLosses(column, -1).dead;
        EXPECT_TRUE(dead >= 5 && dead <= 6) << dead;
    }
    column[0]->IsDied = true;
    // The first vehicle counts with its full crew of 5, including the one who was dead before, and
    // the second adds 1, so nobody is counted twice.
    EXPECT_EQ(GameManager::CountSoldierLosses(column, 0).dead, 6) << "a lost vehicle takes its crew along";
}

TEST(BattleOutcome, arena_lanes) {
    struct Case {
        bool hasPlayer, hasOpponent, isAhead;
        ArenaLanes::Outcome outcome;
    };
    using enum ArenaLanes::Outcome;
    // While both sides are there, the race is open. An opponent alone wins unless the player is
    // ahead, and a player alone wins only when ahead. With nobody left, being ahead decides.
    for (const Case& each :
         {Case{true, true, true, Open}, Case{true, true, false, Open}, Case{false, true, true, Open},
          Case{false, true, false, Lost}, Case{true, false, true, Won}, Case{false, false, true, Won},
          Case{true, false, false, Open}, Case{false, false, false, Lost}}) {
        ArenaLanes lanes;
        // The zones are the same in each case, so the kills of lane 2 make the difference: 0 leave
        // the player ahead, 5 put him behind.
        lanes.zones[0] = lanes.zones[1] = 2;
        lanes.kills[2] = each.isAhead ? 0 : 5;
        EXPECT_EQ(lanes.GetOutcome(each.hasPlayer, each.hasOpponent), each.outcome)
            << each.hasPlayer << each.hasOpponent << each.isAhead;
    }
}

TEST(BattleOutcome, alone_in_the_arena_nobody_wins_before_the_end_of_the_road) {
    Battle game(R"(, "isNewPvPMode": true)");
    // Lane 0 is the player's. Being ahead is not enough to win when there is no rival to beat.
    game.battle->GetObject().Get<ArenaRace>()->OnLane0ZoneIncrease();
    EXPECT_FALSE(game.battle->IsGameOver());
    for (int vehicle : {0, 1}) game.Vehicle(vehicle).unitHealth->Die();
    EXPECT_TRUE(game.battle->IsGameOver());
    game.Advance(2.2f);
    EXPECT_EQ(game.battle->GetBattleResult(), 0);
}

TEST(BattleOutcome, the_arena_names_the_rival_who_got_there_first) {
    Battle game(R"(, "isNewPvPMode": true)");
    // The order of the list gives the lanes: Ada drives in lane 1 and Ben in lane 2.
    game.battle->ListPvPOps =
        Json::Read<List<Shared<NewPvPBattleData>>>(R"([{"PlayerName": "Ada"}, {"PlayerName": "Ben"}])");
    ArenaRace& race = *game.battle->GetObject().Get<ArenaRace>();
    EXPECT_EQ(race.GetRival(), "");
    race.OnLane2ZoneIncrease();
    EXPECT_EQ(race.GetRival(), "Ben");
    // At 1 to 1 the one who was there first keeps the place, and it takes Ada's second zone, 2 to
    // 1, to change the name.
    race.OnLane1ZoneIncrease();
    EXPECT_EQ(race.GetRival(), "Ben") << "Ada has only drawn level";
    race.OnLane1ZoneIncrease();
    EXPECT_EQ(race.GetRival(), "Ada");
}

TEST(BattleOutcome, a_rival_drives_up_to_whom_he_does_not_see) {
    Battle game(R"(, "isNewPvPMode": true)");
    game.Vehicle().TeamID = 1;
    // Soldiers carry a team number of their own, so changing the vehicle's is not enough.
    for (const Ref<SoliderBase>& soldier : game.Vehicle().listSoliders) soldier->TeamID = 1;
    ZombieSpawn spawn;
    spawn.position = {30, 0, 30};
    const auto zombie = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
    zombie->LimitTargetTeamIDs.Add(1);
    game.battle->GetObject().Get<ArenaRace>()->OnStartPvPRacing();
    // PlayUntil gives up after 60 seconds, so the rival has to reach and kill the zombie within
    // that time.
    EXPECT_TRUE(game.PlayUntil([&] { return zombie->IsDead(); }, 60));
}

TEST(BattleReport, goes_to_the_service_when_the_battle_was_a_players_own) {
    // The last two fields are what is expected: how many requests are sent and how many vehicles
    // the report lists.
    struct Case {
        const char* name;
        const char* startedIn;
        bool hasSceneColumn;
        bool hasColumn;
        MapData map;
        int requests;
        int vehicles;
    };
    MapData main, side, farm;
    main.ID = side.ID = farm.ID = "m1";
    main.IsMain = true;
    farm.IsFarm = true;
    // A report needs a battle that began in "Start", and a main mission also needs a column.
    // Vehicles are listed for a main mission with the player's own column; the other reports go
    // out with none.
    for (const Case& each : {Case{"main mission", "Start", false, true, main, 1, 2},
                             Case{"side mission", "Start", false, true, side, 1, 0},
                             Case{"of the scene's own column", "Start", true, true, main, 1, 0},
                             Case{"side mission on foot", "Start", false, false, side, 1, 0},
                             Case{"main mission on foot", "Start", false, false, main, 0, 0},
                             Case{"a developer's", "Skirmish", false, true, main, 0, 0},
                             Case{"from the test entry", "TestScene", false, true, main, 0, 0}}) {
        SCOPED_TRACE(each.name);
        Battle game;
        ScriptedService service(game.platform);
        // The answer must be ready before the battle ends, because the end sends the request.
        service.Answer({{.status = 0}});
        game.AllowErrors();
        game.app->SetCurrentSceneName(each.startedIn);
        game.app->DriveTo({.mapData = New<MapData>(each.map)});
        game.battle->DontUseGamerData = each.hasSceneColumn;
        if (!each.hasColumn) game.battle->ListVehicleData.Clear();
        game.battle->CAOIXYZSIH();
        game.Advance(0.3f);
        // This must stop the test on failure, since the first body is read further down.
        ASSERT_EQ(int(service.bodies.size()), each.requests);
        EXPECT_THAT(game.screen->heard, Contains("won, 0 dead, LOSE"));
        if (!each.requests) continue;
        // The body is unpacked in the reverse order of its packing: unescape the text, decrypt it,
        // then read the JSON.
        const auto report =
            Json::Read<HTTPRequestEndBattle>(AesCipher().Decrypt(UrlUnescape(service.bodies[0])));
        EXPECT_EQ(report.MapID, "m1");
        EXPECT_TRUE(report.IsWin);
        EXPECT_EQ(report.ListSetHPVehicle.Count(), each.vehicles);
        EXPECT_FALSE(report.BattleCode.empty());
    }
}

TEST(BattleReport, a_retreat_is_told_with_its_losses) {
    for (const bool isArena : {false, true}) {
        Battle game;
        game.battle->isNewPvPMode = isArena;
        game.battle->Retreat(0);
        game.Advance(0.2f);
        // The retreat is noted in both modes, and only the number of dead differs: 2 of the 4
        // soldiers outside the arena, none in it.
        EXPECT_EQ(Saved::GetInt("Retreat"), 1);
        EXPECT_EQ(Saved::GetInt("SurvivorDie"), isArena ? 0 : 2) << "from the arena everybody comes home";
    }
}

}  // namespace rovane
