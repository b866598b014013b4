/*
 * Checks how text is broken into lines, cut, coloured by markup and stepped through. The tests lay
 * out strings with a TextStyle and look at the glyphs, baselines and printed size that come back,
 * mostly against one another, so they need no exact letter widths. Fonts come from the content
 * folder, which the fixture sets before a test begins.
 */
#include "engine/render/Font.h"

#include "TestScene.h"
#include "engine/resources/Resources.h"

using namespace rovane;

struct FontTest : testing::Test {
    FontTest() { Resources::SetFolder("content"); }
    TestScene scene;

    // A width of 0 sets no limit, so measuring with the default gives the length of the text on a
    // single line.
    static TextStyle Style(float width = 0) {
        TextStyle style;
        style.width = width;
        return style;
    }
    static std::vector<float> LineStarts(const TextLayout& layout) {
        std::vector<float> starts;
        for (const TextLayout::Glyph& glyph : layout.glyphs)
            if (starts.empty() || glyph.at.y < layout.baselines[starts.size() - 1])
                starts.push_back(glyph.at.x);
        return starts;
    }
};

TEST_F(FontTest, lines_break_at_blanks_and_stay_within_the_width) {
    const std::string text = "Every map opens with two lines of talk";
    const Vec2 whole = Font::Measure(text, Style());
    for (const float width : {whole.x + 0.5f, whole.x / 2, whole.x / 4}) {
        const TextLayout layout = Font::LayOut(text, Style(width));
        EXPECT_LE(layout.printed.x, width);
        // Blanks inside a line have glyphs, but the one at a break has none: 38 characters on
        // three lines give 36 glyphs, and 36 + 3 - 1 = 38. This works only while each letter of
        // the text is one byte.
        EXPECT_EQ(layout.glyphs.size() + layout.baselines.size() - 1, text.size());  // a blank at each break
        EXPECT_FLOAT_EQ(layout.printed.y, whole.y * float(layout.baselines.size()));
    }
    EXPECT_EQ(Font::LayOut(text, Style(whole.x)).baselines.size(), 1u);  // exactly as wide as itself
}

TEST_F(FontTest, a_word_wider_than_the_line_is_broken_inside) {
    const TextLayout layout = Font::LayOut("Donaudampfschifffahrt", Style(100));
    EXPECT_GT(layout.baselines.size(), 2u);
    EXPECT_LE(layout.printed.x, 100);
}

TEST_F(FontTest, what_does_not_fit_ends_in_dots) {
    TextStyle style = Style(200);
    style.maxLines = 1;
    const TextLayout layout = Font::LayOut("Number Nine rolls home without brakes", style);
    EXPECT_TRUE(layout.isCut);
    EXPECT_EQ(layout.baselines.size(), 1u);
    EXPECT_LE(layout.printed.x, 200);
    EXPECT_FALSE(Font::LayOut("Home", style).isCut);
}

TEST_F(FontTest, every_type_has_the_vietnamese_letters) {
    const std::string letters = "ăâđêôơưàảãáạằẳẵắặầẩẫấậèẻẽéẹềểễếệìỉĩíịòỏõóọồổỗốộờởỡớợùủũúụừửữứựỳỷỹýỵĐƯỞỚ";
    for (const char* type :
         {"hero", "value", "title", "head", "button", "number", "body", "label", "badge"}) {
        TextStyle style;
        style.type = type;
        // Glyph 0 is what a font shows for a letter it lacks. The message gives the byte where the
        // letter ends, as most letters here take two or three bytes.
        for (const TextLayout::Glyph& glyph : Font::LayOut(letters, style).glyphs)
            EXPECT_NE(glyph.index, 0u) << type << ", byte " << glyph.end;
    }
}

TEST_F(FontTest, markup_colours_letters_and_takes_no_room) {
    const struct {
        const char* text;
        const char* plain;
    } cases[] = {
        {"a[ff0000]b[-]c", "abc"}, {"[s]12[-] 8", "12 8"}, {"[c][00ff0080]x[-][/c]", "x"},
        {"[ff00]x", "[ff00]x"},    {"[Lv. 3]", "[Lv. 3]"}, {"[#ff0000]x", "[#ff0000]x"},
        {"a]b[", "a]b["},          {"[-][-]x", "x"},       {"[ff0000][00ff00]a[-]b[-]", "ab"},
    };
    // Only well-formed tags vanish: four digits, a '#' or other words in brackets stay as text,
    // while a surplus [-] is swallowed. The plain text is measured with markup off, so its
    // brackets count as letters.
    for (const auto& each : cases) {
        EXPECT_EQ(Font::Strip(each.text), each.plain);
        TextStyle bare;
        bare.hasMarkup = false;
        EXPECT_FLOAT_EQ(Font::Measure(each.text, {}).x, Font::Measure(each.plain, bare).x) << each.text;
    }
    // Colours pile up: green lies on red, the first [-] uncovers red and the second the default.
    // [c] and [s] are never closed here and hold to the end of the text.
    const TextLayout layout = Font::LayOut("[ff0000]a[00ff00]b[-]c[-]d[c][s]e", {});
    ASSERT_EQ(layout.glyphs.size(), 5u);
    EXPECT_EQ(layout.glyphs[0].color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(layout.glyphs[1].color, (Color{0, 1, 0, 1}));
    EXPECT_EQ(layout.glyphs[2].color, (Color{1, 0, 0, 1}));  // back to the outer one
    EXPECT_EQ(layout.glyphs[3].color, Color());
    EXPECT_FALSE(layout.glyphs[3].ignoresTint);
    EXPECT_TRUE(layout.glyphs[4].ignoresTint);
    EXPECT_EQ(layout.strikes.size(), 1u);
}

TEST_F(FontTest, a_typewriter_steps_over_markup_and_whole_letters) {
    const std::string text = "Đi[ff0000]!";
    std::vector<int> stops;
    for (int at = 0; at < int(text.size());) stops.push_back(at = Font::NextStop(text, at));
    // The first letter takes two bytes, the second ends at 3, and the tag of eight bytes goes
    // along with the '!' behind it: 3 + 8 + 1 = 12. The loop ends only because each stop lies
    // beyond the last.
    EXPECT_EQ(stops, (std::vector<int>{2, 3, 12}));
    EXPECT_EQ(Font::LayOut(text, {}).glyphs.back().end, 12);
}
