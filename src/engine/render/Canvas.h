#pragma once

#include <string_view>
#include <vector>

#include "core/Maths.h"
#include "engine/render/BoxStyle.h"
#include "engine/render/Font.h"

namespace rovane {

class Camera;
class CanvasPainter;
class Object;
class SpriteSheet;
class Texture;
struct Sprite2D;

/// Where the unit vectors and the origin of a widget go.
struct Place2D {
    Vec2 x{1, 0}, y{0, 1}, origin{0, 0};

    Vec2 operator*(Vec2 point) const { return origin + x * point.x + y * point.y; }
    Place2D operator*(const Place2D& inner) const;
    static Place2D Turned(Vec2 origin, float degrees, float scale = 1);  // to the left
};

/// A rectangle with all that decides which pixels it takes.
struct CanvasFrame {
    Place2D place;  // in pixels from the bottom left
    Vec2 centre{0}, size{0};
    Rect clip;  // in pixels, too
    float softness = 0;
};

/// How a picture fills its rectangle.
struct ImageLook {
    enum class Fill { Whole, Horizontal, Vertical, Round };

    Color tint;
    float fill = 1;  // the share that shows
    Fill direction = Fill::Whole;
    bool fillsBackwards = false;  // from the right, from the top, or anticlockwise
    bool flipsX = false, flipsY = false;
    bool mirrors = false;     // the picture is the left half of what shows
    Vec2 tile{0};             // above 0: repeats the picture at this size
    bool keepsShape = false;  // as large as fits, in the middle
    bool isGrey = false;      // out of use
};

/// Draws flat things, in the order of the calls: later ones cover earlier ones. Points are in units of the
/// current place, y up; rectangles are given by their middle and size. Cheap: what is drawn is gathered and
/// goes out in a few large batches, so a widget draws itself anew in every frame.
class Canvas {
public:
    /// Everything after it is given relative to this place, in the canvas's own units: 1080 from bottom to
    /// top, the origin in the middle.
    void SetPlace(const Place2D& place);
    /// The same for the plane in which a scene object's x and y lie, as this canvas's camera sees it.
    void SetPlace(const Object& object);
    const Place2D& GetPlace() const { return place; }

    /// Cuts off what lies outside, until `PopClip`; inner ones narrow outer ones. A turned rectangle cuts by
    /// the upright one around it.
    void PushClip(Vec2 centre, Vec2 size, float softness = 0);
    void PopClip();
    /// Multiplies everything after it.
    void SetAlpha(float alpha) { this->alpha = alpha; }

    void DrawBox(Vec2 centre, Vec2 size, const BoxStyle& style, Color tint = {});
    void DrawRect(Vec2 centre, Vec2 size, Color color);
    /// With round ends: arrows, ticks, crosses and routes are made of these.
    void DrawLine(Vec2 from, Vec2 to, float width, Color color);

    void DrawSprite(const Sprite2D& sprite, Vec2 centre, Vec2 size, const ImageLook& look = {});
    void DrawTexture(Texture& texture, Vec2 centre, Vec2 size, const ImageLook& look = {},
                     const Rect& uv = {0, 0, 1, 1});  // from the lower left; repeats beyond 0 to 1

    /// `corner` is the layout's upper left. The outline lies around the letters, behind all of them.
    void DrawText(const TextLayout& text, Vec2 corner, Color tint = {}, float outline = 0,
                  Color outlineColor = {0, 0, 0, 1}, int shownBytes = -1);
    void DrawText(std::string_view text, Vec2 corner, const TextStyle& style, Color tint = {},
                  float outline = 0, Color outlineColor = {0, 0, 0, 1});

private:
    friend class PicturePainter;
    friend class ScreenPainter;
    Canvas(CanvasPainter& painter, SpriteSheet& sprites, const Camera* camera, const Rect& area);
    CanvasFrame FrameOf(Vec2 centre, Vec2 size) const;
    void DrawPicture(unsigned texture, Rect uv, Vec2 own, Vec2 centre, Vec2 size, const ImageLook& look);
    void DrawMark(std::string_view mark, Vec2 centre, float size, Color color);

    CanvasPainter& painter;
    SpriteSheet& sprites;
    const Camera* camera;
    struct Clip {
        Rect area;  // in pixels
        float softness;
    };
    Place2D base;  // of the canvas's own units, in pixels
    Place2D place;
    std::vector<Clip> clips;  // the first is the whole picture
    float alpha = 1;
};

}  // namespace rovane
