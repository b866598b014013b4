#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <filesystem>

#include "app/InnerService.h"
#include "core/Saved.h"
#include "engine/Engine.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Files.h"
#include "ui/ScreenManager.h"
#include "ui/popups/OKPopup.h"

using namespace rovane;

namespace {

/// The whole game of somebody who has played before, without its window.
struct Game {
    Host host;
    HostScope scope{host};
    Platform& platform;
    InnerService service;
    Engine engine;

    explicit Game(const std::string& folder)
        : platform(Prepare(folder)), service(platform, Named(), Files::GetPackagedFolder() + "/..") {
        Screen::SetSize(160, 90);  // the pixels are the graphics card's matter
        Scenes::Load("Start");
        while (ScreenManager::instance().CurrentScreen() != GAME_SCREEN::BaseMapScreen) {
            if (OKPopup::instance) OKPopup::instance->OnBackBtnClick();  // yes, download it
            Play();
        }
    }
    void Play() {
        engine.Frame(1.0f / 60);
        Screen::Draw();
    }
    void Show(GAME_SCREEN screen) {
        ScreenManager::setScreen(screen);
        Play();
    }

private:
    static Platform& Prepare(const std::string& folder) {
        Resources::SetFolder("content");
        Platform& platform = Single<Platform>();
        platform.KeepIn(folder);
        Saved::SetInt("ReadTOS", 1);
        return platform;
    }
    static Service::Settings Named() {
        Service::Settings settings;
        settings.profile = R"({"Gamer": {"DisplayName": "Ada Hammer"}})";
        return settings;
    }
};

const std::string folder = std::filesystem::temp_directory_path() / "rovane-bench-loop";

}  // namespace

/// From the first frame to the home base of a signed-in player, with everything stored from the start before:
/// under 3 s.
static void StartToBase(benchmark::State& state) {
    {
        const Game first(folder);
    }
    for (auto _ : state) benchmark::DoNotOptimize(Game(folder).engine);
    std::filesystem::remove_all(folder);
}
BENCHMARK(StartToBase)->Unit(benchmark::kMillisecond);

/// Home base, world map and column, one after the other: each under 50 ms with the frame that shows it. All
/// of it stays below 300 MB.
static void SwitchMainScreens(benchmark::State& state) {
    Game game(folder);
    constexpr GAME_SCREEN screens[] = {GAME_SCREEN::MapScreen, GAME_SCREEN::CustomizeDoiHinhScreen,
                                       GAME_SCREEN::BaseMapScreen};
    for (const GAME_SCREEN screen : screens) game.Show(screen);
    int next = 0;
    for (auto _ : state) game.Show(screens[next++ % std::size(screens)]);
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    state.counters["MB"] = double(used.ru_maxrss) / 1024;
    std::filesystem::remove_all(folder);
}
BENCHMARK(SwitchMainScreens)->Unit(benchmark::kMillisecond);
