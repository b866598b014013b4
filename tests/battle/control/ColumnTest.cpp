/*
 * Plays short drives on a small field and checks where the vehicles end up. A test builds a
 * ColumnField from vehicle names and optional scenery, orders one vehicle with Send or the whole
 * column with SendAll, lets time pass with Advance or PlayUntil, and then reads targets, states or
 * places. Targets lie on a grid of 3 metre cells and can be compared exactly, while places reached
 * by driving need a tolerance. x runs to the side and z ahead.
 */
#include "battle/control/ListeningScreen.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/vehicles/VehicleMoveHelper.h"
#include "battle/vehicles/VehiclePreviewPos.h"

namespace rovane {

using enum VehicleMoveState;

TEST(Column, who_is_sent_into_something_stops_beside_it) {
    // A shed of one cell stands there.
    ColumnField field({"Sedan_B1", "SUV_B1"}, ColumnField::Wall({0, 0, 15}, {2, 0, 2}));
    // The shed stands in the middle of the cell at z 15, so the order falls back to a neighbouring
    // cell, here the next one ahead at z 18.
    field.Send(0, {0, 0, 15});
    field.Advance(0.2f);
    EXPECT_EQ(field.Control().GetTargetPosition(), Vec3(0, 0, 18)) << "ahead comes first";
}

TEST(Column, cars_stand_side_by_side_and_not_in_each_others_boot) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    field.Send(0, {0, 0, 18});
    ASSERT_TRUE(field.PlayUntilParked());
    field.Send(1, {0, 0, 18});
    field.Advance(0.2f);
    EXPECT_EQ(field.Control(1).GetTargetPosition(), Vec3(3, 0, 18));
    // The cell at z 15 lies right behind the parked sedan and counts as its boot, so the SUV is
    // led one cell to the side, to x 3.
    field.Send(1, {0, 0, 15});
    field.Advance(0.2f);
    EXPECT_EQ(field.Control(1).GetTargetPosition(), Vec3(3, 0, 15));
}

TEST(Column, nobody_parks_in_another_where_a_house_leaves_them_little_room) {
    for (const char* const first : {"SUV_B1", "Bus_B1"}) {
        SCOPED_TRACE(first);
        // The house covers x from -6 to 6 and z from 18 to 30, so the wanted point lies on its
        // eastern edge and the column can't spread to the west of it.
        ColumnField field({first, "Sedan_B1"}, ColumnField::Wall({0, 0, 24}, {12, 0, 12}));
        field.SendAll({6, 0, 24});
        for (int i = 0; i < 2; ++i) ASSERT_TRUE(field.PlayUntilParked(i));
        EXPECT_FALSE(field.Body(0).Touches(field.Body(1)));
    }
}

TEST(Column, nobody_parks_in_what_stands_there) {
    const Vec3 wanted(0, 0, 18);
    const std::string ahead = ColumnField::Wall({0, 0, 21}, {2, 0, 2.4f});
    struct Case {
        const char* name;
        std::string crates;
        // Greatest distance in metres from the wanted point, for a vehicle sent alone and for a
        // column order: 0.2 means the very cell, 4.4 admits a diagonal neighbour about 4.24 away,
        // and 6.2 admits a cell two steps off.
        float farthest, farthestInColumn;
    };
    // The cell at z 18 ends at z 19.5 and x 1.5. The crate ahead begins at z 19.8 and the one
    // beside at x 1.8, so both leave the cell itself free but stand only 0.3 metres from it. The
    // heap reaches 2.3 metres to each side of the wanted point and covers the whole cell.
    const Case cases[] = {
        {"ahead", ahead, 0.2f, 4.4f},  // alone it stands across
        {"around", ahead + ColumnField::Wall({3, 0, 18}, {2.4f, 0, 2}), 4.4f, 4.4f},
        {"a heap, and he is sent into it", ColumnField::Wall(wanted, {4.6f, 0, 4.6f}), 6.2f, 6.2f},
    };
    for (const Case& each : cases)
        for (const bool inColumn : {false, true}) {
            SCOPED_TRACE(each.name + std::string(inColumn ? ", column" : ""));
            ColumnField field({"Sedan_B1"}, each.crates);
            inColumn ? field.SendAll(wanted) : field.Send(0, wanted);
            ASSERT_TRUE(field.PlayUntilParked());
            field.Advance(2);
            const Vec3 place = field.Place();
            EXPECT_THAT(place, IsNear(wanted, inColumn ? each.farthestInColumn : each.farthest));
            EXPECT_FALSE(field.StandsInWall());
            if (inColumn) continue;
            // The same order again, given from the place reached. A vehicle that had to give way
            // must take this as its old order and not look for yet another cell, even 5 seconds
            // later.
            field.Send(0, wanted);
            field.Advance(5);
            EXPECT_THAT(field.Place(), IsNear(place, 0.2f)) << "nor does a second tap there send it on";
        }
}

TEST(Column, who_is_sent_to_where_it_stands_gathers_its_crew_there) {
    for (const char* const name : {"Sedan_B1", "Bus_B1"}) {
        SCOPED_TRACE(name);
        ColumnField field({name});
        field.Send(0, {0, 0, 30});
        ASSERT_TRUE(field.PlayUntil([&] { return field.Place().z > 9.5f; }));
        field.Vehicle().Stop();  // its ghost is still ahead
        field.Advance(3);
        const Vec3 place = field.Place();
        const auto isCrewOut = [&] { return !field.Vehicle().listSoliders[0]->IsOnVehicle; };
        ASSERT_TRUE(isCrewOut());
        // No time passes between the two orders, so the second has to replace the first
        // completely, including the ghost that the first one sent ahead.
        field.column->MoveTo({0, 0, 40}, true);
        field.column->MoveTo(place + Vec3(1, 0, 0), true);  // he has thought better of it
        field.Advance(0.2f);
        const Ref<VehiclePreviewPos> marker = field.Control().myPreview;
        EXPECT_TRUE(marker->GetObject().IsActive());
        EXPECT_THAT(marker->GetObject().GetPosition(), IsNear(place, 0.2f));
        // Even without a drive the order runs its full course: the crew climbs in, the vehicle
        // parks and the crew climbs out. The boarding has to be seen first, because the crew is
        // out at the start and the later check would pass with no order at all.
        EXPECT_TRUE(field.PlayUntil([&] { return !isCrewOut(); }));
        ASSERT_TRUE(field.PlayUntilParked());
        EXPECT_TRUE(isCrewOut());
        EXPECT_THAT(field.Place(), IsNear(place, 0.2f));
        EXPECT_NEAR(field.Yaw(), 0, 0.1f);
    }
}

TEST(Column, another_tap_on_the_same_spot_moves_nobody) {
    // The house covers x from 12 to 24 and z from -6 to 24. The column's spot at x 14 lies inside
    // it, while the single car's spot at x 6 is free.
    const std::string house = ColumnField::Wall({18, 0, 9}, {12, 0, 30});
    for (const bool inColumn : {false, true})
        for (const float wait : {0.1f, 3.0f}) {  // they still turn and slide, or their crews are out
            SCOPED_TRACE(Format("{0}, after {1} s", inColumn ? "column" : "one", wait));
            ColumnField field({"Sedan_B1", "PickUp_B1"}, house, "", {{0, 0, 0}, {0, 0, -6}});
            const Vec3 spot(inColumn ? 14 : 6, 0, 9);  // all together halt before the house that he taps on
            inColumn ? field.SendAll(spot) : field.Send(0, spot);
            const auto drives = [&] { return field.Control().GetState() == VehicleMoveState::FORWARD; };
            ASSERT_TRUE(field.PlayUntil(drives));
            if (!inColumn) field.Control().SetFacingDirection({-1, 0, 0});  // he has turned its ghost
            ASSERT_TRUE(field.PlayUntil([&] { return !drives(); }));
            field.Advance(wait);
            const Vec3 place = field.Control().GetTargetPosition(),
                       facing = field.Control().GetFacingDirection();
            for (const float pause : {0.4f, 2.0f}) {  // the second time its crew is still getting in
                field.column->MoveTo(spot, true);
                field.Advance(pause);
                EXPECT_EQ(field.Control().GetTargetPosition(), place);
                EXPECT_EQ(field.Control().GetFacingDirection(), facing);
            }
        }
}

TEST(Column, turned_round_nobody_stands_in_a_wreck_or_in_another) {
    // There is a wreck beside it, and the edge of the map leaves it little room.
    ColumnField field({"Sedan_B1", "SUV_B1", "PickUp_B1"}, ColumnField::Wall({4, 0, -36}, {2, 0, 2}), "",
                      {{0, 0, 0}, {3, 0, 0}, {0, 0, -6}});
    field.SendAll({0, 0, -40});
    // One list per turn: index 0 holds the cells of the order itself and index 4 those after four
    // quarter turns, which must be the same again.
    std::vector<Vec3> places[5];
    for (int turns = 0; turns < 5; ++turns) {
        SCOPED_TRACE(turns);
        if (turns > 0) field.column->Turn();
        field.Advance(0.6f);
        // This is the ground of the target slot and not of the body, since 0.6 seconds after a
        // turn the vehicles may still be on their way.
        const auto getGround = [&](int index) {
            return field.Control(index).GetGround(field.Control(index).GetTargetSlot());
        };
        for (int i = 0; i < 3; ++i) {
            const VehicleControl& control = field.Control(i);
            places[turns].push_back(GridSnapHelper::SnapToGrid(control.GetTargetPosition()));
            EXPECT_FALSE(control.StandsInScenery(places[turns][i], control.GetFacingDirection()));
            for (int other = 0; other < i; ++other) EXPECT_FALSE(getGround(i).Overlaps(getGround(other)));
        }
    }
    EXPECT_EQ(places[4], places[0]) << "once round";
}

TEST(Column, nobody_parks_in_one_that_does_not_come_along) {
    ColumnField field({"Sedan_B1", "PickUp_B1"});
    field.Vehicle(1).SetRepair(1, 100);
    field.SendAll(field.Place(1) + Vec3(0, 0, 3));
    ASSERT_TRUE(field.PlayUntilParked());
    EXPECT_FALSE(field.Body(0).Touches(field.Body(1)));
}

TEST(Column, who_makes_room_stays_in_the_place_that_awaits_it) {
    // One or the other post is in the way, however a car stands there. There is room ahead and to the left.
    const std::string posts =
        ColumnField::Wall({2, 0, 21}, {0.6f, 0, 0.6f}) + ColumnField::Wall({0, 0, 19}, {0.6f, 0, 0.6f});
    const Vec3 wanted(0, 0, 21), ahead(0, 0, 24), left(-3, 0, 21);
    struct Case {
        const char* name;
        Vec3 middle;
        float size;
        Vec3 parksAt;
    };
    // The square around middle decides which cell wins. With none near, the car goes ahead to z
    // 24. Size 9 around z 18 reaches to z 22.5 and x -4.5, which takes in the wanted cell and the
    // left one but not z 24, so it goes left. Size 5 around the wanted cell ends at z 23.5 and x
    // -2.5, so neither way out lies inside and the car stays. Around z 25 it starts at z 22.5 and
    // holds only the cell ahead, which a car sent elsewhere leaves free.
    const Case cases[] = {
        {"nobody waits", {0, 0, -30}, 5, ahead},
        {"room in the same place", {0, 0, 18}, 9, left},
        {"no other room in it", wanted, 5, wanted},
        {"beside it", {0, 0, 25}, 5, left},
    };
    for (const Case& each : cases)
        for (const bool inColumn : {false, true}) {
            SCOPED_TRACE(each.name + std::string(inColumn ? ", column" : ""));
            const std::string place = Format(R"(, {"id": "place", "pos": [{0}, 0, {1}], "components": [
                {"is": "BoxCollider", "set": {"size": [{2}, 2, {2}], "isTrigger": true}},
                {"is": "HoldingVehicleTrigger"}]})",
                                             each.middle.x, each.middle.z, each.size);
            ColumnField field({"Sedan_B1"}, posts + place);
            inColumn ? field.SendAll(wanted) : field.Send(0, wanted);
            ASSERT_TRUE(field.PlayUntilParked());
            EXPECT_THAT(field.Place(), IsNear(each.parksAt, 0.2f));
        }
}

TEST(Column, a_line_to_cross_is_no_place_to_park) {
    // It lies askew, as at a bend of the road, where the finger is, but not over the middle of that cell.
    ColumnField field({"Sedan_B1"},
                      R"(, {"id": "line", "pos": [1.2, 0, 19.2], "rot": [0, 45, 0], "components": [
        {"is": "BoxCollider", "set": {"size": [16, 2, 2], "isTrigger": true}},
        {"is": "BoxTrigger", "set": {"TargetMask": ["Vehicle"]}}]})");
    // The tap lies on the line and in the cell around z 18, which reaches to x 1.5 and z 19.5. The
    // line runs along x + z = 20.4, about 1.7 metres from the cell's middle, and is 1 metre wide
    // to each side, so the middle stays clear and is the target.
    field.Send(0, {1.2f, 0, 19.2f});
    field.Advance(0.2f);
    EXPECT_EQ(field.Control().GetTargetPosition(), Vec3(0, 0, 18));
}

TEST(Column, a_cell_that_another_vehicle_drives_to_is_taken) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    field.Send(0, {0, 0, 24});
    field.Advance(0.3f);
    // The sedan has driven for 0.3 seconds at most, but its claim on the cell already holds.
    // Unlike beside a parked car, the SUV isn't led to a neighbouring cell and stays where it is.
    field.Send(1, {0, 0, 24});
    field.Advance(1);
    EXPECT_EQ(field.Control(1).GetState(), STOP);
}

TEST(Column, a_tap_that_sends_nobody_says_why) {
    struct Case {
        const char* reason;
        Vec3 place;
        void (*prepare)(ColumnField&);
    };
    constexpr auto choose = [](ColumnField& field) { field.column->SelectVehicle(&field.Vehicle()); };
    const Case cases[] = {
        {"Refused_NobodyChosen", {0, 0, 18}, [](ColumnField&) {}},
        {"Refused_Busy",
         {0, 0, 18},
         [](ColumnField& field) {
             // Chosen first and put under repair afterwards, so that the refusal comes from being
             // busy and not from nobody being chosen.
             field.column->SelectVehicle(&field.Vehicle());
             field.Vehicle().SetRepair(1, 5);
         }},
        {"Refused_NoWay", {200, 0, 18}, choose},
        {"Refused_NoWay", {21, 0, 21}, choose},  // a yard without a gate
        {"Refused_NoWay", {21, 0, 21}, [](ColumnField& field) { field.column->SelectAllVehicles(); }},
        {"Refused_Taken",
         {0, 0, 24},
         [](ColumnField& field) {
             field.Send(1, {0, 0, 24});
             field.Advance(0.3f);
             field.column->SelectVehicle(&field.Vehicle());
         }},
    };
    // Two walls span x from 12.5 to 29.5, which are the outer faces of the other two, and the same
    // holds along z. The corners therefore close, and no way leads to the middle at (21, 21).
    const std::string yard =
        ColumnField::Wall({21, 0, 13}, {17, 0, 1}) + ColumnField::Wall({21, 0, 29}, {17, 0, 1}) +
        ColumnField::Wall({13, 0, 21}, {1, 0, 17}) + ColumnField::Wall({29, 0, 21}, {1, 0, 17});
    for (const Case& each : cases) {
        SCOPED_TRACE(each.reason);
        ColumnField field({"Sedan_B1", "SUV_B1"}, yard);
        const Ref<ListeningScreen> screen = field.Add<ListeningScreen>();
        each.prepare(field);
        field.column->MoveTo(each.place, true);
        field.Advance(1.5f);
        // Exactly one entry is demanded, so a refusal repeated within the 1.5 seconds, or one
        // reported during the preparation, fails as well.
        EXPECT_THAT(screen->heard, testing::ElementsAre(each.reason));
        field.column->MoveTo(each.place, false);
        field.Advance(1.5f);
        EXPECT_EQ(screen->heard.size(), 1) << "what the scene orders is not his business";
    }
}

TEST(Column, selecting_twice_selects_nothing) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    const Ref<VehicleUnit> first = &field.Vehicle();
    const Ref<Object> plane = field.Control().VehicleSelectPlane;
    field.column->ToggleVehicleSelection(first);
    EXPECT_TRUE(plane->IsActive());
    field.column->ToggleVehicleSelection(first);
    EXPECT_FALSE(field.column->GetSelectedVehicle());
    EXPECT_FALSE(plane->IsActive());
}

TEST(Column, only_what_is_selected_wears_the_frame) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    const auto isMarked = [&](int index) { return field.Control(index).VehicleSelectPlane->IsActive(); };
    field.column->SelectVehicle(&field.Vehicle(1));
    EXPECT_TRUE(isMarked(1));
    // Looping over a copy keeps the loop valid even if a death takes the soldier out of the
    // vehicle's list.
    for (const Ref<SoliderBase>& soldier : field.Vehicle(1).listSoliders.Copy()) soldier->Die();
    field.column->SelectVehicle(&field.Vehicle(0));
    EXPECT_TRUE(isMarked(0));
    EXPECT_FALSE(isMarked(1)) << "it obeys nobody any more";
}

TEST(Column, the_column_arrives_together_on_cells_of_its_own) {
    ColumnField field({"ATV_B1", "SUV_B1", "Sedan_B1"});
    field.column->SelectAllVehicles();
    EXPECT_TRUE(field.column->IsAllSelected());
    // While the whole column is selected its vehicles share the pace of the slowest, 6.5. The
    // second call of SelectAllVehicles below lifts the selection, and the first vehicle must then
    // get its own speed of 9 back.
    for (int i = 0; i < 3; ++i) EXPECT_FLOAT_EQ(field.Vehicle(i).navAgent->speed, 6.5f) << "the slowest";

    field.column->MoveTo({6, 0, 25}, true);
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == FORWARD; }));
    for (int i = 1; i < 3; ++i) EXPECT_NE(field.Control(i).GetState(), STOP) << "nobody stays behind";
    for (int i = 0; i < 3; ++i)
        ASSERT_TRUE(field.PlayUntil([&] { return field.Control(i).GetState() == STOP; }));
    field.Advance(2);
    for (int i = 0; i < 3; ++i) {
        EXPECT_THAT(field.Place(i), IsNear(GridSnapHelper::SnapToGrid(field.Place(i)), 0.11f));
        // z 25 belongs to the row of cells at z 24, and 3.2 allows one row before or behind it.
        // The 2.8 in the next check is just under a cell's 3 metres, so neighbours pass and two
        // vehicles in one cell fail.
        EXPECT_NEAR(field.Place(i).z, 24, 3.2f);
        for (int j = 0; j < i; ++j) EXPECT_GT(Distance(field.Place(i), field.Place(j)), 2.8f);
    }
    field.column->SelectAllVehicles();
    EXPECT_FALSE(field.column->IsAllSelected());
    EXPECT_FLOAT_EQ(field.Vehicle().navAgent->speed, 9);
}

TEST(Column, sent_to_where_its_first_one_stands_it_does_not_meet_on_one_cell) {
    ColumnField field({"Sedan_B1", "SUV_B1", "PickUp_B1"}, "", "", {{0, 0, 0}, {0, 0, -6}, {3, 0, 0}});
    field.SendAll(field.Place());
    field.Advance(0.5f);
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < i; ++j)
            EXPECT_GT(Distance(field.Control(i).GetTargetPosition(), field.Control(j).GetTargetPosition()),
                      2.8f);
}

TEST(Column, who_repairs_keeps_its_place_in_the_column) {
    ColumnField field({"Sedan_B1", "SUV_B1", "ATV_B1"});
    field.SendAll({6, 0, 12});
    field.PlayUntilParked();
    // The order to z 21 comes while the SUV is under repair, so it must still be near its first
    // goal at z 12 when the leader has parked. The order to z 33 is given once it is stopped and
    // must take it along again.
    field.Vehicle(1).SetRepair(1, 4);
    field.SendAll({6, 0, 21});
    field.PlayUntilParked();
    EXPECT_LT(field.Place(1).z, 15);
    EXPECT_TRUE(field.PlayUntil([&] { return field.Control(1).GetState() == STOP; }));
    field.SendAll({6, 0, 33});
    field.PlayUntilParked(1);
    EXPECT_GT(field.Place(1).z, 25);
}

TEST(Column, nobody_waits_for_a_crew_that_died_before_it_was_aboard) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    field.SendAll({6, 0, 21});
    // The other crew dies just while the first vehicle waits for soldiers. A wait that still
    // counted the dead would never end, and the column would not leave.
    ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == WAIT_SOLIDERS; }));
    for (const Ref<SoliderBase>& soldier : field.Vehicle(1).listSoliders.Copy()) soldier->Die();
    EXPECT_TRUE(field.PlayUntilParked());
    EXPECT_GT(field.Place().z, 15);
}

TEST(Column, nobody_waits_for_who_has_no_order) {
    struct Case {
        const char* name;
        void (*keepBack)(ColumnField&);
    };
    // Each case takes the SUV out of the order in another way while its crew is still getting in.
    // The sedan, which waits for the others before it drives, would be held up if the SUV still
    // counted.
    const Case cases[] = {
        {"parked again", [](ColumnField& field) { field.Vehicle(1).Stop(); }},
        {"held, and let go", [](ColumnField& field) { field.Vehicle(1).SetRepair(1, 0.2f); }},
        {"locked by the mission", [](ColumnField&) { VehicleSwitches::Instance()->LockVehicle(2); }},
        {"hidden", [](ColumnField&) { VehicleSwitches::Instance()->HideVehicle(1); }},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ColumnField field({"Sedan_B1", "SUV_B1"});
        field.SendAll({6, 0, 21});
        ASSERT_TRUE(field.PlayUntil([&] { return field.Control(1).GetState() == WAIT_SOLIDERS; }));
        each.keepBack(field);
        EXPECT_TRUE(field.PlayUntilParked());
        EXPECT_GT(field.Place().z, 15);
        EXPECT_FALSE(field.Vehicle().listSoliders[0]->IsOnVehicle) << "they fight where they are";
    }
}

TEST(Column, who_has_no_way_to_his_place_takes_the_next_one) {
    // Into the corner of the map: some of their places lie beyond it.
    ColumnField field({"Sedan_B1", "SUV_B1", "PickUp_B1", "ATV_B1"});
    field.SendAll({43, 0, 43});
    field.Advance(20);
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(field.Control(i).GetState(), STOP);
        // The goal lies close to the corner, so the four can't all gather around it. 15 metres
        // leave room for the cells they fall back to.
        EXPECT_THAT(field.Place(i), IsNear(Vec3(40, 0, 40), 15));
        for (int j = 0; j < i; ++j) EXPECT_GT(Distance(field.Place(i), field.Place(j)), 2.8f);
    }
}

TEST(Column, an_order_that_leads_nowhere_leaves_the_column_parked) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    field.SendAll({400, 0, 400});
    field.Advance(2);
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(field.Control(i).GetState(), STOP);
        // The state alone would not do: a vehicle that began to leave and found no way could be
        // stopped again with its obstacle still switched off.
        EXPECT_TRUE(field.Control(i).obstacle->IsEnabled());
    }
}

TEST(VehicleMoveHelper, sends_everybody) {
    ColumnField field({"Sedan_B1", "SUV_B1"});
    const Ref<VehicleMoveHelper> helper = field.Add<VehicleMoveHelper>();
    helper->MoveTarget = NewObject("gate");
    helper->MoveTarget->SetPosition({0, 0, 30});
    helper->MoveToTarget();
    EXPECT_TRUE(field.column->IsAllSelected());
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(field.PlayUntilParked(i));
        // The goal is z 30. As two vehicles can't share one cell, z 24 allows for places up to two
        // cells behind it.
        EXPECT_GT(field.Place(i).z, 24);
    }
}

}  // namespace rovane
