/*
 * Checks that singles, the clock, saved values, texts and random numbers belong to the host in
 * scope and not to the process. A nested host hides the outer one until its block ends, and with
 * no host in scope asking for a single throws. Table and Rules write their ends into the shared
 * story, which has to be cleared before the order is read from it.
 */
#include "core/Host.h"

#include <gtest/gtest-spi.h>

#include "core/Saved.h"
#include "core/TestHost.h"
#include "core/Texts.h"

using namespace rovane;

namespace {

std::string story;

struct Table {
    int rows = 0;
    ~Table() { story += "table "; }
    static void Describe(Class<Table>& c) { FIELD(rows); }
};

/// Needs the table from its first moment to its last.
struct Rules {
    // The first use creates the table inside this constructor, so the table is complete before the
    // rules are and ends after them. It raises rows from 0 to 1, and the 4 added by the test make
    // 5.
    Rules() { ++Single<Table>().rows; }
    ~Rules() { story += "rules of " + std::to_string(Single<Table>().rows) + " "; }
};

}  // namespace

TEST(Host, singles_end_with_their_host_and_what_they_stand_on_ends_last) {
    story.clear();
    std::optional<Host> host(std::in_place);
    {
        const HostScope scope(*host);
        Single<Rules>();
        Single<Table>().rows += 4;
        EXPECT_EQ(host->FindSingle(ClassOf<Table>().Name()).object, &Single<Table>());
        EXPECT_FALSE(host->FindSingle(NameOfType<Rules>()).object);  // not described
        {
            TestHost other;
            EXPECT_EQ(Single<Table>().rows, 0);
        }
        EXPECT_EQ(story, "table ");
        EXPECT_EQ(Single<Table>().rows, 5);
    }
    EXPECT_THROW(Single<Table>(), NoneError);
    story.clear();
    host.reset();
    EXPECT_EQ(story, "rules of 5 table ");
}

TEST(Host, two_sides_share_nothing) {
    TestHost game;
    SetServerOffset(TimeSpan::FromSeconds(90).ticks);
    Saved::SetInt("Music", 1);
    Texts::Merge(R"({"language": "English", "texts": {"Yes": "Yes!"}})");
    const int first = Random::Int(0, 1000);
    {
        TestHost service;
        MoveClock(TimeSpan::FromHours(1));
        EXPECT_EQ(ServerNow(), DateTime::At(2025, 1, 6, 13));
        EXPECT_FALSE(Saved::Has("Music"));
        EXPECT_FALSE(Texts::Has("Yes"));
        EXPECT_EQ(Random::Int(0, 1000), first);
    }
    EXPECT_EQ(UtcNow(), DateTime::At(2025, 1, 6, 12));
    EXPECT_EQ(ServerNow(), DateTime::At(2025, 1, 6, 12, 1, 30));
    EXPECT_EQ(L("Yes"), "Yes!");
}

TEST(TestHost, fails_for_errors_that_nobody_announced_and_for_announced_ones_that_never_came) {
    {
        TestHost host;
        host.ExpectError("no wheels");
        Log::Warning("a warning passes");
        Log::Error("ATV_B1 has no wheels");
        // The error before has used up the one announcement, so the same text now counts as a
        // failure.
        EXPECT_NONFATAL_FAILURE(Log::Error("ATV_B1 has no wheels"), "logged error: ATV_B1");
    }
    EXPECT_NONFATAL_FAILURE(
        {
            TestHost host;
            host.ExpectError("no wheels");
        },
        "no error was logged");
}
