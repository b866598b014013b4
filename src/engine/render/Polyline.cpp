/*
 * Draws a line through points as a flat strip of triangles, used as they stand without the
 * object's transform. Draw first cleans the way, then closes, rounds and shifts it, and only then
 * decides whether it lies on the ground. Wide lit ground lines also add cover along the whole way.
 * Dashes are cut last, and each piece gets its edge and its fill through the same strip builder.
 */
#include "engine/render/Polyline.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Theme.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

namespace {

constexpr float FlatBelow = 0.5f;  // below this height a line lies on the ground

/// Cuts a way into dashes; each piece keeps the bends that it goes through.
std::vector<std::vector<Vec3>> Dashed(const std::vector<Vec3>& way, float dash, float gap) {
    std::vector<std::vector<Vec3>> pieces;
    bool isDash = true;
    float left = dash;
    std::vector<Vec3> piece{way.front()};
    for (std::size_t i = 1; i < way.size(); ++i) {
        Vec3 from = way[i - 1];
        for (float length = Distance(from, way[i]); length > left; length = Distance(from, way[i])) {
            from += (way[i] - from) * (left / length);
            if (isDash) {
                piece.push_back(from);
                pieces.push_back(piece);
            }
            isDash = !isDash;
            left = isDash ? dash : gap;
            // Starts afresh at the cut, which also drops bends that were gathered during a gap.
            piece.assign(1, from);
        }
        // The rest of the dash or gap carries on around the bend.
        left -= Distance(from, way[i]);
        piece.push_back(way[i]);
    }
    if (isDash) pieces.push_back(piece);
    return pieces;
}

/// A soft curve through the same points.
std::vector<Vec3> Rounded(const std::vector<Vec3>& way) {
    constexpr float StepLength = 2;
    std::vector<Vec3> curve;
    for (std::size_t i = 0; i + 1 < way.size(); ++i) {
        const Vec3 from = way[i], to = way[i + 1];
        // Slopes are half the way between the two neighbours. At the ends the point stands in for
        // its missing neighbour.
        const Vec3 start = (to - way[i ? i - 1 : 0]) * 0.5f;
        const Vec3 end = (way[std::min(i + 2, way.size() - 1)] - from) * 0.5f;
        // A stretch of 7 gets 3 steps, a short one at least 1. Step 0 falls exactly on the point,
        // and the last point is added after the loop.
        const int steps = std::max(1, int(Distance(from, to) / StepLength));
        for (int step = 0; step < steps; ++step) {
            const float t = float(step) / float(steps), t2 = t * t, t3 = t2 * t;
            curve.push_back(from * (2 * t3 - 3 * t2 + 1) + start * (t3 - 2 * t2 + t) +
                            to * (3 * t2 - 2 * t3) + end * (t3 - t2));
        }
    }
    curve.push_back(way.back());
    return curve;
}

std::vector<Vec3> Shifted(const std::vector<Vec3>& way, float shift) {
    std::vector<Vec3> beside = way;
    for (std::size_t i = 0; i < way.size(); ++i) {
        // Takes the direction from the unshifted neighbours. The move is level, and a positive
        // shift of a way along +z goes to +x.
        const Vec3 along = way[std::min(i + 1, way.size() - 1)] - way[i ? i - 1 : 0];
        beside[i] += Normalized(Cross({0, 1, 0}, along)) * shift;
    }
    return beside;
}

}  // namespace

Bounds Polyline::GetBounds() const {
    if (points.IsEmpty()) return {GetObject().GetPosition(), Vec3(0)};
    Bounds bounds{points[0], Vec3(0)};
    for (const Vec3& point : points) bounds.Include(point);
    // Room on both sides: a width of 4, an edge of 0.5 and a shift of -3 add 11.
    bounds.size += Vec3(width + 2 * edge + 2 * std::abs(shift));
    return bounds;
}

void Polyline::Draw(WorldPainter& painter) {
    std::vector<Vec3> way;
    // Points that nearly coincide are dropped, as they would give no direction for the strip.
    for (const Vec3& point : points)
        if (way.empty() || Distance(way.back(), point) > 0.001f) way.push_back(point);
    if (way.size() < 2) return;
    if (isClosed) way.push_back(way.front());
    if (isRound) way = Rounded(way);
    if (shift != 0) way = Shifted(way, shift);
    // One point at 0.5 or more lifts the whole line off the ground layers.
    const bool isFlat =
        std::all_of(way.begin(), way.end(), [](Vec3 point) { return std::abs(point.y) < FlatBelow; });
    const auto layer = !isFlat ? WorldPainter::Ground::Above
                       : isLit ? WorldPainter::Ground::Lit
                               : WorldPainter::Ground::Bright;

    const auto draw = [&](const std::vector<Vec3>& line, float half, std::uint32_t paint) {
        std::vector<MeshVertex> corners;
        std::vector<int> order;
        const int last = int(line.size()) - 1;
        for (int i = 0; i <= last; ++i) {
            // The last point of a closed line repeats the first, so the neighbour across the seam
            // is one farther in. Dashes have loose ends instead.
            const bool isJoined = isClosed && dash <= 0 && (i == 0 || i == last);
            const Vec3 before = i > 0      ? line[std::size_t(i - 1)]
                                : isJoined ? line[std::size_t(last - 1)]
                                           : line[0];
            const Vec3 after = i < last   ? line[std::size_t(i + 1)]
                               : isJoined ? line[1]
                                          : line[std::size_t(last)];
            const Vec3 at = line[std::size_t(i)];
            const Vec3 up = isFlat ? Vec3(0, 1, 0) : Normalized(painter.view->eye - at);
            // At a loose end one neighbour is the point itself, so the other side's direction
            // serves for both.
            const Vec3 in = Normalized(at == before ? after - at : at - before);
            const Vec3 out = Normalized(at == after ? at - before : after - at);
            Vec3 side = Normalized(Cross(up, Normalized(in + out)));
            // In a bend the corner stands farther out, but not without end.
            side *= half / std::max(Dot(side, Normalized(Cross(up, in))), 0.4f);
            corners.push_back({at - side, {1, 0}, paint});
            corners.push_back({at + side, {1, 0}, paint});
            if (i == 0) continue;
            const int next = 2 * i;
            order.insert(order.end(), {next - 2, next - 1, next, next, next - 1, next + 1});
        }
        painter.AddTriangles(corners, order, 0, layer);
    };
    if (isFlat && isLit && width > 2) {  // a road
        for (std::size_t i = 1; i < way.size(); ++i) {
            const Vec2 from(way[i - 1].x, way[i - 1].z), along = Vec2(way[i].x, way[i].z) - from;
            const float length = std::hypot(along.x, along.y);
            // Each box reaches half a width past both ends, so that neighbours overlap in a bend.
            // A stretch of 10 with width 4 has half sizes 7 and 2.
            painter.AddCover(
                {from + along * 0.5f, Vec2(length + width, width) * 0.5f, along / length, width * 0.5f});
        }
    }
    // Without a gap of its own the dash length is used, which also keeps Dashed advancing.
    const std::vector<std::vector<Vec3>> pieces =
        dash > 0 ? Dashed(way, dash, gap > 0 ? gap : dash) : std::vector<std::vector<Vec3>>{way};
    // The edges of all pieces are added before the first fill. Width 1 with edge 0.1 gives halves
    // of 0.6 and 0.5, which leaves a rim of 0.1.
    if (edge > 0)
        for (const std::vector<Vec3>& piece : pieces)
            draw(piece, width * 0.5f + edge, PackColor(Theme::GetColor("ink")));
    for (const std::vector<Vec3>& piece : pieces) draw(piece, width * 0.5f, PackColor(color));
}

void Polyline::Describe(Class<Polyline>& c) {
    c.Base<Renderer>();
    FIELD(points);
    FIELD(width).Range(0, 100);
    FIELD(color);
    FIELD(edge);
    FIELD(isClosed);
    FIELD(isRound);
    FIELD(shift).Range(-100, 100);
    FIELD(dash);
    FIELD(gap);
    FIELD(isLit);
}
COMPONENT(Polyline);

}  // namespace rovane
