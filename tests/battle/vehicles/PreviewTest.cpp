/*
 * Checks the markers that show where a vehicle will stand and which way it will look. A test takes
 * myPreview from a vehicle's control, places it with Send or StandAt, then turns it with
 * ApplyPreviewFacing, FindPreviewFacing or PlaceFormationPreviews. The way it faces is kept twice,
 * in the ghost's transform and in the control's facing direction, and a refused turn changes just
 * the first.
 */
#include <cmath>

#include "battle/control/FormationLayout.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/vehicles/VehiclePreview.h"
#include "battle/vehicles/VehiclePreviewPos.h"

namespace rovane {

TEST(VehiclePreviewPos, shows_the_ghost_a_little_shorter_than_itself) {
    ColumnField field;
    const Ref<VehiclePreviewPos> marker = field.Control().myPreview;
    const Object &own = marker->GetObject(), &ghost = marker->preview->GetObject();
    EXPECT_FALSE(own.IsActive() || ghost.IsActive());

    // With 0.2 the ghost is already gone at 0.14 s while the marker still shows; at 0.24 s the
    // marker has gone too.
    marker->SetPreviewAlpha(0.2f);
    field.Advance(0.14f);
    EXPECT_TRUE(own.IsActive());
    EXPECT_FALSE(ghost.IsActive());
    field.Advance(0.1f);
    EXPECT_FALSE(own.IsActive());

    // The marker fades while the battle is paused.
    marker->SetPreviewAlpha(1);
    Time::SetScale(0);
    field.Advance(1.1f);
    EXPECT_FALSE(own.IsActive());
    EXPECT_TRUE(ghost.IsActive());
}

TEST(VehiclePreviewPos, a_tap_turns_where_the_vehicle_will_look) {
    ColumnField field;
    field.Send(0, {0, 0, 18});
    field.Advance(0.2f);
    const Ref<VehiclePreviewPos> marker = field.Control().myPreview;
    EXPECT_THAT(marker->preview->GetObject().GetPosition(), IsNear(Vec3(0, 0, 18), 0.01f));
    // One tap is a quarter turn, here from +z to +x, which the parked vehicle shows as a yaw of
    // 90.
    EXPECT_TRUE(marker->ApplyPreviewFacing());
    EXPECT_THAT(field.Control().GetFacingDirection(), IsNear(Vec3(1, 0, 0), 0.01f));
    ASSERT_TRUE(field.PlayUntilParked());
    EXPECT_NEAR(field.Yaw(), 90, 0.01f);
}

TEST(VehiclePreview, a_long_vehicle_parks_only_where_its_end_has_room) {
    // A lane of 4 metres, with a wall in front: nothing but in and out.
    const std::string lane = ColumnField::Wall({-7, 0, 24}, {10, 0, 20}) +
                             ColumnField::Wall({7, 0, 24}, {10, 0, 20}) +
                             ColumnField::Wall({0, 0, 35}, {24, 0, 2});
    // The side walls are 10 wide around x = -7 and x = 7, so their inner faces lie at -2 and 2;
    // the far wall begins at z = 34.
    ColumnField field({"Bus_B1"}, lane);
    VehicleControl& control = field.Control();
    const Ref<VehiclePreviewPos> marker = control.myPreview;
    marker->SetPreviewAlpha(1);

    marker->StandAt({0, 0, 24}, {0, 0, 1});
    EXPECT_TRUE(marker->preview->HasRoomBehind());
    marker->StandAt({0, 0, 24}, {1, 0, 0});
    EXPECT_FALSE(marker->preview->HasRoomBehind());
    EXPECT_TRUE(marker->FindPreviewFacing());
    // Both ways along the lane fit, so abs leaves the sign open.
    EXPECT_NEAR(std::abs(control.GetFacingDirection().z), 1, 0.01f);

    // A quarter turn does not fit: the ghost turns, the vehicle will not.
    marker->StandAt({0, 0, 24}, {0, 0, 1});
    control.SetFacingDirection({0, 0, 1});
    EXPECT_FALSE(marker->ApplyPreviewFacing());
    EXPECT_THAT(marker->preview->GetObject().GetForward(), IsNear(Vec3(1, 0, 0), 0.01f));
    EXPECT_EQ(control.GetFacingDirection(), Vec3(0, 0, 1));

    // Where no way fits nothing changes.
    marker->StandAt({7, 0, 24}, {0, 0, 1});
    EXPECT_FALSE(marker->FindPreviewFacing());
    EXPECT_THAT(marker->preview->GetObject().GetForward(), IsNear(Vec3(0, 0, 1), 0.01f));
}

TEST(VehiclePreviewPos, four_taps_turn_the_column_round) {
    ColumnField field({"Sedan_B1", "SUV_B1", "ATV_B1"});
    const Column::Vehicles vehicles = field.column->GetPlayerVehicles();
    List<Ref<VehiclePreviewPos>> markers;
    for (const Ref<VehicleUnit>& vehicle : vehicles) markers.Add(vehicle->vehicleControl->myPreview);
    const Ref<VehiclePreviewPos> target = markers[0];
    target->SetPreviewAlpha(5);
    const Pooled<FormationLayout> layout = FormationLayout::FromVehicles(vehicles);
    // A copy, because the taps change layout->Direction itself. Each turns it on from where the
    // last one left it: +z, +x, -z, -x and back to +z.
    const Vec3 facing = layout->Direction;
    std::vector<Vec3> ways;
    for (int i = 0; i < 4; ++i) {
        target->PlaceFormationPreviews(*layout, markers);
        ways.push_back(layout->Direction);
        field.Frame();
    }
    EXPECT_THAT(ways[0], IsNear(Vec3(1, 0, 0), 0.001f));
    EXPECT_THAT(ways[1], IsNear(Vec3(0, 0, -1), 0.001f));
    EXPECT_THAT(ways[3], IsNear(facing, 0.001f));
}

}  // namespace rovane
