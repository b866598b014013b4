#pragma once

#include "engine/widgets/Widget.h"

namespace rovane {

/// Text, with a picture in front of it if wanted. Markup: [rrggbb], [rrggbbaa] and [s] (struck through), each
/// closed by [-] or the end; [c]...[/c] ignores `color`. Other brackets are text.
class Label final : public Widget {
public:
    NESTED_ENUM(Grows, None, Width, Height)
    std::string text;
    std::string key;     // fixed words by text key, renewed when the language changes
    std::string icon;    // a sprite in front of the text
    std::string style;   // a type of the theme: "title", "body", ...; empty: what suits its object's box
    float fontSize = 0;  // 0: the style's
    float outline = 0;   // an ink line round the letters, for text over pictures
    Grows grows = Grows::None;  // Width: one line, as wide as its text; Height: wraps at its width. None:
                                // wraps and shrinks to stay inside

    /// The size of the text itself.
    Vec2 GetPrintedSize() const;
    Vec2 GetSize() const override;

    static void Describe(Class<Label>& c);
};

}  // namespace rovane
