/*
 * Feeds fingers into the game and checks which gestures Gestures makes of them. The fixture turns
 * its events into a list of words, so that a test can compare the whole course of events, and
 * counts fingers down and up. TestFingers plays complete movements; InputFeed places single
 * touches, which count once a frame has run. The last tests put widgets under the fingers and
 * check who gets the touch.
 */
#include "engine/camera/Gestures.h"

#include "engine/camera/TestFingers.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/TestUi.h"
#include "engine/widgets/Widget.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

struct GesturesTest : testing::Test {
    std::vector<std::string> heard;  // also from the end of the scene
    int fingersDown = 0;
    // Members are destroyed in reverse order, so the scene goes before the list and the counter
    // that its last events still write to.
    TestScene scene;
    TestFingers fingers{scene};
    Ref<Gestures> gestures = scene.Add<Gestures>();

    GesturesTest() {
        gestures->onClick.Add(gestures, [this](Vec2, bool isDouble, bool isLong) {
            // A tap can be long and double at once; here long comes first.
            heard.push_back(isLong ? "long tap" : isDouble ? "double tap" : "tap");
        });
        gestures->onDragStart.Add(
            gestures, [this](Vec2, bool isLong) { heard.push_back(isLong ? "long drag" : "drag"); });
        gestures->onDragStop.Add(gestures, [this] { heard.push_back("drag ends"); });
        gestures->onPinchStart.Add(gestures, [this] { heard.push_back("pinch"); });
        gestures->onPinchStop.Add(gestures, [this] { heard.push_back("pinch ends"); });
        gestures->onFingerDown.Add(gestures, [this](Vec2) { ++fingersDown; });
        gestures->onFingerUp.Add(gestures, [this] { --fingersDown; });
    }
};

}  // namespace

TEST_F(GesturesTest, time_tells_taps_apart) {
    fingers.Tap({100, 100});
    scene.Advance(0.4f);
    fingers.Tap({100, 100});
    scene.Advance(0.1f);
    // Ten pixels off and 0.1 s later still makes a double tap, while 0.4 s before was too long a
    // wait. The double tap uses both up, so the next one counts as a first again.
    fingers.Tap({110, 100});
    fingers.Tap({110, 100});  // the first of the next two
    fingers.Tap({600, 100});  // another place
    fingers.Tap({600, 100}, 0.7f);
    EXPECT_THAT(heard, ElementsAre("tap", "tap", "double tap", "tap", "tap", "long tap"));
}

TEST_F(GesturesTest, a_finger_that_slips_a_millimetre_still_taps) {
    // The limit lies between the two, at 13.33 pixels: 12 are still a tap, 15 are a drag.
    for (const float end : {112.0f, 115.0f}) {
        fingers.Drag({100, 100}, {end, 100}, 0.2f);
        fingers.Lift(0);
    }
    EXPECT_THAT(heard, ElementsAre("tap", "drag", "drag ends"));
}

TEST_F(GesturesTest, a_slow_device_loses_no_more_of_a_quick_drag) {
    Vec2 way{0};
    // The drag begins late, once the finger has left the limit, and the correction is part of the
    // way that listeners see.
    gestures->onDragUpdate.Add(
        gestures, [&](Vec2 start, Vec2 now, Vec2 correction) { way = now + correction - start; });
    // Touch, movement and lift all arrive before the first frame. The way is 90 across and 120
    // down, 150 in all, and just the 13.33 of the limit may be lost.
    InputFeed::Touch(0, {100, 100});
    InputFeed::Touch(0, {190, 220});
    InputFeed::Lift(0);
    for (int i = 0; i < 2; ++i) scene.Frame();
    EXPECT_NEAR(Length(way), 150 - 13.33f, 0.01f);
}

TEST_F(GesturesTest, a_second_finger_turns_a_drag_into_a_pinch_and_leaves_a_drag) {
    fingers.Drag({100, 100}, {200, 100}, 0.2f);
    fingers.Pinch({{200, 100}, {400, 100}}, {{200, 100}, {500, 100}}, 0.2f);
    fingers.Lift(0);
    // Thirty pixels would be a drag at any other time. Right after a pinch they are not, since
    // fingers seldom leave the screen together.
    InputFeed::Touch(1, {530, 100});  // on its way off, too
    scene.Frame();
    EXPECT_THAT(heard, ElementsAre("drag", "drag ends", "pinch", "pinch ends"));
    // After this wait the remaining finger is taken to stay, and the same 30 pixels begin a drag.
    scene.Advance(0.2f);
    InputFeed::Touch(1, {560, 100});
    scene.Frame();
    fingers.Lift(1);
    EXPECT_THAT(heard, ElementsAre("drag", "drag ends", "pinch", "pinch ends", "drag", "drag ends"));
}

TEST_F(GesturesTest, a_pinch_measures_in_shares_of_the_screen) {
    PinchUpdate last;
    float angle = 0, tilt = 0;
    gestures->onPinchUpdate.Add(gestures, [&](PinchUpdate update) {
        last = update;
        angle += update.angleDelta;
        tilt += update.tiltDelta;
    });
    // One finger circles the other by a quarter turn. Each direction is measured by its own side
    // of the screen: 320 of 1280 across and 180 of 720 down are both 0.25, so the distance ends as
    // it began.
    fingers.Pinch({{640, 360}, {960, 360}}, {{640, 360}, {640, 540}}, 0.5f);
    EXPECT_NEAR(angle, 90, 0.1f);
    EXPECT_NEAR(last.startDistance, 0.25f, 0.001f);
    EXPECT_NEAR(last.distance, 0.25f, 0.001f);
    // Both fingers go down by 72 of 720, which is a tilt of 0.1 and no turn.
    fingers.Pinch({{640, 360}, {640, 540}}, {{640, 432}, {640, 612}}, 0.5f);
    EXPECT_NEAR(tilt, 0.1f, 0.001f);
    EXPECT_NEAR(angle, 90, 0.1f);
    fingers.LiftBoth();
}

TEST_F(GesturesTest, switched_off_it_ends_what_is_under_way) {
    fingers.Drag({100, 100}, {200, 100}, 0.2f);
    gestures->isDragEnabled = false;
    // Switching off drags alone takes effect with the next frame; SetEnabled below has to end
    // everything at once.
    scene.Frame();
    EXPECT_FALSE(gestures->IsDragging());
    gestures->isDragEnabled = true;
    fingers.Drag({200, 100}, {300, 100}, 0.2f);
    gestures->SetEnabled(false);
    // The finger is still on the screen, but its up has been reported, so that each down has its
    // up.
    EXPECT_EQ(fingersDown, 0) << "who holds something lets go of it";
    fingers.Lift(0);
    gestures->SetEnabled(true);
    scene.Frame();
    // Neither the lift while it was off nor switching it on again adds an event.
    EXPECT_THAT(heard, ElementsAre("drag", "drag ends", "drag", "drag ends"));
}

TEST(GesturesOnWidgets, a_widget_keeps_its_touches_unless_it_passes_drags) {
    std::string heard;
    TestUi ui;
    const Ref<Gestures> gestures = ui.Add<Gestures>();
    gestures->onClick.Add(gestures, [&] { heard += "tap "; });
    gestures->onDragStart.Add(gestures, [&] { heard += "drag "; });
    const Ref<Widget> button = ui.MakeWidget<Widget>("button", {0, 0}, {200, 100});
    HitArea::Ensure(button->GetObject());
    // Taps and drags from the middle of the button, then hands over what was heard and empties the
    // list for the next round.
    const auto touch = [&] {
        ui.Tap({0, 0});
        ui.Drag({0, 0}, {500, 0});
        ui.Lift();
        return std::exchange(heard, "");
    };
    EXPECT_EQ(touch(), "");
    button->GetObject().Get<HitArea>()->passesDrags = true;
    // Passing drags on does not give the tap away as well.
    EXPECT_EQ(touch(), "drag ");
    ui.Tap({0, 0});
    // A tap on the same spot right after the button is gone still belongs to it. Half a second
    // later the spot is free, and the world gets both tap and drag.
    Destroy(&button->GetObject());
    ui.Tap({0, 0});
    EXPECT_EQ(heard, "");  // out of habit: the button was meant
    ui.Advance(0.5f);
    EXPECT_EQ(touch(), "tap drag ");
}

TEST(GesturesOnWidgets, a_finger_that_rests_on_a_sign_while_he_zooms_is_no_tap_on_it) {
    int taps = 0;
    TestUi ui;
    ui.Add<Gestures>();
    const Ref<Widget> sign = ui.MakeWidget<Widget>("sign", {0, 0}, {200, 100});
    const Ref<Listener> listener = Ui::Listen(&sign->GetObject());
    listener->onClick.Add(listener, [&] { ++taps; });
    sign->GetObject().Get<HitArea>()->passesDrags = true;
    // One finger rests on the sign while the other moves from 400 to the given place. InputFeed
    // wants places on the screen, hence ToScreen. The wait at the end keeps the two rounds apart.
    const auto rest = [&](Vec2 other) {
        InputFeed::Touch(1, ui.ToScreen({400, 0}));
        ui.Press({0, 0});
        InputFeed::Touch(1, ui.ToScreen(other));
        ui.Frame();
        ui.Lift();
        InputFeed::Lift(1);
        ui.Advance(0.5f);
    };
    rest({600, 0});
    EXPECT_EQ(taps, 0);
    // A way of 2 is no zoom, so lifting the finger from the sign counts as a tap.
    rest({402, 0});
    EXPECT_EQ(taps, 1) << "the other one only holds the device";
}
