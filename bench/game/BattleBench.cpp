/*
 * Plays whole battles without drawing them and reports how much processor time the frames take.
 * FightHorde builds a Horde from the numbers in a Game and calls Play once a frame, then does the
 * same again from the start. The comparison needs each run to go the same way, so the random
 * numbers are seeded first and the states at the end must agree. A benchmark of its own times the
 * search for places for a column that has too little room.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <ctime>

#include "app/BaseManager.h"
#include "battle/control/Column.h"
#include "battle/control/FormationLayout.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/control/UnitSpawner.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitNoise.h"
#include "battle/vehicles/VehicleUnit.h"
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

constexpr int Fps = 60;

struct Game {
    // Kept at this number, as FillUp replaces the missing ones after each frame.
    int zombies;
    // If not 0, it must be from 1 to Fps, because Fps / deaths is the number of frames from one
    // death to the next: 20 gives one in every third frame.
    int deaths = 0;             // a second; as many come anew
    int ordersEvery = 0;        // seconds; 0: the column stands
    bool hasObstacles = false;  // houses, fog, and zombies that break through walls
};

/// Eight vehicles with 40 soldiers, whom nothing kills, in the middle of a horde. Without drawing.
class Horde {
public:
    // The area of the ring grows with the horde, so a larger one isn't denser: about 4 square
    // metres to a zombie. For 2000 zombies the outer radius is the root of 196 + 2540, about 52.3.
    explicit Horde(const Game& game)
        : game(game), outer(std::sqrt(Inner * Inner + 1.27f * float(game.zombies))) {
        // Comes before anything is read or placed, so that each Horde draws the same numbers in
        // the same order.
        Random::Seed(1);
        Resources::SetFolder("content");
        Resources::OpenSources("content");
        Single<GameConfig>().LoadAll(GameConfig::ReadTables("content/tables"));
        Awaken(ReadObjects({"battle", Describe()}));
        battle = GameManager::Instance();
        BaseManager::Instance()->SetCurrentSceneName("Horde");
        battle->ZombieFindWallWhileCantFindPath = game.hasObstacles;
        // Fills the manager's lists before the first frame runs. Frames then go by until the
        // battle is playing, because the lines below need the units and vehicles to be registered.
        AddColumn();
        while (!battle->IsPlaying()) engine.Frame(1.0f / Fps);
        // Done before FillUp, so that the zombies it spawns keep the health they come with.
        for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits()) unit->unitHealth->HP = 1e9f;
        for (const Ref<VehicleUnit>& vehicle : Column::Instance()->GetPlayerVehicles()) {
            const Ref<UnitNoise> noise = vehicle->GetObject().Add<UnitNoise>();
            noise->isOn = true;
            noise->Range = 1000;  // the whole horde comes
        }
        FillUp();
        // Two seconds in which the horde gets going, before FightHorde measures a frame.
        for (int i = 0; i < 2 * Fps; ++i) engine.Frame(1.0f / Fps);
    }

    void Play() {
        // The test for 0 must come first, since the remainder would divide by it. Frame 0 counts
        // as a turn, so the column has an order from the first measured frame on.
        if (game.ordersEvery && frame % (game.ordersEvery * Fps) == 0)
            TouchDrawingInput::Instance()->OrderMoveTo({Random::Float(-30, 30), 0, Random::Float(-30, 30)},
                                                       true);
        if (game.deaths && frame % (Fps / game.deaths) == 0) {
            const UnitList& zombies = UnitRegister::Instance()->GetZombieUnits();
            // There is a zombie to pick, because FillUp brought the horde up to its number at the
            // end of the frame before.
            zombies[Random::Int(0, zombies.Count())]->unitHealth->Die();
        }
        ++frame;
        engine.Frame(1.0f / Fps);
        // Comes after the frame, so that each frame starts with a full horde, whoever died in the
        // last one.
        FillUp();
    }

    /// Where all units stand and how they are, as one number: a faster game must still be the same game.
    std::uint32_t GetState() const {
        std::uint32_t state = 0;
        const auto add = [&](float value) {
            // Works on the exact bits, so a difference in the last place of a float shows. The
            // product wraps round, which is defined for unsigned numbers. Since each step builds
            // on the one before, the order of the units counts as well.
            state = (state ^ std::bit_cast<std::uint32_t>(value)) * 16777619u;
        };
        for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits()) {
            const Vec3 place = unit->GetObject().GetPosition();
            for (const float value : {place.x, place.z, unit->unitHealth->HP, float(unit->currentState)})
                add(value);
        }
        return state;
    }

private:
    static constexpr float Inner = 14;

    std::string Describe() const {
        // Leaves 20 beyond the ring on each side, but is never under 120. 300 zombies get 120;
        // 2000 get 2 * 52.3 + 40, cut to 144.
        const int ground = int(std::max(120.0f, 2 * outer + 40));
        std::string houses, fog;
        for (int i = 0; game.hasObstacles && i < 40; ++i) {
            // Each house stands 2.4 radians further round than the last and further out, so that
            // they don't form straight rows. The first is at 16, clear of the inner circle where
            // the column starts. With 2000 zombies, house 10 is at 16 + 38.3 * 0.5, about 35.
            const float angle = 2.4f * float(i),
                        distance = Inner + 2 + (outer - Inner) * std::sqrt(float(i) / 40);
            houses += Format(R"(,{"id": "house{0}", "layer": "ObstacleGunFire", "pos": [{1}, 1, {2}],
                "components": [{"is": "BoxCollider", "set": {"size": [4, 2, 3]}}]})",
                             i, std::cos(angle) * distance, std::sin(angle) * distance);
        }
        if (game.hasObstacles)
            fog = Format(R"({"id": "fog", "pos": [0, 0.3, 0], "components": [
                {"is": "FogOfWar", "set": {"planeWidth": {0}, "planeHeight": {0}}}]},)",
                         ground);
        // The houses start with a comma and the fog ends with one, so that the list stays valid
        // JSON when both are empty. The houses become children of the object with the surfaces,
        // beside the ground.
        return Format(R"({"objects": [
            {"id": "UI", "use": "GUI/UI"},
            {"id": "app", "components": [{"is": "BaseManager", "set": {"skipStartup": true, "startupComplete": true}}]},
            {"id": "camera", "tag": "MainCamera", "pos": [0, 50, -28], "rot": [60, 0, 0], "components": [{"is": "Camera"}]},
            {2}
            {"id": "mesh", "components": [{"is": "NavSurface"}, {"is": "NavSurface", "set": {"agentType": 1}}],
             "children": [{"id": "ground", "layer": "Background", "components": [
                {"is": "BoxCollider", "set": {"center": [0, -0.5, 0], "size": [{0}, 1, {0}]}}]}{1}]},
            {"id": "battle", "components": [
                {"is": "GameManager", "set": {"cam3D": "@camera", "NavmeshSurfaceObject": "@mesh"}},
                {"is": "TouchDrawingInput"}]}]})",
                      ground, houses, fog);
    }

    void AddColumn() const {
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
                // Read before the soldier is added, so the five get slots 0 to 4.
                soldier->PosSlot = vehicle->ListSoliders.Count();
                vehicle->ListSoliders.Add(soldier);
            }
            battle->ListVehicleData.Add(vehicle);
            const Ref<Object> start = NewObject("start");
            // Two rows of four, 6 apart in x and 12 in z: i = 5 gives 6 - 9 = -3 and 12 - 6 = 6.
            // The outermost are about 10.8 from the middle, inside the ring of zombies.
            start->SetPosition({float(i % 4) * 6 - 9, 0, float(i / 4) * 12 - 6});
            battle->VehicleSpawnPoints.Add(start);
        }
    }

    void FillUp() const {
        // Counted once at the start. If there are as many zombies as wanted, or more, the loop
        // doesn't run.
        for (int missing = game.zombies - battle->GetZombieCount(); missing > 0; --missing) {
            const float angle = Random::Float(0, 6.28f);
            // The root of a number drawn between the squares spreads the zombies evenly over the
            // area. Drawing the distance itself would crowd them near the column. With radii of 14
            // and 52.3, half of them land beyond 38.3.
            const float distance = std::sqrt(Random::Float(Inner * Inner, outer * outer));
            ZombieSpawn spawn;
            spawn.position = {std::cos(angle) * distance, 0, std::sin(angle) * distance};
            UnitSpawner::SpawnZombie(spawn);
        }
    }

    Host host;
    HostScope scope{host};
    // Made after the scope and destroyed before it; the reference to the battle below goes first
    // of all.
    Engine engine;
    const Game game;
    const float outer;  // of the ring in which they begin: the more, the wider
    Ref<GameManager> battle;
    int frame = 0;
};

}  // namespace

/// Milliseconds of the processor for a frame of 1/60 s. The same game is played several times, and each frame
/// counts with the least that it took: what else the machine does falls out. "end" changes with the game.
static void FightHorde(benchmark::State& state, const Game& game) {
    constexpr int Times = 3;
    // Ten seconds of frames. They start at a value far above what a frame takes, so that the first
    // run replaces it.
    std::vector<double> frames(10 * Fps, 1e9);
    std::uint32_t end = 0;
    for (auto _ : state)
        for (int time = 0; time < Times; ++time) {
            // A new world for each run, built outside the clock readings, so that loading and the
            // first two seconds aren't counted.
            Horde horde(game);
            for (double& least : frames) {
                const std::clock_t start = std::clock();
                horde.Play();
                least = std::min(least, double(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
            }
            // The first run has nothing to compare with. Each later one is held against the run
            // before it, so in the end all three agree.
            if (time && end != horde.GetState()) return state.SkipWithError("the same game went another way");
            end = horde.GetState();
        }
    std::ranges::sort(frames);
    state.counters["median"] = frames[frames.size() / 2];
    // With 600 sorted frames this is number 594, so only five took longer. The median is number
    // 300.
    state.counters["99 %"] = frames[frames.size() * 99 / 100];
    state.counters["worst"] = frames.back();
    state.SetLabel(Format("end {0}", end));
}
// The values are named fields of Game and must be given in the order in which it declares them;
// those left out keep their defaults. One iteration is enough, as FightHorde repeats the game
// itself.
#define HORDE(name, ...) \
    BENCHMARK_CAPTURE(FightHorde, name, Game{__VA_ARGS__})->Iterations(1)->Unit(benchmark::kSecond)
HORDE(hunt_300, .zombies = 300, .ordersEvery = 10);
HORDE(hunt_2000, .zombies = 2000, .ordersEvery = 10);
HORDE(hunt_5000, .zombies = 5000, .ordersEvery = 10);
HORDE(hunt_10000, .zombies = 10000, .ordersEvery = 10);
HORDE(ring_2000, .zombies = 2000, .deaths = 20);
HORDE(houses_fog_orders_2000, .zombies = 2000, .ordersEvery = 1, .hasObstacles = true);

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
    // The objects must be awake by now, since Find looks for the surface among them.
    Scenes::Find<NavSurface>()->Build();
    for (int i = 0; i < 5; ++i) engine.Frame(1.0f / 30);
    FormationLayout layout;
    // All eight have the agent type of the surface in the yard, so they compete for the same mesh.
    for (int i = 0; i < 8; ++i) layout.Layout.Add({.VehicleKey = std::to_string(i), .AgentTypeId = 1});
    for (auto _ : state) benchmark::DoNotOptimize(layout.FindFittedVariant(2));
}
BENCHMARK(PlaceColumnWithoutRoom)->Unit(benchmark::kMillisecond);
