/*
 * Checks rounding, dates, clocks, random numbers and the small helpers built on them, mostly at
 * their limits. Conversions clamp to the range of their result instead of overflowing. Tests that
 * need a clock, texts or random numbers first create a host, which supplies them to the static
 * calls. Counts of random draws are compared with a tolerance around the expected share.
 */
#include "core/Numbers.h"

#include <gmock/gmock.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "core/ChanceRoll.h"
#include "core/CommonUtils.h"
#include "core/GameUtils.h"
#include "core/TestHost.h"
#include "core/Texts.h"
#include "core/Time.h"

using namespace rovane;

TEST(Numbers, every_rounding_has_its_own_halves_and_holds_at_the_limits) {
    const struct {
        double value;
        int truncated, floor, ceil, halfUp, halfEven;
    } cases[] = {
        {2.5, 2, 2, 3, 3, 2},
        {3.5, 3, 3, 4, 4, 4},
        {-2.5, -2, -3, -2, -2, -2},
        {-0.5, 0, -1, 0, 0, 0},
        {0.1, 0, 0, 1, 0, 0},
        {1e300, INT32_MAX, INT32_MAX, INT32_MAX, INT32_MAX, INT32_MAX},
        {-INFINITY, INT32_MIN, INT32_MIN, INT32_MIN, INT32_MIN, INT32_MIN},
        {2147483647.5, INT32_MAX, INT32_MAX, INT32_MAX, INT32_MAX, INT32_MAX},
        {NAN, 0, 0, 0, 0, 0},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(Truncate(each.value), each.truncated) << each.value;
        EXPECT_EQ(Floor(each.value), each.floor) << each.value;
        EXPECT_EQ(Ceil(each.value), each.ceil) << each.value;
        EXPECT_EQ(RoundHalfUp(each.value), each.halfUp) << each.value;
        // As a float 2147483647.5 becomes 2147483648, which is already outside int, so this
        // overload has to clamp too.
        EXPECT_EQ(RoundHalfUp(float(each.value)), each.halfUp) << each.value;
        EXPECT_EQ(RoundHalfEven(each.value), each.halfEven) << each.value;
    }
    EXPECT_EQ(TruncateToLong(9.3e18), INT64_MAX);
    EXPECT_EQ(TruncateToLong(3e9 + 0.5), 3'000'000'000);
    // Both 0.125 and 0.375 are exact in binary and so are true halves at two places; the even
    // neighbours are 0.12 and 0.38.
    EXPECT_EQ(RoundHalfEven(0.125, 2), 0.12);
    EXPECT_EQ(RoundHalfEven(0.375, 2), 0.38);
}

TEST(TimeSpan, has_parts_and_totals) {
    const TimeSpan span = TimeSpan::FromDays(1) + TimeSpan::FromMinutes(65) + TimeSpan::FromSeconds(7.5);
    EXPECT_EQ(span.Days(), 1);
    EXPECT_EQ(span.Hours(), 1);
    EXPECT_EQ(span.Minutes(), 5);
    EXPECT_EQ(span.Seconds(), 7);
    // 1440 + 65 minutes and 7.5 / 60 = 0.125 make 1505.125. The parts above drop the fraction, and
    // a negative span has negative parts.
    EXPECT_EQ(span.TotalMinutes(), 1505.125);
    EXPECT_EQ((-span).Minutes(), -5);
}

TEST(DateTime, sums_stay_within_the_calendar) {
    const DateTime noon = DateTime::At(2024, 2, 28, 12);
    EXPECT_EQ((noon + TimeSpan::FromDays(2)).ToText(), "03/01/2024 12:00:00");
    EXPECT_EQ(noon.Date(), DateTime::At(2024, 2, 28));
    EXPECT_EQ(noon.TimeOfDay(), TimeSpan::FromHours(12));
    EXPECT_EQ(noon - DateTime::At(2024, 2, 27), TimeSpan::FromDays(1.5));
    EXPECT_EQ((DateTime::Latest() - DateTime()).Days(), 3'652'058);
    // Sums stop at the first and last moment of the calendar instead of wrapping round.
    EXPECT_EQ(DateTime() - TimeSpan::FromDays(1), DateTime());
    EXPECT_EQ(noon + TimeSpan::FromSeconds(1e300), DateTime::Latest());  // a service may send any number
    EXPECT_EQ(DateTime::Latest().ToText(), "12/31/9999 23:59:59");
}

TEST(Clock, a_running_clock_can_be_moved_on) {
    // This is a Host and not a TestHost: its clock runs on, so the results are checked as ranges.
    Host host;
    const HostScope scope(host);
    const DateTime before = UtcNow();
    EXPECT_GT(before, DateTime::At(2024, 1, 1));
    MoveClock(TimeSpan::FromDays(10));
    const TimeSpan passed = UtcNow() - before;
    EXPECT_TRUE(passed >= TimeSpan::FromDays(10) && passed < TimeSpan::FromDays(10.5));
    // Local time is at most 14 hours from UTC. The 0.1 leaves room for the time between the two
    // calls.
    EXPECT_LE(std::abs((LocalNow() - UtcNow()).TotalHours()), 14.1);
}

TEST(Clock, the_players_own_goes_by_his_zone_and_its_summer_time) {
    Host host;
    const HostScope scope(host);
    const auto show = [](const char* there, DateTime utc) {
        setenv("TZ", there, 1);
        // The C library keeps the zone it has read, so a change to TZ needs this call to take
        // hold.
        tzset();
        return ToLocal(utc).ToText();
    };
    // In a TZ text the sign counts westward, so -5:30 lies ahead of UTC and 20:00 becomes 01:30 on
    // the next day.
    EXPECT_EQ(show("IST-5:30", DateTime::At(2025, 1, 6, 20)), "01/07/2025 01:30:00");
    const char* const pacific = "PST8PDT,M3.2.0,M11.1.0";
    EXPECT_EQ(show(pacific, DateTime::At(2025, 3, 9, 9, 59)), "03/09/2025 01:59:00");
    // One minute after 01:59 local clocks show 03:00, because summer time skips the hour from 2 to
    // 3.
    EXPECT_EQ(show(pacific, DateTime::At(2025, 3, 9, 10)), "03/09/2025 03:00:00");
    // The environment belongs to the whole process and would carry the zone into later tests.
    unsetenv("TZ");
    tzset();
}

TEST(Time, game_time_follows_the_scale_and_never_leaps) {
    TestHost host;
    Time::BeginFrame(0.05f);
    Time::SetScale(2);
    // A new scale counts from the next BeginFrame, so the frame already begun keeps its 0.05.
    EXPECT_EQ(Time::Delta(), 0.05f);
    Time::BeginScene();
    Time::BeginFrame(3);  // a hitch
    EXPECT_EQ(Time::Delta(), 0.2f);
    EXPECT_EQ(Time::UnscaledDelta(), 3);
    Time::SetScale(0);
    Time::BeginFrame(1);
    EXPECT_EQ(Time::Delta(), 0);
    // Game time is 0.05 + 0.2 + 0, of which only the 0.2 came after BeginScene. Real time ignores
    // scale and limit: 0.05 + 3 + 1 = 4.05.
    EXPECT_FLOAT_EQ(Time::Now(), 0.25f);
    EXPECT_FLOAT_EQ(Time::SinceSceneLoad(), 0.2f);
    EXPECT_FLOAT_EQ(Time::Real(), 4.05f);
    EXPECT_EQ(Time::Frame(), 3);
}

TEST(Random, stays_within_its_bounds_and_repeats_with_its_seed) {
    TestHost host;
    int counts[6] = {};
    float least = 9, greatest = 0, sum = 0;
    for (int i = 0; i < 60'000; ++i) {
        // The upper bound is left out, so the draws run from -3 to 2 and the shift by 3 fills the
        // six counters.
        ++counts[Random::Int(-3, 3) + 3];
        const float number = Random::Float(2, 4);
        least = std::min(least, number);
        greatest = std::max(greatest, number);
        sum += number;
    }
    for (const int count : counts) EXPECT_NEAR(count, 10'000, 400);
    EXPECT_TRUE(least >= 2 && least < 2.001f && greatest <= 4 && greatest > 3.999f);
    EXPECT_NEAR(sum / 60'000, 3, 0.02f);
    EXPECT_EQ(Random::Int(5, 5), 5);
    for (int i = 0; i < 100; ++i) {
        // The width of this range does not fit into an int.
        const int any = Random::Int(INT32_MIN, INT32_MAX);
        EXPECT_LT(any, INT32_MAX);
        // With the bounds reversed the first is still included and the second is not, which leaves
        // 3 and 2.
        const int down = Random::Int(3, 1);
        EXPECT_TRUE(down == 3 || down == 2);
    }
    Random::Seed(7);
    const int first = Random::Int(0, 1 << 30);
    EXPECT_NE(Random::Int(0, 1 << 30), first);
    Random::Seed(7);
    EXPECT_EQ(Random::Int(0, 1 << 30), first);
}

TEST(ChanceRoll, a_hundred_percent_is_certain) {
    TestHost host;
    ChanceRoll roll(100);
    int hits = 0;
    for (int i = 0; i < 1000; ++i) EXPECT_TRUE(roll.Roll());
    roll.SetPercent(30);
    for (int i = 0; i < 10'000; ++i) hits += roll.Roll();
    EXPECT_NEAR(hits, 3000, 150);
}

TEST(GameUtils, positions_are_read_from_records) {
    // Numbers after the third are ignored. Too few, an empty one or one that cannot be read gives
    // the default position as a whole, never a partly filled one. The last row shows that 1e2 is
    // accepted, so the row before it is refused for its nan.
    const struct {
        const char* text;
        Vec3 position;
    } cases[] = {{"(1.5, 2, -3)", {1.5f, 2, -3}},
                 {"(1,2,3,4)", {1, 2, 3}},
                 {"(1, 2)", {}},
                 {"", {}},
                 {"(", {}},
                 {"(1, x, 3)", {}},
                 {"(1, , 3)", {}},
                 {"(1e2, 0, nan)", {}},
                 {"( 1e2 ,+1, .5 )", {100, 1, 0.5f}}};
    for (const auto& each : cases) EXPECT_EQ(GameUtils::ParseVector3(each.text), each.position) << each.text;
    EXPECT_EQ(GameUtils::ParseVector4("(-20.0, 20.0, 30.0, -10.0)"), Vec4(-20, 20, 30, -10));
    EXPECT_EQ(GameUtils::ParseVector4("(1, 2, 3)"), Vec4(0));
}

TEST(GameUtils, time_spans_name_only_the_parts_that_count) {
    TestHost host;
    Texts::Merge(R"({"language": "English", "texts": {"TimeFormat_Ngay": "{0}d ", "TimeFormat_Gio": "{0}h ",
        "TimeFormat_Phut": "{0}m ", "TimeFormat_Giay": "{0}s"}})");
    // Parts that are zero are left out. The blank belongs to the text of the minutes, so it stays
    // at the end when no seconds follow.
    EXPECT_EQ(GameUtils::FormatTimeSpan(TimeSpan::FromDays(1) + TimeSpan::FromMinutes(5)), "1d 5m ");
    EXPECT_EQ(GameUtils::FormatTimeSpan(TimeSpan::FromSeconds(3601)), "1h 1s");
    EXPECT_EQ(GameUtils::FormatTimeSpan(TimeSpan::FromSeconds(-90)), "");
}

namespace {
// The greatest value is not declared last, so MaxEnumValue has to compare the values.
ENUM(Weather, Sun, Rain = 9, Fog = 4)
}

TEST(GameUtils, small_jobs_on_texts_and_enumerations) {
    TestHost host;
    // A 9 grows into 10 and lengthens the text. A text without a digit at its end throws.
    EXPECT_EQ(GameUtils::IncrementLastDigit("Level9"), "Level10");
    EXPECT_EQ(GameUtils::IncrementLastDigit("Chapter1"), "Chapter2");
    EXPECT_THROW(GameUtils::IncrementLastDigit("Level"), std::invalid_argument);
    EXPECT_EQ(GameUtils::ParseEnum<Weather>("rAIN"), Weather::Rain);
    EXPECT_THROW(GameUtils::ParseEnum<Weather>("Rai"), std::invalid_argument);
    EXPECT_EQ(GameUtils::MaxEnumValue<Weather>(), Weather::Rain);
    for (int i = 0; i < 20; ++i) EXPECT_NE(NameOf(GameUtils::RandomEnumValue<Weather>()).size(), 1u);
    EXPECT_THAT(GameUtils::MakeShortId(), testing::MatchesRegex("[0-9a-f]{8}[1-9][0-9]"));
    EXPECT_NE(GameUtils::MakeShortId(), GameUtils::MakeShortId());
    EXPECT_EQ(GameUtils::MakeLabelRows("Row", 2)[1].Find("label"), "Row1");
    const PositionEntry near{1, {1, 0, 0}}, far{2, {0, 5, 0}};
    EXPECT_EQ(GameUtils::CompareByDistance(far, near, Vec3(0)), 1);
    EXPECT_EQ(GameUtils::CompareByDistance(near, near, Vec3(0)), 0);
}

TEST(CommonUtils, picks_differ_from_each_other) {
    TestHost host;
    int firsts[5] = {};
    for (int i = 0; i < 500; ++i) {
        // Asking for 5 out of 3 gives each of the three once and does not fail.
        EXPECT_THAT(CommonUtils::PickDistinctRandom(3, 5), testing::UnorderedElementsAre(0, 1, 2));
        const List<int> two = CommonUtils::PickDistinctRandom(5, 2);
        EXPECT_TRUE(two.Count() == 2 && two[0] != two[1]);
        // Counts the second pick, which must be as even as a first one: 500 draws over 5 values
        // are about 100 each.
        ++firsts[two[1]];
    }
    for (const int count : firsts) EXPECT_NEAR(count, 100, 40);
    // Picking nothing gives an empty list, which unlike none tests as true.
    EXPECT_TRUE(CommonUtils::PickDistinctRandom(5, 0));
    // Height is left out: 3 across and 4 along make a distance of 5, whatever the 9 in y. Exactly
    // 5 is not yet out of range.
    EXPECT_TRUE(CommonUtils::IsOutOfRange({0, 0, 0}, {3, 9, 4}, 4.9f));
    EXPECT_FALSE(CommonUtils::IsOutOfRange({0, 0, 0}, {3, 9, 4}, 5));
    EXPECT_FALSE(CommonUtils::IsInRange({0, 0, 0}, {3, 9, 4}, 5, false));
}

TEST(CommonUtils, files_give_back_only_the_type_that_they_hold) {
    const std::string file = testing::TempDir() + "record.txt";
    std::remove(file.c_str());
    EXPECT_THROW(CommonUtils::LoadXml<List<int>>(file), std::runtime_error);
    // Markup signs and a text that already looks escaped have to come back unchanged, "&lt;" not
    // as "<".
    const List<std::string> names{"<b> & \"x\"", "&lt;"};
    CommonUtils::SaveXml(file, names, true);
    // Loading still gives the first record after this second save.
    CommonUtils::SaveXml(file, List<std::string>{"later"}, true);
    EXPECT_THAT(CommonUtils::LoadXml<List<std::string>>(file), testing::ElementsAre("<b> & \"x\"", "&lt;"));
    EXPECT_THROW(CommonUtils::LoadXml<List<int>>(file), std::runtime_error);
    EXPECT_THROW(CommonUtils::LoadBinary<List<std::string>>(file), std::runtime_error);
    // Saving as binary replaces the XML in the same file, and the load below finds only the new
    // list.
    CommonUtils::SaveBinary(file, List<int>{4, 5});
    EXPECT_THAT(CommonUtils::LoadBinary<List<int>>(file), testing::ElementsAre(4, 5));
    EXPECT_THROW(CommonUtils::SaveBinary("/no/such/folder/file", 1), std::runtime_error);
}
