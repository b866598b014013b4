/*
 * Turns a JSON recipe into a texture with mipmaps. `Paint` checks the recipe, lets a `ViewPainter`
 * draw each view through a `Canvas`, flushes, and flips the result into a second target whose
 * texture goes to the caller. The painter and sprite sheet are borrowed through `SetTools` and
 * have to outlive their use here. Trees and houses are scattered by a `Dice` that starts anew with
 * each view, so the order in which it is thrown is part of how a picture looks.
 */
#include "engine/render/gl/PicturePainter.h"

#include <algorithm>
#include <cmath>

#include "core/Json.h"
#include "core/Log.h"
#include "core/Maths.h"
#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"
#include "engine/render/gl/CanvasPainter.h"

namespace rovane {

namespace {

const CanvasPainter* tools = nullptr;
SpriteSheet* sheet = nullptr;

float Number(Json::Node node, float otherwise = 0) {
    return float(node.Number(otherwise));
}
Vec2 Point(Json::Node node) {
    return {Number(node[0]), Number(node[1])};
}
// A token with "#" that cannot be read as a colour comes out as opaque magenta instead of failing;
// one without "#" is looked up in the theme.
Color Paint(Json::Node node, const char* otherwise) {
    const std::string_view token = node.Text(otherwise);
    return token.starts_with("#") ? ParseHexColor(token).value_or(Color{1, 0, 1, 1}) : Theme::GetColor(token);
}

/// Scatters the same way each time.
class Dice {
public:
    // The state wraps at 32 bits. Its upper 16 bits are used because the low bits of such a
    // generator repeat after few steps. The result reaches 65535/65536 at most, never 1.
    float Next() {
        state = state * 1664525u + 1013904223u;
        return float(state >> 16) / 65536;
    }
    float Between(float low, float high) { return low + (high - low) * Next(); }
    /// One after the other: compilers order arguments as they like.
    Vec2 Around(float x, float y) {
        const float up = Between(-y, y);
        return {Between(-x, x), up};
    }

private:
    std::uint32_t state = 20250106;
};

/// Draws the shapes of one view.
class ViewPainter {
public:
    explicit ViewPainter(Canvas& canvas) : canvas(canvas) {}

    // Later shapes cover earlier ones. A shape with several of these keys is drawn once for each,
    // in this order. Woods and towns share the dice, so a new one early in the list also moves the
    // trees and houses of those after it.
    void Paint(Json::Node shapes) {
        for (int i = 0; i < shapes.Count(); ++i) {
            const Json::Node shape = shapes[i];
            if (shape["box"]) PaintBox(shape);
            if (shape["line"]) PaintLine(shape);
            if (shape["balls"]) PaintBalls(shape);
            if (shape["wood"]) PaintWood(shape);
            if (shape["town"]) PaintTown(shape);
        }
    }

private:
    void PaintBox(Json::Node shape) {
        const Json::Node box = shape["box"], repeat = shape["repeat"];
        BoxStyle style;
        style.top = rovane::Paint(shape["fill"], "paper");
        style.bottom = shape["bottom"] ? rovane::Paint(shape["bottom"], "paper") : style.top;
        style.radius = Number(shape["radius"]);
        style.edge = Number(shape["edge"]);
        style.edgeColor = rovane::Paint(shape["edgeFill"], "ink");
        // With "repeat": [3, 50, 0] the boxes stand at x, x + 50 and x + 100. A count below 1
        // still draws one.
        for (int i = 0; i < std::max(int(repeat[0].Integer(1)), 1); ++i) {
            const Vec2 at = Point(box) + Vec2(Number(repeat[1]), Number(repeat[2])) * float(i);
            // The turn belongs to each box's own place, so the steps between repeated boxes stay
            // unturned.
            canvas.SetPlace(Place2D::Turned(at, Number(shape["turn"])));
            canvas.DrawBox({0, 0}, {Number(box[2]), Number(box[3])}, style);
        }
        // Lines and balls give their points without setting a place, so the last box's place must
        // not stay behind.
        canvas.SetPlace(Place2D());
    }

    /// Twice over: first all edges, then all that lies inside them.
    void PaintLine(Json::Node shape) {
        const Json::Node points = shape["line"];
        const float width = Number(shape["width"], 10), edge = Number(shape["edge"]);
        // If each segment had its edge and filling drawn together, the next segment's edge would
        // cut across the filling at the joint. Width 40 with edge 6 gives 52 beneath 40, so 6 show
        // on each side.
        for (const bool isEdge : {true, false}) {
            if (isEdge && edge <= 0) continue;
            const Color color =
                isEdge ? rovane::Paint(shape["edgeFill"], "ink") : rovane::Paint(shape["fill"], "paper");
            // A null breaks the line, since both ends have to be arrays: [a, b, null, c, d] draws
            // a to b and c to d.
            for (int i = 1; i < points.Count(); ++i)
                if (points[i - 1].IsArray() && points[i].IsArray())
                    canvas.DrawLine(Point(points[i - 1]), Point(points[i]), width + (isEdge ? 2 * edge : 0),
                                    color);
        }
    }

    void PaintBalls(Json::Node shape) {
        const Json::Node balls = shape["balls"];
        const float edge = Number(shape["edge"]);
        // All edges go beneath all fillings, so balls that overlap melt into one shape. The edge
        // is added once here, because it widens a radius and not a full width.
        for (const bool isEdge : {true, false}) {
            if (isEdge && edge <= 0) continue;
            const Color color =
                isEdge ? rovane::Paint(shape["edgeFill"], "ink") : rovane::Paint(shape["fill"], "paper");
            for (int i = 0; i < balls.Count(); ++i)
                DrawBall(Point(balls[i]), Number(balls[i][2]) + (isEdge ? edge : 0), color);
        }
    }

    void DrawBall(Vec2 at, float radius, Color color) {
        canvas.DrawBox(at, Vec2(radius * 2),
                       BoxStyle{.shape = BoxStyle::Shape::Circle, .top = color, .bottom = color});
    }

    /// Round crowns in groups, the lower ones in front.
    void PaintWood(Json::Node shape) {
        const Json::Node area = shape["wood"];
        struct Tree {
            Vec2 at;
            float radius;
        };
        std::vector<Tree> trees;
        // Trees come in fives, rounded down but at least one group: 30 and 33 both give 30 trees,
        // 3 gives five.
        const int groups = std::max(int(shape["count"].Integer(6)) / 5, 1);
        for (int i = 0; i < groups; ++i) {
            // The area is given by its middle, and groups start up to half its size away from
            // there. Single trees stray up to 62 and 46 units further, so a wood can reach beyond
            // its area.
            const Vec2 middle =
                Point(area) + dice.Around(0.5f, 0.5f) * Vec2(Number(area[2]), Number(area[3]));
            for (int k = 0; k < 5; ++k) trees.push_back({middle + dice.Around(62, 46), dice.Between(20, 34)});
        }
        // With y up, the highest trees come first and are covered by those below them.
        std::sort(trees.begin(), trees.end(), [](const Tree& a, const Tree& b) { return a.at.y > b.at.y; });
        const Color shade{0.42f, 0.49f, 0.30f, 1}, leaf{0.58f, 0.65f, 0.42f, 1},
            light{0.68f, 0.74f, 0.52f, 1};
        for (const Tree& tree : trees) {
            // The dark ball sits 5 units lower, so a rim of shade shows under the crown; the small
            // light one sits to the upper left.
            DrawBall(tree.at - Vec2(0, 5), tree.radius, shade);
            DrawBall(tree.at, tree.radius, leaf);
            DrawBall(tree.at + Vec2(-0.22f, 0.26f) * tree.radius, tree.radius * 0.5f, light);
        }
    }

    void PaintTown(Json::Node shape) {
        const Json::Node area = shape["town"];
        const Color roofs[] = {{0.68f, 0.49f, 0.40f, 1}, {0.76f, 0.58f, 0.44f, 1}, {0.60f, 0.44f, 0.38f, 1}};
        const Place2D place = Place2D::Turned(Point(area), Number(shape["turn"]));
        // The given point is the upper left house, not the middle: columns go right and rows go
        // down in steps of 46, before the turn. The turn applies to the whole grid, and each house
        // then leans up to 4 more to either side.
        for (int row = 0; row < area[3].Integer(); ++row) {
            for (int column = 0; column < area[2].Integer(); ++column) {
                // A gap uses up one throw and a house several, so changing this share moves all
                // that follows.
                if (dice.Next() < 0.18f) continue;  // a gap, a yard
                const Vec2 at = place * (Vec2(column, -row) * 46.f + dice.Around(4, 4));
                canvas.SetPlace(Place2D::Turned(at, Number(shape["turn"]) + dice.Between(-4, 4)));
                // `Next` stays below 1, so this picks 0, 1 or 2.
                const Color roof = roofs[std::min(int(dice.Next() * 3), 2)];
                canvas.DrawBox({0, 0}, {dice.Between(24, 34), dice.Between(22, 28)},
                               BoxStyle{.radius = 4, .top = roof, .bottom = roof});
            }
        }
        canvas.SetPlace(Place2D());
    }

    Canvas& canvas;
    Dice dice;
};

}  // namespace

// Keeps the bare pointers. `ScreenPainter` sets them when it is made and takes them back when it
// goes.
void PicturePainter::SetTools(const CanvasPainter* canvas, SpriteSheet* sprites) {
    tools = canvas;
    sheet = sprites;
}

Vec2 PicturePainter::GetSize(std::string_view recipe) {
    const Json::Document document(recipe);
    const Vec2 size = Point(document.Root()["size"]);
    constexpr float Largest = 2048;  // as much as every OpenGL ES 3.0 can draw
    if (size.x < 1 || size.y < 1 || size.x > Largest || size.y > Largest)
        throw Json::Error("size: from 1 to 2048");
    // Missing views are refused as well as an empty list; `Paint` divides the height by their
    // number.
    if (!document.Root()["views"].Count()) throw Json::Error("no views");
    return size;
}

GLuint PicturePainter::Paint(std::string_view recipe) {
    // Without tools the text is not even read, so a faulty recipe gives 0 here and throws nothing.
    if (!tools) return 0;
    const Json::Document document(recipe);
    // Reads the text a second time, but throws for a bad size or missing views before any target
    // is made.
    const Vec2 size = GetSize(recipe);
    gl::Target target;
    target.Resize(int(size.x), int(size.y), 1, false);
    target.Bind();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    CanvasPainter painter(*tools);
    painter.Begin(target);
    const Json::Node views = document.Root()["views"];
    // Views share the height equally and y counts from the bottom. At 1800 high with two views,
    // the first takes 900 to 1800 and the second 0 to 900.
    const float height = size.y / float(views.Count());
    for (int i = 0; i < views.Count(); ++i) {
        Canvas canvas(painter, *sheet, nullptr, {0, size.y - height * float(i + 1), size.x, height});
        // A new painter for each view means new dice: changing one view leaves the scatter in the
        // others as it was.
        ViewPainter(canvas).Paint(views[i]);
    }
    // The blit below reads the frame directly, so all shapes have to be in it by now.
    painter.Flush();

    // Textures begin at their upper left.
    gl::Target turned;
    // One sample in both targets: OpenGL ES refuses to flip a blit that reads from a frame with
    // several.
    turned.Resize(int(size.x), int(size.y), 1, false);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target.GetFrame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, turned.GetFrame());
    // The target's upper and lower bounds are swapped, which turns the rows over.
    glBlitFramebuffer(0, 0, int(size.x), int(size.y), 0, int(size.y), int(size.x), 0, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    // Taken out before `turned` is destroyed, which then no longer holds it. The caller has to
    // delete it.
    const GLuint texture = turned.TakeTexture();
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glGenerateMipmap(GL_TEXTURE_2D);
    return texture;
}

}  // namespace rovane
