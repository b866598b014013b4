#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/Vec.h"

namespace rovane {

/// How a label sets its text.
struct TextStyle {
    enum class Align { Left, Centre, Right };

    std::string type = "body";  // a type style of the theme: font, size, capitals, line height
    float size = 0;             // 0: the type's own
    float width = 0;            // above 0 lines break here
    int maxLines = 0;           // above 0 the rest is cut off, with "…" in its place
    Align align = Align::Left;
    bool hasMarkup = true;  // [rrggbb], [rrggbbaa], [s], [-], [c], [/c]

    bool operator==(const TextStyle&) const = default;
};

/// A text broken into lines, every glyph in its place. Canvas units, y up, the first line's top at 0.
/// Making one takes some microseconds a letter, so a widget keeps it until text or style change.
class TextLayout {
public:
    struct Glyph {
        std::uint32_t index = 0;   // in the font
        Vec2 at{0};                // on the baseline
        Color color;               // by markup; white without
        bool ignoresTint = false;  // between [c] and [/c]
        int end = 0;  // how many bytes of the text are set once this glyph shows, markup included
    };
    struct Strike {
        Vec2 from{0};
        float length = 0;
        Color color;
        bool ignoresTint = false;
        int end = 0;
    };

    std::vector<Glyph> glyphs;
    std::vector<Strike> strikes;
    std::vector<float> baselines;  // one for each line
    int font = 0;
    float size = 0;      // of the type
    Vec2 printed{0};     // width of the longest line, height of all
    bool isCut = false;  // maxLines left something out
};

/// Measures and breaks text; needs no window.
namespace Font {
TextLayout LayOut(std::string_view text, const TextStyle& style);
Vec2 Measure(std::string_view text, const TextStyle& style);

float GetSize(const std::string& type);
float GetLineHeight(const std::string& type, float size = 0);

/// The text without its markup, as a reader sees it.
std::string Strip(std::string_view text);
/// The byte after the next visible letter from `start` on: markup and letter go as one step.
int NextStop(std::string_view text, int start);
}  // namespace Font

}  // namespace rovane
