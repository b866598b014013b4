/*
 * Checks the geometry and the motion helpers against values worked out by hand or by formula.
 * Angles are in degrees, and Euler, Angles and Facing are tested against each other, so a change
 * to the order of turns in one has to be made in the others. The damping functions keep their
 * state in a velocity that the caller passes again at each step. Random input is drawn under a
 * TestHost.
 */
#include "core/Maths.h"

#include <gmock/gmock.h>

#include <cmath>

#include "core/Curve.h"
#include "core/Random.h"
#include "core/TestHost.h"

using namespace rovane;

namespace {

// Compares by distance, so most bounds the error of the whole vector and not of each axis.
void ExpectNear(Vec3 a, Vec3 b, float most = 1e-4f) {
    EXPECT_LE(Distance(a, b), most) << "(" << a.x << ", " << a.y << ", " << a.z << ") is not (" << b.x << ", "
                                    << b.y << ", " << b.z << ")";
}

constexpr Vec3 Right(1, 0, 0), Up(0, 1, 0), Forward(0, 0, 1);

}  // namespace

TEST(Quat, euler_angles_turn_about_z_then_x_then_y) {
    ExpectNear(Euler(60, 0, 0) * Forward, {0, -std::sqrt(0.75f), 0.5f});  // looks down
    ExpectNear(Euler(0, 90, 0) * Forward, Right);
    ExpectNear(Euler(0, 0, 90) * Right, Up);
    ExpectNear(Euler(90, 90, 0) * Up, Right);
    // The turn nearest to the vector acts first: 50 about z, then 30 about x, then 40 about y.
    ExpectNear(Euler(30, 40, 50) * Right, Turn(40, Up) * (Turn(30, Right) * (Turn(50, Forward) * Right)));
}

TEST(Quat, angles_read_back_from_0_to_360) {
    // Tilting by 100 about x is the same turn as 80 with y and z both at 180. At 90 and 270 the y
    // and z turns share one axis, so z is folded into y: 40 - 30 = 10 looking down, 40 + 30 = 70
    // looking up.
    const struct {
        Vec3 in, out;
    } cases[] = {{{0, 0, 0}, {0, 0, 0}},
                 {{-10, -20, -30}, {350, 340, 330}},
                 {{45, 200, 300}, {45, 200, 300}},
                 {{100, 0, 0}, {80, 180, 180}},
                 {{90, 40, 0}, {90, 40, 0}},
                 {{90, 40, 30}, {90, 10, 0}},
                 {{-90, 40, 30}, {270, 70, 0}},
                 {{0, 0, 720}, {0, 0, 0}},
                 {{89.5f, 10, 20}, {89.5f, 10, 20}}};
    for (const auto& each : cases) ExpectNear(Angles(Euler(each.in)), each.out, 0.05f);

    TestHost host;
    for (int i = 0; i < 2000; ++i) {
        const Quat turned =
            Euler(Random::Float(-720, 720), Random::Float(-720, 720), Random::Float(-720, 720));
        const Vec3 angles = Angles(turned);
        for (int axis = 0; axis < 3; ++axis) EXPECT_TRUE(angles[axis] >= 0 && angles[axis] < 360);
        // Several sets of angles can name one turn, so the turns are compared and not the numbers.
        EXPECT_LT(Angle(Euler(angles), turned), 0.1f);
    }
}

TEST(Quat, facing_turns_forward_to_the_direction) {
    for (const Vec3 direction :
         {Vec3(1, 2, 3), Vec3(-1, 0, 0), Vec3(0, 0, -5), Vec3(0.001f, -9, 0), Vec3(0, 1, 0)}) {
        const Quat facing = Facing(direction);
        ExpectNear(facing * Forward, Normalized(direction));
        // Without a given up direction the result has no roll: up never points below the horizon
        // and right stays level.
        EXPECT_GE((facing * Up).y, -1e-6f);
        EXPECT_NEAR((facing * Right).y, 0, 1e-6f);
    }
    ExpectNear(Angles(Facing({0, -1, 0})), {90, 0, 0});
    ExpectNear(Facing(Forward, Right) * Up, Right);
    EXPECT_EQ(Facing(Vec3(0)), Quat());
}

TEST(Quat, blends_take_the_shorter_way) {
    const Quat start = Euler(0, 350, 0), end = Euler(0, 30, 0);
    // From 350 to 30 the short way is 40 degrees through 0, so a quarter gives 0 and a half gives
    // 10. Shares outside 0 to 1 stop at the ends. Nlerp does not turn evenly, hence its wider
    // tolerance at a quarter.
    const struct {
        Quat blend;
        float angle, tolerance;
    } cases[] = {{Slerp(start, end, 0.25f), 0, 0.01f},   {Slerp(start, end, 0.5f), 10, 0.01f},
                 {Nlerp(start, end, 0.5f), 10, 0.01f},   {Nlerp(start, end, 0.25f), 0, 0.3f},
                 {Slerp(start, end, -1), 350, 0.01f},    {Slerp(start, end, 7), 30, 0.01f},
                 {Slerp(start, start, 0.5f), 350, 0.01f}};
    for (const auto& each : cases) {
        // Brings the difference into -180 to 180, so that 359.99 counts as close to 0.
        const float off = std::remainder(Angles(each.blend).y - each.angle, 360.0f);
        EXPECT_NEAR(off, 0, each.tolerance) << each.angle;
    }
    EXPECT_NEAR(Angle(start, end), 40, 0.001f);
    ExpectNear(Inverse(end) * (end * Vec3(1, 2, 3)), {1, 2, 3});
}

TEST(Maths, blends_of_points_hold_their_share) {
    EXPECT_EQ(Lerp(2, 4, 0.25f), 2.5f);
    EXPECT_EQ(Lerp(2, 4, -1), 2);
    EXPECT_EQ(Lerp(2, 4, NAN), 2);
    EXPECT_EQ(Lerp(Color{0, 0, 0, 0}, Color{1, 1, 1, 1}, 7), Color());
    // Direction and length blend separately: halfway between lengths 1 and 3 is 2, at 45 degrees,
    // which gives the root of 2 on both axes.
    ExpectNear(Slerp(Right, Forward * 3.0f, 0.5f), Vec3(std::sqrt(2.0f), 0, std::sqrt(2.0f)));
    // Opposite directions have no single way between them, so only the length is checked.
    EXPECT_NEAR(Length(Slerp(Right, -Right, 0.5f)), 1, 1e-5f);
    ExpectNear(Slerp(Vec3(0), Right, 0.5f), Right * 0.5f);
    EXPECT_TRUE(Approximately(0.1f + 0.2f, 0.3f));
    EXPECT_FALSE(Approximately(0.3f, 0.30001f));
    EXPECT_EQ(Angle(Right, Vec3(0)), 0);
    EXPECT_NEAR(Angle(Right, Vec3(-2, 0, 0)), 180, 1e-4f);
}

TEST(SmoothDamp, comes_to_rest_at_its_target_without_passing_it) {
    float place = 0, velocity = 0, halfway = 0;
    Vec3 point(0), speed(0);
    for (int i = 0; i < 90; ++i) {
        const float before = place;
        place = SmoothDamp(place, 10, velocity, 0.3f, 1 / 30.0f);
        point = SmoothDamp(point, {0, 0, 10}, speed, 0.3f, 1 / 30.0f);
        EXPECT_TRUE(place >= before && place <= 10);
        EXPECT_NEAR(point.z, place, 1e-4f);
        // The ninth step ends at 9 / 30 = 0.3 s, the smoothing time.
        halfway = i == 8 ? place : halfway;
    }
    EXPECT_NEAR(place, 10, 0.001f);
    EXPECT_NEAR(halfway, 10 * (1 - 3 * std::exp(-2.0f)), 0.15f);  // the spring's exact place after 0.3 s
    EXPECT_EQ(SmoothDamp(0, 10, velocity, 0, 1), 10);             // at once
    EXPECT_EQ(SmoothDamp(3, 10, velocity, 0.3f, 0), 3);
}

TEST(SpringDampen, fades_by_the_millisecond) {
    float velocity = 2;
    // A strength of 5 leaves 0.995 of the velocity after each millisecond, and 0.1 s is 100 of
    // them. The travel is the sum of the fading velocity over that time, times 0.06.
    const float travel = SpringDampen(velocity, 5, 0.1f);
    const float left = std::pow(0.995f, 100.0f);
    EXPECT_NEAR(velocity, 2 * left, 1e-4f);
    EXPECT_NEAR(travel, 2 * (left - 1) / std::log(0.995f) * 0.06f, 1e-4f);

    velocity = 1;
    // Two seconds are passed, but the travel expected is that of 1000 milliseconds: a longer step
    // is cut to one second.
    EXPECT_NEAR(SpringDampen(velocity, 9, 2), 0.06f * (std::pow(0.991f, 1000.0f) - 1) / std::log(0.991f),
                1e-4f);
    velocity = 1;
    EXPECT_FLOAT_EQ(SpringDampen(velocity, 0, 0.5f), 30);  // nothing fades
    EXPECT_EQ(velocity, 1);
    EXPECT_EQ(SpringDampen(velocity, 1000, 0.5f), 0);  // all fades at once
    EXPECT_EQ(velocity, 0);
}

TEST(Curve, goes_through_its_keys_with_their_slopes) {
    // Between keys the curve is a cubic. At 0.35, halfway to the second key, it is (1 + 0.9) / 2 +
    // 0.7 * (0 + 0.5) / 8 = 0.99375. Before the first key and after the last it holds their
    // values.
    const Curve curve{{{0, 1, 0, 0}, {0.7f, 0.9f, -0.5f, -0.5f}, {1, 0.01f, -0.85f, -0.85f}}};
    const struct {
        float time, value;
    } cases[] = {{-1, 1},           {0, 1}, {0.7f, 0.9f}, {1, 0.01f}, {2, 0.01f}, {0.35f, 0.99375f},
                 {0.85f, 0.468125f}};
    for (const auto& each : cases) EXPECT_NEAR(curve.At(each.time), each.value, 1e-5f) << each.time;
    EXPECT_EQ(Curve().At(1), 0);
    EXPECT_EQ((Curve{{{0, 1, 0, 0}, {0, 2, 0, 0}, {1, 3, 0, 0}}}).At(0.0001f), 2.0f);  // a step
}

TEST(Shapes, answer_where_points_lie) {
    const Bounds box = Bounds::Between({2, 2, 2}, {0, 0, 0});
    // The corners may come in any order, and the box is kept as its centre and full size.
    EXPECT_EQ(box, (Bounds{{1, 1, 1}, {2, 2, 2}}));
    EXPECT_EQ(box.ClosestPoint({5, 1, -1}), Vec3(2, 1, 0));
    EXPECT_TRUE(box.Contains({2, 0, 1}) && !box.Contains({2.1f, 0, 1}));
    Bounds grown = box;
    grown.Include(Vec3(4, 1, 1));
    grown.Include(Bounds{{1, -1, 1}, {0, 0, 0}});
    EXPECT_EQ(grown, Bounds::Between({0, -1, 0}, {4, 2, 2}));

    const Rect rect{1, 2, 3, 4};
    // The near edges belong to the rectangle, the far ones at 1 + 3 = 4 and 2 + 4 = 6 do not. In
    // the same way, rectangles that only touch do not overlap.
    EXPECT_TRUE(rect.Contains({1, 2}) && !rect.Contains({4, 3}) && !rect.Contains({2, 6}));
    EXPECT_TRUE(rect.Overlaps({3, 5, 9, 9}) && !rect.Overlaps({4, 2, 1, 1}));

    // The normal points back to the origin, so the wall stands at z = 5 and a point at z = 3 is 2
    // in front of it. A ray that leads away or runs along the wall has no hit.
    const Plane wall = {{0, 0, -1}, 5};
    EXPECT_EQ(wall.GetDistance({7, 7, 3}), 2);
    EXPECT_EQ(wall.Raycast({Vec3(0), Forward}), 5);
    EXPECT_FALSE(wall.Raycast({Vec3(0), -Forward}) || wall.Raycast({Vec3(0), Up}));
}

TEST(Color, is_read_from_hexadecimal_digits) {
    // Six digits leave alpha at 1, eight give it last: 33 is 51 of 255, or 0.2.
    EXPECT_EQ(ParseHexColor("#ff8000"), (Color{1, 128 / 255.0f, 0, 1}));
    EXPECT_EQ(ParseHexColor("00FF0033"), (Color{0, 1, 0, 0.2f}));
    for (const char* broken : {"", "#", "#ff80", "#ff800g", "#-f8000", "##ff8000", "#ff80000"})
        EXPECT_FALSE(ParseHexColor(broken)) << broken;
}
