/*
 * Checks how a table hands out the members of a JSON object by kind. The number getters answer
 * with a fallback when the member is missing or of another kind, and a fault in the text is logged
 * while the members before it stay readable. A test that parses faulty text therefore announces
 * the error to its TestHost first.
 */
#include "core/JsonTable.h"

#include <gmock/gmock.h>

#include "core/TestHost.h"

using namespace rovane;
using testing::ElementsAre;

TEST(JsonTable, members_have_the_kind_that_their_text_gives_them) {
    TestHost host;
    const JsonTable table(
        R"({"a": 1, "long": 3000000000, "half": 0.5, "tiny": 0.12345678901234567890e-330, "no": false, "name": "x", "none": null,
        "b": [1, 2], "bits": [true, false], "words": ["x", "y"], "empty": [], "c": {"d": true, "e": {"f": 7}}, "rows": [{"i": 1}, {"i": 2}]})");
    EXPECT_EQ(table.GetInt("a"), 1);
    EXPECT_EQ(table.GetLong("a"), 1);
    EXPECT_EQ(table.GetDouble("a"), 1);
    // This is above 2147483647, so GetInt falls back to 0 for it further down.
    EXPECT_EQ(table.GetLong("long"), 3'000'000'000);
    EXPECT_EQ(table.GetDouble("half"), 0.5);
    EXPECT_EQ(table.GetDouble("tiny"), 0);
    EXPECT_EQ(table.GetString("name"), "x");
    EXPECT_THAT(table.GetIntArray("b"), ElementsAre(1, 2));
    EXPECT_THAT(table.GetBoolArray("bits"), ElementsAre(true, false));
    EXPECT_THAT(table.GetStringArray("words"), ElementsAre("x", "y"));
    EXPECT_TRUE(table.GetTable("c")->GetBool("d"));
    EXPECT_EQ(table.GetTable("c")->GetTable("e")->GetInt("f"), 7);
    EXPECT_TRUE(table.GetTable("c")->IsNested() && !table.IsNested());
    EXPECT_EQ(table.GetTableArray("rows")[1]->GetInt("i"), 2);

    // Of another kind, null, left out because it was empty, or never there.
    EXPECT_EQ(table.GetInt("name") + table.GetInt("long") + table.GetInt("none"), 0);
    // A double falls back to -1, where the whole numbers fall back to 0.
    EXPECT_EQ(table.GetDouble("name"), -1);
    EXPECT_EQ(table.GetLong("half") + table.GetLong("nothing"), 0);
    EXPECT_FALSE(table.GetIntArray("empty") || table.GetTable("a"));
}

TEST(JsonTable, keeps_what_stood_before_a_fault) {
    const struct {
        const char *rest, *error;
    } cases[] = {{R"("b": [null])", "b: entries"},
                 {R"("b": [1, "x"])", "b: entries"},
                 {R"("a": 2)", "a: comes twice"},
                 {R"("b": )", "Invalid value"}};
    for (const auto& each : cases) {
        TestHost host;
        host.ExpectError(each.error);
        // The fault sits between two good members: a has to survive it, and z must not be there.
        const JsonTable table(R"({"a": 1, )" + std::string(each.rest) + R"(, "z": 1})");
        EXPECT_EQ(table.GetInt("a"), 1);
        EXPECT_FALSE(table.GetValue("z").GetType());
    }
}

TEST(JsonTable, says_what_it_was_made_of) {
    JsonTable table(R"({"a": 1})");
    EXPECT_EQ(table.ToString(), R"({"a": 1})");
    // Parsing again drops the old members, even when the new text is empty.
    table.Parse("");
    EXPECT_FALSE(table.GetValue("a").GetType());
    EXPECT_EQ(JsonTable(Dict<Value>()).ToString(), "JsonTable");
}
