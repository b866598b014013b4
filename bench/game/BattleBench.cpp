#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cmath>

#include "app/BaseManager.h"
#include "battle/control/FormationLayout.h"
#include "battle/control/GameManager.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Random.h"
#include "data/GameConfig.h"
#include "data/player/BattleVehicleData.h"
#include "engine/Engine.h"
#include "engine/navigation/NavSurface.h"
#include "engine/resources/ObjectFile.h"
#include "engine/resources/Resources.h"

using namespace rovane;

namespace {

/// The largest battle that must run well: 8 vehicles with 40 soldiers in the middle of 300 zombies.
struct Horde {
    Host host;
    HostScope scope{host};
    Engine engine;
    Ref<GameManager> battle;

    explicit Horde(bool breaksWalls) {
        Random::Seed(1);
        Resources::SetFolder("content");
        Resources::OpenSources("content");
        Single<GameConfig>().LoadAll(GameConfig::ReadTables("content/tables"));
        Awaken(ReadObjects({"battle", R"({"objects": [
            {"id": "UI", "use": "GUI/UI"},
            {"id": "app", "components": [{"is": "BaseManager", "set": {"skipStartup": true, "startupComplete": true}}]},
            {"id": "camera", "tag": "MainCamera", "pos": [0, 40, -20], "components": [{"is": "Camera"}]},
            {"id": "mesh", "components": [{"is": "NavSurface"}, {"is": "NavSurface", "set": {"agentType": 1}}],
             "children": [{"id": "ground", "layer": "Background", "components": [
                {"is": "BoxCollider", "set": {"center": [0, -0.5, 0], "size": [120, 1, 120]}}]}]},
            {"id": "battle", "components": [
                {"is": "GameManager", "set": {"cam3D": "@camera", "NavmeshSurfaceObject": "@mesh"}},
                {"is": "TouchDrawingInput"}]}]})"}));
        battle = GameManager::Instance();
        BaseManager::Instance()->SetCurrentSceneName("Horde");
        const char* const weapons[] = {"HANDGUN_BASIC1", "BLUNT_BASIC1", "SMG_RARE1", "SHOTGUN_UNCOMMON1",
                                       "BOW_UNCOMMON1"};
        for (int i = 0; i < 8; ++i) {
            const Shared<BattleVehicleData> vehicle = New<BattleVehicleData>();
            vehicle->VehicleName = "Bus_B1";
            vehicle->Level = 5;
            for (const char* weapon : weapons) {
                const Shared<BattleSoliderData> soldier = New<BattleSoliderData>();
                soldier->WeaponName = weapon;
                soldier->Level = 5;
                soldier->PosSlot = vehicle->ListSoliders.Count();
                vehicle->ListSoliders.Add(soldier);
            }
            battle->ListVehicleData.Add(vehicle);
            const Ref<Object> start = NewObject("start");
            start->SetPosition({float(i % 4) * 6 - 9, 0, float(i / 4) * 12 - 6});
            battle->VehicleSpawnPoints.Add(start);
        }
        battle->ZombieFindWallWhileCantFindPath = breaksWalls;
        while (!battle->IsPlaying()) engine.Frame(1.0f / 60);
        for (const Ref<UnitBase>& unit : battle->GetAllUnits())
            unit->unitHealth->HP = 1e9f;  // the battle is to last
        for (int i = 0; i < 300; ++i) SendZombie();
        for (int i = 0; i < 120; ++i) Play();
    }

    void SendZombie() {
        ZombieSpawn spawn;
        const float angle = Random::Float(0, 6.28f), distance = Random::Float(14, 24);
        spawn.position = {std::cos(angle) * distance, 0, std::sin(angle) * distance};
        battle->SpawnZombie(spawn);
    }

    void Play() {
        engine.Frame(1.0f / 60);
        for (int missing = 300 - battle->GetZombieCount(); missing > 0; --missing) SendZombie();
    }
};

}  // namespace

/// One frame of 1/60 s without drawing, with an order to the whole column every ten seconds. "median" and
/// "worst" are milliseconds. With `walls` zombies ask whether they can get to somebody before they go for
/// him.
static void FightHorde(benchmark::State& state) {
    Horde horde(state.range(0));
    state.counters["units"] = horde.battle->GetAllUnits().Count();
    std::vector<double> frames;
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        if (frames.size() % 600 == 0)
            TouchDrawingInput::Instance()->OrderMoveTo({Random::Float(-30, 30), 0, Random::Float(-30, 30)},
                                                       true);
        horde.Play();
        frames.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(frames);
    state.counters["median"] = frames[frames.size() / 2];
    state.counters["worst"] = frames.back();
    state.counters["left"] = horde.battle->GetAllUnits().Count();
}
BENCHMARK(FightHorde)->ArgName("walls")->Arg(0)->Arg(1)->Iterations(1200)->Unit(benchmark::kMillisecond);

/// The search for places where it is hardest: eight vehicles that all want the one free cell, and seven cells
/// in reach.
static void PlaceColumnWithoutRoom(benchmark::State& state) {
    Host host;
    HostScope scope(host);
    Engine engine;
    Awaken(ReadObjects(
        {"yard",
         R"({"id": "yard", "components": [{"is": "NavSurface", "set": {"agentType": 1}}], "children": [
        {"id": "floor", "layer": "Background", "components": [{"is": "BoxCollider", "set": {"size": [9, 1, 9]}}]},
        {"id": "post", "pos": [3, 0, 3], "components": [{"is": "BoxCollider"}]},
        {"id": "post2", "pos": [-3, 0, 3], "components": [{"is": "BoxCollider"}]}]})"}));
    Scenes::Find<NavSurface>()->Build();
    for (int i = 0; i < 5; ++i) engine.Frame(1.0f / 30);
    FormationLayout layout;
    for (int i = 0; i < 8; ++i) layout.Layout.Add({.VehicleKey = std::to_string(i), .AgentTypeId = 1});
    for (auto _ : state) benchmark::DoNotOptimize(layout.FindFittedVariant(2));
}
BENCHMARK(PlaceColumnWithoutRoom)->Unit(benchmark::kMillisecond);
