/*
 * Checks how run scripts are parsed into steps and how bad lines are refused. Read writes a script
 * as a.run into the data folder and hands it to ReadScript, so includes and line numbers come from
 * real files. Good input is compared with the fields of the resulting steps, bad input by the text
 * of the RunError it causes.
 */
#include <gmock/gmock.h>

#include "core/TestHost.h"
#include "engine/runs/Script.h"
#include "engine/services/Files.h"

namespace rovane {

class Script : public testing::Test {
protected:
    std::vector<Step> Read(const std::string& text) {
        const std::string file = Files::GetDataFolder() + "/a.run";
        Files::Write(file, text);
        return ReadScript(file);
    }
    TestHost host;
};

TEST_F(Script, steps_are_read_with_their_defaults_and_what_they_include) {
    Files::Write(Files::GetDataFolder() + "/parts/login.run", "tap Ok\n");
    const std::vector<Step> steps = Read(
        "# the first minutes\n"
        "  include parts/login.run   # shared\n"
        "drag screen:10,-20 to \"Slot 1\"\n"
        "wait for not text \"a \\\"b\\\" # c\" within 2.5\n"
        "expect Shop.offers[0].Price != 5\n"
        "call Shop.Buy box 3\n"
        "clock +3600\n");
    // Seven lines give six steps: the remark gives none, and the include is replaced by the one
    // step of login.run, which keeps its own file and line.
    ASSERT_EQ(steps.size(), 6u);
    EXPECT_THAT(steps[0].line, testing::EndsWith("login.run:1: tap Ok"));
    EXPECT_EQ(steps[1].texts, (std::vector<std::string>{"screen:10,-20", "Slot 1"}));
    // No number is written in the drag line, so 0.5 is the default.
    EXPECT_EQ(steps[1].numbers, std::vector<float>{0.5f});
    // Inside quotes a # starts no remark, and an escaped quote becomes a plain one.
    EXPECT_EQ(steps[2].condition.name, "a \"b\" # c");
    EXPECT_TRUE(steps[2].condition.isNot);
    EXPECT_EQ(steps[2].numbers, std::vector<float>{2.5f});
    EXPECT_EQ(steps[3].condition.comparison + steps[3].condition.value, "!=5");
    EXPECT_EQ(steps[4].texts.size(), 3u);
    EXPECT_EQ(steps[5].numbers, std::vector<float>{3600});
}

TEST_F(Script, a_wrong_line_is_named_before_the_run_begins) {
    const struct {
        const char* line;
        const char* reason;
    } cases[] = {
        {"tab Ok", "no step is called 'tab'"},
        {"tap", "something is missing: tap T"},
        {"tap Ok now", "'now' is too much"},
        {"hold Ok long", "'long' is no number"},
        {"wait -1", "'-1' is no number"},
        {"drag A onto B", "'onto' where 'to' belongs"},
        {"expect Gamer.Food >", "the condition is not complete"},
        {"type \"half", "does not end with one"},
        {"include nowhere.run", "cannot read"},
        {"include a.run", "without end"},
    };
    for (const auto& each : cases) {
        try {
            Read(std::string("back\n") + each.line);
            ADD_FAILURE() << each.line;
        } catch (const RunError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(std::string("a.run:2: ") + each.line));
            EXPECT_THAT(error.what(), testing::HasSubstr(each.reason));
        }
    }
}

}  // namespace rovane
