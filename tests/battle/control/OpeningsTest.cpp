/*
 * Loads the scenes of the content folder one by one and checks, through each battle's own camera,
 * that the starting column and the nearest enemies are inside the free part of the picture.
 * Positions are compared as shares of the picture, from 0 to 1, so the limits don't depend on its
 * size in pixels.
 */
#include <filesystem>

#include "TestScene.h"
#include "battle/control/GameManager.h"
#include "battle/zombies/ZombieBase.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SceneFile.h"

namespace rovane {

/// Below the goal's bar, above the picture's lower border.
static bool IsFree(Vec3 seen) {
    return seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 0.9f;
}

/// Whoever comes into a battle sees his column, and ahead of it whom to fight first.
TEST(Openings, show_the_column_below_and_the_next_enemies_above) {
    // Metres from the first spawn point; zombies farther off may lie outside the picture.
    constexpr float Near = 27;
    for (const auto& file : std::filesystem::directory_iterator("content/scenes")) {
        const std::string name = file.path().stem();
        SCOPED_TRACE(name);
        TestScene scene;
        Resources::OpenSources("content");
        // The picture's shape affects what the camera sees at the sides, so it is fixed before any
        // place is projected.
        Screen::SetSize(1280, 720);
        std::vector<Ref<Object>> roots;
        ASSERT_TRUE(ReadScene(name, roots));
        Ref<GameManager> battle;
        Ref<Camera> camera;
        std::vector<Ref<ZombieBase>> zombies;
        for (const Ref<Object>& root : roots) {
            if (!battle) battle = root->GetInChildren<GameManager>(true);
            if (root->tag == "MainCamera") camera = root->Get<Camera>();
            for (const Ref<ZombieBase>& zombie : root->GetAllInChildren<ZombieBase>())
                zombies.push_back(zombie);
        }
        // Scenes without a battle, a main camera or spawn points have no opening to check. The
        // test below also relies on spawn point 0 being there.
        if (!battle || !camera || battle->VehicleSpawnPoints.IsEmpty()) continue;
        for (const Ref<Object>& point : battle->VehicleSpawnPoints) {
            const Vec3 seen = camera->ToViewport(point->GetPosition());
            EXPECT_TRUE(IsFree(seen) && seen.y < 0.34f) << point->name << " is seen at " << seen.y;
        }
        for (const Ref<ZombieBase>& zombie : zombies) {
            const Vec3 place = zombie->GetObject().GetPosition();
            if (Distance(place, battle->VehicleSpawnPoints[0]->GetPosition()) > Near) continue;
            const Vec3 seen = camera->ToViewport(place);
            EXPECT_TRUE(IsFree(seen))
                << zombie->GetObject().name << " is seen at " << seen.x << ", " << seen.y;
        }
    }
}

}  // namespace rovane
