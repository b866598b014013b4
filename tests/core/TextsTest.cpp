/*
 * Pins down how texts are filled in, looked up and handled letter by letter. `Format` replaces
 * numbered places, `Texts` joins tables by language, and `L` looks a key up in the chosen
 * language, then elsewhere, and at last returns the key itself. The tools measure, lower, trim,
 * compare and escape UTF-8 text.
 */
#include "core/Texts.h"

#include <gmock/gmock.h>

#include "core/Json.h"
#include "core/TestHost.h"
#include "core/TextTools.h"

using namespace rovane;

namespace {
ENUM(Rarity, COMMON, RARE)
}

TEST(Format, places_arguments_and_keeps_what_it_does_not_understand) {
    const std::string zombie = "Zombie";
    // A pattern of zeros counts digits without the sign, so -5 with `000` is -005. Rounding may
    // carry into a new digit (999.999 with `F2` is 1000.00), and a result of zero loses its sign
    // (-0.04 with `F1` is 0.0). Places without an argument stay as written, and braces inside an
    // argument are not filled in again.
    const struct {
        std::string result, expected;
    } cases[] = {
        {Format("{0} x{1:00}", zombie, 7), "Zombie x07"},
        {Format("{1}{0}{1}", "a", 'b' - 'a'), "1a1"},
        {Format("{0:000}|{0:0}|{0:00}", -5), "-005|-5|-05"},
        {Format("{0:00}:{1:00}", 4.0f, 59.6f), "04:60"},
        {Format("{0:F}|{0:F1}|{0:F0}", 2.345f), "2.35|2.3|2"},
        {Format("{0:F1}|{1:F1}", 0.25f, -0.04f), "0.3|0.0"},
        {Format("{0:F2}|{1:F1}", 999.999f, 9.96f), "1000.00|10.0"},
        {Format("{0:F2}|{1:F2}", 0.004f, 0.0051f), "0.00|0.01"},
        {Format("{0} {1} {2}", 0.1f, 0.1, 1234567.0f), "0.1 0.1 1234567"},
        {Format("{0} {1}", 100.0f, -0.0f), "100 0"},
        {Format("{0} {1}", INT64_MIN, true), "-9223372036854775808 True"},
        {Format("{0} {1}", Rarity::RARE, Rarity(7)), "RARE 7"},
        {Format("{0:F1}", 3), "3.0"},
        {Format("{0} {1}", 1), "1 {1}"},
        {Format("{0} {} {x} {0:X} { {0", 1), "1 {} {x} {0:X} { {0"},
        {Format("{99999999999999999999999} {-1}", 1), "{99999999999999999999999} {-1}"},
        {Format("{0", "{0}"), "{0"},
        {Format("{0}{1}", "{1}", "x"), "{1}x"},
        {Format("100% {0}"), "100% {0}"},
    };
    for (const auto& each : cases) EXPECT_EQ(each.result, each.expected);
}

TEST(Texts, tables_add_up_and_the_chosen_language_comes_first) {
    TestHost host;
    EXPECT_EQ(L("Yes"), "Yes");
    EXPECT_FALSE(Texts::SetLanguage("English"));
    Texts::Merge(R"({"language": "English", "texts": {"Yes": "Yes!", "Count": "{0} left"}})");
    Texts::Merge(R"({"language": "Vietnamese", "texts": {"Yes": "Có"}})");
    // A second table for a language replaces the keys it repeats and leaves the others, so `Count`
    // is still found.
    Texts::Merge(R"({"language": "English", "texts": {"Yes": "Sure", "No": "No"}})");
    EXPECT_THAT(Texts::GetLanguages(), testing::ElementsAre("English", "Vietnamese"));
    EXPECT_EQ(L("Yes"), "Sure");
    EXPECT_EQ(L("Count", 3), "3 left");

    EXPECT_TRUE(Texts::SetLanguage("Vietnamese"));
    // Names are compared with their case, and a refused choice leaves the current language in
    // force.
    EXPECT_FALSE(Texts::SetLanguage("vietnamese"));
    EXPECT_EQ(Texts::GetLanguage(), "Vietnamese");
    EXPECT_EQ(L("Yes"), "Có");
    EXPECT_EQ(L("No"), "No");  // better a foreign text than a key
    EXPECT_FALSE(Texts::Has("Maybe"));

    EXPECT_THROW(Texts::Merge(R"({"texts": {"Yes": "?"}})"), Json::Error);
    EXPECT_THROW(Texts::Merge(R"({"language": "English", "texts": {"Yes": 1}})"), Json::Error);
    EXPECT_EQ(L("Yes"), "Có");
}

TEST(Texts, a_missing_key_is_logged_once) {
    struct Lines : Log::Listener {
        std::vector<std::string> lines;
        void OnLog(Log::Level, std::string_view message) override { lines.emplace_back(message); }
    } log;
    Host host(&log);
    const HostScope scope(host);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(L("Mes_Nothing"), "Mes_Nothing");
    // The lookup with arguments shares the record of missing keys: four lookups, one line.
    EXPECT_EQ(L("Mes_Nothing", 1), "Mes_Nothing");
    EXPECT_THAT(log.lines, testing::ElementsAre("no text for 'Mes_Nothing'"));
}

TEST(TextTools, letters_count_and_shrink_as_players_expect) {
    // Six letters of one unit each and a zombie of two, a surrogate pair, make 8.
    EXPECT_EQ(Utf16Length("Nguyễn🧟"), 8);
    EXPECT_EQ(Utf16Length("a\xFF\xE1\xBB"), 4);  // broken bytes count one each
    // `×` lies among the capital letters of Latin-1; shifting that whole range would turn it into
    // `÷`.
    EXPECT_EQ(ToLower("HỆ THỐNG, Sự Kiện ĐƯỜNG ĂÂÊÔƠƯ ß×"), "hệ thống, sự kiện đường ăâêôơư ß×");
    EXPECT_EQ(ToUtf16("ễ🧟"), u"ễ🧟");
    EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(Trim(" \n"), "");
}

TEST(TextTools, texts_have_one_order_on_every_machine) {
    // Strictly ascending, so the positions give the expected result of each pair. Case decides
    // only between texts that are otherwise equal: `A` follows `a` but precedes `a_b`. Digits are
    // compared one by one, not as numbers, hence `10.2` before `5.`.
    const char* const ascending[] = {
        "",   "_x",  ".a",     "10.2",    "5.",           "5.0",          "a", "A",    "a_b", "a1", "ab",
        "AB", "abc", "BLUNT_", "BLUNT_1", "BLUNT_BASIC1", "DAGGER_BASIC", "z", "đường"};
    for (const char* const* a = std::begin(ascending); a != std::end(ascending); ++a)
        for (const char* const* b = std::begin(ascending); b != std::end(ascending); ++b)
            EXPECT_EQ(CompareText(*a, *b), a < b ? -1 : a > b ? 1 : 0) << *a << " and " << *b;
}

TEST(TextTools, escapes_survive_addresses_and_forms) {
    EXPECT_EQ(UrlEscape("a+b/c= ệ~"), "a%2Bb%2Fc%3D%20%E1%BB%87~");
    EXPECT_EQ(UrlUnescape(UrlEscape("a+b/c= ệ%~")), "a+b/c= ệ%~");
    // A `%` without two hex digits stays as it is, and `+` does not become a space.
    EXPECT_EQ(UrlUnescape("100%, %4, %zz, a+b"), "100%, %4, %zz, a+b");
}
