/*
 * Runs surfaces, agents and obstacles together in a small scene. Ground lays out colliders below
 * one object, builds a mesh from them for each of the agent types 0 and 1, and turns frames until
 * both are done. The tests then give orders and turn more frames, because an agent's path and a
 * mesh changed by an obstacle are ready only after one. Places are compared with some slack where
 * agents walk, and exactly where nothing may move.
 */
#include "TestScene.h"
#include "core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/NavSurface.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/LayerMask.h"

using namespace rovane;

namespace {

/// Flat ground of 60 m with a wall across its middle and a gap at the east end, for people and vehicles.
struct Ground {
    Ground() {
        for (int type : {0, 1}) surface->Add<NavSurface>()->agentType = type;
        AddBox("ground", {0, -0.5f, 0}, {60, 1, 60})->SetLayer(GetLayer("Background"));
        // Covers x -30 to 20 and leaves 20 to 30 open. The bridge over that gap has its underside
        // at 4.5, high enough to walk below.
        AddBox("wall", {-5, 1, 0}, {50, 2, 1});
        AddBox("bridge", {24, 5, 0}, {12, 1, 1});
        Builder& builder = *NewObject("builder")->Add<Builder>();
        // The routine awaits one build after the other and needs frames to go on, so the
        // constructor turns them itself; a build that never ended would hang here.
        builder.Run(builder.Build(surface));
        while (!builder.isDone) scene.Frame();
    }
    Ref<Object> AddBox(const std::string& name, Vec3 place, Vec3 size) {
        const Ref<Object> object = NewObject(name, surface);
        object->SetPosition(place);
        object->Add<BoxCollider>()->SetSize(size);
        return object;
    }
    static Ref<NavAgent> AddAgent(Vec3 place) {
        const Ref<Object> object = NewObject("agent");
        object->SetPosition(place);
        return object->Add<NavAgent>();
    }
    bool Snaps(Vec3 place, int agentType = 0) { return bool(Nav::FindNearest(place, 0.5f, {agentType})); }

    struct Builder final : Component {
        bool isDone = false;
        Routine Build(Ref<Object> surface) {
            for (Ref<NavSurface> each : surface->GetAll<NavSurface>()) {
                co_await each->Build();
                EXPECT_TRUE(each->IsBuilt());
            }
            isDone = true;
        }
    };

    // Stands before the surface because members are made in this order, and the scene has to be
    // there before the first object.
    TestScene scene;
    Ref<Object> surface = NewObject("NavMeshSurface");
};

}  // namespace

TEST(Navigation, a_surface_is_cut_from_the_colliders_below_it) {
    Ground ground;
    const Nav::Path path = Nav::FindPath({-20, 0, -10}, {-20, 0, 10}, {0});
    EXPECT_EQ(path.status, Nav::Path::Complete);
    float length = 0, farthest = 0;
    for (int i = 1; i < path.corners.Count(); ++i) {
        length += Distance(path.corners[i], path.corners[i - 1]);
        farthest = std::max(farthest, path.corners[i].x);
    }
    // The path rounds the wall's end with a margin of 0.5, at x 20.5: about 41.5 to get there, 2
    // across and 41.5 back make 85.
    EXPECT_NEAR(length, 85, 3) << "round the wall's end";
    EXPECT_NEAR(farthest, 20.5f, 0.5f);
    EXPECT_LT(Distance(path.corners.First(), {-20, 0, -10}), 0.1f);
    EXPECT_LT(Distance(path.corners.Last(), {-20, 0, 10}), 0.1f);
    EXPECT_TRUE(Nav::Raycast({-20, 0, -10}, {-20, 0, 10}, {0}).isBlocked);
    EXPECT_FALSE(Nav::Raycast({25, 0, -10}, {25, 0, 10}, {0}).isBlocked) << "under the bridge";
    // The ground ends at x 30, 10 away and so beyond the reach of 5.
    EXPECT_FALSE(Nav::FindNearest({40, 0, 0}, 5, {0}));
    EXPECT_EQ(Nav::GetReach({-20, 0, -10}, {-20, 0, 10}, {7}), Nav::Path::None) << "no such agents";
    EXPECT_EQ(Nav::GetReach({-20, 0, -10}, {-20, 0, 10}, {0, 0}), Nav::Path::None) << "no area allowed";
}

TEST(Navigation, an_agent_walks_its_object_there_and_turns_it) {
    Ground ground;
    const Ref<NavAgent> agent = Ground::AddAgent({-20, 0, -10});
    EXPECT_FALSE(agent->IsOnMesh());
    // Ordered before the agent is on a mesh, so the path stays pending; the next frame both places
    // the agent and finds its way.
    agent->SetDestination({-20, 0, 10});
    EXPECT_TRUE(agent->IsPathPending());
    ground.scene.Frame();
    EXPECT_TRUE(agent->IsOnMesh());
    EXPECT_TRUE(agent->HasPath());
    EXPECT_NEAR(agent->GetRemainingDistance(), 85, 3);
    ground.scene.Advance(3);
    Object& object = agent->GetObject();
    // The first leg leads from {-20, -10} to about {20.5, -1}, a direction whose x is 0.98.
    EXPECT_GT(object.GetForward().x, 0.9f);
    EXPECT_NEAR(Length(agent->GetVelocity()), agent->speed, 0.1f);

    Time::SetScale(0);
    ground.scene.Frame();
    // Read after a frame at scale 0, so that no movement from before the halt can spoil the exact
    // comparison.
    const Vec3 before = object.GetPosition();
    ground.scene.Advance(1);
    EXPECT_EQ(object.GetPosition(), before) << "time stands still";
    Time::SetScale(1);
    agent->isStopped = true;
    ground.scene.Advance(1);
    EXPECT_LT(Distance(object.GetPosition(), before), 0.2f);
    EXPECT_EQ(agent->GetDesiredVelocity(), Vec3(0));
    agent->isStopped = false;

    ground.scene.Advance(30);
    EXPECT_LT(Distance(object.GetPosition(), {-20, 0, 10}), 0.2f);
    EXPECT_EQ(agent->GetRemainingDistance(), 0);
}

TEST(Navigation, when_others_move_the_object_the_agent_goes_along) {
    Ground ground;
    const Ref<NavAgent> agent = Ground::AddAgent({-20, 0, -10});
    agent->SetDestination({0, 0, -10});
    ground.scene.Advance(1);
    // Put 3 m up and away from its path, the object must be brought down to the mesh at its new x
    // and z, not pulled back to where the agent was.
    agent->GetObject().SetPosition({0, 3, -25});
    ground.scene.Frame();
    EXPECT_LT(Distance(agent->GetObject().GetPosition(), {0, 0, -25}), 0.3f);
    ground.scene.Advance(8);
    EXPECT_LT(Distance(agent->GetObject().GetPosition(), {0, 0, -10}), 0.2f) << "its orders hold";

    agent->movesObject = false;
    agent->GetObject().SetPosition({0, 3, -25});
    // With movesObject off the two part: the object stays in the air where it was put, and the
    // agent keeps its own place at the goal.
    ground.scene.Advance(1);
    EXPECT_EQ(agent->GetObject().GetPosition(), Vec3(0, 3, -25));
    EXPECT_LT(Distance(agent->GetNextPosition(), {0, 0, -10}), 0.2f);

    agent->movesObject = true;
    agent->SetEnabled(false);
    EXPECT_FALSE(agent->Warp({5, 0, -10}));
    // Switched on again, the agent starts from where the object stands, brought down to the
    // ground, and not from its own last place.
    agent->SetEnabled(true);
    ground.scene.Advance(1);
    EXPECT_LT(Distance(agent->GetObject().GetPosition(), {0, 0, -25}), 0.2f)
        << "switched off, it forgot them";
    // Warp moves the object within the call; no frame lies between this and the next check.
    EXPECT_TRUE(agent->Warp({5, 0, -10}));
    EXPECT_EQ(agent->GetObject().GetPosition(), Vec3(5, 0, -10));
}

TEST(Navigation, a_parked_vehicle_sets_off_in_the_frame_after_its_obstacle_went) {
    Ground ground;
    const Ref<NavAgent> agent = Ground::AddAgent({0, 0, -15});
    agent->agentType = 1;
    agent->SetEnabled(false);
    const Ref<NavObstacle> obstacle = agent->GetObject().Add<NavObstacle>();
    obstacle->size = {2, 1, 3};
    EXPECT_TRUE(ground.Snaps({0, 0, -15})) << "the meshes of a frame do not change";
    ground.scene.Frame();
    for (int type : {0, 1}) EXPECT_FALSE(ground.Snaps({0, 0, -15}, type));

    // The swap and the order all fall between two frames. In the single frame that follows, the
    // hole in the mesh must be closed before the agent is placed and looks for its path, or it
    // would stand off the mesh.
    obstacle->SetEnabled(false);
    agent->SetEnabled(true);
    agent->SetDestination({20, 0, -15});
    ground.scene.Frame();
    for (int type : {0, 1}) EXPECT_TRUE(ground.Snaps({0, 0, -15}, type));
    EXPECT_TRUE(agent->HasPath());
    ground.scene.Advance(8);
    EXPECT_NEAR(agent->GetObject().GetPosition().x, 20, 0.2f);
}

TEST(Navigation, people_go_round_the_tail_of_a_long_vehicle) {
    Ground ground;
    const Ref<Object> vehicle = NewObject("vehicle");
    const Ref<NavAgent> tail = NewObject("tail", vehicle)->Add<NavAgent>();
    tail->movesObject = tail->turnsObject = false;
    tail->radius = 1.2f;
    tail->priority = 5;
    ground.scene.Frame();
    // Until now the vehicle stood at the origin, within the wall's footprint. The tail has to
    // follow its parent to open ground although it moves nothing itself.
    vehicle->SetPosition({0, 0, -15});

    const Ref<NavAgent> walker = Ground::AddAgent({-6, 0, -15.1f});
    walker->SetDestination({6, 0, -15.1f});
    float nearest = 10;
    for (int i = 0; i < 300; ++i) {
        ground.scene.Frame();
        nearest = std::min(nearest, Distance(walker->GetNextPosition(), {0, 0, -15}));
    }
    EXPECT_NEAR(walker->GetNextPosition().x, 6, 0.2f);
    // The straight line would pass 0.1 from the tail's centre. Its radius is 1.2, so 1.5 asks the
    // walker to swing out clear of it.
    EXPECT_GT(nearest, 1.5f);
    EXPECT_EQ(tail->GetNextPosition(), Vec3(0, 0, -15));
}

TEST(Navigation, a_surface_without_ground_says_so_and_keeps_nobody_waiting) {
    TestScene scene;
    scene.ExpectError("no ground");
    const Shared<NavBuild> build = NewObject("empty")->Add<NavSurface>()->Build();
    EXPECT_FALSE(build->IsDone());
    scene.Frame();
    EXPECT_TRUE(build->IsDone());

    const Ref<Object> gone = NewObject("gone");
    const Shared<NavBuild> other = gone->Add<NavSurface>()->Build();
    // The caller's share keeps the build alive without its surface. It must still come to an end,
    // or whoever awaits it would wait for ever.
    Destroy(gone);
    scene.Frame();
    EXPECT_TRUE(other->IsDone());
}
