/*
 * Sets text in lines of placed glyphs. The walker splits off the markup and yields letters, each
 * paragraph of them is shaped by HarfBuzz, broken to the width, and then every glyph gets its
 * place. Glyphs refer to letters by their position in one list, which is how colour, strikes and
 * byte counts find their way back after shaping. Stripping and stepping through a text use the
 * same walker, so they agree with the layout on what is markup.
 */
#include "engine/render/Font.h"

#include <hb.h>

#include <algorithm>
#include <unordered_map>

#include "core/Host.h"
#include "core/Maths.h"
#include "core/TextTools.h"
#include "engine/render/FontFaces.h"
#include "engine/render/Theme.h"

namespace rovane {

namespace {

/// How letters look from some place in the text on.
struct Look {
    Color color;
    bool isStruck = false;
};

/// Walks over a text letter by letter and follows its markup.
class MarkupWalker {
public:
    // Both views point into the caller's text, which must outlive the walker.
    MarkupWalker(std::string_view text, bool hasMarkup) : text(text), rest(text), hasMarkup(hasMarkup) {}

    /// False at the end.
    bool Next() {
        while (hasMarkup && TakeMark()) continue;
        if (rest.empty()) return false;
        // Counted after the marks, so `bytes` holds the letter alone: in "[s]ab" the first letter
        // is "a", while the place after it is 4.
        const std::size_t before = rest.size();
        letter = TakeLetter(rest);
        bytes = text.substr(text.size() - before, before - rest.size());
        return true;
    }
    int GetPlace() const { return int(text.size() - rest.size()); }  // after the letter

    char32_t letter = 0;
    std::string_view bytes;
    Look look;
    bool ignoresTint = false;

private:
    bool TakeMark() {
        if (!rest.starts_with('[')) return false;
        const std::size_t end = rest.find(']');
        // The longest mark has eight digits, with its bracket at 9; anything longer is text.
        if (end == rest.npos || end > 9) return false;
        const std::string_view mark = rest.substr(1, end - 1);
        if (mark == "-") {
            // Takes back the latest strike or colour: in "[ff0000]a[s]b[-]c" the c is red and not
            // struck. With none open the look is plain.
            look = outer.empty() ? Look() : outer.back();
            if (!outer.empty()) outer.pop_back();
        } else if (mark == "s") {
            outer.push_back(look);
            look.isStruck = true;
        } else if (mark == "c" || mark == "/c") {
            // Stands apart from the stack, so "[-]" does not end it.
            ignoresTint = mark == "c";
        } else if (const std::optional<Color> color =
                       mark.starts_with('#') ? std::nullopt : ParseHexColor(mark)) {
            outer.push_back(look);
            look.color = *color;
        } else {
            // Nothing has been taken yet, so the bracket shows as text, as in "[#ffffff]".
            return false;
        }
        rest.remove_prefix(end + 1);
        return true;
    }

    std::string_view text, rest;
    bool hasMarkup;
    std::vector<Look> outer;
};

struct TypeFace {
    int font = 0;
    float size = 30;
    float line = 1.2f;  // share of the size
    bool hasCapitals = false;
};

// Reads a type from the theme at its first use and keeps it. The references stay good as more
// types come in, since an `unordered_map` does not move its elements.
const TypeFace& FindType(const std::string& name) {
    struct Known {
        std::unordered_map<std::string, TypeFace> types;
    };
    auto& types = Single<Known>().types;
    const auto found = types.find(name);
    if (found != types.end()) return found->second;
    const std::string path = "type." + name;
    TypeFace type;
    type.font = FindFont(Theme::GetText(path + ".font"));
    type.size = Theme::GetNumber(path + ".size");
    if (Theme::Has(path + ".line")) type.line = Theme::GetNumber(path + ".line");
    // It is enough that the entry exists; its value is not read.
    type.hasCapitals = Theme::Has(path + ".caps");
    return types.emplace(name, type).first->second;
}

// `end` counts bytes of the source text, markup included, so it survives the change to capitals.
struct Letter {
    char32_t code = 0;
    int end = 0;
    Look look;
    bool ignoresTint = false;
};

struct Shaped {
    std::uint32_t index = 0;
    int letter = 0;  // the first one that it stands for
    float advance = 0;
    Vec2 offset{0};
};

/// One paragraph, as long as it comes, with letters spaced as the font wants them.
std::vector<Shaped> Shape(const FontFace& font, float size, const std::vector<Letter>& letters, int from,
                          int to) {
    std::vector<Shaped> line;
    // A font without a shaper gives no glyphs; the paragraph still becomes an empty line in
    // `Break`.
    if (!font.shaper || from == to) return line;
    // Kept from call to call, so two threads must not shape at the same time.
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    // The letter's position goes in as its cluster and comes back with the glyph. When letters 3
    // and 4 merge into one glyph, it carries 3.
    for (int i = from; i < to; ++i) hb_buffer_add(buffer, letters[std::size_t(i)].code, unsigned(i));
    // Letters added one by one don't set this themselves, and shaping needs it.
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, HB_SCRIPT_LATIN);
    hb_shape(font.shaper, buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    // HarfBuzz answers in font units here: at 1000 units, an advance of 500 at size 30 becomes 15.
    const float scale = size / font.unitsPerSize;
    for (unsigned i = 0; i < count; ++i)
        line.push_back({glyphs[i].codepoint, int(glyphs[i].cluster), float(places[i].x_advance) * scale,
                        Vec2(places[i].x_offset, places[i].y_offset) * scale});
    return line;
}

struct Line {
    std::vector<Shaped> glyphs;
    float width = 0;  // without blanks at its end
};

/// Breaks one paragraph at blanks, or inside a word that is wider than the line.
void Break(const std::vector<Shaped>& all, const std::vector<Letter>& letters, float width,
           std::vector<Line>& lines) {
    const auto isBlank = [&](const Shaped& glyph) { return letters[std::size_t(glyph.letter)].code == ' '; };
    const auto add = [&](std::size_t from, std::size_t to) {
        Line line;
        line.glyphs.assign(all.begin() + std::ptrdiff_t(from), all.begin() + std::ptrdiff_t(to));
        while (!line.glyphs.empty() && isBlank(line.glyphs.back())) line.glyphs.pop_back();
        // Counted once the blanks at the end are gone, so they don't push centred or right-aligned
        // lines aside.
        for (const Shaped& glyph : line.glyphs) line.width += glyph.advance;
        lines.push_back(std::move(line));
    };
    // `start` is the line's first glyph, `afterBlank` the one after its latest blank, and `x` the
    // width so far, blanks included. A line takes at least one glyph, however narrow it is.
    std::size_t start = 0, afterBlank = 0;
    float x = 0;
    for (std::size_t i = 0; i < all.size(); ++i) {
        // A hair of tolerance: a label that is exactly as wide as its text must not break.
        if (width > 0 && !isBlank(all[i]) && i > start && x + all[i].advance > width + 0.01f) {
            // With letters and blanks 15 wide and a width of 100, "aaaa bbbb" overflows at the
            // second b. The line ends after the blank, and the first b, 15 wide, is counted again
            // for the next line.
            const std::size_t end = afterBlank > start ? afterBlank : i;
            add(start, end);
            start = afterBlank = end;
            x = 0;
            for (std::size_t k = start; k < i; ++k) x += all[k].advance;
        }
        x += all[i].advance;
        if (isBlank(all[i])) afterBlank = i + 1;
    }
    // Runs for an empty paragraph too, so a blank line keeps its height.
    add(start, all.size());
}

/// Leaves out the end of the line until "…" fits in its place.
void Cut(Line& line, const FontFace& font, float size, float width, int letter) {
    hb_codepoint_t dots = 0;
    // Without a glyph for the dots the line stays as it is.
    if (!font.shaper || !hb_font_get_nominal_glyph(font.shaper, U'…', &dots)) return;
    const float advance = float(hb_font_get_glyph_h_advance(font.shaper, dots)) * size / font.unitsPerSize;
    // At width 100, a line of 95 with dots of 12 loses a last glyph of 15 and ends at 92. Without
    // a width nothing is dropped and the dots are added.
    while (!line.glyphs.empty() && width > 0 && line.width + advance > width) {
        line.width -= line.glyphs.back().advance;
        line.glyphs.pop_back();
    }
    line.glyphs.push_back({dots, letter, advance, Vec2(0)});
    line.width += advance;
}

}  // namespace

namespace Font {

TextLayout LayOut(std::string_view text, const TextStyle& style) {
    const TypeFace& type = FindType(style.type);
    const FontFace& font = GetFont(type.font);
    TextLayout layout;
    layout.font = type.font;
    layout.size = style.size > 0 ? style.size : type.size;
    const float lineHeight = layout.size * type.line;

    std::vector<Letter> letters;
    for (MarkupWalker walker(text, style.hasMarkup); walker.Next();)
        letters.push_back({type.hasCapitals ? ToUpper(walker.letter) : walker.letter, walker.GetPlace(),
                           walker.look, walker.ignoresTint});

    std::vector<Line> lines;
    const int count = int(letters.size());
    // Goes up to `count` itself, so a line break at the end opens one more line: "a\n" has two.
    for (int from = 0; from <= count;) {
        int to = from;
        while (to < count && letters[std::size_t(to)].code != '\n') ++to;
        Break(Shape(font, layout.size, letters, from, to), letters, style.width, lines);
        from = to + 1;
    }
    // The loop makes one line even of nothing. Text that is all markup keeps that line and its
    // height.
    if (text.empty()) lines.clear();
    if (style.maxLines > 0 && int(lines.size()) > style.maxLines) {
        lines.resize(std::size_t(style.maxLines));
        // The dots stand for the last letter of the text: they take its look and show once
        // everything is set. More than one line means that there is such a letter.
        Cut(lines.back(), font, layout.size, style.width, count - 1);
        layout.isCut = true;
    }

    for (const Line& line : lines) layout.printed.x = std::max(layout.printed.x, line.width);
    layout.printed.y = lineHeight * float(lines.size());
    // Without a width, lines are aligned within the longest of them.
    const float room = style.width > 0 ? style.width : layout.printed.x;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const float middle = -lineHeight * (float(i) + 0.5f);
        const float baseline = middle - (font.ascent - font.descent) * 0.5f * layout.size;
        layout.baselines.push_back(baseline);
        float x = style.align == TextStyle::Align::Left ? 0 : room - lines[i].width;
        if (style.align == TextStyle::Align::Centre) x *= 0.5f;
        for (const Shaped& glyph : lines[i].glyphs) {
            const Letter& letter = letters[std::size_t(glyph.letter)];
            layout.glyphs.push_back({glyph.index, Vec2(x, baseline) + glyph.offset, letter.look.color,
                                     letter.ignoresTint, letter.end});
            // Each glyph brings its own piece of the strike with its own `end`, so the strike can
            // grow along with the letters.
            if (letter.look.isStruck)
                layout.strikes.push_back({Vec2(x, baseline + layout.size * 0.26f), glyph.advance,
                                          letter.look.color, letter.ignoresTint, letter.end});
            x += glyph.advance;
        }
    }
    return layout;
}

Vec2 Measure(std::string_view text, const TextStyle& style) {
    // Does the whole layout, so it costs as much as `LayOut`.
    return LayOut(text, style).printed;
}

float GetSize(const std::string& type) {
    return FindType(type).size;
}

float GetLineHeight(const std::string& type, float size) {
    const TypeFace& face = FindType(type);
    return face.line * (size > 0 ? size : face.size);
}

std::string Strip(std::string_view text) {
    std::string plain;
    for (MarkupWalker walker(text, true); walker.Next();) plain += walker.bytes;
    return plain;
}

int NextStop(std::string_view text, int start) {
    // Starts from the beginning, since a place in the middle does not tell which marks came
    // before. In "a[s]b" the step from 1 leads to 5.
    MarkupWalker walker(text, true);
    while (walker.GetPlace() <= start && walker.Next()) continue;
    return walker.GetPlace() > start ? walker.GetPlace() : int(text.size());
}

}  // namespace Font

}  // namespace rovane
