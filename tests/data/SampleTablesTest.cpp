#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "core/Host.h"
#include "core/Json.h"
#include "data/SampleTables.h"
#include "data/TableCheck.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"

using namespace rovane;
using testing::AnyOf;
using testing::Each;
using testing::HasSubstr;

namespace {

struct SampleTablesTest : testing::Test {
    struct Errors final : Log::Listener {
        std::vector<std::string> lines;
        void OnLog(Log::Level level, std::string_view message) override {
            if (level == Log::Level::Error) lines.emplace_back(message);
        }
    };
    Errors errors;
    Host host{&errors};
    HostScope scope{host};
};

}  // namespace

TEST_F(SampleTablesTest, are_whole_and_fit_each_other) {
    ContentCheck check("content");
    for (const char* table : {"Start", "GUI", "Conversation", "InGameMessage"}) {
        const Json::Document texts(
            check.ReadFile(std::string("texts/Localization/Localization_") + table + ".json"));
        for (int i = 0; i < texts.Root()["texts"].Count(); ++i)
            check.Know(Names::Text, texts.Root()["texts"].KeyAt(i));
    }
    CheckTables(check, SampleTables());
    // Whether these exist is for those to say who know all files.
    EXPECT_THAT(errors.lines, Each(AnyOf(HasSubstr("no scene"), HasSubstr("no sprite"),
                                         HasSubstr("no template"), HasSubstr("no sound"))));
}

TEST_F(SampleTablesTest, guide_from_the_first_battle_to_the_last_word) {
    const Dict<Shared<TutorialData>> steps =
        Json::Read<TutorialCfgJson>(SampleTables()["Tutorial"]).Tutorials;
    std::set<std::string> seen;
    for (std::string step = "Tutorial_0"; step != "Tutorial_Done";) {
        ASSERT_TRUE(steps.Has(step)) << step;
        ASSERT_TRUE(seen.insert(step).second) << "round in circles at " << step;
        const std::string next = steps[step]->NextTutName;
        step = next.empty() ? steps.At(steps.IndexOf(step) + 1).key : next;
    }
    // Other rooms' code waits for these.
    for (const char* step : {"1_FixSurvivor",
                             "3",
                             "9",
                             "13",
                             "16_FinishHeadQuater1",
                             "20",
                             "23",
                             "24",
                             "26",
                             "27",
                             "34",
                             "35",
                             "36",
                             "37",
                             "38",
                             "39",
                             "40",
                             "41",
                             "42",
                             "46",
                             "47",
                             "48",
                             "49",
                             "53_ConfirmGem",
                             "54",
                             "54_NeedSurvivor",
                             "56",
                             "58",
                             "58_UpStorage",
                             "61",
                             "62_UpStorage",
                             "65",
                             "65_Confirm",
                             "66",
                             "66_FromBase1",
                             "69_U1_Fix1",
                             "69_U4",
                             "71",
                             "71_NeedSurvivor",
                             "73",
                             "76",
                             "80",
                             "81",
                             "82",
                             "82_FromBase1",
                             "85",
                             "89",
                             "89_Confirm",
                             "90",
                             "91",
                             "92",
                             "93",
                             "94",
                             "98_Fixed1",
                             "99",
                             "102",
                             "102_NeedSurvivor",
                             "104",
                             "ShowPopup"})
        EXPECT_TRUE(steps.Has(std::string("Tutorial_") + step)) << step;
}

TEST_F(SampleTablesTest, let_every_effect_be_heard) {
    Single<GameConfig>().LoadAll(SampleTables());
    for (const auto& sound : std::filesystem::directory_iterator("content/sounds/SFX"))
        EXPECT_TRUE(Single<GameConfig>().OtherCfg->SoundFXGrp.Has(sound.path().stem().string()))
            << sound.path();
}

TEST_F(SampleTablesTest, accept_the_names_that_the_game_proposes) {
    Single<GameConfig>().LoadAll(SampleTables());
    for (const char* language : {"", "_Vietnamese"}) {
        const std::string file =
            std::string("content/texts/Localization") + language + "/Localization_GUI.json";
        const Json::Document texts(ReadFile(file).value());
        for (int i = 1; i <= 19; ++i) {
            const std::string name(texts.Root()["texts"]["PopularName_" + std::to_string(i)].Text());
            EXPECT_EQ(GameConfig::ValidatePlayerName(name), 0) << name;
        }
    }
}
