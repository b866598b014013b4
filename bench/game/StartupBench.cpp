#include <benchmark/benchmark.h>

#include <filesystem>

#include "app/BaseManager.h"
#include "app/InnerService.h"
#include "app/pools/ObjectPoolManager.h"
#include "engine/Engine.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Files.h"
#include "ui/popups/OKPopup.h"

using namespace rovane;

namespace {

/// One start of the program, without its window; answers how many frames it took to the home base.
int StartGame(const std::string& folder) {
    Host host;
    HostScope scope(host);
    Resources::SetFolder("content");
    Platform& platform = Single<Platform>();
    platform.KeepIn(folder);
    const InnerService service(platform, {}, Files::GetPackagedFolder() + "/..");
    Screen::SetSize(160, 90);  // the pixels are the graphics card's matter
    Engine engine;
    Scenes::Load("Start");
    for (int frames = 1;; ++frames) {
        engine.Frame(1.0f / 60);
        Screen::Draw();
        if (OKPopup::instance) OKPopup::instance->OnBackBtnClick();  // yes, download it
        if (const auto app = Scenes::Find<BaseManager>(); app && app->IsStartupComplete()) return frames;
    }
}

}  // namespace

/// From the first frame to the home base, with everything stored from the start before: under 3 s.
static void StartToMain(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / "rovane-bench";
    StartGame(folder);
    int frames = 0;
    for (auto _ : state) frames = StartGame(folder);
    state.counters["frames"] = frames;
    std::filesystem::remove_all(folder);
}
BENCHMARK(StartToMain)->Unit(benchmark::kMillisecond);

/// Ten thousand effects: out of the pool, and back.
static void SpawnAndDespawn(benchmark::State& state) {
    Host host;
    HostScope scope(host);
    Engine engine;
    const Ref<Object> original = NewTemplate("effect");
    std::vector<Ref<Object>> effects(std::size_t(state.range(0)));
    const auto play = [&] {
        for (std::size_t i = 0; i < effects.size(); ++i)
            effects[i] = ObjectPoolManager::Spawn(original, Vec3(float(i), 0, 0));
        for (const Ref<Object>& effect : effects) ObjectPoolManager::Despawn(effect);
        engine.Frame(1.0f / 60);
    };
    play();
    for (auto _ : state) play();
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(SpawnAndDespawn)->Arg(100)->Arg(10'000)->Unit(benchmark::kMillisecond);
