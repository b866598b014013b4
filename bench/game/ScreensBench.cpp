/*
 * Measures the interface without a battle or a player's profile: a popup from opening to closing,
 * the way to another screen and back, and the first load of a screen. Interface prepares the
 * texts, the UI object and a first screen. The popup and switching runs keep one Interface for the
 * whole loop, while LoadScreen builds a new one each time so that nothing is loaded yet.
 */
#include <benchmark/benchmark.h>

#include "core/FileTools.h"
#include "core/Texts.h"
#include "engine/Engine.h"
#include "engine/render/Screen.h"
#include "engine/resources/ObjectFile.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "ui/ScreenManager.h"
#include "ui/popups/YesNoPopup.h"

using namespace rovane;

namespace {

struct Interface {
    Host host;
    HostScope scope{host};
    Engine engine;

    Interface() {
        Resources::SetFolder("content");
        // The texts are merged before the UI is built. Both files are required, as value() does
        // not let a missing one pass.
        for (const char* table : {"Start", "GUI"})
            Texts::Merge(
                ReadFile(std::string("content/texts/Localization/Localization_") + table + ".json").value());
        Screen::SetSize(160, 90);  // the pixels are the graphics card's matter
        Awaken(ReadObjects({"interface", R"({"id": "UI", "use": "GUI/UI"})"}));
        // Set before the first setScreen, so that the first screen is already sought in this
        // folder.
        ScreenManager::instance().folder = "Gallery/Screens/";
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
        engine.Frame(1.0f / 60);
    }
};

}  // namespace

/// A question from its making to its end, with the frame in which it is first drawn.
static void OpenAndClosePopup(benchmark::State& state) {
    Interface ui;
    const YesNoPopup::Question question{.message = "Finish it at once?", .resourceCount = 24};
    // One untimed round, so that the work of the very first popup stays out of the measurement.
    YesNoPopup::Create(question)->Close();
    ui.engine.Frame(1.0f / 60);
    for (auto _ : state) {
        const Ref<YesNoPopup> popup = YesNoPopup::Create(question);
        ui.engine.Frame(1.0f / 60);
        if (state.range(0)) Screen::Draw();
        popup->Close();
        // Lets the closing play out within the same iteration, or its cost would fall to the next
        // one.
        ui.engine.Frame(1.0f / 60);
    }
}
BENCHMARK(OpenAndClosePopup)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// To a screen that is loaded, and back.
static void SwitchScreens(benchmark::State& state) {
    Interface ui;
    for (auto _ : state) {
        ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
        ui.engine.Frame(1.0f / 60);
        ScreenManager::goBack();
        ui.engine.Frame(1.0f / 60);
    }
}
BENCHMARK(SwitchScreens)->Unit(benchmark::kMicrosecond);

/// The first time: its template is read and built.
static void LoadScreen(benchmark::State& state) {
    for (auto _ : state) {
        // Building the Interface is not timed. The inner block ends with the clock stopped again,
        // so tearing it down is not timed either.
        state.PauseTiming();
        {
            Interface ui;
            state.ResumeTiming();
            ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
            ui.engine.Frame(1.0f / 60);
            Screen::Draw();
            state.PauseTiming();
        }
        // The clock must be running when the loop comes round, because the next iteration begins
        // by pausing it.
        state.ResumeTiming();
    }
}
BENCHMARK(LoadScreen)->Unit(benchmark::kMillisecond);
