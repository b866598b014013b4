/*
 * Feeds raw finger touches into a battle and checks what becomes of them: a selection, a move
 * order, a turn of the ghost, a click on an object or a shift of the camera. Points of the world
 * are projected onto the screen by the battle camera, passed to InputFeed, and given frames in
 * which to be handled. The outcome is then read from the column, the vehicle's control, the camera
 * or a listener. Touches take effect through frames, so how many run between touch and lift is
 * part of what is tested.
 */
#include "battle/scripting/triggers/ClickableTrigger.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/ColumnField.h"
#include "engine/camera/Gestures.h"
#include "engine/camera/TouchCamera.h"
#include "engine/input/InputFeed.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Camera.h"
#include "engine/widgets/TapTape.h"

namespace rovane {

using enum VehicleMoveState;

namespace {

/// Fingers over a battlefield.
struct TouchField : ColumnField {
    using ColumnField::ColumnField;
    // The result holds for the camera as it stands now. Work out both ends of a drag before the
    // view begins to move.
    Vec2 On(Vec3 point) const { return Vec2(battle->cam3D->ToScreen(point)); }
    // The finger stays down for two frames and two more follow the lift. A step of 1/30 makes a
    // touch of about 0.07 seconds, a step of 0.2 one of 0.4 seconds.
    void Tap(Vec3 point, float frame = 1.0f / 30) {
        InputFeed::Touch(0, On(point));
        Frame(frame);
        Frame(frame);
        InputFeed::Lift(0);
        Frame(frame);
        Frame(frame);
    }
    Vec3 Target(int index = 0) const { return Control(index).GetTargetPosition(); }
};

// Serves as horn and as drum, since the tests differ only in what they listen for. Its reach is a
// sphere of radius 2 about the place.
Ref<ClickableTrigger> AddHorn(Vec3 place) {
    const Ref<Object> horn = NewObject("horn");
    horn->SetPosition(place);
    const Ref<SphereCollider> reach = horn->Add<SphereCollider>();
    reach->SetRadius(2);
    reach->isTrigger = true;
    return horn->Add<ClickableTrigger>();
}

}  // namespace

TEST(GridSnapHelper, halves_belong_to_the_upper_cell) {
    // Cells are 3 wide with their centres on multiples of 3. 4.4 / 3 is about 1.47 and gives cell
    // 1, while -4.5 / 3 is exactly -1.5 and goes up to -1, not to -2. Height passes through
    // untouched.
    EXPECT_EQ(GridSnapHelper::ToCell({4.4f, 2, -4.5f}), Vec3(1, 2, -1));
    EXPECT_EQ(GridSnapHelper::SnapToGrid({4.4f, 2, -4.5f}), Vec3(3, 2, -3));
    // When x and z are equally long, z wins. The next line shows that y is kept and only the
    // shorter of the two is cleared.
    EXPECT_EQ(GridSnapHelper::DominantAxis({2, 0, -2}), Vec3(0, 0, -2));
    EXPECT_EQ(GridSnapHelper::DominantAxis({-3, 1, 2}), Vec3(-3, 1, 0));
}

TEST(TouchDrawingInput, a_tap_on_a_vehicle_selects_it_and_one_on_the_ground_sends_it) {
    TouchField field({"Sedan_B1", "SUV_B1"});
    field.Tap({0, 0, 0});
    EXPECT_EQ(field.column->GetSelectedVehicle(), Ref<VehicleUnit>(&field.Vehicle()));
    // Made after the first tap, so that only the answer to the second can be on it.
    const TapTape tape;
    field.Tap({10, 0, 13});
    // The order goes to the centre of the tapped cell: 10 / 3 rounds to 3 and 13 / 3 to 4, which
    // gives (9, 12).
    EXPECT_EQ(field.Target(), Vec3(9, 0, 12));
    EXPECT_TRUE(tape.HasHeard()) << "it answers at once";

    // Another player's car is in the way: the ground behind it is meant.
    field.Vehicle(1).TeamID = 1;
    field.Tap({6, 0, 0.5f});
    EXPECT_EQ(field.column->GetSelectedVehicle(), Ref<VehicleUnit>(&field.Vehicle()));
    // The bound is loose but still proves a new order, since the old target (9, 0, 12) is about
    // 12.4 away from this point.
    EXPECT_LT(Distance(field.Target(), Vec3(6, 0, 0)), 7);
}

TEST(TouchDrawingInput, only_a_short_touch_of_one_finger_is_an_order) {
    // `disturb` runs while finger 0 is down, between its touch and its lift. It is a plain
    // function pointer, so its lambdas can capture nothing and get the field as an argument.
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
        field.column->SelectVehicle(&field.Vehicle());
        InputFeed::Touch(0, field.On({9, 0, 9}));
        field.Frame();
        field.Frame();
        each.disturb(field);
        InputFeed::Lift(0);
        // Leaves time for an order that comes late, so that the cases which expect none are not
        // judged too early.
        field.Advance(0.2f);
        EXPECT_EQ(field.Target() == Vec3(9, 0, 9), each.isTap);
    }
}

TEST(TouchDrawingInput, a_quick_drag_moves_the_view_and_is_no_order) {
    for (const float slip : {0.0f, 4.0f}) {  // all that an earlier frame sees of it
        SCOPED_TRACE(slip);
        TouchField field;
        Object& camera = field.battle->cam3D->GetObject();
        camera.Add<Gestures>();
        camera.Add<TouchCamera>()->cameraAxes = CameraPlaneAxes::XZ_TOP_DOWN;
        field.Advance(0.1f);
        field.column->SelectVehicle(&field.Vehicle());
        const Vec3 before = field.Target(), view = camera.GetPosition();
        // Both points are taken while the camera is still at rest.
        const Vec2 from = field.On({9, 0, 9}), to = field.On({9, 0, 3});
        InputFeed::Touch(0, from);
        field.Frame();
        InputFeed::Touch(0, from + Vec2(slip, 0));
        field.Frame();
        // The last movement and the lift arrive with no frame between them. The drag must be
        // recognised from the place of the lift, because earlier frames saw a slip of 4 pixels at
        // most.
        InputFeed::Touch(0, to);
        InputFeed::Lift(0);
        field.Advance(0.5f);
        EXPECT_EQ(field.Target(), before);
        EXPECT_GT(Distance(camera.GetPosition(), view), 5);
    }
}

TEST(TouchDrawingInput, who_taps_a_horn_or_a_drum_does_not_drive_there) {
    const float fast = 1.0f / 30, slow = 0.2f;
    for (const float frame : {fast, slow}) {
        SCOPED_TRACE(frame);
        TouchField field;
        field.column->SelectVehicle(&field.Vehicle());
        AddHorn({9, 0, 9});
        field.Advance(0.2f);
        field.Tap({9, 0, 9}, frame);
        // (9, 0, 9) is the centre of a cell, so an order given by this tap would match it exactly
        // and be caught here.
        EXPECT_NE(field.Target(), Vec3(9, 0, 9));
        field.Tap({9, 0, 9}, frame);
        EXPECT_NE(field.Target(), Vec3(9, 0, 9)) << "he taps twice";
        field.Tap({-9, 0, 9}, frame);
        EXPECT_EQ(field.Target(), Vec3(-9, 0, 9)) << "an order for another place is one at once";
        field.Advance(1);
        // The same tap that was swallowed before is now a plain order, since the trigger has been
        // spent and no longer claims the place.
        field.Tap({9, 0, 9}, frame);
        EXPECT_EQ(field.Target(), Vec3(9, 0, 9)) << "it is used up";
    }
}

TEST(ClickableTrigger, who_looks_round_or_zooms_with_a_finger_on_a_drum_keeps_it) {
    TouchField field;
    int blasts = 0;
    const Ref<ClickableTrigger> drum = AddHorn({9, 0, 9});
    drum->EventList.Add(drum, [&] { ++blasts; });
    field.Advance(0.2f);
    const Vec2 there = field.On({9, 0, 9});

    InputFeed::Touch(0, there);
    field.Frame();
    // The finger slides 2 units over the ground before it lifts, which makes it a look round and
    // no click.
    InputFeed::Touch(0, field.On({9, 0, 7}));
    field.Frame();
    InputFeed::Lift(0);
    field.Frame();
    EXPECT_EQ(blasts, 0);

    InputFeed::Touch(0, there);
    // With two fingers down it is a zoom. Finger 0 then lifts exactly where it landed and still
    // must not count as a click.
    InputFeed::Touch(1, field.On({-9, 0, 9}));
    field.Frame();
    InputFeed::Lift(1);
    field.Frame();
    InputFeed::Lift(0);
    field.Frame();
    EXPECT_EQ(blasts, 0);

    // Shows that the trigger was working throughout, so the zeros above come from the gestures and
    // not from a dead drum.
    field.Tap({9, 0, 9});
    EXPECT_EQ(blasts, 1);
}

TEST(TouchDrawingInput, a_tap_on_the_marker_turns_the_ghost) {
    TouchField field;
    field.column->SelectVehicle(&field.Vehicle());
    field.Tap({0, 0, 15});
    field.Advance(0.2f);
    const Vec3 before = field.Control().GetFacingDirection();
    field.Tap({0, 0, 15});
    // Rules out a zero direction, whose dot product with anything is 0 and would pass the next
    // check for a quarter turn.
    EXPECT_NE(before, Vec3(0));
    EXPECT_NEAR(Dot(field.Control().GetFacingDirection(), before), 0, 0.01f);
    EXPECT_EQ(field.Target(), Vec3(0, 0, 15));
}

}  // namespace rovane
