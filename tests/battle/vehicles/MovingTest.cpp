/*
 * Plays whole battles frame by frame and checks how vehicles set off, find their way round each
 * other and park. An order takes a parked vehicle from STOP through WAIT_SOLIDERS to FORWARD and
 * back to STOP, so the tests first play until the state they need and then act or measure. Goals
 * are drawn to the middle of a cell, 3 metres wide, and parked vehicles face a quarter turn. Where
 * contacts or jumps matter, the lambda given to PlayUntil counts them frame by frame.
 */
#include <algorithm>
#include <cmath>

#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/ColumnField.h"

namespace rovane {

using enum VehicleMoveState;

TEST(VehicleControl, a_move_goes_from_parked_to_parked_step_by_step) {
    ColumnField field;
    VehicleControl& control = field.Control();
    const Ref<NavAgent> agent = field.Vehicle().navAgent;
    // Parked, it is an obstacle and its agent is off. The two change places for the drive, and the
    // end of this test expects them changed back.
    EXPECT_TRUE(control.obstacle->IsEnabled());
    EXPECT_FALSE(agent->IsEnabled());

    field.Send(0, {10, 0, 16});
    EXPECT_FALSE(control.obstacle->IsEnabled()) << "its own ground must become free first";
    EXPECT_EQ(control.GetState(), STOP);

    ASSERT_TRUE(field.PlayUntil([&] { return control.GetState() == WAIT_SOLIDERS; }, 0.5f));
    // The order was for 10, 16; the nearest multiples of 3 are 9 and 15.
    EXPECT_EQ(control.GetTargetPosition(), Vec3(9, 0, 15)) << "the middle of the cell";
    const auto isAboard = [](const Ref<SoliderBase>& soldier) { return soldier->IsOnVehicle; };
    const List<Ref<SoliderBase>>& crew = field.Vehicle().listSoliders;
    while (control.GetState() == WAIT_SOLIDERS) {
        EXPECT_FALSE(agent->IsEnabled()) << "nobody is left behind";
        field.Frame();
    }
    EXPECT_EQ(control.GetState(), FORWARD);
    EXPECT_TRUE(std::all_of(crew.begin(), crew.end(), isAboard));

    ASSERT_TRUE(field.PlayUntilParked());
    EXPECT_THAT(field.Place(), IsNear(Vec3(9, 0, 15), 0.11f));
    EXPECT_TRUE(control.obstacle->IsEnabled());
    EXPECT_FALSE(agent->IsEnabled());
    // The remainder lies between -45 and 45 and is 0 at each quarter turn, whichever way it
    // parked: 89.995 gives -0.005 and passes.
    EXPECT_NEAR(std::remainder(field.Yaw(), 90), 0, 0.01f);
    EXPECT_TRUE(std::none_of(crew.begin(), crew.end(), isAboard));
}

TEST(VehicleControl, the_last_order_counts) {
    struct Case {
        VehicleMoveState when;
        const char* name;
    };
    for (const Case& each : {Case{STOP, "before the first one found its way"},
                             Case{WAIT_SOLIDERS, "while the crew climbs in"}, Case{FORWARD, "on the way"}}) {
        SCOPED_TRACE(each.name);
        ColumnField field;
        field.Send(0, {-12, 0, 9});
        // For STOP this holds at once, so the second order follows the first without a frame
        // between them.
        ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == each.when; }));
        field.Send(0, {12, 0, 9});
        ASSERT_TRUE(field.PlayUntilParked());
        EXPECT_THAT(field.Place(), IsNear(Vec3(12, 0, 9), 0.11f));
    }
}

TEST(VehicleControl, who_cannot_leave_refuses_orders) {
    struct Case {
        const char* name;
        void (*spoil)(VehicleUnit&);
        // What the vehicle must still be in after the orders; only the repair differs from STOP.
        VehicleMoveState state = STOP;
    };
    const Case cases[] = {
        {"locked", [](VehicleUnit& unit) { unit.vehicleControl->Lock(); }},
        {"repairing", [](VehicleUnit& unit) { unit.SetRepair(1, 60); }, REPAIR},
        {"without a crew",
         [](VehicleUnit& unit) {
             for (const Ref<SoliderBase>& soldier : unit.listSoliders) soldier->Die();
         }},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ColumnField field;
        each.spoil(field.Vehicle());
        field.Control().TryMoveToFacing({9, 0, 9}, Vec3(0), true);
        field.Control().TryMoveTo({9, 0, 9});
        field.Advance(1);
        EXPECT_EQ(field.Control().GetState(), each.state);
        // A refused order leaves no trace in the target either, unlike the one given to a vehicle
        // that holds its place.
        EXPECT_EQ(field.Control().GetTargetPosition(), Vec3(0));
        EXPECT_TRUE(field.Control().obstacle->IsEnabled());
    }
}

TEST(VehicleControl, one_that_is_locked_while_its_ground_becomes_free_parks_again) {
    ColumnField field;
    field.Send(0, {9, 0, 9});
    // The order has already switched the obstacle off, but the vehicle has not set off yet. The
    // lock must therefore undo that as well as drop the order, or the vehicle would stand there
    // without blocking its ground.
    field.Control().Lock();
    field.Advance(1);
    EXPECT_EQ(field.Control().GetState(), STOP);
    EXPECT_TRUE(field.Control().obstacle->IsEnabled());
}

TEST(VehicleControl, one_that_holds_its_place_stays_there_whatever_it_is_told) {
    ColumnField field;
    field.Control().SetState(PVP_HOLDING);
    field.Control().TryMoveToFacing({9, 0, 9}, Vec3(0), true);
    field.Advance(1);
    EXPECT_EQ(field.Control().GetState(), PVP_HOLDING);
    // The order is noted as the target although the vehicle does not follow it.
    EXPECT_EQ(field.Control().GetTargetPosition(), Vec3(9, 0, 9));
    EXPECT_TRUE(field.Control().obstacle->IsEnabled());
    // This call overrides the holding and skips the wait for the crew: the state is FORWARD before
    // any frame has passed.
    field.Control().MoveToPosition({0, 0, 12});
    EXPECT_EQ(field.Control().GetState(), FORWARD);
}

TEST(VehicleControl, a_way_that_is_closed_ends_on_the_last_cell) {
    // A wall across the whole map.
    ColumnField field({"Sedan_B1"}, ColumnField::Wall({0, 0, 12}, {90, 0, 2}));
    field.Send(0, {0, 0, 30});
    ASSERT_TRUE(field.PlayUntilParked());
    // The wall fills z = 11 to 13 over the full width of the ground, so the cell at 12 is blocked
    // and the one at 9 is the last before it.
    EXPECT_THAT(field.Place(), IsNear(Vec3(0, 0, 9), 0.11f));
    // The cell that was first asked for must not stay taken by a vehicle that never gets there.
    EXPECT_FALSE(field.Control().IsCellOccupied({0, 0, 30}));
}

TEST(VehicleControl, who_is_stopped_on_the_way_leaves_its_goal_to_others) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    field.Send(0, {0, 0, 30});
    EXPECT_TRUE(field.PlayUntil([&] { return field.Place().z > 10; }));
    // Asked of the second vehicle, since it is the others that a goal is kept from. The cell
    // counts as taken while the first one is still on its way.
    EXPECT_TRUE(field.Control(1).IsCellOccupied({0, 0, 30}));
    field.Vehicle().Stop();
    EXPECT_FALSE(field.Control(1).IsCellOccupied({0, 0, 30}));
    // Having given up the goal, it now takes up the ground it stopped on.
    EXPECT_TRUE(field.Control(1).IsCellOccupied(field.Place()));
}

TEST(VehicleControl, a_vehicle_that_dies_while_its_crew_climbs_in_takes_it_along) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    field.Send(0, {0, 0, 30});
    // A list of its own, so that the soldiers can still be asked about after the vehicle and its
    // list are gone.
    const List<Ref<SoliderBase>> crew = field.Vehicle().listSoliders.Copy();
    ASSERT_TRUE(field.PlayUntil([&] {
        // Catches the moment in between: exactly one of the two is aboard, or the first is just
        // getting in.
        return crew[0]->IsOnVehicle != crew[1]->IsOnVehicle || crew[0]->GetState() == UnitState::BACKINCAR;
    }));
    // A Ref turns false once its object is destroyed, which is what the end of the test asks; a
    // plain reference could not tell.
    const Ref<VehicleUnit> vehicle = &field.Vehicle();
    int deaths = 0;
    vehicle->AddDiedListener(field.battle, [&] {
        ++deaths;
        // The listener must find the crew dead already, so the soldiers have to die before the
        // vehicle reports its own death.
        EXPECT_TRUE(crew[0]->IsDead() && crew[1]->IsDead());
    });
    vehicle->Die();
    // A second death must not call the listeners again.
    vehicle->Die();
    EXPECT_EQ(deaths, 1);
    field.Advance(4);
    EXPECT_FALSE(vehicle);
    EXPECT_FALSE(crew[0] || crew[1]);
    EXPECT_TRUE(field.Vehicle(1).IsAlive());
}

TEST(VehicleControl, a_repair_holds_for_the_longest_time_asked) {
    ColumnField field;
    VehicleControl& control = field.Control();
    control.SetRepair(1, 2);
    // The shorter time must not cut the longer one down.
    control.SetRepair(1, 1);
    EXPECT_EQ(control.RepairTime, 2);
    EXPECT_TRUE(Column::Instance()->GetPlayerVehicles().IsEmpty());
    // 1.5 seconds are past the shorter time but not the longer one; with the 0.7 below it makes
    // 2.2, past both.
    field.Advance(1.5f);
    EXPECT_EQ(control.GetState(), REPAIR);
    field.Advance(0.7f);
    EXPECT_EQ(control.GetState(), STOP);
    EXPECT_EQ(Column::Instance()->GetPlayerVehicles().Count(), 1);

    // A locked one stays where it parks next, until it is unlocked.
    control.Lock();
    field.Vehicle().Stop();
    field.Advance(3);
    // The repair time ran out above, so it is the lock that keeps this state now.
    EXPECT_EQ(control.GetState(), REPAIR);
    control.Unlock();
    field.Frame();
    EXPECT_EQ(control.GetState(), STOP);
}

TEST(VehicleControl, a_long_vehicle_pulls_its_end_behind_it) {
    ColumnField field({"Bus_B1"});
    VehicleControl& control = field.Control();
    EXPECT_FLOAT_EQ(control.GetMoveDistance(), 6);
    field.Send(0, {15, 0, 12});
    ASSERT_TRUE(field.PlayUntil([&] { return control.GetState() == FORWARD; }));
    Vec3 end = control.GetTailEnd();
    while (control.GetState() == FORWARD) {
        field.Frame();
        // The front runs at 5 m/s; the end never runs faster, and never jumps.
        EXPECT_LT(Distance(control.GetTailEnd(), end), 5.0f / 30 + 0.05f);
        // Taken anew after each check, so that the distance covers one frame only.
        end = control.GetTailEnd();
    }
    field.Advance(3);
    EXPECT_THAT(field.Place(), IsNear(Vec3(15, 0, 12), 0.11f));
    EXPECT_NEAR(std::remainder(field.Yaw(), 90), 0, 0.01f);
}

TEST(VehicleControl, a_bus_that_parks_the_other_way_swings_slowly_round_those_beside_it) {
    for (const std::vector<std::string>& names :
         {std::vector<std::string>{"Bus_B1", "Sedan_B1"}, {"Sedan_B1", "Bus_B1"}}) {
        SCOPED_TRACE(names[0] + " stands on the left");
        ColumnField field(names);
        // The comparison gives 1 or 0, which serves as the index of the bus; the other vehicle has
        // the remaining one.
        const int bus = names[1] == "Bus_B1", other = 1 - bus;
        // One cell ahead, but facing south, so it has to end at 180 degrees.
        field.Control(bus).TryMoveToFacing(field.Place(bus) + Vec3(0, 0, 3), {0, 0, -1}, false);
        ASSERT_TRUE(field.PlayUntil([&] { return field.Control(bus).GetState() == FORWARD; }));
        float last = field.Yaw(bus), fastest = 0;
        int touches = 0;
        const auto hasTurned = [&] {
            // The remainder by 360 keeps the step small where the angle wraps: from 179 to -179 is
            // 2 degrees, not 358.
            fastest = std::max(fastest, std::abs(std::remainder(field.Yaw(bus) - last, 360.0f)));
            last = field.Yaw(bus);
            touches += field.Body(bus).Touches(field.Body(other));
            return std::abs(std::remainder(last - 180, 360.0f)) < 0.01f;
        };
        EXPECT_TRUE(field.PlayUntil(hasTurned, 6));
        // Below 4 degrees a frame the half turn takes more than 45 frames, which is 1.5 of the 6
        // seconds allowed.
        EXPECT_LT(fastest, 4) << "degrees in a thirtieth of a second";
        EXPECT_EQ(touches, 0);
    }
}

TEST(VehicleControl, angles_snap_to_the_nearest_quarter) {
    // Exactly halfway goes to the lower quarter: 45 gives 0 and -45 gives -90, while 45.5 gives
    // 90. A full turn becomes 0, as 316 shows, but negative quarters stay negative. An angle that
    // is not a number gives 0.
    const std::pair<float, float> cases[] = {{45, 0},    {45.5f, 90}, {135, 90},  {200, 180}, {225, 180},
                                             {226, 270}, {315, 270},  {316, 0},   {-45, -90}, {-135, -180},
                                             {-10, 0},   {-44.9f, 0}, {NAN, 0.0f}};
    for (const auto& [angle, quarter] : cases)
        EXPECT_EQ(VehicleControl::SnapAngleToQuarter(angle), quarter) << angle;
}

TEST(VehicleControl, nobody_drives_through_the_end_of_a_bus) {
    ColumnField field({"Bus_B1", "Sedan_B1"});
    // Slowed down, so that the bus is still close by when the sedan comes across.
    field.Vehicle(0).SetMoveSpeed(1);
    field.Vehicle(0).MoveToPosition({0, 0, 30});
    field.Vehicle(1).MoveToPosition({-15, 0, -2});  // straight across its way
    float nearest = 100;
    field.PlayUntil([&] {
        // Samples the straight line from the front to the end in steps of a tenth, and keeps the
        // smallest distance the sedan ever had to it.
        const Vec3 front = field.Place(0), end = field.Control(0).GetTailEnd();
        for (float share = 0; share <= 1; share += 0.1f)
            nearest = std::min(nearest, Distance(field.Place(1), front + (end - front) * share));
        return field.Place(1).x < -12;
    });
    EXPECT_LT(field.Place(1).x, -12) << "it gets there all the same";
    EXPECT_GT(nearest, 1.6f);
    EXPECT_GT(field.Place(0).z, 2) << "and the bus does not mind its own end";
}

TEST(VehicleControl, nobody_drives_between_two_that_are_parked_in_a_row) {
    ColumnField field({"Bus_B1", "Sedan_B1", "SUV_B1"});
    field.Control(1).TryMoveToFacing({0, 0, 6}, {0, 0, 1}, false);  // before the bus
    ASSERT_TRUE(field.PlayUntilParked(1));
    // The straight way from x = 12 to -12 would lead through the gap between the bus at z = 0 and
    // the sedan at z = 6, so it has to go round them.
    field.Send(2, {-12, 0, 3});
    int touches = 0;
    EXPECT_TRUE(field.PlayUntil([&] {
        touches += field.Body(2).Touches(field.Body(0)) || field.Body(2).Touches(field.Body(1));
        return field.Place(2).x < -11;
    }));
    // Brushing past is allowed for less than a third of a second in all.
    EXPECT_LT(touches, 10) << "frames of a thirtieth";
}

TEST(VehicleControl, who_is_parked_among_others_before_a_wall_gets_out) {
    for (const Vec3 target : {Vec3(0, 0, 24), Vec3(18, 0, 12), Vec3(-18, 0, 0)}) {
        SCOPED_TRACE(Format("to {0}, {1}", target.x, target.z));
        ColumnField field({"SUV_B1", "Sedan_B1", "PickUp_B1", "SUV_B1"},
                          ColumnField::Wall({0, 0, -5}, {40, 0, 2}));
        const Vec3 places[] = {{0, 0, 6}, {-3, 0, 0}, {3, 0, 0}};  // before it, and on both sides
        // One after another, each parked before the next sets off. With the wall behind it at z =
        // -6 to -4, vehicle 0 is then shut in on all four sides.
        for (int i = 1; i < 4; ++i) {
            field.Control(i).TryMoveToFacing(places[i - 1], {0, 0, 1}, false);
            ASSERT_TRUE(field.PlayUntilParked(i));
        }
        field.Send(0, target);
        ASSERT_TRUE(field.PlayUntilParked());
        EXPECT_THAT(field.Place(), IsNear(target, 0.11f));
    }
}

TEST(VehicleControl, a_parked_bus_and_its_crew_let_people_pass) {
    ColumnField field({"Bus_B1"});
    for (const float from : {-5.0f, -3.0f, -1.0f}) {
        const Ref<Object> walker = NewObject("walker");
        walker->SetPosition({-7, 0, from});
        const Ref<NavAgent> agent = walker->Add<NavAgent>();
        agent->radius = 0.42f;  // a soldier's
        // The way drops to half its z, so at x = 0 it crosses at three quarters of the start:
        // -3.75, -2.25 and -0.75. That is behind the front of the bus, which looks north from z =
        // 0.
        agent->SetDestination({7, 0, from / 2});
        EXPECT_TRUE(field.PlayUntil([&] { return walker->GetPosition().x > 6; })) << from;
        // Gone before the next one starts, so that the walkers do not hinder each other.
        Destroy(walker);
    }
}

TEST(VehicleControl, a_bus_arrives_though_another_one_crosses_its_way) {
    ColumnField field({"Bus_B1", "SUV_B1"});
    field.Send(0, {9, 0, 9});
    field.Send(1, {-24, 0, 18});
    ASSERT_TRUE(field.PlayUntilParked());
    // A little more than half a cell: it may stand off the middle, but not a whole cell away.
    EXPECT_THAT(field.Place(0), IsNear(Vec3(9, 0, 9), 1.6f));
}

/// How often it is thrown back until it has parked, in frames of a thirtieth.
static int CountJerks(ColumnField& field) {
    // Has to start while the vehicle is moving; in STOP it would return 0 at once. The way starts
    // at zero, so the first step cannot count as a jerk.
    int jerks = 0;
    Vec3 last = field.Place(), way{0};
    EXPECT_TRUE(field.PlayUntil([&] {
        const Vec3 step = field.Place() - last;
        last = field.Place();
        // A jerk is a step against the last real one and longer than 0.08 metres. Steps up to 0.05
        // do not change the way, so creeping cannot hide a throw back. Going 0.1 forward, 0.1 back
        // and 0.1 forward again counts twice.
        jerks += Dot(step, way) < 0 && Length(step) > 0.08f;
        if (Length(step) > 0.05f) way = step;
        return field.Control().GetState() == STOP;
    }));
    return jerks;
}

TEST(VehicleControl, whoever_is_held_off_by_others_does_not_shake_there) {
    ColumnField field({"PickUp_B1", "Bus_B1", "SUV_B1"});
    field.SendAll({12, 0, 9});
    // Waits for the pick-up only, which is vehicle 0.
    ASSERT_TRUE(field.PlayUntilParked());
    // The bus is there first, and its end lies where the pick-up has to go.
    field.SendAll({12, 0, 0});
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == FORWARD; }));
    EXPECT_LT(CountJerks(field), 3);
}

TEST(VehicleControl, whoever_is_sent_to_where_another_one_stands_parks_beside_it) {
    for (const char* const name : {"Sedan_B1", "Bus_B1"}) {
        SCOPED_TRACE(name);
        ColumnField field({name, "Sedan_B1"}, "", "", {{0, 0, 15}, {0, 0, 0}});
        // Sets off at once, as this call does not wait for the crew, so the counting can begin
        // right here.
        field.Control().MoveToPosition(field.Place(1));
        EXPECT_LT(CountJerks(field), 3);
        field.Advance(2);
        // One cell beside the other: the goal itself is taken.
        EXPECT_NEAR(Distance(field.Place(0), field.Place(1)), 3, 0.2f);
    }
}

TEST(VehicleControl, two_that_stand_side_by_side_turn_back_without_driving_through_each_other) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    field.Send(0, {0, 0, 24});
    field.Send(1, {3, 0, 24});
    ASSERT_TRUE(field.PlayUntilParked());
    field.SendAll({0, 0, 0});
    // Without this, both would still be in STOP from before and the wait below would end at once.
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == FORWARD; }));
    int touches = 0;
    const auto areParked = [&] {
        // Counted before the states are looked at, so that the last frames are included.
        touches += field.Body(0).Touches(field.Body(1));
        return field.Control(0).GetState() == STOP && field.Control(1).GetState() == STOP;
    };
    EXPECT_TRUE(field.PlayUntil(areParked, 8));
    EXPECT_LT(touches, 10) << "frames of a thirtieth";
    // Only z is compared, which leaves open who parks in which column of cells.
    for (int i = 0; i < 2; ++i) EXPECT_NEAR(field.Place(i).z, 0, 1.6f);
}

}  // namespace rovane
