/*
 * Plays through whole starts of the program against a server in memory and a folder that stands
 * for the device. `World` describes what the servers hold, `Offer` publishes it, and each `Start`
 * is one run that reads and leaves files in the folder. A later `Start` on the same folder
 * therefore shows what was remembered, and the list of downloads shows what was fetched again.
 * Changes to the world reach a running server only through another `Offer`.
 */
#include <filesystem>

#include "app/BaseManager.h"
#include "app/PackServer.h"
#include "app/content/ContentDownload.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/TinyTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/PopupList.h"
#include "net/ServerApiClient.h"
#include "player/SettingPopup.h"
#include "ui/UiScene.h"
#include "ui/popups/OKPopup.h"

namespace rovane {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

constexpr const char* Service = "http://127.0.0.1:8420/Data.asmx/StartGame";

/// What the servers have: two languages, tables, and a home base.
struct World {
    Dict<std::string> tables = TinyTables();
    std::string greeting = "Xin chào";
    std::string base = R"({"scene": "Main", "objects": [{"id": "depot"}]})";

    // Replaces the table Other, so that exactly English and Vietnamese are on offer and one farm
    // map is named.
    World() {
        tables.Set("Other", R"({"CommonRatio": 1, "RareRatio": 1, "Languages": ["English", "Vietnamese"],
            "MapFarm2ByChapter": {"Chapter1": {"Name": "Scrapyard"}}})");
    }
    // Copies the present state to the server: tables and texts under one address, scene and
    // templates under another. Tests call it again after changing a table.
    void Offer(PackServer& server) const {
        std::vector<PackedFile> files;
        for (const auto& [name, text] : tables) files.push_back({"tables/" + name + ".json", text});
        const std::string texts =
            R"({"language": "Vietnamese", "texts": {"Greeting": ")" + greeting + R"("}})";
        server.Offer(
            "http://config/", "config",
            {{"bundle_configs", files},
             {"bundle_Vietnamese", {{"texts/Localization_Vietnamese/Localization_GUI.json", texts}}}});
        server.Offer("http://packs/", "rovane_pub",
                     {{"scenes/main", {{"scenes/Main.json", base}}},
                      {"bundle_resources",
                       {{"templates/Prefabs/Vehicles_Selection_Scene_PREFAB.json", R"({"id": "lot"})"}}}});
        // The start request is answered with the addresses of both pack servers, which lead to
        // everything offered above.
        server.files[Service] =
            R"({"ErrorCode": 1, "ConfigURL": "http://config/", "ResourceURL": "http://packs/"})";
    }
};

/// One start of the program on a device with this folder.
class Start {
public:
    // The device folder is set before any application object exists, because `Begin` already reads
    // what earlier runs left there.
    Start(const World& world, const std::string& folder) : server(scene.platform) {
        scene.platform.KeepIn(folder);
        world.Offer(server);
    }
    // Kept apart from the constructor, so that a test can first allow errors or change addresses.
    // The four seconds give requests and questions time to come up.
    void Begin() {
        app = scene.Add<BaseManager>();
        scene.Advance(4);
    }
    // Gives an empty text when no question is open.
    std::string GetMessage() {
        return OKPopup::instance ? OKPopup::instance->GetObject().GetInChildren<Label>()->GetText() : "";
    }
    // Needs an open question. Closing it this way counts as agreeing, and the time after it lets
    // the downloads run.
    void PressOk() {
        OKPopup::instance->OnBackBtnClick();
        scene.Advance(4);
    }
    // The flag alone is not enough: the object from the offered scene must be there as well.
    bool IsInMain() const { return app->IsStartupComplete() && bool(Scenes::Find("depot")); }
    // Gives the packs fetched since the last call and empties the list. From a request ending in
    // "Android/scenes/main" it takes "scenes/main", skipping the 8 characters of "Android/". POST
    // requests are left out.
    std::vector<std::string> TakeDownloads() {
        std::vector<std::string> packs;
        for (const std::string& line : std::exchange(server.asked, {}))
            if (line.starts_with("GET ")) packs.push_back(line.substr(line.find("Android/") + 8));
        return packs;
    }

    // The order matters: `server` is built from `scene.platform`, so `scene` has to be declared
    // before it.
    UiScene scene;
    PackServer server;
    Ref<BaseManager> app;
};

struct Startup : testing::Test {
    // Each test begins on an empty device, whatever an earlier run has left. Several starts within
    // one test share the folder.
    Startup() { std::filesystem::remove_all(folder); }
    const std::string folder = testing::TempDir() + "/startup";
    World world;
};

TEST_F(Startup, fetches_all_once_and_then_only_what_has_changed) {
    {
        // The block ends this run completely before the next one opens the same folder.
        Start first(world, folder);
        first.Begin();
        EXPECT_THAT(first.GetMessage(), HasSubstr("bytes"));
        EXPECT_FALSE(first.IsInMain()) << "the player has not agreed yet";
        first.PressOk();
        EXPECT_TRUE(first.IsInMain());
        EXPECT_THAT(first.TakeDownloads(),
                    UnorderedElementsAre("config", "bundle_configs", "bundle_Vietnamese", "rovane_pub",
                                         "bundle_resources", "scenes/main"));
    }
    {
        Start second(world, folder);
        second.Begin();
        EXPECT_TRUE(second.IsInMain()) << "nothing to ask";
        // The two lists of packs are fetched at each start, because only they tell whether
        // anything has changed.
        EXPECT_THAT(second.TakeDownloads(), UnorderedElementsAre("config", "rovane_pub"));
    }
    world.greeting = "Chào";
    Start third(world, folder);
    third.Begin();
    EXPECT_TRUE(third.IsInMain());
    // The greeting lies in the Vietnamese pack alone, so just that one is added to the two lists.
    EXPECT_THAT(third.TakeDownloads(), UnorderedElementsAre("config", "bundle_Vietnamese", "rovane_pub"));
}

TEST_F(Startup, with_a_damaged_table_waits_for_a_sound_one) {
    const std::string sound = world.tables.Find("Map");
    // The text breaks off in the middle of the object and cannot be read as JSON.
    world.tables.Set("Map", "{\"Chapter1\": ");
    Start start(world, folder);
    start.scene.AllowErrors();
    start.Begin();
    EXPECT_EQ(start.GetMessage(), L("Mes_ReDownloadConfig"));
    EXPECT_FALSE(Single<GameConfig>().IsLoaded);
    // The server still has the damaged table, so agreeing leads to the same question again.
    start.PressOk();
    EXPECT_EQ(start.GetMessage(), L("Mes_ReDownloadConfig"));

    world.tables.Set("Map", sound);
    world.Offer(start.server);
    start.PressOk();
    EXPECT_TRUE(Single<GameConfig>().IsLoaded);
    // The tables are in order now, and one more question has to be agreed to before the depot
    // opens.
    start.PressOk();
    EXPECT_TRUE(start.IsInMain());
}

TEST_F(Startup, speaks_the_chosen_language_from_then_on) {
    {
        Start first(world, folder);
        first.Begin();
        EXPECT_EQ(first.app->GetLanguage(), "English");
        first.app->SetLanguage("Vietnamese");
        EXPECT_EQ(L("Greeting"), "Xin chào");
        EXPECT_EQ(L("GUI_Yes"), "Có") << "what is built in of that language";
        // Not among the languages of the table Other, so English takes its place.
        first.app->SetLanguage("Klingon");
        EXPECT_EQ(first.app->GetLanguage(), "English");
        SettingPopup::Create();
        // This time the choice is made as a player makes it, in the list and by closing the popup.
        // The next start has to find it.
        Scenes::Find("LanguageList")->Get<PopupList>()->Select("Vietnamese");
        SettingPopup::instance->OnCloseClick();
        first.scene.Frame();
    }
    Start second(world, folder);
    // `Begin` would let four seconds pass, but the built-in texts must be right before any time
    // has gone by.
    second.app = second.scene.Add<BaseManager>();
    EXPECT_EQ(L("GUI_Yes"), "Có") << "before anything is downloaded";
    second.scene.Advance(4);
    EXPECT_EQ(L("Greeting"), "Xin chào");
}

TEST_F(Startup, finds_its_servers_by_file_remote_configuration_and_reply) {
    // Creates the folder first, since the fixture has removed it.
    const auto write = [this](const char* file, const std::string& text) {
        std::filesystem::create_directories(folder);
        ReplaceFile(folder + "/" + file, text);
    };
    // The order of precedence: the first line of the file, then the remote configuration, then the
    // built-in address. An empty first line counts as no address, even if another line follows.
    // The {0} in the remote address becomes the version, here 1.0.0.
    const struct {
        const char *file, *remote, *asked;
    } cases[] = {
        {"", "{}", "POST http://127.0.0.1:8420/Data.asmx/StartGame"},
        {"\nhttp://late\n", "{}", "POST http://127.0.0.1:8420/Data.asmx/StartGame"},
        {"", R"({"CUS_HOST": "http://remote/v{0}"})", "POST http://remote/v1.0.0/StartGame"},
        {"http://mine\n", R"({"CUS_HOST": "http://remote"})", "POST http://mine/StartGame"},
    };
    for (const auto& each : cases) {
        write("host.url", each.file);
        write("remote.json", each.remote);
        Start start(world, folder);
        // True for the two cases that end in a bare "/StartGame", those whose address comes from
        // the file or the remote configuration.
        const bool isNamed = !std::string(each.asked).ends_with("/Data.asmx/StartGame");
        if (isNamed) ServerApiClient::Instance()->BaseUrl = "";  // he needs none of his own
        start.app = start.scene.Add<BaseManager>();
        // Long enough for the first request, which is all that is compared.
        start.scene.Advance(0.2f);
        EXPECT_THAT(start.server.asked, Contains(each.asked)) << each.file << each.remote;
    }
    // The last case left an address of its own in this file, and it would go before the reply of
    // the service.
    write("host.url", "");
    // The first host offers nothing and the second is where the packs lie, so the start has to
    // move on to the mirror after failing.
    write("remote.json", R"({"CUS_AB_RES": "http://other/", "CUS2_AB_RES": "http://packs/"})");
    Start start(world, folder);
    start.scene.AllowErrors();
    start.Begin();
    EXPECT_THAT(start.server.asked, Contains("GET http://other/Android/rovane_pub"));
    EXPECT_TRUE(OKPopup::instance) << "the mirror knows the sizes";
    start.PressOk();
    EXPECT_TRUE(start.IsInMain()) << "and has the packs";
}

TEST_F(Startup, asks_no_stranger_for_his_depot) {
    Start start(world, folder);
    ServerApiClient::Instance()->BaseUrl = "";  // his own service does not run
    start.Begin();
    EXPECT_EQ(start.GetMessage(), L("Mes_NoService"));
    // Without any address not one request goes out, not even for packs.
    EXPECT_THAT(start.server.asked, IsEmpty());
}

TEST_F(Startup, looks_at_the_tables_again_after_a_long_pause) {
    Start start(world, folder);
    start.Begin();
    start.PressOk();
    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::BaseMapScreen);
    // Throws away the downloads of the start, so that the next call shows only what the pause has
    // caused.
    start.TakeDownloads();
    // The clock moves between the two calls of `Pause`, so the whole span counts as time away. The
    // two seconds afterwards leave room for a download.
    const auto leave = [&](double seconds) {
        start.scene.engine.Pause(true);
        MoveClock(TimeSpan::FromSeconds(seconds));
        start.scene.engine.Pause(false);
        start.scene.Advance(2);
    };
    // The limit is tested closely: 40 seconds away cause no request, 41 do.
    leave(40);
    EXPECT_THAT(start.TakeDownloads(), IsEmpty());

    world.tables.Set("Vehicle", R"({"Van": {"Count": 6, "LevelStats": [{"HP": 90, "Damage": 10}]}})");
    world.Offer(start.server);
    leave(41);
    // Only the tables are looked at, so the list of the scene packs is not fetched as it is at a
    // start.
    EXPECT_THAT(start.TakeDownloads(), UnorderedElementsAre("config", "bundle_configs"));
    EXPECT_TRUE(Single<GameConfig>().m_vehicleCfg.Has("Van"));
}

TEST(ByteSizes, count_in_thousands) {
    // A unit changes only above a thousand of the one before: 1000 stays in bytes and 1'000'000
    // stays in KB, while 2500 becomes 2.50 KB.
    const std::pair<std::int64_t, const char*> cases[] = {{900, "900 bytes"},
                                                          {1000, "1000 bytes"},
                                                          {2500, "2.50 KB"},
                                                          {1'000'000, "1000.00 KB"},
                                                          {15'300'000, "15.30 MB"}};
    for (const auto& [bytes, text] : cases) EXPECT_EQ(FormatByteSize(bytes), text);
}

}  // namespace
}  // namespace rovane
