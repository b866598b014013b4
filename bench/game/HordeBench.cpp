/*
 * Times the frames of a large fight, with the zombies' search for walls switched off or on. Horde
 * builds the field, plays until the battle has begun, places both sides and makes them too tough
 * to die. FightAHorde lets them meet untimed, then measures 600 frames. It also clocks each frame
 * itself, because the framework's average would hide single slow ones.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "app/BaseManager.h"
#include "battle/control/GameManager.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/soldiers/AlliedSoliderBase.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "data/GameConfig.h"
#include "engine/Engine.h"
#include "engine/resources/ObjectFile.h"
#include "engine/resources/Resources.h"

using namespace rovane;

namespace {

/// 300 zombies all round 40 soldiers, whom all of them hear. Nobody dies.
struct Horde {
    static constexpr float Step = 1.0f / 30;
    Host host;
    // The order of these members matters: the scope is in place before the engine is built, and is
    // left only after the engine is gone.
    HostScope scope{host};
    Engine engine;

    explicit Horde(bool breaksWalls) {
        Resources::OpenSources("content");
        Single<GameConfig>().LoadAll(GameConfig::ReadTables("content/tables"));
        Awaken(ReadObjects({"field", R"({"objects": [
            {"id": "app", "components": [
                {"is": "BaseManager", "set": {"skipStartup": true, "startupComplete": true}}]},
            {"id": "cam", "tag": "MainCamera", "components": [{"is": "Camera"}]},
            {"id": "mesh", "components": [{"is": "NavSurface"}], "children": [
                {"id": "ground", "layer": "Background", "components": [
                    {"is": "BoxCollider", "set": {"center": [0, -0.5, 0], "size": [100, 1, 100]}}]}]},
            {"id": "battle", "components": [
                {"is": "GameManager", "set": {"cam3D": "@cam", "NavmeshSurfaceObject": "@mesh"}}]}]})"}));
        const Ref<GameManager> battle = GameManager::Instance();
        while (!battle->IsPlaying()) engine.Frame(Step);
        battle->ZombieFindWallWhileCantFindPath = breaksWalls;
        for (int i = 0; i < 40; ++i) {
            AlliedSoldierSpawn spawn;
            spawn.WeaponName = i % 2 ? "HANDGUN_BASIC1" : "BLUNT_BASIC1";
            spawn.WeaponLevel = 1;
            // Eight columns and five rows, three units apart: i = 0 is at (-12, -6), i = 39 at (9,
            // 6). Each soldier is told to hold the spot where he appears.
            spawn.position = spawn.holdPosition = Vec3(float(i % 8) * 3 - 12, 0, float(i / 8) * 3 - 6);
            const Ref<UnitNoise> horn = battle->SpawnAlliedSoldier(spawn)->GetObject().Add<UnitNoise>();
            // The longest way from a soldier to a zombie, from (-12, -6) to (40, 40), is about 69
            // units, so a range of 100 covers the field.
            horn->Range = 100;
            horn->isOn = true;
        }
        for (int i = 0; i < 300; ++i) {
            ZombieSpawn spawn;
            // Draws again until the point is at least 20 units from the centre, compared as
            // squares: (10, 10) gives 200 and is rejected, (15, 15) gives 450 and stays. No zombie
            // starts among the soldiers.
            do spawn.position = Vec3(Random::Float(-40, 40), 0, Random::Float(-40, 40));
            while (Dot(spawn.position, spawn.position) < 400);
            battle->SpawnZombie(spawn);
        }
        while (battle->GetCombatUnits().Count() < 40) engine.Frame(Step);
        // Has to follow the wait, since only units already listed get the health. Deaths would
        // thin the crowd and make later frames cheaper.
        for (const Ref<UnitBase>& unit : battle->GetAllUnits()) unit->unitHealth->HP = 1e9f;
    }
};

}  // namespace

/// One frame of the fight, from the first meeting on.
static void FightAHorde(benchmark::State& state) {
    Horde horde(state.range(0));
    // Twelve simulated seconds, 360 frames, for the sides to meet.
    for (int i = 0; i < 30 * 12; ++i) horde.engine.Frame(Horde::Step);
    std::vector<double> times;
    for (auto _ : state) {
        const auto begin = std::chrono::steady_clock::now();
        horde.engine.Frame(Horde::Step);
        times.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
    }
    std::sort(times.begin(), times.end());
    // Needs the sorted times; with 600 of them this is index 300, the upper of the two middle
    // values.
    state.counters["median ms"] = times[times.size() / 2];
    state.counters["longest ms"] = times.back();
}
BENCHMARK(FightAHorde)->ArgName("walls")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(600);
