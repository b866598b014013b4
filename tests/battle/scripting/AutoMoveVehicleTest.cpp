/*
 * Plays a whole level from the real content and checks in each frame that the bus drives through
 * no obstacle. Talk and zombies are taken out first, so that the drive alone decides the outcome.
 */
#include <array>

#include "TestScene.h"
#include "app/TrialStart.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/Pausable.h"
#include "battle/vehicles/VehicleUnit.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/resources/Resources.h"

namespace rovane {

/// Its end cuts every corner: whoever steers late, or not at all, drives through what lies on the road.
TEST(AutoMoveVehicle, rolls_home_past_what_lies_beside_the_road) {
    TestScene scene;
    Resources::SetFolder("content");
    Scenes::Load("Trial");
    scene.Advance(0.5f);
    Scenes::Find<TrialStart>()->Play("Mini_Brakes");
    while (!BattleState::IsBattleOn()) scene.Frame();
    // Pausable is not itself what the search asks for, so all components are gone through and the
    // cast picks those that have it.
    for (const Ref<Component>& part : Scenes::FindAll<Component>(true))
        if (dynamic_cast<Pausable*>(part.Get())) part->SetEnabled(false);  // nobody talks first
    // The loop runs over a copy because its body takes units off that very register. Each zombie
    // is unregistered before its object is destroyed, so the register keeps no entry for it.
    for (const Ref<UnitBase>& zombie : UnitRegister::Instance()->GetZombieUnits().Copy()) {
        UnitRegister::Instance()->UnregisterUnit(zombie);
        Destroy(&zombie->GetObject());
    }

    const Ref<GameManager> battle = GameManager::Instance();
    const Ref<VehicleUnit> bus = Scenes::Find("Bus_B1")->Get<VehicleUnit>();
    // At most 1800 frames; if the battle is not over by then, the result below decides.
    for (int i = 0; i < 60 * 30 && !battle->IsGameOver(); ++i) {
        scene.Frame();
        const Solid body = bus->GetBoxCollider()->GetSolid();
        std::array<Ref<Collider>, 1> found;
        // Takes 0.3 off each side in width and length, so a light scrape is allowed. One slot is
        // enough for the hits, as the first ends the test and gives its name to the message.
        const Vec3 dents(0.3f, 0, 0.3f);
        ASSERT_EQ(Physics::OverlapBox(body.centre, body.halfSize - dents, bus->GetObject().GetRotation(),
                                      LayerMask::Of({"ObstacleGunFire"}), found),
                  0)
            << "through " << found[0]->GetObject().name;
    }
    EXPECT_EQ(battle->GetBattleResult(), 1);
}

}  // namespace rovane
