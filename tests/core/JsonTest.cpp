/*
 * Checks reading and writing of described types as JSON, and the things this rests on: class
 * descriptions with callable methods, dates, lists and weak references. Part and Machine list
 * their members in Describe, and that list decides which names are read, in what order they are
 * written and how an error names its place. ErrorOf turns a failed read into its message, so that
 * the tables of cases can compare plain texts.
 */
#include "core/Json.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/Class.h"
#include "core/JsonPlace.h"

using namespace rovane;

namespace {

ENUM(Fuel, Petrol, Diesel = 5, Wood)

struct Part {
    std::string Code;
    std::int64_t Count = 1;
    int Level = 1;
    Fuel Burns = Fuel::Petrol;

    static void Describe(Class<Part>& c) {
        // An empty Code is written as null, and null is accepted when it is read, while a number
        // is still refused.
        FIELD(Code).NullWhenEmpty();
        FIELD(Count);
        FIELD(Level);
        FIELD(Burns);
    }
};

// As the first base it pushes Part away from the start of Machine. It is not named in Describe, so
// weight never shows up in the JSON.
struct Tool {
    float weight = 0;
};

/// Has a base that does not start at its own address, its own kind as a member, and every container.
struct Machine : Tool, Part {
    bool IsNew = true;
    DateTime Built;
    List<Shared<Machine>> Trailers;
    Dict<int> Stock;
    Part Engine;
    float Price = 0.1f;
    // Uses Level from the Part base, so a call with a wrongly shifted object would show in the
    // sum.
    int Sum(int a, const std::string& b) { return a + int(b.size()) + Level; }

    static void Describe(Class<Machine>& c) {
        c.Base<Part>();
        FIELD(IsNew);
        FIELD(Built);
        FIELD(Trailers);
        FIELD(Stock);
        FIELD(Engine);
        FIELD(Price);
        // A second name for the same member. Reading takes either name, the later one in the text
        // wins, and writing puts out both.
        c.Field("OldPrice", &Machine::Price);
        METHOD(Sum);
    }
};

// Gives an empty text when the read succeeds. Only Json::Error is caught, so an exception of
// another type fails the test.
std::string ErrorOf(std::string_view text) {
    try {
        Json::Read<Machine>(text);
    } catch (const Json::Error& error) {
        return error.what();
    }
    return "";
}

}  // namespace

TEST(Json, a_record_keeps_initial_values_and_skips_what_it_does_not_know) {
    const Machine machine = Json::Read<Machine>(
        R"({"nobody": {"a": [1, null]}, "Code": null, "Level": 3, "Burns": "Diesel", "Level": 4,
            "Trailers": [{"Code": "T"}, null], "Price": 2, "OldPrice": 3.5})");
    EXPECT_EQ(machine.Count, 1);
    EXPECT_EQ(machine.Level, 4);  // the last of two wins
    EXPECT_EQ(machine.Burns, Fuel::Diesel);
    // OldPrice follows Price in the text and overwrites its 2.
    EXPECT_EQ(machine.Price, 3.5f);
    ASSERT_EQ(machine.Trailers.Count(), 2);
    EXPECT_EQ(machine.Trailers[0]->Code, "T");
    EXPECT_FALSE(machine.Trailers[1]);
    EXPECT_FALSE(machine.Stock);
}

TEST(Json, the_first_of_two_equal_keys_wins_in_a_dictionary) {
    const Dict<int> stock = Json::Read<Dict<int>>(R"({"b": 1, "a": 2, "b": 3})");
    // The later 3 for b is dropped, and the keys keep the order in which they came, not that of
    // the alphabet.
    EXPECT_EQ(Json::Write(stock), R"({"b":1,"a":2})");
}

TEST(Json, a_path_leads_to_its_line) {
    const char* const text = R"({
 "Road": {"Steps": [
   {"Name": "a, {b"},
   [1, 2], {"Name": 3,
     "Next": null}]},
 "Steps": 4})";
    // Lines count from 1. A member that is missing from a known object leads to the line where
    // that object begins, here 4, and a path with no known start gives 0. The brace and comma
    // inside "a, {b" must not be taken for structure.
    const std::pair<const char*, int> cases[] = {
        {"Road", 2},
        {"Road.Steps[0].Name", 3},
        {"Road.Steps[1][1]", 4},
        {"Road.Steps[2].Next", 5},
        {"Steps", 6},
        {"Road.Steps[2].Lost", 4},
        {"Lost", 0},
    };
    for (const auto& [path, line] : cases) EXPECT_EQ(FindJsonLine(text, path), line) << path;
}

TEST(Json, numbers_are_strict) {
    // Whole numbers take neither 2.0 nor "2", and 2147483648 is one too many for 32 bits but fits
    // Count. An enumeration accepts a number without a member, such as 42, but a name must match
    // in upper and lower case.
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {R"({"Level": 2.0})", "Level: no 32-bit integer"},
        {R"({"Level": "2"})", "Level: no 32-bit integer"},
        {R"({"Level": 2147483648})", "Level: no 32-bit integer"},
        {R"({"Count": 2147483648})", ""},
        {R"({"Count": null})", "Count: no 64-bit integer"},
        {R"({"Price": "1"})", "Price: no number"},
        {R"({"Burns": 42})", ""},
        {R"({"Burns": "5"})", ""},
        {R"({"Burns": "diesel"})", "Burns: Fuel has no member 'diesel'"},
        {R"({"Engine": null})", "Engine: no object"},
        {R"({"Code": 1})", "Code: no text"},
        {R"({"Built": "yesterday"})", "Built: no date and time"},
        {R"({"Trailers": [{}, {"Engine": {"Level": true}}]})", "Trailers[1].Engine.Level: no 32-bit integer"},
    };
    for (const auto& each : cases) EXPECT_EQ(ErrorOf(each.text), each.error) << each.text;
    EXPECT_EQ(ErrorOf("{\n  \"Level\": 1,\n}"), "line 3, column 1: Missing a name for object member.");
    EXPECT_NE(ErrorOf(std::string(200'000, '[')), "");
    EXPECT_EQ(Json::Read<List<double>>("[0.12345678901234567890e-330]")[0], 0);  // smaller than any

    std::string nested = "{}";
    // Each turn wraps the text in one more machine. The JSON stays valid, so only the limit on
    // depth can refuse it.
    for (int i = 0; i < 5000; ++i) nested = R"({"Trailers":[)" + nested + "]}";
    EXPECT_EQ(ErrorOf(nested), "nested too deeply");
}

TEST(Json, writes_members_in_order_with_the_base_first) {
    Machine machine;
    machine.Built = DateTime::At(2025, 1, 6, 12, 30, 5);
    machine.Stock.Set("x", 7);
    // Expected twice, once for the Part base and once for the Engine member. A Price of 0.1f is
    // written with the digits of the double it widens to.
    const std::string part = R"("Code":null,"Count":1,"Level":1,"Burns":0)";
    EXPECT_EQ(Json::Write(machine), "{" + part +
                                        R"(,"IsNew":true,"Built":"01/06/2025 12:30:05","Trailers":null,)" +
                                        R"("Stock":{"x":7},"Engine":{)" + part +
                                        R"(},"Price":0.10000000149011612,"OldPrice":0.10000000149011612})");
}

TEST(DateTime, reads_the_common_forms_without_a_shift) {
    const DateTime noon = DateTime::At(2025, 1, 6, 12, 30, 5);
    EXPECT_EQ(noon.ticks, 638717634050000000);
    // The last form is two hours ahead of UTC, so its 14:30 has to become 12:30.
    for (const char* text : {"01/06/2025 12:30:05", "1/6/2025 12:30:05", "2025-01-06T12:30:05",
                             "2025-01-06 12:30:05Z", "2025-01-06T14:30:05+02:00"})
        EXPECT_EQ(DateTime::Parse(text), noon) << text;
    for (const char* text : {"", "x", "13/01/2025", "02/30/2025", "2025-01-06T25:00:00", "2025-01-06 12"})
        EXPECT_FALSE(DateTime::Parse(text)) << text;
    EXPECT_EQ(DateTime().ToText(), "01/01/0001 00:00:00");
}

TEST(Class, methods_are_called_on_the_right_part_of_the_object) {
    Machine machine;
    machine.Level = 10;
    const MethodInfo* sum = ClassOf<Machine>().FindMethod("Sum");
    ASSERT_TRUE(sum);
    // 1 + the 3 letters of "abc" + the Level of 10 make 14.
    EXPECT_EQ(sum->Call(&machine, std::vector<Value>{1, "abc"}).As<int>(), 14);
    EXPECT_THROW(sum->Call(&machine, std::vector<Value>{1}), NoneError);
    EXPECT_EQ(ClassOf<Machine>().Nearest("Levl"), "Level");
}

TEST(List, none_is_not_empty_and_an_index_outside_throws) {
    List<int> none;
    EXPECT_FALSE(none);
    EXPECT_TRUE(List<int>::Empty());
    for (int each : none) FAIL() << each;
    EXPECT_THROW(none[0], NoneError);
    // Copy makes a list of its own, while plain assignment shares the elements, so the 1 added
    // through same shows in shared but not in copy.
    List<int> shared = List<int>::Empty(), copy = shared.Copy();
    List<int> same = shared;
    same.Add(1);
    EXPECT_EQ(shared.Count(), 1);
    EXPECT_EQ(copy.Count(), 0);
}

TEST(List, sorting_is_stable_and_bears_a_comparer_that_contradicts_itself) {
    List<Vec2> list;
    for (int i = 0; i < 50; ++i) list.Add(Vec2(i % 3, i));
    // Only x is compared. Since y rises with the order of adding, equal x with rising y proves
    // that the sort is stable.
    Sort(list, [](const Vec2& a, const Vec2& b) { return a.x < b.x ? -1 : a.x > b.x ? 1 : 0; });
    for (int i = 1; i < 50; ++i)
        EXPECT_TRUE(list[i - 1].x < list[i].x || (list[i - 1].x == list[i].x && list[i - 1].y < list[i].y));
    // This comparer calls each element greater than the other, whichever way round it is asked.
    // The sort must still end and keep all 50.
    Sort(list, [](const Vec2&, const Vec2&) { return 1; });
    EXPECT_EQ(list.Count(), 50);

    List<std::string> names = {"c", "b", "a"};
    // Throws as soon as "a" is the second operand, so the sort is left before it is done.
    const auto fail = [](const std::string&, const std::string& b) { return b == "a" ? throw 1 : 1; };
    EXPECT_THROW(Sort(names, fail), int);
    EXPECT_EQ(names[0] + names[1] + names[2], "cba");  // nothing lost
}

TEST(Ref, reads_none_after_the_end_and_still_compares) {
    struct Thing : Referable {};
    auto* thing = new Thing;
    Ref<Thing> one(thing), other(thing);
    Ref<Referable> base = one;
    EXPECT_TRUE(base == one);
    delete thing;
    EXPECT_FALSE(one);
    // A reference whose object has ended still equals the others to that object. IsGone tells it
    // from one that was never set.
    EXPECT_TRUE(one.IsGone() && one == other && base == one);
    EXPECT_THROW(*one, NoneError);
    EXPECT_FALSE(Ref<Thing>().IsGone());
}
