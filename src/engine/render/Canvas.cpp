/*
 * Turns drawing calls in canvas units into frames in pixels and hands them to the painter. Each
 * call takes the place, the innermost clip and the alpha as they stand at that moment, so these
 * must be set before it. Boxes, lines and marks end in DrawBox, sprites and most textures in
 * DrawPicture, and text goes to the painter as a finished layout. Methods that change the place
 * for their own use put it back before they return.
 */
#include "engine/render/Canvas.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/render/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/Theme.h"
#include "engine/render/gl/CanvasPainter.h"
#include "engine/render/gl/SpriteSheet.h"
#include "engine/render/gl/TextureHandle.h"

namespace rovane {

Place2D Place2D::operator*(const Place2D& inner) const {
    // The inner place applies first, then this one. Axes are directions and leave out the origin;
    // the inner origin is a point and takes it in: with axes twice as long and the origin at (10,
    // 0), an inner origin of (3, 0) lands at (16, 0).
    return {x * inner.x.x + y * inner.x.y, x * inner.y.x + y * inner.y.y, *this * inner.origin};
}

Place2D Place2D::Turned(Vec2 origin, float degrees, float scale) {
    const float angle = degrees * 0.017453293f;
    const Vec2 x = Vec2(std::cos(angle), std::sin(angle)) * scale;
    // y is x turned a quarter to the left, so both keep one length: at 90 degrees x is (0, 1) and
    // y is (-1, 0).
    return {x, Vec2(-x.y, x.x), origin};
}

Canvas::Canvas(CanvasPainter& painter, SpriteSheet& sprites, const Camera* camera, const Rect& area)
    : painter(painter), sprites(sprites), camera(camera) {
    // The height alone sets the scale, so a wider area shows more units at the sides. At 1080
    // units, an area 540 pixels high gives 0.5 pixels a unit.
    const float scale = area.height / Theme::GetNumber("screen.height");
    base = {Vec2(scale, 0), Vec2(0, scale), area.Center()};
    // This entry stays at the bottom of the stack, so `clips.back()` is there for every frame.
    clips.push_back({area, 0});
}

void Canvas::SetPlace(const Place2D& next) {
    place = next;
}

void Canvas::SetPlace(const Object& object) {
    if (!camera) return;
    const Vec3 at = object.GetPosition(), scale = object.GetScale();
    // Undoes `base`: takes off its origin and divides by its scale, which is enough because `base`
    // is not turned.
    const auto toCanvas = [&](Vec3 point) {
        const Vec3 pixel = camera->ToScreen(point);
        return (Vec2(pixel) - base.origin) / base.y.y;
    };
    // The axes are measured between projected points. A place cannot hold perspective, so it is
    // exact at the object's origin and at the tips of its two axes.
    place.origin = toCanvas(at);
    place.x = toCanvas(at + object.GetRight() * scale.x) - place.origin;
    place.y = toCanvas(at + object.GetUp() * scale.y) - place.origin;
}

void Canvas::PushClip(Vec2 centre, Vec2 size, float softness) {
    const Place2D toPixels = base * place;
    const Vec2 middle = toPixels * centre;
    // Half the upright box around the turned rectangle: 100 by 20, turned by 90 degrees at scale
    // 1, reaches 10 to the side and 50 up.
    const Vec2 reach = glm::abs(toPixels.x) * size.x * 0.5f + glm::abs(toPixels.y) * size.y * 0.5f;
    const Rect& outer = clips.back().area;
    const Vec2 low = glm::max(middle - reach, Vec2(outer.x, outer.y));
    // The outer `max` keeps the size from going below 0 when the two don't meet: 150 to 200 inside
    // 0 to 100 becomes an empty strip at 150.
    const Vec2 high = glm::max(glm::min(middle + reach, Vec2(outer.XMax(), outer.YMax())), low);
    // A clip has one softness for all its edges, in pixels: the larger of its own and the outer
    // one's.
    clips.push_back({{low.x, low.y, high.x - low.x, high.y - low.y},
                     std::max(softness * glm::length(toPixels.y), clips.back().softness)});
}

void Canvas::PopClip() {
    // One pop too many leaves the whole picture as the clip.
    if (clips.size() > 1) clips.pop_back();
}

CanvasFrame Canvas::FrameOf(Vec2 centre, Vec2 size) const {
    // Centre and size stay in units of the place, while the clip is in pixels already.
    return {base * place, centre, size, clips.back().area, clips.back().softness};
}

void Canvas::DrawBox(Vec2 centre, Vec2 size, const BoxStyle& style, Color tint) {
    tint.a *= alpha;
    painter.AddBox(FrameOf(centre, size), style, tint);
}

void Canvas::DrawRect(Vec2 centre, Vec2 size, Color color) {
    DrawBox(centre, size, BoxStyle{.top = color, .bottom = color});
}

void Canvas::DrawLine(Vec2 from, Vec2 to, float width, Color color) {
    const Vec2 way = to - from;
    const float length = glm::length(way);
    const Place2D before = place;
    // A line without length has no direction; it takes the x axis and becomes a dot, as wide as it
    // is high.
    const Vec2 along = length > 0 ? way / length : Vec2(1, 0);
    place = before * Place2D{along, Vec2(-along.y, along.x), from};
    // The box lies along x and reaches half a width beyond both points: from (0, 0) to (30, 40) at
    // width 10 it is 60 by 10 around (25, 0) in the turned place.
    DrawBox(Vec2(length * 0.5f, 0), Vec2(length + width, width),
            BoxStyle{.radius = width, .top = color, .bottom = color});
    place = before;
}

void Canvas::DrawPicture(unsigned texture, Rect uv, Vec2 own, Vec2 centre, Vec2 size, const ImageLook& look) {
    // Comes before the tiles and frames, which use the new size. A picture of 200 by 100 in a
    // square of 100 becomes 100 by 50.
    if (look.keepsShape && own.x > 0 && own.y > 0) size = own * std::min(size.x / own.x, size.y / own.y);
    // Starts at the far edge and runs back, which also turns round an extent that is negative
    // already.
    if (look.flipsX) uv = {uv.XMax(), uv.y, -uv.width, uv.height};
    if (look.flipsY) uv = {uv.x, uv.YMax(), uv.width, -uv.height};
    CanvasPainter::Picture picture;
    picture.texture = texture;
    picture.uv = uv;
    picture.tint = look.tint;
    picture.tint.a *= alpha;
    picture.direction = look.fill < 1 ? look.direction : ImageLook::Fill::Whole;
    // The sign carries the direction: a quarter from the far end is -0.25.
    picture.fill = look.fillsBackwards ? -look.fill : look.fill;
    picture.isGrey = look.isGrey;
    if (look.tile.x > 0 && look.tile.y > 0) picture.tiles = size / look.tile;
    if (!look.mirrors) {
        painter.AddPicture(FrameOf(centre, size), picture);
        return;
    }
    // At width 200 the halves are 100 wide, with their middles 50 to either side; the right one
    // runs through the picture backwards.
    const Vec2 half(size.x * 0.5f, size.y), side(size.x * 0.25f, 0);
    painter.AddPicture(FrameOf(centre - side, half), picture);
    picture.uv = {uv.XMax(), uv.y, -uv.width, uv.height};
    painter.AddPicture(FrameOf(centre + side, half), picture);
}

void Canvas::DrawTexture(Texture& texture, Vec2 centre, Vec2 size, const ImageLook& look, const Rect& uv) {
    const unsigned handle = TextureHandle::Of(texture);
    // Whole repeats look alike, so the start moves into 0 to 1: -0.25 becomes 0.75. The tolerance
    // below keeps rounding from sending a plain piece to the repeating way.
    const Vec2 from(uv.x - std::floor(uv.x), uv.y - std::floor(uv.y));
    // Pictures begin at their upper left.
    if (from.x + uv.width <= 1.0001f && from.y + uv.height <= 1.0001f) {
        // Turns the rectangle over: one that starts at 0.25 and is 0.5 high runs from 0.75 down to
        // 0.25.
        DrawPicture(handle, {from.x, 1 - from.y, uv.width, -uv.height},
                    Vec2(texture.GetWidth(), texture.GetHeight()), centre, size, look);
        return;
    }
    // The piece crosses an edge, so the whole picture is repeated, as often as the rectangle is
    // wide and high, and shifted to its start.
    CanvasPainter::Picture picture;
    picture.texture = handle;
    picture.uv = {0, 1, 1, -1};
    picture.tiles = {uv.width, uv.height};
    picture.shift = from;
    picture.tint = look.tint;
    picture.tint.a *= alpha;
    painter.AddPicture(FrameOf(centre, size), picture);
}

void Canvas::DrawSprite(const Sprite2D& sprite, Vec2 centre, Vec2 size, const ImageLook& look) {
    const Color tint{look.tint.r * sprite.tint.r, look.tint.g * sprite.tint.g, look.tint.b * sprite.tint.b,
                     look.tint.a * sprite.tint.a};
    if (!sprite.plate.empty()) {
        const BoxStyle& box = Theme::GetBox(look.isGrey ? "off" : sprite.plate);
        // A plate with something on it keeps its own colours and takes just the alpha; the tint
        // goes to what lies on it.
        DrawBox(centre, size, box, sprite.kind == Sprite2D::Kind::Nothing ? tint : Color{1, 1, 1, tint.a});
        // What lies on the plate moves up by half the lip and shrinks: a plate of 100 leaves it 78
        // at a zoom of 1.
        centre.y += box.lip * 0.5f;
        size *= 0.78f * sprite.zoom;
    }
    if (sprite.kind == Sprite2D::Kind::Nothing) return;
    if (sprite.kind == Sprite2D::Kind::Mark) {
        DrawMark(sprite.source, centre, std::min(size.x, size.y), tint);
        return;
    }
    if (sprite.kind == Sprite2D::Kind::Text) {
        TextStyle style;
        style.type = "number";
        style.size = std::min(size.x, size.y) * 0.8f;
        const TextLayout text = Font::LayOut(sprite.source, style);
        // The corner is the upper left and y points up: text of 40 by 24 starts 20 to the left of
        // the centre and 12 above it.
        DrawText(text, centre + Vec2(-text.printed.x, text.printed.y) * 0.5f, Color{0, 0, 0, tint.a});
        return;
    }
    const SpriteSheet::Entry* entry = sprites.Find(sprite);
    if (!entry) return;
    ImageLook own = look;
    own.tint = tint;
    own.keepsShape = look.keepsShape || !sprite.plate.empty();
    const Place2D before = place;
    if (sprite.turn != 0) {
        // The origin moves to the sprite's centre, so it turns about its own middle and is then
        // drawn at 0.
        place = place * Place2D::Turned(centre, sprite.turn);
        centre = Vec2(0);
    }
    DrawPicture(entry->texture, entry->uv, entry->size, centre, size, own);
    place = before;
}

/// Signs whose letters in the emoji font bring a coloured square of their own.
void Canvas::DrawMark(std::string_view mark, Vec2 centre, float size, Color color) {
    struct Stroke {
        std::string_view mark;
        float x1, y1, x2, y2;
    };
    // Ends are shares of the mark's size, from its centre, y up: at size 50 the tick starts at
    // (-15, 1). A mark that is not listed draws nothing.
    static constexpr Stroke strokes[] = {
        {"tick", -0.30f, 0.02f, -0.09f, -0.20f},
        {"tick", -0.09f, -0.20f, 0.30f, 0.22f},
        {"cross", -0.24f, -0.24f, 0.24f, 0.24f},
        {"cross", -0.24f, 0.24f, 0.24f, -0.24f},
        {"plus", -0.28f, 0, 0.28f, 0},
        {"plus", 0, -0.28f, 0, 0.28f},
        {"left", 0.12f, 0.26f, -0.14f, 0},
        {"left", -0.14f, 0, 0.12f, -0.26f},
        {"right", -0.12f, 0.26f, 0.14f, 0},
        {"right", 0.14f, 0, -0.12f, -0.26f},
        {"up", -0.26f, -0.12f, 0, 0.14f},
        {"up", 0, 0.14f, 0.26f, -0.12f},
        {"down", -0.26f, 0.12f, 0, -0.14f},
        {"down", 0, -0.14f, 0.26f, 0.12f},
        {"pause", -0.13f, -0.2f, -0.13f, 0.2f},
        {"pause", 0.13f, -0.2f, 0.13f, 0.2f},
        {"sort", -0.28f, 0.22f, 0.28f, 0.22f},
        {"sort", -0.28f, 0, 0.12f, 0},
        {"sort", -0.28f, -0.22f, -0.06f, -0.22f},
    };
    for (const Stroke& stroke : strokes)
        if (stroke.mark == mark)
            DrawLine(centre + Vec2(stroke.x1, stroke.y1) * size, centre + Vec2(stroke.x2, stroke.y2) * size,
                     size * 0.16f, color);
}

void Canvas::DrawText(const TextLayout& text, Vec2 corner, Color tint, float outline, Color outlineColor,
                      int shownBytes) {
    painter.AddText(FrameOf(Vec2(0), Vec2(0)), text, corner, tint, alpha, outline, outlineColor, shownBytes);
}

void Canvas::DrawText(std::string_view text, Vec2 corner, const TextStyle& style, Color tint, float outline,
                      Color outlineColor) {
    DrawText(Font::LayOut(text, style), corner, tint, outline, outlineColor);
}

}  // namespace rovane
