/*
 * Follows the loading popup from the request for a scene to its end: the percentage, the next
 * screen, the freeing of old scenes, another try after a failure, and the tips. TestLoader takes
 * the place of the scene loader, and a test finishes or fails a load by setting the flags of its
 * latest request. The popup notices this in a later frame, so the flags are set first and time is
 * moved on afterwards. PreparedBattle adds the second part of the progress where a scene has a
 * battle.
 */
#include "UiScene.h"
#include "data/SampleTables.h"
#include "data/config/OtherConfig.h"
#include "data/player/ListUserChapter.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/tools/BattleState.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

using testing::ElementsAre;

/// Loads as the test says.
class TestLoader final : public SceneLoader {
public:
    struct Load final : SceneLoadRequest {
        bool isDone = false, hasError = false;
        bool IsDone() const override { return isDone; }
        bool HasError() const override { return hasError; }
    };
    int percent = 0;
    Shared<Load> load;
    // Loads and unloads go into one list, so a test sees their order and also any request too
    // many.
    std::vector<std::string> asked;

    Shared<SceneLoadRequest> LoadScene(const std::string& name, bool) override {
        asked.push_back(name);
        // Each request gets fresh flags, and load points to the latest. After a failed try a test
        // therefore has to set isDone again for the second one.
        return load = New<Load>();
    }
    int GetSceneLoadPercent() const override { return percent; }
    void UnloadSceneBundle(const std::string& name) override { asked.push_back("unload " + name); }
    static void Describe(Class<TestLoader>&) {}
};

class PreparedBattle final : public BattleState {
public:
    float progress = 0;
    bool IsPlaying() const override { return false; }
    float GetLoadingProgress() const override { return progress; }
    // Describing the field lets a test give the progress as JSON when it adds the component.
    static void Describe(Class<PreparedBattle>& c) { FIELD(progress); }
};

static std::string TextOf(const char* name) {
    return Scenes::Find(name)->Get<Label>()->text;
}

TEST(LoadScenePopup, shows_the_way_of_scene_and_battle_but_never_the_whole) {
    // The scene makes up 30 percent and the battle 70: 100 and 0.4 give 30 + 28 = 58. Fractions
    // are cut off, so 99 gives 29 and not 30, and a battle counts only once the scene has loaded.
    // "Main" uses the scene's percentage alone. The display stops at 99 and has two digits.
    struct {
        const char* scene;
        int percent;
        const char* battle;  // its progress; empty: none yet
        const char* shown;
    } const cases[] = {{"C1L1", 0, "", "00%"},
                       {"C1L1", 50, "", "15%"},
                       {"C1L1", 99, "", "29%"},
                       {"C1L1", 50, R"({"progress": 1})", "15%"},  // another battle, at the fence
                       {"C1L1", 100, R"({"progress": 0.4})", "58%"},
                       {"C1L1", 100, R"({"progress": 1})", "99%"},
                       {"Main", 7, "", "07%"},
                       {"Main", 100, R"({"progress": 0.4})", "99%"}};
    for (const auto& each : cases) {
        UiScene scene;
        const Ref<TestLoader> loader = scene.Add<TestLoader>();
        if (*each.battle) scene.Add<PreparedBattle>(each.battle);
        LoadScenePopup::LoadScene(each.scene, false, false);
        loader->percent = each.percent;
        // Percentage and flag come from different calls of the loader, so they are kept in step
        // here.
        loader->load->isDone = each.percent == 100;
        scene.Frame();
        EXPECT_EQ(TextOf("progress"), each.shown) << each.scene << " " << each.percent;
        EXPECT_EQ(TextOf("dots"), ".");
        scene.Advance(0.5f);
        EXPECT_THAT(TextOf("dots"), testing::MatchesRegex("\\.{1,3}"));
    }
}

TEST(LoadScenePopup, ends_by_itself_and_shows_the_next_screen) {
    UiScene scene;
    ScreenManager::instance().folder = "Gallery/Screens/";
    const Ref<TestLoader> loader = scene.Add<TestLoader>();
    const Ref<LoadScenePopup> popup = LoadScenePopup::LoadScene("C1L1", true, false);
    popup->AutoSetScreenWhenDone(GAME_SCREEN::BaseMapScreen);
    scene.Advance(1);
    EXPECT_TRUE(LoadScenePopup::instance);

    // Hidden, it waits to be looked at.
    popup->GetObject().SetActive(false);
    // The load ends while the popup is hidden. It must neither close nor change the screen then,
    // but do both in the first frame after it is shown again.
    loader->load->isDone = true;
    scene.Advance(1);
    EXPECT_TRUE(LoadScenePopup::instance);
    popup->GetObject().SetActive(true);
    scene.Frame();
    EXPECT_FALSE(LoadScenePopup::instance);
    EXPECT_EQ(ScreenManager::instance().CurrentScreen(), GAME_SCREEN::BaseMapScreen);
}

TEST(LoadScenePopup, frees_the_scenes_left_behind_once_and_only_at_home) {
    UiScene scene;
    const Ref<TestLoader> loader = scene.Add<TestLoader>();
    // The list can be set after the call because nothing is freed before the new scene has taken
    // over, even if the load itself is done.
    LoadScenePopup::LoadScene("Main", false, false)->listSceneBeUnloaded = {"Env_Forest", "C1L0"};
    loader->load->isDone = true;
    scene.Advance(0.2f);
    EXPECT_THAT(std::exchange(loader->asked, {}), ElementsAre("Main")) << "the old scene is still there";

    SetSceneReader([](const std::string&, std::vector<Ref<Object>>&) { return true; });
    // Without this the loader would go with the old scene, and the popup would have nobody to ask
    // for the unloading.
    Scenes::Keep(&loader->GetObject());
    Scenes::Load("Main");
    scene.Advance(0.2f);
    EXPECT_THAT(loader->asked, ElementsAre("unload Env_Forest", "unload C1L0"));
}

TEST(LoadScenePopup, offers_another_try_after_a_failure_whatever_the_scene) {
    for (const char* name : {"C1L1", "Main", "loading"}) {
        UiScene scene;
        const Ref<TestLoader> loader = scene.Add<TestLoader>();
        scene.Add<PreparedBattle>();  // that of the scene which is being left
        LoadScenePopup::LoadScene(name, true, false);
        // A request can be done and failed at once. The error must win, so the popup stays and an
        // OKPopup offers another try.
        loader->load->isDone = loader->load->hasError = true;
        scene.Advance(0.2f);
        ASSERT_TRUE(LoadScenePopup::instance && OKPopup::instance) << name;

        Scenes::Find("OkBtn")->Send("OnClick");
        // The button asks for the same scene again through the same loader, which replaces load
        // and clears both flags.
        EXPECT_THAT(loader->asked, ElementsAre(name, name));
        scene.Advance(0.2f);
        EXPECT_FALSE(OKPopup::instance);
        loader->load->isDone = true;
        scene.Advance(0.2f);
        // The battle added above still has a progress of 0, which must not hold the popup back.
        EXPECT_FALSE(LoadScenePopup::instance) << name;
    }
}

TEST(LoadScenePopup, tips_of_the_players_chapter_take_turns) {
    UiScene scene;
    OtherConfig& config = *Single<GameConfig>().OtherCfg;
    config.TipConfig.Set("Chapter1", {"a", "b", "c"});
    config.TipConfig.Set("Chapter2", {"d"});
    config.TimeNextTip = 4;
    // No user is set yet, so tips are left out although they were asked for.
    LoadScenePopup::CreateEmpty(false, true);
    EXPECT_FALSE(Scenes::Find("tips")) << "nobody has signed in";

    UserInfo& user = *Single<Session>().user;
    user.GID = "42";
    user.listChapter = New<ListUserChapter>();
    // Chapter7 has no entry in the configuration, so the tips of Chapter1 are shown, and "d" of
    // Chapter2 never appears.
    user.listChapter->ListChapter.Add(New<ChapterData>("Chapter7"));  // without tips of its own
    const Ref<LoadScenePopup> popup = LoadScenePopup::CreateEmpty(false, true);
    scene.Frame();
    std::vector<std::string> seen{TextOf("tip")};
    for (int i = 0; i < 2; ++i) {
        // Just over the 4 seconds of TimeNextTip, so each step brings one change. The first tip is
        // not fixed, hence the comparison without order.
        scene.Advance(4.1f);
        seen.push_back(TextOf("tip"));
    }
    EXPECT_THAT(seen, testing::UnorderedElementsAre("a", "b", "c"));
    Time::SetScale(0);
    scene.Advance(10);
    EXPECT_EQ(TextOf("tip"), seen[2]) << "they wait while the game stands still";
    // The buttons work while time stands still and go round in the order seen so far: from the
    // last to the first, and back again.
    Scenes::Find("NextBtn")->Send("OnClick");
    EXPECT_EQ(TextOf("tip"), seen[0]);
    Scenes::Find("PreBtn")->Send("OnClick");
    EXPECT_EQ(TextOf("tip"), seen[2]);
}

}  // namespace rovane
