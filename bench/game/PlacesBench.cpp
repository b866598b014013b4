/*
 * Measures how long one picture of a crowded battle takes, for a list of places at three levels of
 * detail each. A run loads the trial scene, starts the place through it and plays until the battle
 * is on. It then spreads zombies round the point the camera looks at, zooms and sets the detail.
 * No frame runs in the timed loop, so the same still scene is drawn again and again.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <string>

#include "app/TrialStart.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitSpawner.h"
#include "core/Host.h"
#include "core/Random.h"
#include "engine/Engine.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"

using namespace rovane;

/// The picture of the largest battle, 300 zombies in its middle, from the farthest view: what a device has
/// to draw, and how long it takes without graphics hardware.
static void DrawLargestBattle(benchmark::State& state, const char* scene) {
    Host host;
    const HostScope scope(host);
    Engine engine;
    // A fixed seed gives each run the same random sequence, so that the levels are compared on
    // like crowds.
    Random::Seed(1);
    Resources::SetFolder("content");
    Screen::SetSize(1280, 720);
    Scenes::Load("Trial");
    const auto play = [&](float seconds) {
        // The count is cut to whole frames of 1/30 s: half a second plays 15, a tenth plays 3.
        for (int i = 0; i < int(seconds * 30); ++i) engine.Frame(1.0f / 30);
    };
    play(0.5f);
    Scenes::Find<TrialStart>()->Play(scene);
    while (!BattleState::IsBattleOn()) play(0.1f);
    const Ray sight = GameManager::Instance()->cam3D->ScreenRay(Screen::GetSize() / 2.f);
    // Follows the line of sight to the ground at y = 0. From a height of 50 with a direction.y of
    // -0.5 the quotient is -100, so the point lies 100 along the ray. A level view would divide by
    // zero.
    const Vec3 middle = sight.origin - sight.direction * (sight.origin.y / sight.direction.y);
    for (int i = 0; i < 300; ++i) {
        // The distance is drawn evenly, not the area, so the crowd is denser towards the middle;
        // the innermost four units stay free.
        const float angle = Random::Float(0, 6.28f), distance = Random::Float(4, 20);
        ZombieSpawn spawn;
        spawn.position = middle + Vec3(std::cos(angle), 0, std::sin(angle)) * distance;
        UnitSpawner::SpawnZombie(spawn);
    }
    if (const Ref<TouchCamera> camera = Scenes::Find<TouchCamera>()) camera->SetCamZoom(60);
    play(0.5f);
    // Both lists are indexed by the level, 0 to 2, and must keep as many entries as the range
    // registered below.
    constexpr int qualities[] = {0, 3, 4}, details[] = {200, 300, 500};
    Device::SetQuality(qualities[state.range(0)]);
    Device::SetShaderDetail(details[state.range(0)]);
    for (auto _ : state) benchmark::DoNotOptimize(Screen::TakePicture());
    state.counters["calls"] = double(Screen::GetWorldCost().calls);
    state.counters["triangles"] = double(Screen::GetWorldCost().triangles);
}

/// Every place that players fight in.
static const bool areListed = [] {
    for (const char* scene : {"C1L0",     "C1L0_2",   "C1L1",     "C1L2",        "C1L3",       "C1L4",
                              "C1L5",     "C2L1",     "C2L2",     "C2L3",        "C3L1",       "C3L2",
                              "C3L3",     "S_School", "S_Clinic", "FoodRun",     "PartRun",    "BadPVP_1",
                              "BadPVP_2", "BadPVP_3", "BadPVP_4", "Mini_Brakes", "Mini_Fence", "Mini_Gate"})
        benchmark::RegisterBenchmark((std::string("DrawLargestBattle/") + scene).c_str(), DrawLargestBattle,
                                     scene)
            ->ArgName("level")
            ->DenseRange(0, 2)
            ->Unit(benchmark::kMillisecond)
            ->UseRealTime();
    return true;
}();
