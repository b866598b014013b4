#pragma once

#include "engine/render/Font.h"
#include "engine/widgets/Widget.h"

namespace rovane {

/// Text, with a picture in front of it if wanted. Markup: [rrggbb], [rrggbbaa] and [s] (struck through), each
/// closed by [-] or the end; [c]...[/c] ignores `color`. Other brackets are text. White means the colour that
/// suits the box beneath; on no box the letters get an outline.
class Label final : public Widget {
public:
    /// None: as large as `width` and `height` say, and set smaller where it would not fit. Width: one line,
    /// as wide as it comes. Height: lines break at `width`, as many as come.
    NESTED_ENUM(Grows, None, Width, Height)
    std::string text;
    std::string key;     // of words in the player's language, shown in place of `text`
    std::string icon;    // a sprite in front of the text
    float iconSize = 0;  // 0: suits the letters
    std::string style;   // a type of the theme: "title", "body", ...; empty: what suits its object's box
    float fontSize = 0;  // 0: the style's
    float outline = 0;
    Grows grows = Grows::None;

    bool hasMarkup = true;  // false: brackets are text, as in what players write

    // For a Typewriter and an InputField, in bytes of the text; -1: none.
    int shownBytes = -1;  // -1: all
    int caret = -1;
    int marked = -1;               // text is marked from the caret to here
    int ByteAt(Vec2 point) const;  // the caret's place nearest to a point in the object's space

    /// Of text and icon as they are drawn.
    Vec2 GetPrintedSize() const;
    /// Of text and icon in one line, whatever room there is.
    Vec2 GetNaturalSize() const;
    /// Where the letters of each line stand, without accents and what hangs below.
    std::vector<Rect> GetLines() const;
    float GetLetterSize() const;         // as drawn: smaller than asked for where there is little room
    const std::string& GetText() const;  // by key, if there is one

    Vec2 GetSize() const override;
    Rect GetRect() const override;
    void Draw(Canvas& canvas, const WidgetState& state) const override;

    static void Describe(Class<Label>& c);

private:
    /// A text set in lines, and what it was set for.
    struct Laid {
        std::string text, type;
        float size = 0;  // 0: not set yet
        Vec2 room{0, 0};
        float width = 0;  // at which lines were broken
        Pivot pivot = Pivot::Center;
        bool hasMarkup = true;
        mutable TextLayout layout;
        mutable Color ink;  // of letters that markup does not colour
    };
    const Laid& Lay(Vec2 room, Laid& kept) const;
    const Laid& LayAsDrawn() const;
    Vec2 GetCorner(const Laid& laid) const;                 // upper left of icon and text
    Vec2 GetCaretPlace(const Laid& laid, int place) const;  // on the baseline, from the text's corner
    const Style& GetOwnStyle() const;
    float GetFontSize() const;
    float GetIconWidth() const;
    Rect GetRoom() const;

    mutable Laid natural, fitted;
    mutable std::string wordsOfKey;
};

}  // namespace rovane
