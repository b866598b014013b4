/*
 * Walks the screen manager through scripted navigation and checks three things: the chain of
 * screens it can return along, the callbacks a screen receives, and the gadget bars. Way() turns
 * the manager's chain into one readable string that the tests compare. The watched components
 * write each callback into one shared list, and templates handed to UiScene attach them to screens
 * and bars. That list outlives a single test, so tests that read it empty it first.
 */
#include "UiScene.h"
#include "ui/Gadget.h"

namespace rovane {

using testing::ElementsAre;

/// The current screen, then the way back: "Map < Base < Start".
static std::string Way() {
    std::string way;
    // The separator goes in front of every name but the first, so a single screen gives just
    // "Start".
    for (const std::string& screen : ScreenManager::instance().GetWay())
        way += (way.empty() ? "" : " < ") + screen;
    // Shortens each name: "BaseMapScreen < StartScreen" becomes "BaseMap < Start". Erasing one hit
    // per round ends the loop, as find() finally answers npos.
    for (std::size_t at; (at = way.find("Screen")) != way.npos;) way.erase(at, 6);
    return way;
}

TEST(ScreenManager, the_way_back_leads_over_the_screens_that_one_returns_to) {
    UiScene scene;
    ScreenManager& screens = ScreenManager::instance();
    // Set before Init(), because Init() already loads the start screen.
    screens.folder = "Gallery/Screens/";
    screens.Init();
    EXPECT_EQ(Way(), "Login") << "the start screen is loaded, not shown";

    struct {
        const char* step;
        const char* way;
    } const cases[] = {
        {"StartScreen", "Start"},
        {"back", "Start"},  // there is nothing before it
        {"BaseMapScreen", "BaseMap < Start"},
        {"MapScreen", "Map < BaseMap < Start"},
        {"MapScreen", "Map < BaseMap < Start"},
        {"ArenaScreen", "Map < BaseMap < Start"},  // has no template
        {"CustomizeDoiHinhScreen", "CustomizeDoiHinh < Map < BaseMap < Start"},
        {"PlayScreen", "Play < Map < BaseMap < Start"},  // nobody goes back to a preparation ...
        {"back", "Map < BaseMap < Start"},               // ... or into a battle
        {"BaseMapScreen", "BaseMap < Start"},            // the same as going back
        {"MapScreen", "Map < BaseMap < Start"},
        {"back", "BaseMap < Start"},
        {"back", "Start"},
    };
    // The rows build on each other: each step starts from the chain the row before has left, so a
    // row cannot be moved or dropped alone.
    for (const auto& [step, way] : cases) {
        if (step == std::string("back"))
            ScreenManager::goBack();
        else
            ScreenManager::setScreen(*FromName<GAME_SCREEN>(step));
        EXPECT_EQ(Way(), way) << "after " << step;
        // Counts active children of the container. Exactly one has to remain after every step,
        // also after a repeated screen, a "back" with nothing before it, or a screen that cannot
        // be loaded.
        int shown = 0;
        for (const Ref<Object>& screen : screens.ScreenContainer->Children()) shown += screen->IsActive();
        EXPECT_EQ(shown, 1) << "after " << step;
    }

    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    // The screen before the map is Start here, not BaseMap, so this call changes nothing.
    ScreenManager::PopLastScreen(GAME_SCREEN::BaseMapScreen);
    EXPECT_EQ(Way(), "Map < Start") << "only the next one back can be taken away";
    ScreenManager::PopLastScreen(GAME_SCREEN::StartScreen);
    // The first call takes Start away and the second finds it gone. LastScreen() still has an
    // answer then, the login screen.
    ScreenManager::PopLastScreen(GAME_SCREEN::StartScreen);
    EXPECT_EQ(screens.LastScreen(), GAME_SCREEN::LoginScreen);
}

static std::vector<std::string> calls;

/// Notes what the manager tells it. As the arena it leads on to the map at once.
class WatchedScreen final : public GameScreen {
public:
    // Notes "active" before leading on, so the list shows the arena's entry ahead of whatever the
    // nested setScreen() causes. That nested call runs while the outer setScreen() for the arena
    // is still under way.
    void OnActive() override {
        GameScreen::OnActive();
        Note("active");
        // One class serves all watched screens, so the object's name decides which of them behaves
        // as the arena.
        if (GetObject().name == "ArenaScreen") ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    }
    void OnDeactive() override { Note("inactive"); }
    void firstTimeInit() override { Note("first"); }
    void Note(const std::string& what) { calls.push_back(GetObject().name + " " + what); }
    static void Describe(Class<WatchedScreen>& c) { c.Base<GameScreen>(); }
};
COMPONENT(WatchedScreen);

class WatchedGadget final : public Gadget {
public:
    void UpdateInfo(const Shared<UserInfo>&, bool) override { calls.push_back(GetObject().name); }
    static void Describe(Class<WatchedGadget>& c) { c.Base<Gadget>(); }
};
COMPONENT(WatchedGadget);

// Maps a template path to its JSON. A bar that is not listed here has no template in these tests,
// which the gadget test relies on.
static const std::map<std::string, std::string> watched{
    {"GUI/Screens/MapScreen", R"({"id": "MapScreen", "components": [{"is": "WatchedScreen"}]})"},
    {"GUI/Screens/ShopScreen", R"({"id": "ShopScreen", "components": [{"is": "WatchedScreen"}]})"},
    {"GUI/Screens/ArenaScreen", R"({"id": "ArenaScreen", "components": [{"is": "WatchedScreen"}]})"},
    {"GUI/Gadget/GadgetPanelTop", R"({"id": "GadgetPanelTop", "components": [{"is": "WatchedGadget"}]})"},
    {"GUI/Gadget/GadgetUserLevel", R"({"id": "GadgetUserLevel", "components": [{"is": "WatchedGadget"}]})"}};

TEST(ScreenManager, a_screen_hears_when_it_comes_and_goes) {
    UiScene scene(watched);
    calls.clear();
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    // Asking for the current screen again is silent. Only with the extra true below does it go
    // inactive and active once more, and even then without a second "first".
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    ScreenManager::setScreen(GAME_SCREEN::MapScreen, true);
    // The exchange hands over the list and leaves it empty, so the next check sees only later
    // calls.
    EXPECT_THAT(std::exchange(calls, {}),
                ElementsAre("MapScreen first", "MapScreen active", "MapScreen inactive", "MapScreen active"));

    // The old screen goes inactive before the new one is initialised and activated. Coming back to
    // the map activates it without initialising it again.
    ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
    ScreenManager::goBack();
    EXPECT_THAT(std::exchange(calls, {}),
                ElementsAre("MapScreen inactive", "ShopScreen first", "ShopScreen active",
                            "ShopScreen inactive", "MapScreen active"));
    // Exactly one event in all: opening the map several times has sent none.
    EXPECT_THAT(scene.platform.events, ElementsAre(testing::HasSubstr("OPEN_SHOP")));
}

TEST(ScreenManager, a_screen_may_lead_on_to_another_one_at_once) {
    UiScene scene(watched);
    ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
    ScreenManager::setScreen(GAME_SCREEN::ArenaScreen);
    EXPECT_EQ(Way(), "Map < Shop");
    // The outer setScreen() goes on after the arena has already handed over to the map. It must
    // not show the arena again, nor enter it in the way back.
    EXPECT_FALSE(ScreenManager::getScreen(GAME_SCREEN::ArenaScreen)->GetObject().IsActive());
    EXPECT_TRUE(ScreenManager::GetCurrentScreen()->GetObject().IsActive());
}

class PVPScreen final : public GameScreen {
public:
    static void Describe(Class<PVPScreen>& c) { c.Base<GameScreen>(); }
};
COMPONENT(PVPScreen);

TEST(ScreenManager, a_screen_is_found_by_its_class_once_somebody_has_wanted_it) {
    UiScene scene({{"GUI/Screens/PVPScreen", R"({"id": "PVPScreen", "components": [{"is": "PVPScreen"}]})"},
                   {"GUI/Screens/MapScreen", R"({"id": "MapScreen"})"}});
    // Find() does not load anything; getScreen() loads the screen but leaves it hidden.
    EXPECT_FALSE(ScreenManager::Find<PVPScreen>());
    const Ref<GameScreen> loaded = ScreenManager::getScreen(GAME_SCREEN::PVPScreen);
    EXPECT_EQ(ScreenManager::Find<PVPScreen>(), loaded) << "though it is hidden";

    // This template exists but carries no GameScreen. The error has to be announced before the
    // call that causes it, and the rejected object must not stay in the container beside the PVP
    // screen.
    scene.ExpectError("GUI/Screens/MapScreen has no GameScreen");
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    EXPECT_EQ(ScreenManager::instance().ScreenContainer->Children().size(), 1u);
}

TEST(ScreenManager, gadget_bars_are_made_once_and_come_back_as_they_were) {
    UiScene scene(watched);
    calls.clear();
    ScreenManager::ShowGadgets(ScreenManager::NoGadgets);
    EXPECT_THAT(calls, testing::IsEmpty());
    // Kept so that the end of the test can compare them with the bars shown then.
    const Ref<Gadget> top = ScreenManager::instance().gadgetPanelTop;
    const Ref<Gadget> level = ScreenManager::instance().gadgetUserLevel;
    ASSERT_TRUE(top && level) << "hidden, but made";
    EXPECT_FALSE(ScreenManager::instance().gadgetSurvivor) << "has no template: the others do without";

    ScreenManager::ShowGadgets(ScreenManager::TopBar);
    ScreenManager::ShowGadgets(ScreenManager::TopBar | ScreenManager::UserLevel, false);
    EXPECT_TRUE(top->IsActiveAndEnabled() && level->IsActiveAndEnabled());
    // Goes back to the mask before the last one, which was the top bar alone.
    ScreenManager::BackLastGadgetsMask();
    EXPECT_TRUE(top->IsActiveAndEnabled() && !level->IsActiveAndEnabled());
    // One for the top bar, two for both bars, one for the top bar on the way back: 1 + 2 + 1.
    // Making the bars hidden has counted nothing.
    EXPECT_EQ(calls.size(), 4u) << "each showing refreshes what it shows";
    EXPECT_EQ(top, ScreenManager::instance().gadgetPanelTop);
    EXPECT_FALSE(PopupManager::Instance()->HasOpenPopup()) << "they are no popups";
}

}  // namespace rovane
