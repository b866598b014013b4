/*
 * Moves an obstacle the size of a bus along the road of several campaign maps and asks at each
 * stop whether a complete way from start to goal remains.
 */
#include "TestScene.h"
#include "app/TrialStart.h"
#include "core/Format.h"
#include "engine/navigation/Nav.h"
#include "engine/resources/Resources.h"
#include "ui/tools/BattleState.h"

namespace rovane {

/// Whoever has lost the crew of one vehicle can go on with the others.
TEST(Roads, are_closed_by_no_bus_that_stands_on_them) {
    constexpr const char* Bus = R"({"id": "bus", "components": [
        {"is": "NavObstacle", "set": {"center": [0, 1, -2.7], "size": [2.7, 2, 9]}}]})";
    for (const char* const map : {"C1L2", "C1L5", "C2L1", "C2L3", "C3L1", "C3L2", "C3L3"}) {
        TestScene scene;
        Resources::SetFolder("content");
        Scenes::Load("Trial");
        scene.Advance(0.5f);
        Scenes::Find<TrialStart>()->Play(map);
        while (!BattleState::IsBattleOn()) scene.Frame();
        const Vec3 start = Scenes::Find("start")->GetPosition() + Vec3(0, 0, 6);
        const Vec3 goal = Scenes::Find("goal")->GetPosition();
        const Ref<Object> bus = scene.Load(Bus)[0];
        // The bus reaches from 7.2 behind its position to 1.8 ahead of it. At the first stop its
        // tail is 4.8 past the start, and at the last its front is more than 1.2 short of the
        // goal, so it covers neither.
        for (float z = start.z + 12; z < goal.z - 3; z += 3) {
            bus->SetPosition({0, 0, z});
            scene.Advance(0.1f);
            EXPECT_EQ(Nav::GetReach(start, goal, {1}), Nav::Path::Complete) << map << ", at " << z;
        }
    }
}

}  // namespace rovane
