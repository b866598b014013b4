#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/vehicles/VehicleMoveHelper.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Camera.h"

namespace rovane {

using enum VehicleMoveState;

namespace {

/// Fingers over a battlefield.
struct TouchField : ColumnField {
    using ColumnField::ColumnField;
    Vec2 On(Vec3 point) const { return Vec2(battle->cam3D->ToScreen(point)); }
    void Tap(Vec3 point) {
        InputFeed::Touch(0, On(point));
        Frame();
        Frame();
        InputFeed::Lift(0);
        Frame();
        Frame();
    }
    Vec3 Target(int index = 0) const { return Control(index).GetTargetPosition(); }
};

}  // namespace

TEST(GridSnapHelper, halves_belong_to_the_upper_cell) {
    EXPECT_EQ(GridSnapHelper::ToCell({4.4f, 2, -4.5f}), Vec3(1, 2, -1));
    EXPECT_EQ(GridSnapHelper::SnapToGrid({4.4f, 2, -4.5f}), Vec3(3, 2, -3));
    EXPECT_EQ(GridSnapHelper::DominantAxis({2, 0, -2}), Vec3(0, 0, -2));
    EXPECT_EQ(GridSnapHelper::DominantAxis({-3, 1, 2}), Vec3(-3, 1, 0));
}

TEST(TouchDrawingInput, a_tap_on_a_vehicle_selects_it_and_one_on_the_ground_sends_it) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    field.Tap({0, 0, 0});
    EXPECT_EQ(field.touch->GetSelectedVehicle(), Ref<VehicleUnit>(&field.Vehicle()));
    field.Tap({10, 0, 13});
    EXPECT_EQ(field.Target(), Vec3(9, 0, 12));

    // Another player's car is in the way: the ground behind it is meant.
    field.Vehicle(1).TeamID = 1;
    field.Tap({6, 0, 0.5f});
    EXPECT_EQ(field.touch->GetSelectedVehicle(), Ref<VehicleUnit>(&field.Vehicle()));
    EXPECT_LT(Distance(field.Target(), Vec3(6, 0, 0)), 7);
}

TEST(TouchDrawingInput, only_a_short_touch_of_one_finger_is_an_order) {
    struct Case {
        const char* name;
        void (*disturb)(TouchField&);
        bool isTap;
    };
    const Case cases[] = {
        {"a plain tap", [](TouchField&) {}, true},
        {"a second finger, lifted first",
         [](TouchField& field) {
             InputFeed::Touch(1, {5, 5});
             field.Frame();
             field.Frame();
             InputFeed::Lift(1);
             field.Frame();
         },
         false},
        {"the system takes the touch away", [](TouchField&) { InputFeed::Lift(0, true); }, false},
        {"taps are switched off", [](TouchField& field) { field.touch->SetDrawMode(true); }, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        TouchField field;
        field.touch->SelectVehicle(&field.Vehicle());
        InputFeed::Touch(0, field.On({9, 0, 9}));
        field.Frame();
        field.Frame();
        each.disturb(field);
        InputFeed::Lift(0);
        field.Advance(0.2f);
        EXPECT_EQ(field.Target() == Vec3(9, 0, 9), each.isTap);
    }
}

TEST(TouchDrawingInput, a_tap_on_the_marker_turns_the_ghost) {
    TouchField field;
    field.touch->SelectVehicle(&field.Vehicle());
    field.Tap({0, 0, 15});
    field.Advance(0.2f);
    const Vec3 before = field.Control().GetFacingDirection();
    field.Tap({0, 0, 15});
    EXPECT_NE(before, Vec3(0));
    EXPECT_NEAR(Dot(field.Control().GetFacingDirection(), before), 0, 0.01f);
    EXPECT_EQ(field.Target(), Vec3(0, 0, 15));
}

TEST(TouchDrawingInput, who_is_sent_into_something_stops_beside_it) {
    // A shed of one cell stands there.
    TouchField field({"Sedan_B1", "SUV_B1"}, ColumnField::Wall({0, 0, 15}, {2, 0, 2}));
    field.Send(0, {0, 0, 15});
    field.Advance(0.2f);
    EXPECT_EQ(field.Target(), Vec3(0, 0, 18)) << "ahead comes first";
}

TEST(TouchDrawingInput, cars_stand_side_by_side_and_not_in_each_others_boot) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    field.Send(0, {0, 0, 18});
    ASSERT_TRUE(field.PlayUntilParked());
    field.Send(1, {0, 0, 18});
    field.Advance(0.2f);
    EXPECT_EQ(field.Target(1), Vec3(3, 0, 18));
    field.Send(1, {0, 0, 15});
    field.Advance(0.2f);
    EXPECT_EQ(field.Target(1), Vec3(3, 0, 15));
}

TEST(TouchDrawingInput, a_cell_that_another_vehicle_drives_to_is_taken) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    field.Send(0, {0, 0, 24});
    field.Advance(0.3f);
    field.Send(1, {0, 0, 24});
    field.Advance(1);
    EXPECT_EQ(field.Control(1).GetState(), STOP);
}

TEST(TouchDrawingInput, selecting_twice_selects_nothing) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    const Ref<VehicleUnit> first = &field.Vehicle();
    const Ref<Object> plane = field.Control().VehicleSelectPlane;
    field.touch->ToggleVehicleSelection(first);
    EXPECT_TRUE(plane->IsActive());
    field.touch->ToggleVehicleSelection(first);
    EXPECT_FALSE(field.touch->GetSelectedVehicle());
    EXPECT_FALSE(plane->IsActive());
}

TEST(TouchDrawingInput, the_column_arrives_together_on_cells_of_its_own) {
    TouchField field({"ATV_B1", "SUV_B1", "Sedan_B1"});
    field.touch->CreateFormation();
    EXPECT_TRUE(field.touch->IsAllSelected());
    for (int i = 0; i < 3; ++i) EXPECT_FLOAT_EQ(field.Vehicle(i).navAgent->speed, 6.5f) << "the slowest";

    field.touch->OrderMoveTo({6, 0, 25}, true);
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == FORWARD; }));
    for (int i = 1; i < 3; ++i) EXPECT_NE(field.Control(i).GetState(), STOP) << "nobody stays behind";
    for (int i = 0; i < 3; ++i)
        ASSERT_TRUE(field.PlayUntil([&] { return field.Control(i).GetState() == STOP; }));
    field.Advance(2);
    for (int i = 0; i < 3; ++i) {
        EXPECT_THAT(field.Place(i), IsNear(GridSnapHelper::SnapToGrid(field.Place(i)), 0.11f));
        EXPECT_NEAR(field.Place(i).z, 24, 3.2f);
        for (int j = 0; j < i; ++j) EXPECT_GT(Distance(field.Place(i), field.Place(j)), 2.8f);
    }
    field.touch->CreateFormation();
    EXPECT_FALSE(field.touch->IsAllSelected());
    EXPECT_FLOAT_EQ(field.Vehicle().navAgent->speed, 9);
}

TEST(TouchDrawingInput, who_repairs_keeps_its_place_in_the_column) {
    TouchField field({"Sedan_B1", "SUV_B1", "ATV_B1"});
    field.touch->CreateFormation();
    field.touch->OrderMoveTo({6, 0, 12}, false);
    field.PlayUntilParked();
    field.Vehicle(1).SetRepair(1, 4);
    field.touch->OrderMoveTo({6, 0, 21}, false);
    field.PlayUntilParked();
    EXPECT_LT(field.Place(1).z, 15);
    EXPECT_TRUE(field.PlayUntil([&] { return field.Control(1).GetState() == STOP; }));
    field.touch->OrderMoveTo({6, 0, 33}, false);
    field.PlayUntilParked(1);
    EXPECT_GT(field.Place(1).z, 25);
}

TEST(TouchDrawingInput, nobody_waits_for_a_crew_that_died_before_it_was_aboard) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    field.touch->CreateFormation();
    field.touch->OrderMoveTo({6, 0, 21}, false);
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == WAIT_SOLIDERS; }));
    for (const Ref<SoliderBase>& soldier : field.Vehicle(1).listSoliders.Copy()) soldier->Die();
    EXPECT_TRUE(field.PlayUntilParked());
    EXPECT_GT(field.Place().z, 15);
}

TEST(TouchDrawingInput, an_order_that_leads_nowhere_leaves_the_column_parked) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    field.touch->CreateFormation();
    field.touch->OrderMoveTo({400, 0, 400}, true);
    field.Advance(2);
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(field.Control(i).GetState(), STOP);
        EXPECT_TRUE(field.Control(i).obstacle->IsEnabled());
    }
}

TEST(VehicleMoveHelper, sends_everybody) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    const Ref<VehicleMoveHelper> helper = field.Add<VehicleMoveHelper>();
    helper->MoveTarget = NewObject("gate");
    helper->MoveTarget->SetPosition({0, 0, 30});
    helper->MoveToTarget();
    EXPECT_TRUE(field.touch->IsAllSelected());
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(field.PlayUntilParked(i));
        EXPECT_GT(field.Place(i).z, 24);
    }
}

}  // namespace rovane
