/*
 * Simulates people and vehicles on a field of 100 by 100 m and checks that they arrive, pass each
 * other, park and cope with obstacles. Field owns the walkers and the NavWorld; a test adds
 * walkers, gives them destinations and lets WalkUntil repeat the two calls Carve and Walk in fixed
 * steps. Obstacles added or moved in between reach the meshes at the next Carve. Most limits are
 * times or distances with some room above the undisturbed value.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <deque>
#include <random>

#include "engine/navigation/NavWorld.h"

using namespace rovane;

namespace {

constexpr float Frame = 1.0f / 30;

// Takes the centre and the full size, while NavShape holds half of each side.
NavShape Wall(float x, float z, float width, float depth) {
    return {{x, z}, {width / 2, depth / 2}};
}

/// A field of 100 m with people and vehicles on it, moved in fixed steps.
struct Field {
    // Builds one mesh for each agent type, from the same walls but with that type's radius, so a
    // gap may be open to people and closed to vehicles.
    explicit Field(const std::vector<NavShape>& walls = {}) {
        for (int type = 0; type < NavWorld::AgentTypes; ++type)
            world.SetMesh(type,
                          std::make_unique<NavMesh>(Vec2(0), Vec2(100), NavWorld::AgentRadius[type], walls));
    }
    NavWalker& AddPerson(Vec2 place) {
        NavWalker& walker = walkers.emplace_back();
        walker.speed = 3;
        walker.priority = 99;
        return Add(walker, place);
    }
    // The number gives each vehicle of a column its own priority, starting at 1; people share 99.
    NavWalker& AddVehicle(Vec2 place, int number = 0) {
        NavWalker& walker = walkers.emplace_back();
        walker.agentType = 1;
        walker.speed = 5;
        walker.acceleration = 8;
        walker.radius = 1.2f;
        walker.priority = 1 + number;
        return Add(walker, place);
    }
    /// Ten rows of ten.
    void AddCrowd(Vec2 corner) {
        // The remainder is the column and the quotient the row: i = 37 stands at (7, 3) * 1.5 =
        // (10.5, 4.5) from the corner.
        for (int i = 0; i < 100; ++i) AddPerson(corner + Vec2(i % 10, i / 10) * 1.5f);
    }
    // Steps the world until done says so or the time is up, and returns the simulated time. done
    // is asked before each step, so a condition that already holds gives 0. On a timeout the
    // result is not below most, so a test that compares with the same limit fails.
    template <class Done>
    float WalkUntil(Done done, float most = 60) {
        float time = 0;
        while (time < most && !done()) {
            // Carve comes first so that obstacles changed since the last step are already in the
            // meshes when the walkers move.
            world.Carve();
            world.Walk(frame);
            time += frame;
        }
        return time;
    }
    void Walk(float seconds) {
        WalkUntil([] { return false; }, seconds);
    }
    std::vector<Vec2> GetPlaces() const {
        std::vector<Vec2> places;
        for (const NavWalker& walker : walkers) places.push_back(walker.GetPosition());
        return places;
    }

    // A deque, because the references that AddPerson and AddVehicle hand out must stay valid while
    // more walkers are added. Declared before world, so the walkers outlive it.
    std::deque<NavWalker> walkers;
    NavWorld world;
    // The length of one step; a test may change it before walking to check other frame rates.
    float frame = Frame;

private:
    NavWalker& Add(NavWalker& walker, Vec2 place) {
        // The place is set before the world gets to know the walker.
        walker.Place(place);
        world.AddWalker(walker);
        return walker;
    }
};

// While a path is pending the remaining distance says nothing about the new destination, so it is
// asked only afterwards.
bool HasArrived(const NavWalker& walker) {
    return !walker.IsPathPending() && walker.GetRemainingDistance() == 0;
}

}  // namespace

TEST(NavCrowd, two_who_meet_head_on_pass_each_other) {
    Field field;
    NavWalker& one = field.AddPerson({40, 50});
    NavWalker& other = field.AddPerson({60, 50});
    one.SetDestination({60, 50});
    other.SetDestination({40, 50});
    // 20 m at 3 metres a second take 6.7 s, which leaves about 2 s for stepping aside.
    EXPECT_LT(field.WalkUntil([&] { return HasArrived(one) && HasArrived(other); }), 9);
}

TEST(NavCrowd, a_crowd_that_chases_one_point_settles_around_it) {
    Field field;
    field.AddCrowd({20, 20});
    for (NavWalker& walker : field.walkers) walker.SetDestination({60, 60});
    // The farthest walker has about 57 m to go, or 19 s, so after 40 s the crowd has had time to
    // settle.
    field.Walk(40);
    const std::vector<Vec2> before = field.GetPlaces();
    field.Walk(10);
    float drift = 0;
    for (std::size_t i = 0; i < before.size(); ++i) {
        EXPECT_LT(glm::distance(before[i], Vec2(60, 60)), 7);
        drift += glm::distance(before[i], field.walkers[i].GetPosition());
    }
    // Divides the summed shifts by 100 people and 10 seconds, which gives the mean drift of one of
    // them.
    EXPECT_LT(drift / 100 / 10, 0.1f) << "metres a second";
}

TEST(NavCrowd, a_crowd_gets_through_a_door) {
    for (const float frame : {1.0f / 60, 1.0f / 30}) {
        // The walls cover x from 0 to 48 and from 52 to 100, which leaves a door 4 m wide; they
        // end at y = 50.5, the line that isThrough uses.
        Field field({Wall(24, 50, 48, 1), Wall(76, 50, 48, 1)});
        field.frame = frame;
        field.AddCrowd({42, 30});
        for (NavWalker& walker : field.walkers) walker.SetDestination({50, 70});
        field.Walk(22);
        const std::vector<Vec2> places = field.GetPlaces();
        const auto isThrough = [](Vec2 place) { return place.y > 50.5f; };
        EXPECT_GE(std::count_if(places.begin(), places.end(), isThrough), 95) << "in frames of " << frame;
    }
}

TEST(NavCrowd, two_crowds_get_past_each_other_in_short_frames_too) {
    Field field;
    field.frame = 1.0f / 144;
    for (int i = 0; i < 300; ++i) {
        // Even and odd numbers form pairs: i / 2 gives both the same place in a block 6 wide and
        // 25 deep, and east mirrors it. Each walker's goal is the start of its partner, so 150
        // from each side have to cross.
        const Vec2 west = Vec2(1 + i / 2 % 6, 20 + i / 12) * 1.5f + Vec2(10, 0), east(100 - west.x, west.y);
        field.AddPerson(i % 2 ? west : east).SetDestination(i % 2 ? east : west);
    }
    const auto haveArrived = [&] { return std::ranges::count_if(field.walkers, HasArrived) >= 250; };
    EXPECT_LT(field.WalkUntil(haveArrived), 60);
}

TEST(NavCrowd, a_vehicle_drives_through_a_crowd_without_carrying_it_along) {
    // Called for an empty field and a crowded one; the empty run sets the time that the crowd may
    // lengthen by a second at most.
    const auto drive = [](Field& field) {
        NavWalker& vehicle = field.AddVehicle({50, 20});
        vehicle.SetDestination({50, 80});
        return field.WalkUntil([&] { return HasArrived(vehicle); });
    };
    Field open, crowded;
    crowded.AddCrowd({43, 43});
    const std::vector<Vec2> before = crowded.GetPlaces();
    EXPECT_LT(drive(crowded), drive(open) + 1);
    // The vehicle was added after the crowd, so the first hundred walkers are still the people
    // recorded in before.
    for (std::size_t i = 0; i < before.size(); ++i)
        EXPECT_LT(glm::distance(before[i], crowded.walkers[i].GetPosition()), 3);
}

TEST(NavCrowd, each_vehicle_of_a_column_parks_on_its_own_cell) {
    // The fixed seed makes the five rounds the same on each run.
    std::mt19937 random(1);
    std::uniform_real_distribution<float> place(12, 88), size(2, 9);
    for (int round = 0; round < 5; ++round) {
        std::vector<NavShape> buildings;
        while (buildings.size() < 20) {
            const NavShape building = Wall(place(random), place(random), size(random), size(random));
            // A building is kept only if its centre is more than 12 m past 7.5, so beyond 19.5, on
            // at least one axis. (15, 18) is rejected and (15, 30) passes. With half a side of at
            // most 4.5 it stays beyond 15 there, clear of the places where the column starts.
            const Vec2 fromStart = building.centre - 7.5f, fromGoal = 85.5f - building.centre;
            if (std::max(fromStart.x, fromStart.y) > 12 && std::max(fromGoal.x, fromGoal.y) > 14)
                buildings.push_back(building);
        }
        Field field(buildings);
        std::vector<Vec2> cells;
        for (int i = 0; i < 8; ++i) {
            cells.push_back(Vec2(84, 75) + Vec2(i % 2, i / 2) * 3.0f);
            field.AddVehicle(Vec2(6) + Vec2(i % 2, i / 2) * 3.0f, i).SetDestination(cells.back());
        }
        std::vector<bool> hasParked(8);
        // The condition also does the parking: it is asked before each step and turns each vehicle
        // that has newly arrived into an obstacle.
        field.WalkUntil([&] {
            for (std::size_t i = 0; i < 8; ++i) {
                // A parked vehicle is no longer in the world, so it must not be removed a second
                // time.
                if (hasParked[i] || !HasArrived(field.walkers[i])) continue;
                // As in battle: the agent goes off, the vehicle becomes an obstacle in the others' way.
                EXPECT_LT(glm::distance(field.walkers[i].GetPosition(), cells[i]), 1) << "vehicle " << i;
                hasParked[i] = true;
                field.world.RemoveWalker(field.walkers[i]);
                field.world.AddObstacle(Wall(cells[i].x, cells[i].y, 2, 3.2f));
            }
            return std::find(hasParked.begin(), hasParked.end(), false) == hasParked.end();
        });
        // WalkUntil also ends on a timeout, so this shows which vehicles were still on their way.
        EXPECT_THAT(hasParked, testing::Each(true)) << "round " << round;
    }
}

TEST(NavCrowd, the_same_orders_lead_to_the_same_places) {
    const auto play = [] {
        Field field({Wall(50, 50, 20, 4)});
        field.AddCrowd({20, 30});
        for (int i = 0; i < 4; ++i) field.AddVehicle({80, 40 + 4 * i}, i).SetDestination({20, 40 + 4 * i});
        // The crowd was added first, so numbers 0 to 99 are the people and the vehicles keep their
        // own goals.
        for (int i = 0; i < 100; ++i) field.walkers[std::size_t(i)].SetDestination({70 + i % 7, 50});
        field.Walk(6);
        const int obstacle = field.world.AddObstacle(Wall(45, 40, 6, 3));
        field.Walk(3);
        field.world.RemoveObstacle(obstacle);
        field.Walk(3);
        return field.GetPlaces();
    };
    // Compares the positions exactly, without tolerance. The obstacle that comes and goes on the
    // way puts carving and replanning under the same demand.
    EXPECT_EQ(play(), play());
}

TEST(NavCrowd, the_same_destination_every_frame_is_planned_once) {
    Field field;
    NavWalker& vehicle = field.AddVehicle({20, 20});
    vehicle.SetDestination({80, 80});
    field.Walk(Frame);
    for (int i = 0; i < 100; ++i) {
        vehicle.SetDestination({80, 80});
        // A new search in each frame would leave the path pending again and again and the vehicle
        // without a steady course.
        ASSERT_FALSE(vehicle.IsPathPending());
        field.Walk(Frame);
    }
    // At 8 metres a second squared the full speed of 5 is reached in 0.6 s, long before these 100
    // steps are over.
    EXPECT_NEAR(glm::length(vehicle.GetVelocity()), 5, 0.1f);
    // A target that walks on a little drags the path along; a far one asks for a new path.
    vehicle.SetDestination({80.5f, 80});
    EXPECT_FALSE(vehicle.IsPathPending());
    vehicle.SetDestination({20, 80});
    EXPECT_TRUE(vehicle.IsPathPending());
    EXPECT_GT(glm::length(vehicle.GetDesiredVelocity()), 4) << "it drives on meanwhile";
}

TEST(NavCrowd, soldiers_do_not_wait_for_their_path_behind_a_horde) {
    std::vector<NavShape> trees;
    // Round shapes, with no extent but a radius of 0.5, in a grid 8 m apart from 14 to 86, so the
    // long paths have something to go round.
    for (int i = 0; i < 100; ++i)
        trees.push_back({Vec2(i % 10, i / 10) * 8.0f + 14.0f, Vec2(0), {1, 0}, 0.5f});
    Field field(trees);
    for (int i = 0; i < 300; ++i)
        field.AddPerson({4, 5 + 0.3f * float(i)}).SetDestination({96, 95 - 0.3f * float(i)});
    NavWalker& soldier = field.AddPerson({50, 4});
    // Below the 99 of the horde. The soldier is added last and still gets its path in the first
    // step, so the order of planning follows the priority and not the order of adding.
    soldier.priority = 50;
    soldier.SetDestination({50, 96});
    const auto countPending = [&] {
        return std::count_if(field.walkers.begin(), field.walkers.end(),
                             [](const NavWalker& walker) { return walker.IsPathPending(); });
    };
    field.Walk(Frame);
    EXPECT_FALSE(soldier.IsPathPending());
    EXPECT_GT(countPending(), 100) << "planning is spread over frames";
    field.Walk(1);
    // Another second, 30 steps, is enough to work off the whole queue.
    EXPECT_EQ(countPending(), 0);
}

TEST(NavWorld, the_place_of_an_obstacle_is_back_in_the_next_frame_on_every_mesh) {
    Field field;
    // Asks the meshes of both agent types and expects the same answer, so an obstacle that is
    // carved into only one of them fails here.
    const auto isOpen = [&](Vec2 place) {
        const bool forPeople(field.world.GetMesh(0)->FindNearest(place, 0.1f));
        EXPECT_EQ(forPeople, bool(field.world.GetMesh(1)->FindNearest(place, 0.1f)));
        return forPeople;
    };
    const int obstacle = field.world.AddObstacle(Wall(50, 50, 2, 3));
    EXPECT_TRUE(isOpen({50, 50})) << "questions of one frame see the same mesh";
    field.world.Carve();
    EXPECT_FALSE(isOpen({50, 50}));

    // A nudge of 5 cm comes before the real move. Whatever the nudge changed, the old place must
    // be open as a whole once the obstacle stands at 60.
    field.world.MoveObstacle(obstacle, Wall(50.05f, 50, 2, 3));
    field.world.Carve();
    field.world.MoveObstacle(obstacle, Wall(60, 50, 2, 3));
    field.world.Carve();
    EXPECT_TRUE(isOpen({50, 50}));
    EXPECT_FALSE(isOpen({60, 50}));

    field.world.RemoveObstacle(obstacle);
    field.world.Carve();
    EXPECT_TRUE(isOpen({60, 50}));
}

TEST(NavWorld, who_is_built_over_walks_out_and_goes_on) {
    Field field;
    NavWalker& walker = field.AddPerson({50, 50});
    walker.SetDestination({80, 50});
    NavWalker& waiting = field.AddPerson({48, 50});
    NavWalker& buried = field.AddPerson({30, 30});
    field.Walk(Frame);
    // Covers x from 47 to 53 and so both walker and waiting, who are close to its edge. The pit
    // below is 20 m wide with buried in its middle, 10 m from each side.
    field.world.AddObstacle(Wall(50, 50, 6, 3));
    const int pit = field.world.AddObstacle(Wall(30, 30, 20, 20));
    field.Walk(1);
    const NavMesh& mesh = *field.world.GetMesh(0);
    EXPECT_TRUE(mesh.FindNearest(walker.GetPosition(), 0.05f));
    EXPECT_TRUE(mesh.FindNearest(waiting.GetPosition(), 0.05f)) << "without any order, too";
    EXPECT_FALSE(buried.IsOnMesh()) << "too far from any mesh";
    field.WalkUntil([&] { return HasArrived(walker); });
    EXPECT_NEAR(walker.GetPosition().x, 80, 0.2f);

    // The order is given while the walker is off the mesh. WalkUntil carves before its first step,
    // so the removal of the pit takes effect there.
    buried.SetDestination({60, 30});
    field.world.RemoveObstacle(pit);
    field.WalkUntil([&] { return HasArrived(buried); });
    EXPECT_NEAR(buried.GetPosition().x, 60, 0.2f) << "back on the mesh, it keeps its orders";
}

TEST(NavWorld, a_walker_off_the_mesh_joins_from_nearby_and_keeps_its_orders) {
    Field field({Wall(50, 50, 10, 10)});
    // The mesh begins at 0, so one walker stands 2 m outside and the other 9 m. Only the first is
    // near enough to join.
    NavWalker& near = field.AddPerson({-2, 20});
    NavWalker& far = field.AddPerson({-9, 20});
    near.SetDestination({20, 20});
    far.SetDestination({20, 20});
    EXPECT_TRUE(near.IsPathPending());
    field.Walk(Frame);
    EXPECT_TRUE(near.IsOnMesh());
    // One step at 3 metres a second is at most 0.1 m, so it counts as on the mesh while it is
    // still walking in from about -2.
    EXPECT_LT(near.GetPosition().x, -1.5f) << "it walks there, it does not leap";
    EXPECT_FALSE(far.IsOnMesh());
    field.WalkUntil([&] { return HasArrived(near); });
    EXPECT_NEAR(near.GetPosition().x, 20, 0.2f);
    EXPECT_EQ(far.GetPosition(), Vec2(-9, 20));

    // The middle of the building is 5 m from its sides, too far to find a place, and the failed
    // warp takes the walker off the mesh.
    EXPECT_FALSE(near.Warp(field.world.GetMesh(0), {50, 50}));
    EXPECT_FALSE(near.IsOnMesh());
    // Only 0.1 m outside the wall, which begins at 45, so a place on the mesh is found. The old
    // destination does not survive the warps.
    EXPECT_TRUE(near.Warp(field.world.GetMesh(0), {44.9f, 50}));
    EXPECT_TRUE(near.IsOnMesh());
    EXPECT_FALSE(near.HasDestination());
}
