/*
 * Checks two helpers: the loader that brings in a scene and reports the outcome to a listener, and
 * the lock that can overrule whether a touch counts as being over the interface. The first test
 * builds a scene from text for each load, and the second steers the clock by hand, so that the
 * ends of the holds can be hit exactly.
 */
#include "app/StartedApp.h"
#include "app/bundles/BundleSceneLoader.h"
#include "app/platform/InputLock.h"
#include "core/Clock.h"
#include "engine/input/InputFeed.h"

namespace rovane {
namespace {

/// Hears how a scene's load went.
class LoadListener final : public Component {
public:
    // Appending instead of assigning would show a second report as a second word.
    void OnSceneLoaded() { news += "loaded "; }
    void OnSceneLoadError() { news += "failed "; }
    std::string news;
    static void Describe(Class<LoadListener>& c) {
        METHOD(OnSceneLoaded);
        METHOD(OnSceneLoadError);
    }
};
COMPONENT(LoadListener);

TEST(SceneLoaders, tell_how_it_went_and_obey_the_saved_choice) {
    StartedApp scene;
    // The listener stands first in the text and is therefore `roots[0]`. The load is additive, so
    // the listener is still there to be asked afterwards.
    const auto load = [&](const char* name) {
        const auto roots =
            scene.Load(std::string(R"({"objects": [{"id": "listener", "components": [{"is": "LoadListener"}]},
            {"id": "loader", "components": [{"is": "BundleSceneLoader", "set":
                {"isAdditive": true, "loadEventHandler": "@listener", "sceneName": ")") +
                       name + R"("}}]}]})");
        scene.Advance(0.5f);
        return roots[0]->Get<LoadListener>()->news;
    };
    EXPECT_EQ(load("Main"), "loaded ");
    EXPECT_EQ(Scenes::GetActive(), "Main");
    scene.AllowErrors();
    EXPECT_EQ(load("Nowhere"), "failed ");
    // The saved choice goes before the loader's own `sceneName`, so even "Nowhere" now loads.
    BundleSceneLoader::SetNextScene("Main");
    EXPECT_EQ(load("Nowhere"), "loaded ");
}

TEST(InputLocks, decide_for_a_while_what_counts_as_the_interface) {
    StartedApp scene;
    SetClock(DateTime::At(2025, 1, 6));
    EXPECT_FALSE(InputLock::IsOverUI());
    InputLock::HoldOverUIForSeconds(1);
    // Holds add up: 1 + 0.5 seconds last until 1.5, so the answer is still yes at 1.4 and no at
    // 1.6.
    InputLock::HoldOverUIForSeconds(0.5f);
    MoveClock(TimeSpan::FromSeconds(1.4));
    EXPECT_TRUE(InputLock::IsOverUI());
    MoveClock(TimeSpan::FromSeconds(0.2));
    EXPECT_FALSE(InputLock::IsOverUI());
    // An overdue hold reports 0 and not a negative rest.
    EXPECT_EQ(InputLock::GetOverUIHoldSeconds(), 0);

    // The button is so large that the touch below lands on it.
    scene.Load(R"({"objects": [
        {"id": "camera", "components": [{"is": "Camera", "set": {"orthographicSize": 1, "takesTouches": true}}], "pos": [0, 0, -10]},
        {"id": "ui", "components": [{"is": "UiRoot"}], "children": [{"id": "button", "components": [
            {"is": "Sprite", "set": {"style": "go", "width": 4000, "height": 4000}}, {"is": "Button"}]}]}]})");
    InputFeed::Touch(0, {100, 100});
    scene.Frame();
    EXPECT_TRUE(InputLock::IsOverUI());
    // The argument counts questions, not seconds: two answers are no, and the third looks at the
    // button again.
    InputLock::IgnoreOverUIForTouches(2);
    EXPECT_FALSE(InputLock::IsOverUI());
    EXPECT_FALSE(InputLock::IsOverUI());
    EXPECT_TRUE(InputLock::IsOverUI());
    // The finger still rests on the button. For one second the release hides that, and after 1.1
    // it counts again.
    InputLock::ReleaseOverUIForSeconds(1);
    EXPECT_FALSE(InputLock::IsOverUI());
    MoveClock(TimeSpan::FromSeconds(1.1));
    EXPECT_TRUE(InputLock::IsOverUI());
}

}  // namespace
}  // namespace rovane
