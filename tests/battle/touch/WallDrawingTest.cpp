/*
 * Follows walls from the player's taps to finished units. In wall mode OrderMoveTo marks a cell,
 * ConfirmBuildWall puts the marked cells on the controller's WallDataPending, and builders take
 * them from there, are busy, and raise mWallBuildedCount as walls are finished. BeginWallBuilding
 * has to come first, which the fixture sees to, and again after a cancel or a finished round. The
 * later tests break this chain at different points: a builder dies, is stunned or called back, or
 * the lorry is lost or drives away.
 */
#include <algorithm>

#include "battle/units/UnitEffect.h"
#include "battle/vehicles/BuilderUnit.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/vehicles/VehicleBuildWallController.h"
#include "core/Maths.h"

namespace rovane {

namespace {

/// A works lorry with two builders and a budget of four walls stands at (12, 0), beside the player's car.
struct BuildingSite : ColumnField {
    // The lorry's text opens with a comma even when `scenery` is empty, as it joins a list that
    // has entries already. Scenery must therefore be written in the same way, as whole objects.
    explicit BuildingSite(const std::string& scenery = "")
        : ColumnField({"Sedan_B1"},
                      scenery +
                          R"(, {"id": "lorry", "pos": [12, 0, 0], "use": "Prefabs/Vehicle/Profiles/Works",
            "change": {"VehicleUnit.VehicleName": "Works_B1", "VehicleUnit.Level": 1, "VehicleBuildWallController.WallNumber": 4}})") {
        controller = Scenes::Find<VehicleBuildWallController>();
        // Leaves the touch input in wall mode, so OrderMoveTo draws walls in these tests until
        // that mode ends.
        touch->BeginWallBuilding(controller);
    }
    // Counts the registered units of type WALL, whoever put them there, so scenery of that type
    // would count too.
    int CountWalls() const {
        int walls = 0;
        for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits())
            walls += unit->unitType == UnitType::WALL;
        return walls;
    }
    int CountBusy() const {
        int busy = 0;
        for (const Ref<BuilderUnit>& builder : Scenes::FindAll<BuilderUnit>(true)) busy += builder->IsBusy;
        return busy;
    }
    Ref<VehicleBuildWallController> controller;
};

}  // namespace

TEST(WallDrawing, builders_build_what_the_player_draws) {
    BuildingSite site;
    // The second tap on a cell, and the one beyond the budget, draw nothing.
    for (const Vec3 cell :
         {Vec3(9, 0, 9), Vec3(9, 0, 10), Vec3(12, 0, 9), Vec3(15, 0, 9), Vec3(18, 0, 9), Vec3(21, 0, 9)})
        site.touch->OrderMoveTo(cell, true);
    // Six taps leave four cells: z 10 snaps to 9 and repeats the first, and x 21 would be the
    // fifth. Confirming twice must not queue the four again.
    site.touch->ConfirmBuildWall();
    site.touch->ConfirmBuildWall();
    EXPECT_EQ(site.controller->WallDataPending.Count(), 4);
    site.Frame();
    EXPECT_EQ(site.CountBusy(), 2) << "each takes one";

    ASSERT_TRUE(site.PlayUntil([&] { return site.controller->mWallBuildedCount == 4; }, 60));
    site.Advance(0.5f);
    EXPECT_EQ(site.CountWalls(), 4);
    EXPECT_TRUE(site.controller->WallDataPending.IsEmpty());
    // The budget covers walls already built, not only those waiting: with 4 of 4 standing, a new
    // round can draw nothing.
    site.touch->BeginWallBuilding(site.controller);
    site.touch->OrderMoveTo({24, 0, 9}, true);
    site.touch->ConfirmBuildWall();
    EXPECT_TRUE(site.controller->WallDataPending.IsEmpty()) << "the budget is used up";
    // Done, they go home.
    const auto isHome = [](const Ref<BuilderUnit>& builder) {
        return builder->GetState() == UnitState::GETIN;
    };
    // Fetched once, so that the wait looks at the same builders in every frame.
    const List<Ref<BuilderUnit>> builders = Scenes::FindAll<BuilderUnit>(true);
    EXPECT_TRUE(site.PlayUntil([&] { return std::all_of(builders.begin(), builders.end(), isHome); }));
}

TEST(WallDrawing, a_wall_behind_sandbags_is_built_over_them) {
    // The sandbags lie at z 11, just in front of the wanted cell at z 12 as seen from the lorry at
    // z 0.
    BuildingSite site(ColumnField::Wall({12, 0, 11}, {4, 0, 1}));
    site.touch->OrderMoveTo({12, 0, 12}, true);
    site.touch->ConfirmBuildWall();
    EXPECT_TRUE(site.PlayUntil([&] { return site.CountWalls() == 1; }));
}

TEST(WallDrawing, nobody_locks_his_own_car_in) {
    BuildingSite site;
    // The four cells close in the car at the origin on its four sides. Three are accepted, and the
    // last is refused because of the other three.
    for (const Vec3 cell : {Vec3(0, 0, 3), Vec3(3, 0, 0), Vec3(0, 0, -3), Vec3(-3, 0, 0)})
        site.touch->OrderMoveTo(cell, true);
    site.touch->ConfirmBuildWall();
    EXPECT_EQ(site.controller->WallDataPending.Count(), 3) << "the fourth would leave it no way out";
}

TEST(WallDrawing, a_cancelled_wall_can_be_drawn_and_built_again) {
    BuildingSite site;
    site.touch->OrderMoveTo({12, 0, 12}, true);
    site.touch->ConfirmBuildWall();
    site.Advance(1);
    // With a single wall ordered only one of the two builders takes it. The other stays free.
    EXPECT_EQ(site.CountBusy(), 1);
    site.touch->CancelBuildWall();
    EXPECT_TRUE(site.PlayUntil([&] { return site.CountBusy() == 0; }, 5));
    // Waits on after the builder has become idle, since a wall that was not really cancelled might
    // still appear late.
    site.Advance(4);
    EXPECT_EQ(site.CountWalls(), 0);

    // The same ghost comes out of its pool again.
    site.touch->BeginWallBuilding(site.controller);
    site.touch->OrderMoveTo({15, 0, 12}, true);
    site.touch->ConfirmBuildWall();
    ASSERT_TRUE(site.PlayUntil([&] { return site.CountWalls() == 1; }));
    // The cancelled wall has not been charged: only the finished one is in the count.
    EXPECT_EQ(site.controller->mWallBuildedCount, 1);
}

TEST(WallDrawing, whoever_dies_at_work_leaves_the_wall_to_another) {
    BuildingSite site;
    const Vec3 cell(12, 0, 12);
    site.touch->OrderMoveTo(cell, true);
    site.touch->ConfirmBuildWall();
    Ref<BuilderUnit> first;
    // Runs frame by frame until a builder stands within 2 units of the cell, and keeps him in
    // `first`. The assertion matters, as `first` is used below without a check.
    ASSERT_TRUE(site.PlayUntil([&] {
        for (const Ref<BuilderUnit>& builder : Scenes::FindAll<BuilderUnit>())
            if (Distance(builder->GetObject().GetPosition(), cell) < 2) first = builder;
        return bool(first);
    }));
    site.Advance(1);
    first->Die();
    // He is killed after a second of work. If his job ran on without him, the wall would be
    // expected to show up in this time.
    site.Advance(1.5f);
    EXPECT_EQ(site.CountWalls(), 0) << "the dead build nothing";
    ASSERT_TRUE(site.PlayUntil([&] { return site.CountWalls() > 0; }));
    // Leaves time for a second wall on the same cell, which would appear if the job had been
    // handed on twice.
    site.Advance(4);
    EXPECT_EQ(site.CountWalls(), 1);
    EXPECT_EQ(site.controller->mWallBuildedCount, 1);
}

TEST(WallDrawing, whoever_is_called_back_or_stunned_leaves_no_ghost_for_ever) {
    // `disturb` acts on a builder who is already busy. The wall must still be finished afterwards,
    // so the job has to become free for someone to take up again.
    struct Case {
        const char* name;
        void (*disturb)(BuilderUnit&);
    };
    const Case cases[] = {
        {"called back", [](BuilderUnit& builder) { builder.ChangeState(UnitState::BACKINCAR); }},
        {"stunned",
         [](BuilderUnit& builder) {
             EffectConfig stun;
             stun.Duration = 1;
             builder.AddEffect(New<UnitEffect>(stun));
         }},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        BuildingSite site;
        site.touch->OrderMoveTo({12, 0, 15}, true);
        site.touch->ConfirmBuildWall();
        site.Advance(1);
        // Only the one who has the job is disturbed, which leaves the other as he was.
        for (const Ref<BuilderUnit>& builder : Scenes::FindAll<BuilderUnit>())
            if (builder->IsBusy) each.disturb(*builder);
        EXPECT_TRUE(site.PlayUntil([&] { return site.CountWalls() == 1; }));
    }
}

TEST(WallDrawing, ends_with_its_lorry_or_its_last_builder) {
    struct Case {
        const char* name;
        void (*lose)(BuildingSite&);
    };
    const Case cases[] = {
        {"the lorry", [](BuildingSite& site) { site.controller->GetVehicle()->Die(); }},
        {"the builders",
         [](BuildingSite& site) {
             // Goes through a copy, so the loop stays valid even if a death takes the man off
             // listSoliders.
             for (const Ref<SoliderBase>& builder : site.controller->GetVehicle()->listSoliders.Copy())
                 builder->Die();
         }},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        BuildingSite site;
        site.touch->OrderMoveTo({12, 0, 12}, true);
        // The player's car is selected before the loss, so that the tap below has someone to move
        // once wall mode has ended.
        site.column->SelectVehicle(&site.Vehicle());
        each.lose(site);
        site.Advance(0.1f);
        // Nobody has cancelled here: losing the lorry or its last builder is enough to end the
        // mode. Otherwise the next tap would draw a wall in place of moving the car.
        EXPECT_FALSE(site.touch->IsDrawingWalls());
        site.touch->OrderMoveTo({0, 0, 18}, true);
        ASSERT_TRUE(site.PlayUntilParked()) << "taps move the car again";
        EXPECT_GT(site.Place().z, 15);
    }
}

TEST(WallDrawing, a_lorry_that_leaves_forgets_its_walls) {
    BuildingSite site;
    site.touch->OrderMoveTo({12, 0, 12}, true);
    site.touch->ConfirmBuildWall();
    site.Advance(1);
    // The lorry is sent off while a builder is at work. Unlike a stun or a death, this drops the
    // job altogether: after 6 seconds nothing is built, queued or in progress.
    site.controller->GetVehicle()->MoveToPosition({12, 0, -20});
    site.Advance(6);
    EXPECT_EQ(site.CountWalls(), 0);
    EXPECT_EQ(site.CountBusy(), 0);
    EXPECT_TRUE(site.controller->WallDataPending.IsEmpty());
}

}  // namespace rovane
