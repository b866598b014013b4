#pragma once

#include <string_view>

#include "core/Vec.h"
#include "engine/render/gl/Gpu.h"

namespace rovane {

class CanvasPainter;
class SpriteSheet;

/// Draws pictures that are written down as shapes: maps above all.
///
///     { "size": [2000, 1800], "views": [[...], [...]] }
///
/// Views stand one below the other, each 1080 units high with its origin in the middle and y up, as on the
/// canvas. A view is a list of shapes, each a colour or box of the theme on one of these places:
///
///     { "box": [x, y, width, height], "fill": "paper", "radius": 20, "turn": 8, "repeat": [n, dx, dy] }
///     { "line": [[x, y], [x, y], null, [x, y], ...], "width": 40, "fill": "#A5CDD8", "edge": 6, "edgeFill":
///     "#6FA3B5" } { "balls": [[x, y, radius], ...], "fill": ..., "edge": ..., "edgeFill": ... }   one shape
///     with one edge { "wood": [x, y, width, height], "count": 30 }        { "town": [x, y, columns, rows],
///     "turn": 4
///     }
class PicturePainter {
public:
    /// Throws Json::Error when the text is no such picture.
    static Vec2 GetSize(std::string_view recipe);
    /// A texture of its own, for whoever asks.
    static GLuint Paint(std::string_view recipe);

    /// Whose tools are used; while there are none, nothing is painted.
    static void SetTools(const CanvasPainter* canvas, SpriteSheet* sprites);
};

}  // namespace rovane
