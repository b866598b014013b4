/*
 * Checks NavMesh against ground whose right answers are known by other means. The first test
 * scatters random boxes over twelve rounds and compares the mesh's ways with a flood fill over a
 * fine grid; the second asks about chosen places around walls, parked vehicles and a closed ring.
 * After the first Update both keep one order: each shape that came or went is passed to Touch,
 * then Update gets the full list of obstacles now present, and only then is the mesh asked.
 */
#include "engine/navigation/NavMesh.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <random>

using namespace rovane;

namespace {

constexpr float People = 0.5f;
using enum Nav::Path::Status;

// Takes full sizes and degrees but stores half sizes and the angle's cosine and sine: Box(20, 10,
// 9, 1, 30) has half sizes 4.5 and 0.5 and the direction (0.87, 0.5).
NavShape Box(float x, float z, float width, float depth, float degrees = 0) {
    const float angle = degrees * 0.0174533f;
    return {{x, z}, {width / 2, depth / 2}, {std::cos(angle), std::sin(angle)}, 0};
}

/// What the mesh should connect, found by a plain flood over points that keep the agent's radius.
class Flood {
public:
    // Cells start at 0, not yet visited. Those whose centre is nearer than the radius to the edge
    // or to a shape become -1, and the second loop numbers the connected rest from 1 up.
    Flood(float size, float radius, const std::vector<NavShape>& shapes) : side(int(size / Step)) {
        group.assign(std::size_t(side * side), 0);
        for (int i = 0; i < side * side; ++i) {
            const Vec2 place = PlaceOf(i);
            const Vec2 edge = glm::min(place, size - place);
            bool isOpen = std::min(edge.x, edge.y) >= radius;
            for (const NavShape& shape : shapes) isOpen = isOpen && shape.GetDistance(place) >= radius;
            if (!isOpen) group[std::size_t(i)] = -1;
        }
        for (int i = 0, next = 1; i < side * side; ++i) {
            if (group[std::size_t(i)]) continue;
            int size = 0;
            for (std::vector<int> open{i}; !open.empty();) {
                const int cell = open.back();
                open.pop_back();
                // Several neighbours may push a cell before its turn comes, so it is checked on
                // leaving the stack; closed cells drop out here too.
                if (group[std::size_t(cell)]) continue;
                group[std::size_t(cell)] = next;
                ++size;
                const int x = cell % side, z = cell / side;
                if (x > 0) open.push_back(cell - 1);
                if (x < side - 1) open.push_back(cell + 1);
                if (z > 0) open.push_back(cell - side);
                if (z < side - 1) open.push_back(cell + side);
            }
            sizes.push_back(size);
            ++next;
        }
    }
    int Count() const { return side * side; }
    Vec2 PlaceOf(int cell) const { return (Vec2(cell % side, cell / side) + 0.5f) * Step; }
    int GroupOf(int cell) const { return group[std::size_t(cell)]; }
    // Only for open cells, as the -1 of a closed one is no index.
    int SizeOf(int cell) const { return sizes[std::size_t(GroupOf(cell))]; }

private:
    static constexpr float Step = 0.25f;
    int side;
    // The leading 0 fills the unused group 0, so group numbers index the sizes directly.
    std::vector<int> group, sizes{0};
};

}  // namespace

TEST(NavMesh, boxes_that_come_and_go_leave_the_mesh_as_connected_as_the_open_ground) {
    constexpr float Size = 40;
    std::mt19937 random(1);
    const auto number = [&](float low, float high) {
        return std::uniform_real_distribution<float>(low, high)(random);
    };
    const std::vector<NavShape> fixed{Box(20, 10, 9, 1, 30), Box(8, 30, 1, 12)};
    NavMesh mesh({0, 0}, {Size, Size}, People, fixed);
    mesh.Update({});
    const int polygonsAtFirst = mesh.CountPolygons();

    int reached = 0, apart = 0;
    std::vector<NavShape> boxes;
    for (int round = 0; round < 12; ++round) {
        for (int i = 0; i < 6 && !boxes.empty() && round % 3 == 2; ++i) {
            mesh.Touch(boxes.back());
            boxes.pop_back();
        }
        for (int i = 0; i < 6; ++i) {
            boxes.push_back(
                Box(number(0, Size), number(0, Size), number(2, 16), number(0.2f, 2), number(0, 180)));
            mesh.Touch(boxes.back());
        }
        mesh.Update(boxes);

        std::vector<NavShape> all = fixed;
        all.insert(all.end(), boxes.begin(), boxes.end());
        // The mesh is cut from cells, so gaps may count as open or closed that are a little wider or narrower
        // than an agent.
        const Flood wide(Size, People + 0.2f, all), narrow(Size, People - 0.2f, all);
        // Ground open at 0.7 is open at 0.3 too, so places open in wide also have a group in
        // narrow. One group in wide means a way must exist, two groups in narrow mean none may;
        // between these either answer passes and neither total grows.
        for (int check = 0; check < 400; ++check) {
            const int a = int(random() % unsigned(wide.Count())), b = int(random() % unsigned(wide.Count()));
            // The group is tested first because SizeOf cannot take a closed cell.
            if (wide.GroupOf(a) < 0 || wide.GroupOf(b) < 0 || wide.SizeOf(a) < 3 || wide.SizeOf(b) < 3)
                continue;
            ASSERT_TRUE(mesh.FindNearest(wide.PlaceOf(a), 0.45f)) << "an open place is off the mesh";
            const bool isReached = mesh.FindWay(wide.PlaceOf(a), wide.PlaceOf(b)).status == Complete;
            const bool mustBe = wide.GroupOf(a) == wide.GroupOf(b);
            const bool mayBe = narrow.GroupOf(a) == narrow.GroupOf(b);
            (mustBe ? reached : apart) += mustBe || !mayBe;
            ASSERT_TRUE(isReached ? mayBe : !mustBe)
                << "round " << round << ", from " << wide.PlaceOf(a).x << "," << wide.PlaceOf(a).y << " to "
                << wide.PlaceOf(b).x << "," << wide.PlaceOf(b).y;
        }
    }
    EXPECT_GT(reached, 500);
    EXPECT_GT(apart, 100);

    // With every box gone, the polygon count must return to its first value, so local updates may
    // leave no extra cuts behind.
    for (const NavShape& box : boxes) mesh.Touch(box);
    mesh.Update({});
    EXPECT_EQ(mesh.CountPolygons(), polygonsAtFirst);
}

TEST(NavMesh, places_near_walls_and_parked_vehicles_answer_as_the_battle_expects) {
    // A vehicle parked in the open, one beside the wall that closes the north, and a ring with a room inside.
    const std::vector<NavShape> walls{Box(30, 50, 60, 1)};
    // With the margin of 0.5 the parked vehicle closes z 7.9 to 12.1. The other one ends at z 48.8
    // and the wall starts at 49.5; that gap of 0.7 is too narrow for an agent 1 wide.
    const NavShape parked = Box(10, 10, 2, 3.2f), besideWall = Box(30, 46.8f, 3.2f, 4);
    const std::vector<NavShape> ring{Box(45, 20, 10, 1), Box(45, 30, 10, 1), Box(40, 25, 1, 11),
                                     Box(50, 25, 1, 11)};
    std::vector<NavShape> obstacles{parked, besideWall, ring[0], ring[1], ring[2], ring[3]};
    NavMesh mesh({0, 0}, {60, 60}, People, walls);
    mesh.Update(obstacles);

    struct Case {
        const char* what;
        Vec2 place;
        bool snaps;  // within 0.5, as for a parked vehicle that wants to set off
        Nav::Path::Status reach;
    };
    const Vec2 from{30, 30};
    const auto check = [&](const Case& test) {
        EXPECT_EQ(bool(mesh.FindNearest(test.place, 0.5f)), test.snaps) << test.what;
        EXPECT_EQ(mesh.FindWay(from, test.place).status, test.reach) << test.what;
        // A ray that starts off the mesh counts as blocked, so this short one tells whether the
        // place itself is on it.
        const NavMesh::Ray ray = mesh.Raycast(test.place, test.place + Vec2(0.2f, 0));
        EXPECT_EQ(ray.isBlocked, !mesh.FindNearest(test.place, 0.1f)) << test.what;
    };
    // A goal inside an obstacle is still Complete if the ground beside it can be reached. {10, 11}
    // is 1.1 from free ground at z 12.1, too far to snap, while {0.05, 30} is only 0.45 from it.
    for (const Case& test : std::initializer_list<Case>{
             {"free", {20, 20}, true, Complete},
             {"0.5 off the edge", {0.05f, 30}, true, Complete},
             {"well inside the vehicle's margin", {10, 11}, false, Complete},
             {"in the middle of a parked vehicle", {10, 10}, false, Complete},
             {"in a vehicle by the wall, whose far side is closed", {30, 46.8f}, false, Complete},
             {"in a ring of walls", {45, 25}, true, Partial},
             {"behind the wall", {30, 55}, true, Partial},
             {"beyond the map", {30, 70}, false, None},
         })
        check(test);

    const NavMesh::Ray toRing = mesh.Raycast(from, {45, 25});
    EXPECT_TRUE(toRing.isBlocked);
    // The ring's west wall has its outer face at x 39.5, and the radius takes off another 0.5.
    EXPECT_NEAR(toRing.point.x, 39, 0.5f);
    EXPECT_FALSE(mesh.Raycast(from, {20, 20}).isBlocked);
    const NavMesh::Way partial = mesh.FindWay(from, {45, 25});
    EXPECT_TRUE(mesh.FindNearest(partial.goal.place, 0.1f));
    // The way ends at the reachable place nearest to the goal, just outside the ring: 45 - 39 = 6.
    EXPECT_NEAR(glm::distance(partial.goal.place, Vec2(45, 25)), 6, 0.6f);

    obstacles.pop_back();  // one wall falls
    // ring[3] was last in the list, so pop_back took this one; Touch names the place where it
    // stood.
    mesh.Touch(ring[3]);
    mesh.Update(obstacles);
    check({"in the ring after a wall fell", {45, 25}, true, Complete});
    check({"where the wall stood", {50, 25}, true, Complete});
}
