/*
 * Times one engine frame of a battle under steady damage, with the battle UI on or off. The scene
 * comes from inline JSON and runs until the GameManager is playing; only then is the UI switched
 * off, if asked, and the crowd spawned. The zombies get one simulated second before their health
 * is raised, and the timed loop then alternates hits with a frame.
 */
#include <benchmark/benchmark.h>

#include "app/BaseManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/control/UnitSpawner.h"
#include "battle/units/UnitHealth.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "engine/Engine.h"
#include "engine/resources/ObjectFile.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"

using namespace rovane;

/// A frame without drawing in which 100 damaged zombies stand in view and six of them are hit: with 1 the
/// screen shows their bars and numbers, with 0 there is none.
static void ShowCrowd(benchmark::State& state) {
    Host host;
    HostScope scope(host);
    Engine engine;
    Resources::SetFolder("content");
    Resources::OpenSources("content");
    Single<GameConfig>().LoadAll(GameConfig::ReadTables("content/tables"));
    Awaken(ReadObjects({"battle", R"({"objects": [
        {"id": "UI", "use": "GUI/UI"},
        {"id": "app", "components": [{"is": "BaseManager", "set": {"skipStartup": true, "startupComplete": true}}]},
        {"id": "camera", "tag": "MainCamera", "pos": [0, 50, -28], "rot": [60, 0, 0], "components": [{"is": "Camera"}]},
        {"id": "mesh", "components": [{"is": "NavSurface"}, {"is": "NavSurface", "set": {"agentType": 1}}],
         "children": [{"id": "ground", "layer": "Background", "components": [
            {"is": "BoxCollider", "set": {"center": [0, -0.5, 0], "size": [120, 1, 120]}}]}]},
        {"id": "battle", "components": [{"is": "GameManager", "set": {"cam3D": "@camera", "NavmeshSurfaceObject": "@mesh"}}]}]})"}));
    const Ref<GameManager> battle = GameManager::Instance();
    while (!battle->IsPlaying()) engine.Frame(1.0f / 60);
    if (state.range(0) == 0) BattleScreen::Find()->GetObject().SetActive(false);
    std::vector<Ref<UnitHealth>> crowd;
    for (int i = 0; i < 100; ++i) {
        ZombieSpawn spawn;
        // A grid of ten by ten, two units apart and centred on the origin: i = 0 stands at (-9,
        // -9), i = 99 at (9, 9). The camera, 50 up and tilted by 60 degrees, looks at the ground
        // near z = -28 + 50 / tan 60° = 0.9.
        spawn.position = {float(i % 10) * 2 - 9, 0, float(i / 10) * 2 - 9};
        crowd.push_back(UnitSpawner::SpawnZombie(spawn)->Get<UnitHealth>());
    }
    for (int i = 0; i < 60; ++i) engine.Frame(1.0f / 60);
    // 1200 frames of six hits make 72 hits per zombie, nominally 720 points, so a million outlasts
    // the run and the crowd keeps its size.
    for (const Ref<UnitHealth>& health : crowd) health->MaxHP = health->HP = 1e6f;
    std::size_t next = 0;
    for (auto _ : state) {
        // The counter runs on across frames, so the hits go round the crowd: the 17th frame
        // strikes 96 to 99, then 0 and 1.
        for (int i = 0; i < 6; ++i) crowd[next++ % crowd.size()]->TakeDamage(10, true);
        engine.Frame(1.0f / 60);
    }
    const Ref<Object> hud = Scenes::FindPath("UI/ScreenContainer/PlayScreen/hud");
    state.counters["shown"] = hud ? double(hud->Children().size()) : 0;
}
BENCHMARK(ShowCrowd)->ArgName("screen")->Arg(0)->Arg(1)->Iterations(1200)->Unit(benchmark::kMillisecond);
