#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <filesystem>

#include "app/InnerService.h"
#include "core/Format.h"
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

    explicit Game(const std::string& folder, const std::string& profile = Named)
        : platform(Prepare(folder)), service(platform, Playing(profile), Files::GetPackagedFolder() + "/..") {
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
    static constexpr const char* Named = R"({"Gamer": {"DisplayName": "Ada Hammer"}})";
    static Service::Settings Playing(const std::string& profile) {
        Service::Settings settings;
        settings.profile = profile;
        return settings;
    }
    static Platform& Prepare(const std::string& folder) {
        Resources::SetFolder("content");
        Platform& platform = Single<Platform>();
        platform.KeepIn(folder);
        Saved::SetInt("ReadTOS", 1);
        return platform;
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

/// Somebody who has kept hundreds of things.
static std::string GetCollector() {
    std::string weapons, vehicles, plans;
    const auto add = [](std::string& list, const std::string& entry) {
        list += (list.empty() ? "" : ", ") + entry;
    };
    const char* const kinds[] = {"BLUNT_BASIC1", "HANDGUN_BASIC1", "SMG_RARE1", "BOW_UNCOMMON1",
                                 "SPEAR_RARE1"};
    for (int i = 0; i < 400; ++i)
        add(weapons, Format(R"({"WeaponName": "{0}", "BaseLevel": {1}, "Level": {1}, "IsNew": false})",
                            kinds[i % 5], 1 + i % 9));
    for (int i = 0; i < 40; ++i)
        add(vehicles, Format(R"({"Name": "{0}", "Level": {1}, "HP": 100, "IsNew": false})",
                             i % 2 ? "PickUp_B1" : "Bus_B1", 1 + i % 9));
    for (int i = 0; i < 90; ++i)
        add(plans, Format(R"({"Name": "{0}", "Level": {1}, "BaseLevel": {1}, "Quantity": 9})",
                          i % 6 ? kinds[i % 5] : "SUV_B1", 1 + i / 6));
    return Format(
        R"({"reached": "C3L3", "Gamer": {"DisplayName": "Ada Hammer", "Gem": 900, "Food": 9000}, "ListWeapon": [{0}],
        "ListVehicle": [{1}], "ListBlueprint": [{2}]})",
        weapons, vehicles, plans);
}

/// A frame, without the picture, in which nothing happens: what a screen does then, it does all the time.
static void RestOnScreen(benchmark::State& state, GAME_SCREEN screen) {
    Game game(folder, GetCollector());
    game.Show(screen);
    for (int i = 0; i < 180; ++i) game.Play();
    for (auto _ : state) game.engine.Frame(1.0f / 60);
    std::filesystem::remove_all(folder);
}
#define REST(screen)                                             \
    BENCHMARK_CAPTURE(RestOnScreen, screen, GAME_SCREEN::screen) \
        ->Iterations(3600)                                       \
        ->Unit(benchmark::kMicrosecond)
REST(BaseMapScreen);
REST(MapScreen);
REST(CustomizeDoiHinhScreen);
REST(WeaponWorkshopScreen);
REST(VehicleWorkshopScreen);
REST(ShopScreen);
