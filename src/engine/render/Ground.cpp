/*
 * Sets the light, fog and ground colours of a scene and strews plants over it. Draw writes into
 * the painter's WorldView and, where another Ground has written before, mixes both by the share
 * that GetShare finds at the view's centre. DrawLast reads the mixed colours back from that view
 * and lets Scatter place models square by square, except where IsBare objects. So it needs Draw to
 * have run, and the covers that each GroundMark adds to the painter.
 */
#include "engine/render/Ground.h"

#include <algorithm>
#include <cmath>

#include "engine/render/gl/PlaceModel.h"
#include "engine/render/gl/WorldLight.h"
#include "engine/render/gl/WorldPainter.h"
#include "engine/resources/Resources.h"

namespace rovane {

namespace {

constexpr float Patch = 4;  // each square of the ground decides for itself what grows on it

/// The same numbers for the same square, whoever looks.
class SquareChance {
public:
    SquareChance(int x, int z, int seed)
        : state(std::uint32_t(x) * 73856093u ^ std::uint32_t(z) * 19349663u ^
                std::uint32_t(seed) * 83492791u) {}
    float Next() {
        state = state * 1664525u + 1013904223u;
        // From 0 up to 65535/65536, so never 1. The lowest bits of such a sequence repeat after a
        // few steps and are shifted out.
        return float((state ^ state >> 15) >> 8 & 0xffff) / 65536;
    }

private:
    std::uint32_t state;
};

}  // namespace

Ground::Ground() {
    plants = Dict<float>::Empty();
    plants.Set("bush", 1);
}

Bounds Ground::GetBounds() const {
    return {Vec3(0), Vec3(1e4f, 1, 1e4f)};
}

/// Of what is seen there: where a camera flies across, both grounds run into each other.
float Ground::GetShare(Vec2 at) const {
    constexpr float Border = 35;
    if (neighbour.width <= 0) return 1;
    // Metres outside the neighbour, below 0 within it; the larger of the two axes counts. The
    // share is 0.5 on the border and 1 from 35 m outside. It reaches 0 only 35 m inside: in the
    // middle of a neighbour of 40 by 40 m, at -20, about 0.12 is left.
    const Vec2 beyond = glm::abs(at - neighbour.Center()) - Vec2(neighbour.width, neighbour.height) * 0.5f;
    return glm::smoothstep(-Border, Border, std::max(beyond.x, beyond.y));
}

// Mixes in place: a share of 1 keeps `view`, 0 gives `other`. Ground height and pattern aren't
// mixed, so they are those of the Ground that drew last.
static void Blend(WorldView& view, const WorldView& other, float share) {
    view.toSun = Lerp(other.toSun, view.toSun, share);
    for (const auto part : {&WorldView::sun, &WorldView::sky, &WorldView::bounce, &WorldView::fog})
        view.*part = Lerp(other.*part, view.*part, share);
    for (std::size_t i = 0; i < view.ground.size(); ++i)
        view.ground[i] = Lerp(other.ground[i], view.ground[i], share);
    for (const auto part : {&WorldView::fogFrom, &WorldView::fogTo, &WorldView::wetness,
                            &WorldView::lampPower, &WorldView::cornerShade})
        view.*part = Lerp(other.*part, view.*part, share);
}

void Ground::Draw(WorldPainter& painter) {
    WorldView& view = *painter.view;
    const float share = GetShare({view.centre.x, view.centre.z});
    if (share <= 0) return;
    // Copied before anything changes, as Blend needs the earlier state. If no Ground has drawn
    // yet, this one takes the whole view, however small its share.
    const WorldView other = view;
    view.hasGround = true;
    view.groundHeight = GetObject().GetPosition().y;
    view.patternFrom = Vec2(17.3f, 8.9f) * float(seed - 1);  // no two places look alike
    if (!light.empty()) UseLight(view, "world.light." + light);
    for (int i = 0; i < std::min(colors.Count(), 3); ++i) view.ground[std::size_t(i)] = Linear(colors[i]);
    if (fog.a > 0) view.fog = Fog(fog);
    view.fogFrom = fogFrom > 0 ? fogFrom : view.reach * 0.6f;
    // At least a metre beyond the start, or the fog would have no depth. With a reach of 50 m and
    // nothing set it runs from 30 to 72.5 m.
    view.fogTo = std::max(fogTo > 0 ? fogTo : view.reach * 1.45f, view.fogFrom + 1);
    // Red fades fastest and blue slowest, so dusk turns blue: at 0 no red, 15% of green and 35% of
    // blue remain. This comes before Blend, so the other ground's light isn't darkened too.
    for (Color* each : {&view.sun, &view.sky, &view.bounce, &view.fog})
        *each = {each->r * daylight, each->g * (0.15f + 0.85f * daylight),
                 each->b * (0.35f + 0.65f * daylight), each->a};
    if (other.hasGround) Blend(view, other, share);
}

void Ground::DrawLast(WorldPainter& painter) {
    const std::array<Color, 3>& ground = painter.view->ground;
    // Plants take the colours of the ground they grow on.
    const auto painted = [&](const Color& color, float bright) {
        const auto back = [&](float share) { return std::pow(std::min(share * bright, 1.f), 1 / 2.2f); };
        return PackColor({back(color.r), back(color.g), back(color.b), 1});
    };
    const std::vector<std::uint32_t> leaves{painted(ground[2], 1.15f), painted(ground[2], 1.8f)},
        blades{painted(ground[0], 1.5f), painted(ground[2], 1.9f)};
    const float share = painter.view->isRich ? 1 : 0.35f;
    Scatter(painter, "grass", grass * share, 0, blades);
    // The salts 0, 7 and 13 onwards keep different plants from landing on the same spots. Pebbles
    // get no paint and keep their model's colours.
    Scatter(painter, "pebble", pebbles * share, 7, {});
    for (int i = 0; i < plants.Count(); ++i) {
        const auto& [plant, thickness] = plants.At(i);
        const bool isGreen = plant == "bush" || plant == "fern" || plant == "weeds";
        Scatter(painter, plant, scrub * thickness * share, 13 + i,
                isGreen ? leaves : std::vector<std::uint32_t>());
    }
}

void Ground::Scatter(WorldPainter& painter, const std::string& plant, float perMetre, int salt,
                     const std::vector<std::uint32_t>& paint) const {
    const Asset<ModelLook> look = Resources::Load<ModelLook>(plant);
    if (!look || perMetre <= 0) return;
    std::vector<std::uint32_t> palette;
    for (const Color& color : look->colors) palette.push_back(PackColor(color));
    std::copy_n(paint.begin(), std::min(paint.size(), palette.size()), palette.begin());

    const WorldView& view = *painter.view;
    const float reach = std::min(view.reach * 1.1f, 70.f);
    // Rounds down, also below 0: -1 m lies in square -1. A plain cast would put it into square 0.
    const auto cellOf = [](float at) { return int(std::floor(at / Patch)); };
    for (int z = cellOf(view.centre.z - reach); z <= cellOf(view.centre.z + reach); ++z) {
        for (int x = cellOf(view.centre.x - reach); x <= cellOf(view.centre.x + reach); ++x) {
            const Vec2 corner = Vec2(float(x), float(z)) * Patch, middle = corner + Vec2(Patch * 0.5f);
            if (!view.Shows({middle.x, view.groundHeight, middle.y}, Patch)) continue;
            SquareChance chance(x, z, seed + salt);
            // Grown in patches: some squares have several, many none.
            const float wanted = perMetre * Patch * Patch * chance.Next() * chance.Next() * 4;
            // The fraction becomes a chance of one more: 1.6 gives two plants in six of ten cases,
            // otherwise one.
            for (int i = int(wanted + chance.Next()); i > 0; --i) {
                // One after the other: compilers order arguments as they like.
                const float ahead = chance.Next(), aside = chance.Next();
                const Vec2 at = corner + Vec2(aside, ahead) * Patch;
                // Drawn before the test for bare ground, so a skipped plant uses up as many
                // numbers as a placed one and the others in its square stay put.
                const float turn = chance.Next() * 360, size = 0.7f + 0.6f * chance.Next();
                if (IsBare(painter, at)) continue;
                PlaceModel(painter, *look,
                           {ToMatrix(Turn(turn, Vec3(0, 1, 0))) * size, Vec3(at.x, view.groundHeight, at.y)},
                           {}, {.colors = palette.data(), .castsShadow = look->ink > 0});
            }
        }
    }
}

bool Ground::IsBare(const WorldPainter& painter, Vec2 at) const {
    // Plants keep this many metres away from covers; `bare` and `neighbour` count exactly as they
    // are.
    constexpr float Border = 0.3f;
    return neighbour.Contains(at) ||
           std::ranges::any_of(bare, [&](const Rect& area) { return area.Contains(at); }) ||
           std::ranges::any_of(painter.GetCovers(),
                               [&](const CoveredGround& cover) { return cover.DistanceTo(at) < Border; });
}

void Ground::Describe(Class<Ground>& c) {
    c.Base<Renderer>();
    FIELD(light);
    FIELD(colors);
    FIELD(fogFrom);
    FIELD(fogTo);
    FIELD(fog);
    FIELD(grass).Range(0, 2);
    FIELD(pebbles).Range(0, 2);
    FIELD(scrub).Range(0, 2);
    FIELD(plants);
    FIELD(bare);
    FIELD(neighbour);
    FIELD(seed);
    FIELD(daylight).Range(0, 1);
}
COMPONENT(Ground);

}  // namespace rovane
