/*
 * Checks the real content of the game rather than the tiny tables: that the tables fit each other,
 * that sound files are used, that texts name the right figures and that proposed names are valid.
 * Each test reads from content/ relative to the working directory, so it must run where that
 * directory lies. The fixture gives each test its own host and collects the errors that are
 * logged.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "core/FileTools.h"
#include "core/Host.h"
#include "core/Json.h"
#include "data/SampleTables.h"
#include "data/TableCheck.h"
#include "data/config/ChapterCfg.h"
#include "data/config/MapCfg.h"
#include "data/config/OtherConfig.h"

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
    // The order matters: the host gets a pointer to errors, and the scope refers to the host. They
    // are destroyed in reverse, so the listener outlives both.
    Errors errors;
    Host host{&errors};
    HostScope scope{host};
};

}  // namespace

TEST_F(SampleTablesTest, are_whole_and_fit_each_other) {
    ContentCheck check("content");
    // The keys must be known before CheckTables runs, or every text that a table names would be
    // reported as missing.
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

TEST_F(SampleTablesTest, let_every_effect_be_heard) {
    Single<GameConfig>().LoadAll(SampleTables());
    // The file name without its extension is the key, so a new sound file needs an entry in
    // SoundFXGrp. Subdirectories are not entered.
    for (const auto& sound : std::filesystem::directory_iterator("content/sounds/SFX"))
        EXPECT_TRUE(Single<GameConfig>().OtherCfg->SoundFXGrp.Has(sound.path().stem().string()))
            << sound.path();
}

TEST_F(SampleTablesTest, hold_the_figures_that_texts_name) {
    const GameConfig& config = Single<GameConfig>();
    Single<GameConfig>().LoadAll(SampleTables());
    // The fraction is cut off, since the text names a whole number.
    const int bridge = int(config.m_Chapter["Chapter1"]->MainMap.Last()->BattleConfig.RecommendPL);
    struct {
        const char *table, *text;
        int figure;
    } const cases[] = {{"GUI", "MoTa_VP_Loa1", GameConfig::GetLoudspeakerSurvivors("VP_Loa1")},
                       {"GUI", "MoTa_VP_Loa2", GameConfig::GetLoudspeakerSurvivors("VP_Loa2")},
                       {"GUI", "MoTa_VP_Loa3", GameConfig::GetLoudspeakerSurvivors("VP_Loa3")},
                       {"Conversation", "Talk_Tut_101_1", bridge}};
    for (const std::string language : {"", "_Vietnamese"})
        for (const auto& each : cases) {
            // A missing file makes value() throw, which fails the test instead of skipping a
            // language.
            const Json::Document texts(
                ReadFile("content/texts/Localization" + language + "/Localization_" + each.table + ".json")
                    .value());
            // The space in front keeps a figure such as 5 from being found inside 15.
            EXPECT_THAT(std::string(texts.Root()["texts"][each.text].Text()),
                        HasSubstr(" " + std::to_string(each.figure)));
        }
}

TEST_F(SampleTablesTest, accept_the_names_that_the_game_proposes) {
    Single<GameConfig>().LoadAll(SampleTables());
    for (const char* language : {"", "_Vietnamese"}) {
        const std::string file =
            std::string("content/texts/Localization") + language + "/Localization_GUI.json";
        const Json::Document texts(ReadFile(file).value());
        for (int i = 1; i <= 19; ++i) {
            const std::string name(texts.Root()["texts"]["PopularName_" + std::to_string(i)].Text());
            // Zero means that the name is accepted; other results are reasons to refuse it.
            EXPECT_EQ(GameConfig::ValidatePlayerName(name), 0) << name;
        }
    }
}
