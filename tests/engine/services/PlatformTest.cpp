/*
 * Checks the services around the game: saved values, notifications, the event log, the device id,
 * files, fetched settings and answers set by scripts. A TestHost made inside another one plays a
 * new start of the program, with services that know only what KeepIn reads from the given folder.
 * The outer host must outlive these starts, since the folder lies in its data folder and goes when
 * it ends.
 */
#include <filesystem>

#include "core/FileTools.h"
#include "core/Saved.h"
#include "core/TestHost.h"
#include "core/Time.h"
#include "engine/services/Analytics.h"
#include "engine/services/Device.h"
#include "engine/services/Files.h"
#include "engine/services/Notifications.h"
#include "engine/services/Platform.h"
#include "engine/services/SignIn.h"

namespace rovane {

TEST(PlatformServices, what_is_saved_and_scheduled_survives_the_end_of_the_program) {
    TestHost outer;
    const std::string folder = Files::GetDataFolder() + "/player";
    std::string id;
    for (const bool isSecondStart : {false, true}) {
        TestHost start;
        Platform& platform = Single<Platform>();
        // Empties the preset id, so that SignIn has to make one at the first start and find the
        // same one at the second.
        platform.device.id = "";
        platform.KeepIn(folder);
        EXPECT_EQ(Saved::GetInt("ReadTOS"), isSecondStart ? 1 : 0);
        EXPECT_EQ(platform.notifications.Count(), isSecondStart ? 1 : 0);
        if (isSecondStart) {
            EXPECT_EQ(SignIn::DeviceId(), id);
            Notifications::Cancel(12344);
            EXPECT_EQ(platform.notifications.Count(), 0);
        } else {
            id = SignIn::DeviceId();
            Saved::SetInt("ReadTOS", 1);
            Notifications::Schedule(12344, UtcNow(), "old", "replaced");
            // The same number replaces the earlier notification, so the second start finds one and
            // not two.
            Notifications::Schedule(12344, UtcNow() + TimeSpan::FromHours(2), "Building", "Farm \"1\"");
            Analytics::Event("GOLD_OUTCOME", {{"Gold", 5}, {"SpendOn", "Time"}, {"SkipTime", 2.5}});
            // Writes the values out before the host ends, as the second start reads them from the
            // folder.
            Saved::Flush();
        }
    }
    EXPECT_EQ(id.size(), 32u);
    using std::filesystem::perms;
    // Only the owner may read or write the log.
    EXPECT_EQ(std::filesystem::status(folder + "/analytics.txt").permissions(),
              perms::owner_read | perms::owner_write);
    EXPECT_EQ(ReadFile(folder + "/analytics.txt"),
              "01/06/2025 12:00:00 GOLD_OUTCOME {\"Gold\": 5, \"SpendOn\": \"Time\", \"SkipTime\": 2.5}\n");
}

TEST(PlatformServices, the_key_to_an_account_survives_damaged_and_missing_values) {
    TestHost outer;
    const std::string folder = Files::GetDataFolder() + "/player", values = folder + "/saved.json";
    std::filesystem::create_directories(folder);
    std::string id;
    // Three states of the saved file: without an id, cut off in the middle, and whole but with a
    // foreign id. The id made in the first round must win each time, so it cannot rest on this
    // file alone.
    for (const std::string text : {"{}", R"({"DeviceId": "0)", R"({"DeviceId": "0"})"}) {
        EXPECT_TRUE(ReplaceFile(values, text));
        TestHost start;
        // Only the cut-off text lacks the closing brace, and only then is a broken file reported.
        if (!text.ends_with('}')) start.ExpectError("saved.json.broken");
        Single<Platform>().device.id = "";
        Single<Platform>().KeepIn(folder);
        if (id.empty()) id = SignIn::DeviceId();  // on a full disk: no value is kept
        EXPECT_EQ(SignIn::DeviceId(), id);
    }
}

TEST(PlatformServices, who_copies_his_old_folder_over_a_new_one_finds_his_account) {
    TestHost outer;
    for (const std::string own : {"1", "2", "3"}) {
        const std::string folder = Files::GetDataFolder() + "/moved" + own;
        // Leaves the traces of three accounts in one folder, as copying folders over each other
        // does. The id in the saved file then decides which of them counts, unlike the foreign "0"
        // above, which has no such trace.
        for (const char* key : {"1", "2", "3"}) EXPECT_TRUE(Files::Write(folder + "/device-" + key, ""));
        EXPECT_TRUE(ReplaceFile(folder + "/saved.json", R"({"DeviceId": ")" + own + R"("})"));
        TestHost start;
        Single<Platform>().device.id = "";
        Single<Platform>().KeepIn(folder);
        EXPECT_EQ(SignIn::DeviceId(), own);
    }
}

TEST(PlatformServices, a_data_folder_that_nobody_named_ends_with_its_side) {
    std::string folder;
    {
        TestHost host;
        folder = Files::GetDataFolder();
        EXPECT_TRUE(Files::Write(folder + "/a/b.txt", "text"));
        EXPECT_EQ(Files::ReadText(folder + "/a/b.txt"), "text");
        // A missing file gives nullopt, which differs from an empty text.
        EXPECT_EQ(Files::ReadText(folder + "/c"), std::nullopt);
    }
    TestHost host;
    EXPECT_FALSE(Files::Exists(folder));
}

TEST(PlatformServices, fetched_settings_count_once_activated_and_are_cached) {
    TestHost host;
    const std::string file = Files::GetDataFolder() + "/remote.json";
    Dict<std::string> defaults;
    defaults.Set("CUS_HOST", "");
    defaults.Set("NO_SKIP_TUT", "[]");
    RemoteConfig::SetDefaults(defaults);

    Files::Write(file, R"({"CUS_HOST": "http://a"})");
    const Shared<RemoteConfig::Fetching> fetching = RemoteConfig::Fetch(1800);
    EXPECT_FALSE(fetching->IsDone());
    Time::BeginFrame(0.1f);
    EXPECT_TRUE(fetching->IsDone());
    // The fetch is done, but its values do not count before Activate; until then the default is
    // given.
    EXPECT_EQ(RemoteConfig::GetText("CUS_HOST"), "");
    RemoteConfig::Activate();
    EXPECT_EQ(RemoteConfig::GetText("CUS_HOST"), "http://a");
    // A key that the fetched file lacks keeps its default.
    EXPECT_EQ(RemoteConfig::GetText("NO_SKIP_TUT"), "[]");

    Files::Write(file, "broken");
    // The last result is still young enough, so the broken file is not even read. An hour later it
    // is too old, and the fetch fails.
    EXPECT_EQ(RemoteConfig::Fetch(1800)->status, RemoteConfig::Status::Success);
    MoveClock(TimeSpan::FromHours(1));
    const Shared<RemoteConfig::Fetching> failing = RemoteConfig::Fetch(1800);
    EXPECT_EQ(failing->outcome, RemoteConfig::Outcome::Failed);
    // A failed fetch keeps the time of the last good one.
    EXPECT_EQ(failing->time, DateTime::At(2025, 1, 6, 12));
}

TEST(PlatformServices, scripts_set_answers_and_hear_what_is_wrong_with_them) {
    TestHost host;
    Platform& platform = Single<Platform>();
    // Answer returns an error text, empty if all is well, so the joined texts are empty only if
    // each call succeeded.
    EXPECT_EQ(platform.Answer("network", "off") + platform.Answer("device", "graphics=Adreno (TM) 640") +
                  platform.Answer("device", "memory=4096") + platform.Answer("device", "language=vi") +
                  platform.Answer("signin", "no such player"),
              "");
    EXPECT_FALSE(Device::IsOnline());
    EXPECT_EQ(Device::GetMemory(), 4096);
    EXPECT_EQ(Device::GetLanguage(), "vi");
    EXPECT_EQ(SignIn::GamesLogin()->error, "no such player");
    EXPECT_FALSE(SignIn::IsSignedIn());
    // Wrong values, keys, numbers and names must each give an error text instead of being passed
    // over in silence.
    for (const auto& [name, value] : {std::pair("network", "of"),
                                      {"device", "memry=1"},
                                      {"device", "memory=x"},
                                      {"advert", "seen"},
                                      {"weather", "fine"},
                                      {"service", "drop /Login"}})
        EXPECT_NE(platform.Answer(name, value), "") << name;
}

TEST(PlatformServices, only_web_pages_are_opened) {
    TestHost host;
    for (const char* address : {"file:///etc/passwd", "-x", "http://a b", "javascript:alert(1)", ""})
        EXPECT_FALSE(Device::OpenPage(address)) << address;
    // The scheme is recognized in capitals too. Only this page is recorded; the refused ones above
    // leave no entry.
    EXPECT_TRUE(Device::OpenPage("HTTPS://example.com/?q=1"));
    EXPECT_EQ(Single<Platform>().device.pages.Count(), 1);
}

}  // namespace rovane
