/*
 * Compares Solid's overlap and ray answers with slow methods that need nothing but the shape's
 * definition: a core box with half sizes, widened all round by a radius. Chance draws solids and
 * rays from a fixed seed; the helpers work out the gap or the distance step by step, and Solid has
 * to agree. Counts at the end make sure that each outcome came up often enough to mean something.
 */
#include "engine/physics/Solid.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>

using namespace rovane;

namespace {

/// From the definition alone: how far a point is from the solid's surface, 0 inside.
float DistanceTo(const Solid& solid, Vec3 point) {
    Vec3 off = point - solid.centre;
    // In the solid's own axes the nearest core point is found for each axis alone; this needs axes
    // of unit length at right angles.
    off = {Dot(off, solid.axes[0]), Dot(off, solid.axes[1]), Dot(off, solid.axes[2])};
    for (int i = 0; i < 3; ++i) off[i] = std::max(std::abs(off[i]) - solid.halfSize[i], 0.0f);
    return std::max(Length(off) - solid.radius, 0.0f);
}

// Leaves the radius out, so that GapBetween can take off both radii at the end.
Vec3 NearestOfCore(const Solid& solid, Vec3 point) {
    Vec3 nearest = solid.centre;
    for (int i = 0; i < 3; ++i)
        nearest += solid.axes[i] * std::clamp(Dot(point - solid.centre, solid.axes[i]), -solid.halfSize[i],
                                              solid.halfSize[i]);
    return nearest;
}

/// Going to and fro between two convex bodies ends at their nearest points.
float GapBetween(const Solid& a, const Solid& b) {
    Vec3 onA = a.centre, onB = b.centre;
    for (int i = 0; i < 1000; ++i) {
        onB = NearestOfCore(b, onA);
        onA = NearestOfCore(a, onB);
    }
    // Cores that overlap end at distance 0, so the gap is never below minus the sum of the radii:
    // with 1 and 0.5, -1.5.
    return Distance(onA, onB) - a.radius - b.radius;
}

class Chance {
public:
    float Number(float low, float high) { return std::uniform_real_distribution<float>(low, high)(engine); }
    Vec3 Point(float reach) { return {Number(-reach, reach), Number(-reach, reach), Number(-reach, reach)}; }
    Solid AnySolid() {
        Solid solid;
        solid.centre = Point(3);
        const Quat rotation = Euler(Point(180));
        for (Vec3& axis : solid.axes) axis = rotation * axis;
        // A box has half sizes of 0.1 to 2.1 and no radius, a ball only a radius, a capsule a half
        // length along y and a radius. The default also takes a 3, should rounding yield the upper
        // bound.
        switch (int(Number(0, 3))) {
            case 0: solid.halfSize = Point(1) + 1.1f; break;
            case 1: solid.radius = Number(0.1f, 2); break;
            default: solid.halfSize.y = Number(0.1f, 2), solid.radius = Number(0.1f, 1);
        }
        return solid;
    }

private:
    std::mt19937 engine{1};
};

}  // namespace

TEST(Solid, boxes_balls_and_capsules_touch_when_the_gap_between_them_is_closed) {
    Chance chance;
    int touching = 0, apart = 0;
    for (int i = 0; i < 1000; ++i) {
        const Solid a = chance.AnySolid(), b = chance.AnySolid();
        const float gap = GapBetween(a, b);
        // The search ends after a fixed number of steps, so a gap this close to 0 has no certain
        // sign.
        if (std::abs(gap) < 0.01f) continue;
        (gap < 0 ? touching : apart)++;
        ASSERT_EQ(a.Touches(b), gap < 0) << "pair " << i << ", gap " << gap;
        ASSERT_EQ(b.Touches(a), gap < 0) << "pair " << i << ", gap " << gap;
    }
    EXPECT_GT(touching, 100);
    EXPECT_GT(apart, 100);
}

TEST(Solid, a_ray_meets_the_surface_first_seen_and_never_what_it_starts_in) {
    Chance chance;
    int met = 0, inside = 0;
    for (int i = 0; i < 5000; ++i) {
        const Solid solid = chance.AnySolid();
        const Vec3 from = chance.Point(6), direction = Normalized(solid.centre + chance.Point(2) - from);
        // Each step is as long as the distance to the surface: from 6 m off the centre of a ball
        // of radius 2, straight at it, the first step is 4 and the rest are 0. A start inside
        // never moves.
        float along = 0;  // in steps that cannot pass the surface
        for (int step = 0; step < 2000 && along < 20; ++step)
            along += DistanceTo(solid, from + direction * along);
        const std::optional<float> hit = solid.Raycast(from, direction, 20);
        if (DistanceTo(solid, from) == 0) {
            ++inside;
            EXPECT_FALSE(hit);
        } else if (hit) {
            ++met;
            ASSERT_NEAR(*hit, along, 0.01f) << "ray " << i;
            // With its reach cut to just short of the hit, the same ray must find nothing.
            EXPECT_FALSE(solid.Raycast(from, direction, *hit - 0.01f));
        } else {
            // A ray that only grazes the surface may count as either.
            ASSERT_TRUE(along >= 20 || DistanceTo(solid, from + direction * (along + 0.05f)) > 0)
                << "ray " << i;
        }
    }
    EXPECT_GT(met, 1000);
    EXPECT_GT(inside, 10);
}
