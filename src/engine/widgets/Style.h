#pragma once

#include <string>
#include <string_view>

#include "core/Vec.h"
#include "engine/render/BoxStyle.h"

namespace rovane {

/// A box of the theme, and what suits the things that stand on it: the theme's section "widget".
struct Style {
    BoxStyle box;
    bool hasBox = false;
    std::string type;    // of texts
    float fontSize = 0;  // 0: the type's
    Color text;
    float outline = 0;       // of texts
    Vec2 pad{0, 0};          // from its border to its text
    float pictureInset = 0;  // from its border to its picture
    bool leads = false;      // its picture stands out at the left, before the text
    Vec2 size{0, 0};         // when the template gives none
    bool fills = false;      // as large as the room above it
    bool hugs = false;       // as wide as its text needs, at least `width`
    bool blocks = false;     // touches do not reach what lies below it
    bool turnsOff = false;   // looks like "off" when its control cannot be used

    /// The style of that name; one without a box when there is none.
    static const Style& Get(std::string_view name);
    static float PressDepth();  // how far a pressed button sinks
    static float Outline();     // of texts on no box
    static Color Ink();
};

}  // namespace rovane
