/*
 * Checks the geometry helpers and the object pools, mostly with tables of inputs and results that
 * can be worked out by hand. The geometry part needs no state, and a TestHost is set up only where
 * errors are reported or chances are drawn. The pools are shared by all users of the same element
 * type, so their tests use types of their own, such as short, char or local structs, and clear the
 * pool where leftovers would spoil the counts.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "core/Pools.h"
#include "core/TestHost.h"
#include "core/geometry/BezierCurve.h"
#include "core/geometry/Boundary.h"
#include "core/geometry/CapsuleArea.h"
#include "core/geometry/MathUtils.h"
#include "core/geometry/MinSpanningTree.h"
#include "core/geometry/SnapUtils.h"
#include "core/geometry/SphereBounds.h"

using namespace rovane;
using testing::ElementsAre;

TEST(MathUtils, a_weapon_reaches_what_touches_its_sector) {
    const struct {
        const char* title;
        Vec3 target;
        bool isIn;
    } cases[] = {
        {"ahead, its edge at the end of the range", {0, 0, 11}, true},
        {"ahead, farther than that", {0, 0, 11.01f}, false},
        {"just outside the arc, across its edge", {6, 0, 5}, true},
        {"the other edge", {-6, 0, 5}, true},
        {"too far outside the arc", {8, 0, 3}, false},
        {"behind, but around the shooter", {0, 0, -0.9f}, true},
        {"behind", {0, 0, -1.1f}, false},
        {"above the range", {0, 11.5f, 0}, false},
    };
    // The target is a ball of radius 1, the range is 10 and the arc is 90 degrees, 45 to each
    // side. At z = 11 the ball just touches the range. At (6, 0, 5) its centre is 0.71 away from
    // the edge of the arc and so still touches it, but at (8, 0, 3) it is 3.5 away. Behind the
    // shooter the ball counts only while it covers him, at 0.9 but not at 1.1.
    for (const auto& each : cases)
        EXPECT_EQ(MathUtils::IsInSector(each.target, 1, Vec3(0), {0, 0, 1}, 10, 90), each.isIn) << each.title;
}

TEST(MathUtils, segments_meet_circles_in_order_from_their_start) {
    const struct {
        const char* title;
        Vec3 end, center;
        float radius;
        int onSegment, onLine;
        Vec3 first;
    } cases[] = {
        {"through the centre", {10, 0, 0}, {5, 0, 0}, 2, 2, 2, {3, 0, 0}},
        {"stops short", {2, 0, 0}, {5, 0, 0}, 2, 0, 2, {3, 0, 0}},
        {"starts inside", {10, 0, 0}, {0, 0, 0}, 2, 1, 2, {2, 0, 0}},
        {"touches", {10, 0, 0}, {5, 0, 2}, 2, 1, 1, {5, 0, 0}},
        {"touches beyond its end", {4, 0, 0}, {5, 0, 2}, 2, 0, 1, {5, 0, 0}},
        {"passes by", {10, 0, 0}, {5, 0, 3}, 2, 0, 0, {}},
    };
    for (const auto& each : cases) {
        // Each row is tried as a segment and as an endless line. A segment that ends at x = 2 does
        // not reach the circle from 3 to 7, but the line through it meets it twice.
        for (const bool asLine : {false, true}) {
            const int count = asLine ? each.onLine : each.onSegment;
            const List<Vec3> points =
                MathUtils::IntersectSegmentCircle(Vec3(0), each.end, each.center, each.radius, asLine);
            EXPECT_EQ(points.Count(), count) << each.title;
            // The first point is compared only when line and segment have the same number of hits.
            // A line that starts inside the circle meets it first at x = -2, behind the start,
            // where the segment has only x = 2. In the other cases the expected value is compared
            // with itself.
            const bool startsAlike = count > 0 && count == each.onSegment;
            EXPECT_EQ(startsAlike ? points[0] : each.first, each.first) << each.title;
            EXPECT_EQ(MathUtils::SegmentIntersectsCircle(Vec3(0), each.end, each.center, each.radius, asLine),
                      count > 0)
                << each.title;
        }
    }
}

TEST(MathUtils, numbers_of_the_small_helpers) {
    // The sum is 40, so the mean of the eight numbers is 5. The squared differences add up to 32,
    // which gives a variance of 4 and a deviation of 2.
    const List<int> dice{2, 4, 4, 4, 5, 5, 7, 9};
    const Vec3 x(1, 0, 0), z(0, 0, 1);
    // The sample variance divides by one less than the count: for 1 and 3 that is 2 / 1 = 2. The
    // launch angle is half the arcsine of 10 * 10 / 10², half of 90 degrees. The distance from the
    // line along z ignores the -7 and leaves 3 and 4, so 5.
    const struct {
        const char* title;
        float result, expected;
    } cases[] = {
        {"halves go up", float(MathUtils::RoundToInt(2.5f)), 3},
        {"below zero too", float(MathUtils::RoundToInt(-2.5f)), -2},
        {"-0.5", float(MathUtils::RoundToInt(-0.5f)), 0},
        {"0.5", float(MathUtils::RoundToInt(0.5f)), 1},
        {"from x to z", MathUtils::SignedAngleY(x, z), -90},
        {"from z to x", MathUtils::SignedAngleY(z, x), 90},
        {"no turn", MathUtils::SignedAngleY(x, x), 0},
        {"half a turn", MathUtils::SignedAngleY(x, -x), 180},
        {"mean", MathUtils::Mean(dice), 5},
        {"mean of floats", MathUtils::Mean(List<float>{0.5f, 1}), 0.75f},
        {"variance", MathUtils::Variance(dice, false), 4},
        {"sample variance", MathUtils::Variance(List<float>{1, 3}, true), 2},
        {"deviation", MathUtils::StandardDeviation(dice, false), 2},
        {"geometric mean", MathUtils::GeometricMean(2, 8), 4},
        {"launch angle", MathUtils::LaunchAngle(10, 10, 10), 45},
        {"distance from a line", RayMath::DistanceToPoint({Vec3(0), z}, {3, 4, -7}), 5},
    };
    for (const auto& each : cases) EXPECT_NEAR(each.result, each.expected, 1e-4f) << each.title;
    // NaN is not near any number, so these cases cannot stand in the table. An empty list has no
    // mean, and with a speed of 1 the sine would have to be 100.
    EXPECT_TRUE(std::isnan(MathUtils::Mean(List<int>())));
    EXPECT_TRUE(std::isnan(MathUtils::LaunchAngle(1, 10, 10)));
    EXPECT_TRUE(MathUtils::IsNearlyEqual(MathUtils::RotateVector2({3, 0}, 90), Vec2(0, 3)));
    // A difference as large as the tolerance is already too much.
    EXPECT_FALSE(MathUtils::IsNearlyEqual(Vec3(0), Vec3(0, 0, 0.5f), 0.5f));
    EXPECT_TRUE(MathUtils::OnOppositeSides(Vec3(0), x, z, -z));
    EXPECT_FALSE(MathUtils::OnOppositeSides(Vec3(0), x, z, z + x));
    // The origin lies exactly on the surface of this sphere, and that counts as inside.
    EXPECT_TRUE(SphereBounds(x, 1).Contains(Vec3(0)));
}

TEST(MathUtils, a_ray_that_misses_its_plane_is_reported) {
    TestHost host;
    const Plane ground;
    EXPECT_EQ(MathUtils::IntersectRayPlane({{1, 5, 0}, {0, -1, 0}}, ground), Vec3(1, 0, 0));
    // Announced before the call that causes it. A ray along the plane never meets it, so the error
    // is reported and the ray's own start comes back.
    host.ExpectError("Failed to compute intersection");
    EXPECT_EQ(MathUtils::IntersectRayPlane({{1, 5, 0}, {1, 0, 0}}, ground), Vec3(1, 5, 0));
}

TEST(MathUtils, a_growing_chance_comes_to_its_mean) {
    TestHost host;
    const auto sure = MathUtils::SimulateRampedChance(50, 1, 100);
    EXPECT_EQ(sure.maxTries, 1);
    EXPECT_EQ(sure.effectivePercent, 100);
    // Half of the runs end at the first try and the others at the second, so the mean is 1.5 and
    // the deviation 0.5. Over 10,000 runs the mean strays by about 0.005, which makes 0.03 a wide
    // enough margin for drawn numbers.
    const auto half = MathUtils::SimulateRampedChance(50, 0.5f, 10'000);  // 1, else surely 2
    EXPECT_EQ(half.maxTries, 2);
    EXPECT_EQ(half.nominalTries, 2);
    EXPECT_NEAR(half.meanTries, 1.5f, 0.03f);
    EXPECT_NEAR(half.deviation, 0.5f, 0.01f);
    EXPECT_TRUE(std::isnan(MathUtils::SimulateRampedChance(5, 0, 10).meanTries));
}

TEST(SnapUtils, positions_go_to_the_nearest_step) {
    // Halves go to the even multiple: 5 / 2 = 2.5 becomes 2 and gives 4, 7 / 2 = 3.5 becomes 4 and
    // gives 8, and -2.5 becomes -2 and gives -4. This differs from MathUtils::RoundToInt, where
    // 2.5 becomes 3.
    const struct {
        float x, step, round, ceil, floor;
    } cases[] = {{5, 2, 4, 6, 4}, {7, 2, 8, 8, 6}, {-5, 2, -4, -4, -6}, {0.3f, 0.25f, 0.25f, 0.5f, 0.25f}};
    for (const auto& each : cases) {
        EXPECT_EQ(SnapUtils::RoundToStep(each.x, each.step), each.round);
        EXPECT_EQ(SnapUtils::CeilToStep(each.x, each.step), each.ceil);
        EXPECT_EQ(SnapUtils::FloorToStep(each.x, each.step), each.floor);
    }
    EXPECT_EQ(SnapUtils::SnapVector({1.2f, 1.2f, 2.6f}, 1), Vec3(1, 1, 3));
    // An axis with 0 in the second vector is left as it was, here y.
    EXPECT_EQ(SnapUtils::SnapVector({1.2f, 1.2f, 2.6f}, {1, 0, 1}, 1), Vec3(1, 1.2f, 3));
}

TEST(SnapUtils, a_drag_lies_in_the_plane_that_the_camera_sees_best) {
    const Vec3 down(0, -1, 0.1f), level(0.1f, -0.2f, 1);
    // With two axes the normal is the third one, wherever the camera looks. With one axis it is
    // whichever of the other two the camera looks along more: for a drag along x that is Y when
    // looking down and Z when looking level. No axis or all three leave no plane to choose. Only
    // whether a part is zero matters, not its size or sign.
    const struct {
        Vec3 axes, camera;
        Axis normal;
    } cases[] = {{{1, 0, 1}, down, Axis::Y},   {{1, 0, 1}, level, Axis::Y},     {{5, -2, 0}, down, Axis::Z},
                 {{1, 0, 0}, down, Axis::Y},   {{1, 0, 0}, level, Axis::Z},     {{0, 1, 0}, level, Axis::Z},
                 {{0, 0, 1}, down, Axis::Y},   {{0, 0, 1}, {1, 0, 0}, Axis::X}, {{0, 0, 0}, down, Axis::None},
                 {{1, 1, 1}, down, Axis::None}};
    for (const auto& each : cases) EXPECT_EQ(SnapUtils::DragPlaneNormal(each.axes, each.camera), each.normal);
    EXPECT_EQ(int(SnapUtils::AxisOf({-1, 0, 2})), 5);
    EXPECT_EQ(SnapUtils::ComponentOnAxis({1, 2, 3}, {0, 1, 0}), 2);
    // The negative axis flattens the same part as the positive one would.
    EXPECT_EQ(AxisTools::FlattenAlongAxis({1, 2, 3}, Axis::NegY), Vec3(1, 0, 3));
    // A unit that is not known counts as 1 and so changes nothing.
    EXPECT_EQ(AxisTools::UnitScale(LengthUnit(7)), 1);
    EXPECT_EQ(AxisTools::UnitScale(LengthUnit::Foot), 0.3048f);
}

TEST(SnapUtils, colours_are_read_out_of_any_words) {
    // Letters and brackets around the numbers are passed over, and so is a fifth number.
    EXPECT_EQ(SnapUtils::ParseColor("RGBA(1.000, 0.500, 0, 0.25, 9)"), (Color{1, 0.5f, 0, 0.25f}));
    EXPECT_EQ(SnapUtils::ParseColor("1,1,1"), (Color{1, 0, 1, 1}));
    EXPECT_THROW(SnapUtils::ParseColor("1,,1,1"), std::invalid_argument);
}

TEST(Boundary, size_and_centre_change_apart) {
    Boundary boundary{{0, 0}, {2, 2}};
    // Resizing keeps the centre: around x = 1 a width of 4 reaches from -1 to 3. SetCenter in turn
    // keeps the size.
    boundary.SetSize({4, 2});
    EXPECT_EQ(boundary, (Boundary{{-1, 0}, {3, 2}}));
    boundary.SetCenter({0, 0});
    EXPECT_EQ(boundary, (Boundary{{-2, -1}, {2, 1}}));
    EXPECT_EQ(Boundary::Lerp(boundary, {{0, 0}, {4, 4}}, 0.5f), (Boundary{{-1, -0.5f}, {3, 2.5f}}));
    // A share beyond 1 is held at 1, so the result does not run past the second boundary.
    EXPECT_EQ(Boundary::Lerp(boundary, {{0, 0}, {4, 4}}, 7), (Boundary{{0, 0}, {4, 4}}));
}

TEST(BezierCurve, measures_its_way) {
    const BezierCurve line({0, 0, 0}, {1, 0, 0}, {3, 0, 0}, {4, 0, 0});
    EXPECT_TRUE(line.isStraight);
    // A straight curve gives its exact length even when asked for no pieces at all, unlike the bow
    // below.
    EXPECT_EQ(line.GetLength(0), 4);

    // The points are given in the order start, first handle, second handle, end. Half way along, z
    // is (3 * 4 + 3 * 4) / 8 = 3.
    const BezierCurve bow({0, 0, 0}, {0, 0, 4}, {4, 0, 4}, {4, 0, 0});
    EXPECT_FALSE(bow.isStraight);
    EXPECT_EQ(bow.GetPoint(0), bow.p1);
    EXPECT_EQ(bow.GetPoint(0.5f), Vec3(2, 0, 3));
    EXPECT_EQ(bow.GetPoint(1), bow.p2);
    // Tangents are not brought to length 1: at the start it is three times the way to the first
    // handle, 3 * 4 = 12.
    EXPECT_EQ(bow.GetTangent(0), Vec3(0, 0, 12));
    EXPECT_EQ(bow.GetTangent(0.5f), Vec3(6, 0, 0));
    EXPECT_EQ(bow.GetLength(0), 0);
    // The number says into how many straight pieces the curve is cut. One piece is the chord from
    // start to end, 4 long; two meet at (2, 0, 3) and give 2 * sqrt(4 + 9); 200 come close to the
    // true length of 8.
    EXPECT_EQ(bow.GetLength(1), 4);
    EXPECT_NEAR(bow.GetLength(2), 2 * std::sqrt(13.0f), 1e-5f);
    EXPECT_NEAR(bow.GetLength(200), 8, 0.01f);
    EXPECT_EQ(
        bow.ToString(),
        "BezierCurve contents:\nP1 (0.0, 0.0, 0.0)\nH1 (0.0, 0.0, 4.0)\nH2 (4.0, 0.0, 4.0)\nP2 (4.0, 0.0, "
        "0.0)");
}

TEST(MinSpanningTree, takes_columns_that_hold_together) {
    // Points are joined only when they lie close enough, which 2.23 still is and 3 is not. A set
    // is accepted when all its points hang together, which takes one edge less than there are
    // points; a single point or a pair is refused even so, while an empty set is accepted. Two
    // rows apart have 2 + 2 = 4 edges where 5 would be needed.
    const struct {
        const char* title;
        List<Vec3> points;
        bool isAccepted;
        int edges;
    } cases[] = {
        {"nothing", {}, true, 0},
        {"one", {Vec3(0)}, false, 0},
        {"two", {Vec3(0), {1, 0, 0}}, false, 1},
        {"a row", {Vec3(0), {2, 0, 0}, {1, 0, 0}}, true, 2},
        {"a row with gaps just short of the square root of 5",
         {Vec3(0), {2.23f, 0, 0}, {4.46f, 0, 0}},
         true,
         2},
        {"a row and one apart", {Vec3(0), {1, 0, 0}, {2, 0, 0}, {5, 0, 0}}, false, 2},
        {"two rows apart", {Vec3(0), {1, 0, 0}, {2, 0, 0}, {9, 0, 0}, {10, 0, 0}, {11, 0, 0}}, false, 4},
        {"a star", {Vec3(0), {1, 0, 0}, {-1, 0, 0}, {0, 0, 1}}, true, 3},
        {"eight in a row",
         {Vec3(0), {1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}, {5, 0, 0}, {6, 0, 0}, {7, 0, 0}},
         true,
         7},
    };
    for (const auto& each : cases) {
        // Starts with a leftover edge to show that Build clears the list before it fills it.
        List<WeightedEdge> edges{{1, 2, 3}};
        EXPECT_EQ(MinSpanningTree::Build(each.points, 4, edges), each.isAccepted) << each.title;
        EXPECT_EQ(edges.Count(), each.edges) << each.title;
    }
    List<WeightedEdge> untouched{{1, 2, 3}};
    // Nine points are too many and are refused before the list is touched, so the old edge is
    // still there.
    EXPECT_FALSE(MinSpanningTree::Build(List<Vec3>(std::vector<Vec3>(9)), 4, untouched));
    EXPECT_EQ(untouched.Count(), 1);
}

TEST(ListPool, gives_the_nearest_list_that_is_large_enough) {
    using Pool = ListPool<short>;
    const auto fill = [](std::initializer_list<int> capacities) {
        Pool::Clear();
        for (const int capacity : capacities) {
            List<short> list = List<short>::Empty();
            list.Items().reserve(std::size_t(capacity));
            // Goes in with something inside, so that the check for an empty list below shows that
            // the pool clears it.
            list.Add(1);
            Pool::Release(list);
        }
    };
    fill({4, 16, 8});
    List<short> list = Pool::Get(10);
    // Only the 16 can hold 10. With it gone, 4 and 8 remain in their order, and the search starts
    // from the last one released, which gives the 8.
    EXPECT_EQ(list.Items().capacity(), 16u);
    EXPECT_TRUE(list && list.IsEmpty());
    EXPECT_EQ(Pool::Get(0).Items().capacity(), 8u);  // the order of the others stayed

    fill({20, 4, 5, 6, 7, 8, 9, 10, 11});  // only the last eight are looked at
    // None of the nine holds 100, so the newest, the 11, is used up for the request. Eight remain,
    // and the 10 is now the newest.
    EXPECT_GE(Pool::Get(100).Items().capacity(), 100u);
    EXPECT_EQ(Pool::Count(), 8);
    EXPECT_EQ(Pool::Get().Items().capacity(), 10u);

    Pool::Clear();
    Pool::Prewarm(3, 50);
    EXPECT_EQ(Pool::Count(), 3);
    EXPECT_GE(Pool::Get().Items().capacity(), 50u);
    Pool::Clear();
    // An empty pool makes a new list rather than returning none.
    EXPECT_TRUE(Pool::Get());
}

TEST(ArrayPool, lengths_are_powers_of_two) {
    EXPECT_EQ(ArrayPool<float>::Get(0).size(), 1u);
    std::vector<float> array = ArrayPool<float>::Get(5);
    ASSERT_EQ(array.size(), 8u);
    array[3] = 7;
    const float* place = array.data();
    // The pool takes the storage over and leaves the caller's vector empty. Releasing it again
    // therefore fails, as 0 is not a length the pool gives out.
    ArrayPool<float>::Release(array);
    EXPECT_TRUE(array.empty());
    EXPECT_THROW(ArrayPool<float>::Release(array), std::invalid_argument);
    array = ArrayPool<float>::Get(8);
    // The same memory comes back with its old contents, so users must not expect zeros.
    EXPECT_EQ(array.data(), place);
    EXPECT_EQ(array[3], 7);
    array.resize(6);
    EXPECT_THROW(ArrayPool<float>::Release(array), std::invalid_argument);
    // This would have to be rounded up to 1 << 30, which is more than the pool gives out.
    EXPECT_THROW(ArrayPool<float>::Get((1 << 29) + 1), std::invalid_argument);
}

TEST(ObjectPool, refuses_what_it_already_has) {
    struct Layout final : IPoolable {
        int slots = 0;
        void OnReturnToPool() override { slots = 0; }
    };
    const Shared<Layout> layout = ObjectPool<Layout>::Get();
    layout->slots = 5;
    ObjectPool<Layout>::Release(layout);
    // A second release would let two users get the same object, so it is refused and the count
    // stays at 1.
    EXPECT_THROW(ObjectPool<Layout>::Release(layout), std::logic_error);
    EXPECT_EQ(ObjectPool<Layout>::Count(), 1);
    EXPECT_EQ(ObjectPool<Layout>::Get(), layout);
    // The value was reset by OnReturnToPool on the way in, not on the way out.
    EXPECT_EQ(layout->slots, 0);
    ObjectPool<Layout>::Prewarm(4);
    EXPECT_EQ(ObjectPool<Layout>::Count(), 4);
    // The pool outlives the test, so it is left empty.
    ObjectPool<Layout>::Clear();
}

TEST(Pools, get_back_what_has_no_holder_any_more) {
    struct Sketch final : IPoolable {
        void OnReturnToPool() override {}
    };
    {
        // Moving hands the list to second and leaves first without one, so the assignment below
        // has nothing to give back. That is why no list is in the pool before the block ends.
        PooledList<char> first(3), second = std::move(first);
        first = PooledList<char>(4);
        Pooled<Sketch> sketch = Pooled<Sketch>::Get();
        const Pooled<Sketch> moved = std::move(sketch);
        sketch = Pooled<Sketch>::Get();
        // Letting go of the second sketch returns it at once, while the first is still held by
        // moved.
        sketch = nullptr;
        EXPECT_EQ(ObjectPool<Sketch>::Count(), 1) << "one was replaced";
        EXPECT_EQ(ListPool<char>::Count(), 0);
    }
    // At the end of the block, moved returns its sketch to the one already there, and first and
    // second return a list each.
    EXPECT_EQ(ObjectPool<Sketch>::Count(), 2);
    EXPECT_EQ(ListPool<char>::Count(), 2);
}

TEST(CapsuleArea, is_round_at_both_ends) {
    const CapsuleArea area({0, 0, 0}, {10, 0, 0}, 2);
    // The end is round: (11.9, 0, 0) is 1.9 beyond it and inside, but (11.9, 0, 1) is 2.15 away
    // from the end point and outside, where a square end would have taken it in.
    const std::pair<Vec3, bool> cases[] = {{{5, 0, 2}, true},        {{5, 0, 2.1f}, false},
                                           {{11.9f, 0, 0}, true},    {{11.9f, 0, 1}, false},
                                           {{-1.4f, 0, 1.4f}, true}, {{-2.1f, 0, 0}, false}};
    for (const auto& [point, isInside] : cases)
        EXPECT_EQ(area.Contains(point), isInside) << point.x << " " << point.z;
    // With both ends at the same place there is no direction between them, and the area must still
    // work.
    EXPECT_TRUE(CapsuleArea({1, 0, 1}, {1, 0, 1}, 1).Contains({1, 0, 2})) << "a ball";
}
