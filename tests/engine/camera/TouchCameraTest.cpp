/*
 * Drives a TouchCamera through simulated touches and checks where the view ends up. Each test but
 * one loads a tilted perspective camera or an upright orthographic one through Open, sends
 * gestures through TestFingers, lets the scene run on, and compares camera position, zoom or the
 * ground point seen at a pixel. Touch input and glides take effect only as frames run, so the
 * advances between the steps are part of each case. Later tests add picking, a follow camera and
 * flights to a place, which share the same camera object.
 */
#include "engine/camera/TouchCamera.h"

#include "engine/camera/CameraFocus.h"
#include "engine/camera/CameraViewState.h"
#include "engine/camera/FollowCamera.h"
#include "engine/camera/Gestures.h"
#include "engine/camera/Picking.h"
#include "engine/camera/TestFingers.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

/// Looks down at 60 degrees on the origin from 45 away, as in a battle.
const char* const Battle =
    R"({"id": "camera", "tag": "MainCamera", "pos": [0, 38.9711, -22.5], "rot": [60, 0, 0],
    "components": [{"is": "Camera", "set": {"fieldOfView": 35}}, {"is": "Gestures"},
        {"is": "TouchCamera", "set": {"cameraAxes": "XZ_TOP_DOWN", "perspectiveZoomMode": "TRANSLATION",
             "camZoomMin": 30, "camZoomMax": 60, "boundaryMin": [-60, -60], "boundaryMax": [60, 60]}},
        {"is": "Picking", "set": {"snapUnitSize": 3}}, {"is": "CameraFocus"}]})";

/// A flat map that stands upright.
const char* const Map = R"({"id": "camera", "tag": "MainCamera", "pos": [0, 0, -10],
    "components": [{"is": "Camera", "set": {"orthographicSize": 8}}, {"is": "Gestures"},
        {"is": "TouchCamera", "set": {"boundaryMin": [-40, -40], "boundaryMax": [40, 40]}}]})";

struct TouchCameraTest : testing::Test {
    TestScene scene;
    // Holds a reference to scene, so it has to be declared after it.
    TestFingers fingers{scene};
    Ref<TouchCamera> camera;

    Ref<TouchCamera> Open(const char* text) {
        camera = scene.Load(text).front()->Get<TouchCamera>();
        // Gives the new camera a few frames before a test measures or touches anything.
        scene.Advance(0.1f);
        return camera;
    }
    // Sends a ray through the pixel and meets the ground with it, so the result depends on where
    // the camera stands at the moment of the call.
    Vec3 GroundAt(Vec2 point) { return camera->GetIntersectionPoint(camera->GetCamera()->ScreenRay(point)); }
    Vec3 Middle() { return camera->GetIntersectionPoint(camera->GetCenterRay()); }
    Vec3 Position() { return camera->GetObject().GetPosition(); }
};

}  // namespace

TEST_F(TouchCameraTest, the_ground_stays_under_the_finger) {
    for (const char* const view : {Battle, Map}) {
        Open(view);
        const Vec3 ground = GroundAt({500, 300});
        fingers.Drag({500, 300}, {700, 400}, 0.5f);
        // The finger is still down here; the extra time lets the view catch up with it before the
        // distance is measured.
        scene.Advance(0.5f);
        EXPECT_LT(Distance(GroundAt({700, 400}), ground), 1.5f);  // but for the first hundredth
        // Guards against a camera that did not move at all, which would make the ground near the
        // old pixel look right.
        EXPECT_GT(Distance(GroundAt({500, 300}), ground), 3);
        fingers.Lift(0);
        // Both views use the same id and tag, so the first camera goes before the second is
        // loaded.
        Destroy(&camera->GetObject());
        scene.Frame();
    }
}

TEST_F(TouchCameraTest, follows_a_drag_that_lies_between_two_frames) {
    Open(Battle);
    const Vec3 before = Middle();
    // The whole gesture is fed before any frame runs. The camera has to work it out from the
    // queued events, and the long frames that follow must not swallow the 200 pixels.
    InputFeed::Touch(0, {500, 300});
    InputFeed::Touch(0, {700, 400});
    InputFeed::Lift(0);
    for (int i = 0; i < 5; ++i) scene.Frame(0.3f);
    EXPECT_GT(Distance(Middle(), before), 5);
}

TEST_F(TouchCameraTest, let_go_it_glides_until_it_is_touched) {
    Open(Map);
    // The view is 16 m high on 720 pixels, so 300 pixels are 6.67 m, covered in 0.1 s.
    fingers.Drag({900, 300}, {600, 300}, 0.1f);  // 66 metres a second
    fingers.Lift(0);
    EXPECT_TRUE(camera->IsAutoScrolling());
    const float before = Position().x;
    scene.Frame();
    EXPECT_GT(Position().x, before + 0.5f);
    // The glide is held to 60 metres a second although the finger was faster: 2 m in a frame of
    // 1/30 s, with a little room for rounding.
    EXPECT_LE(Position().x, before + 60.0f / 30 + 0.001f);
    // A touch without any movement is enough to end the glide.
    InputFeed::Touch(0, {600, 300});
    scene.Frame();
    EXPECT_FALSE(camera->IsAutoScrolling());
    fingers.Lift(0);

    fingers.Drag({600, 300}, {900, 300}, 0.5f);
    fingers.Lift(0);
    scene.Advance(3);
    EXPECT_FALSE(camera->IsAutoScrolling());  // it has come to rest by itself
}

TEST_F(TouchCameraTest, a_drag_enters_the_margin_and_springs_back_out_of_it) {
    Open(Map);
    const float limit = camera->GetCamPosMax().x;
    // Half the view is 8 m high and 8 * 16 / 9 = 14.22 m wide, so the camera may go to 40 - 14.22
    // = 25.78.
    EXPECT_NEAR(limit, 40 - 8 * 16 / 9.0f, 0.01f);  // the view ends where the map does
    // Each drag of 1000 pixels is worth about 22 m, so five of them reach the eastern end from the
    // middle with plenty to spare.
    for (int i = 0; i < 5; ++i) {
        fingers.Drag({1200, 300}, {200, 300}, 0.4f);
        fingers.Lift(0);
    }
    fingers.Drag({1200, 300}, {200, 300}, 1);
    scene.Advance(0.5f);
    // The finger is still down, so the camera stays at the outer limit. GetCamPosMax includes the
    // margin; only after the lift does the camera return to the limit less camOverdragMargin.
    EXPECT_NEAR(Position().x, limit, 0.01f);
    fingers.Lift(0);
    scene.Advance(2);
    EXPECT_NEAR(Position().x, limit - camera->camOverdragMargin, 0.01f);
}

TEST_F(TouchCameraTest, a_map_smaller_than_the_view_rests_in_its_middle) {
    Open(Map);
    // An area of 4 by 4 m under a view of about 28 by 16 m: no position keeps the view inside, so
    // the camera settles on the centre (4, 2).
    camera->boundaryMin = {2, 0};
    camera->boundaryMax = {6, 4};
    camera->ResetCameraBoundaries();
    scene.Advance(2);
    EXPECT_NEAR(Position().x, 4, 0.01f);
    EXPECT_NEAR(Position().y, 2, 0.01f);
    // The two limits do not fall together in the middle but stay 10 m apart.
    EXPECT_NEAR(camera->GetCamPosMax().x - camera->GetCamPosMin().x, 10, 0.001f);
}

TEST_F(TouchCameraTest, of_several_areas_the_nearest_counts) {
    Open(Map);
    // A corridor to the east, and from its end one to the north.
    camera->Boundaries.ListBoundaries = {{{-40, -20}, {40, 20}}, {{0, -20}, {40, 80}}};
    // With 8 m of view above the centre, the first area allows y up to 20 - 8 = 12. The second
    // needs x of at least 14.22, which is farther from this point than the 8 m down to 12, so the
    // first one wins.
    EXPECT_EQ(camera->GetClampToBoundaries({0, 20, -10}).y, 12);
    // The second area allows x from 14.22 to 25.78 and y up to 72, so this point already fits and
    // comes back unchanged.
    EXPECT_EQ(camera->GetClampToBoundaries({25, 30, -10}), Vec3(25, 30, -10));

    // Three strokes, because one is limited by the screen: 690 pixels upright are only about 15 m.
    const auto drag = [&](Vec2 from, Vec2 to) {
        for (int i = 0; i < 3; ++i) {
            fingers.Drag(from, to, 0.5f);
            fingers.Lift(0);
        }
    };
    drag({600, 700}, {600, 10});  // no way north from here
    EXPECT_LE(Position().y, 12);
    // To the east end of the first area, where x lies within the range of the second and the way
    // north opens.
    drag({1200, 300}, {100, 300});
    drag({600, 700}, {600, 10});
    EXPECT_GT(Position().y, 30);
}

TEST_F(TouchCameraTest, a_pinch_zooms_on_what_is_between_the_fingers) {
    const struct {
        const char* view;
        float least, most, overzoom;
    } cases[] = {{Map, 4, 12, 1}, {Battle, 30, 60, 1}};
    for (const auto& each : cases) {
        Open(each.view);
        // Taken at (700, 400), which is the midpoint of the fingers at both ends of the pinch, so
        // the same ground has to be there afterwards.
        const Vec3 ground = GroundAt({700, 400});
        // The gap grows from 100 to 600 pixels. Sixfold would bring 8 down to 1.3 and 45 down to
        // 7.5, well past the limit in both views, so the zoom stops one overzoom beyond it.
        fingers.Pinch({{650, 400}, {750, 400}}, {{400, 400}, {1000, 400}}, 0.5f);
        scene.Advance(1);
        EXPECT_LT(Distance(GroundAt({700, 400}), ground), 0.01f);
        EXPECT_NEAR(camera->CamZoom(), each.least - each.overzoom, 0.01f);
        // The overzoom lasts only while the fingers are down; after the lift the zoom returns to
        // the limit itself.
        fingers.LiftBoth();
        scene.Advance(1);
        EXPECT_NEAR(camera->CamZoom(), each.least, 0.01f);
        // From 600 pixels to 20, a thirtyfold pinch that runs past the upper limit in the same
        // way.
        fingers.Pinch({{400, 400}, {1000, 400}}, {{690, 400}, {710, 400}}, 0.5f);
        scene.Advance(1);
        EXPECT_NEAR(camera->CamZoom(), each.most + each.overzoom, 0.01f);
        fingers.LiftBoth();
        scene.Advance(1);
        EXPECT_NEAR(camera->CamZoom(), each.most, 0.01f);
        Destroy(&camera->GetObject());
        scene.Frame();
    }
}

TEST_F(TouchCameraTest, two_fingers_turn_and_tilt_the_view_where_allowed) {
    Open(Battle);
    const Vec3 before = Angles(camera->GetObject().GetRotation());
    // Turns the pair by 45 degrees about the same midpoint, with a gap of 280 and then 283 pixels.
    // With rotation and tilt still switched off, the angles must stay exactly as they were.
    fingers.Pinch({{500, 360}, {780, 360}}, {{540, 260}, {740, 460}}, 0.5f);
    fingers.LiftBoth();
    EXPECT_EQ(Angles(camera->GetObject().GetRotation()), before);

    camera->enableRotation = camera->enableTilt = true;
    // The gap is 280 pixels before and after and the midpoint stays at (640, 360), so this asks
    // for a turn and neither zoom nor drag.
    fingers.Pinch({{500, 360}, {780, 360}}, {{640, 220}, {640, 500}}, 0.5f);  // a quarter turn to the left
    scene.Advance(1);
    EXPECT_NEAR(Angles(camera->GetObject().GetRotation()).y, 90, 15);  // the view to the right
    fingers.LiftBoth();
    const Vec3 middle = Middle();
    // Both fingers go down side by side by half the screen height, which tilts the view. From 60
    // degrees it would pass the vertical, so it is stopped at 90.
    fingers.Pinch({{500, 460}, {780, 460}}, {{500, 100}, {780, 100}}, 0.5f);
    EXPECT_NEAR(Angles(camera->GetObject().GetRotation()).x, 90, 0.1f);  // never beyond
    // The tilt swings the camera round the ground point in the middle of the view, so that point
    // stays where it was.
    EXPECT_LT(Distance(Middle(), middle), 0.1f);
}

TEST_F(TouchCameraTest, a_lock_refuses_new_gestures_only) {
    Open(Map);
    fingers.Drag({600, 300}, {650, 300}, 0.2f);
    // Locks while finger 0 is down. The next drag begins at the pixel where that finger lies, so
    // it continues the gesture already under way and still moves the view.
    camera->LockDragAndZoom(true, true);
    const float x = Position().x;
    fingers.Drag({650, 300}, {800, 300}, 0.3f);
    EXPECT_LT(Position().x, x - 1);
    fingers.Lift(0);
    // Lets the glide run out first; otherwise the position would change without any new gesture.
    scene.Advance(3);

    const Vec3 position = Position();
    fingers.Drag({600, 300}, {800, 300}, 0.3f);
    fingers.Pinch({{800, 300}, {900, 300}}, {{700, 300}, {1000, 300}}, 0.3f);
    // Finger 0 is still down from the refused drag when the pinch adds finger 1, so neither a new
    // drag nor a finger joining it gets through the lock.
    fingers.LiftBoth();
    EXPECT_EQ(Position(), position);
    EXPECT_EQ(camera->CamZoom(), 8);
}

TEST_F(TouchCameraTest, it_flies_to_a_place_and_a_drag_only_delays_it) {
    Open(Battle);
    int arrivals = 0;
    camera->onReachDesiredPosition.Set(camera, [&] { ++arrivals; });
    const Vec3 target(12, 0, 9);
    const Vec3 goal = camera->GetCameraPosFocusOnTarget(target);
    camera->SetDesiredPosition(goal, 1);
    scene.Advance(0.5f);
    // The drag lasts as long as the whole flight. If the flight's clock ran on meanwhile, it would
    // be over by now; instead half a second is left, which the 0.7 s below cover.
    fingers.Drag({600, 300}, {700, 300}, 1);
    EXPECT_TRUE(camera->IsAutoPanCamera());
    fingers.Lift(0);
    scene.Advance(0.7f);
    EXPECT_EQ(arrivals, 1);
    EXPECT_LT(Distance(Middle(), target), 0.2f);

    camera->GetObject().Get<CameraFocus>()->FocusOn(Vec3(-6, 0, 3));
    scene.Advance(1);
    EXPECT_LT(Distance(Middle(), {-6, 0, 3}), 0.1f);
    // The flight started through CameraFocus reports its arrival to the same callback, and the
    // delayed one counted only once.
    EXPECT_EQ(arrivals, 2);
}

TEST_F(TouchCameraTest, it_shows_a_place_only_to_whoever_does_not_look_round) {
    Open(Battle);
    const Vec3 place(12, 0, 9), goal = camera->GetCameraPosFocusOnTarget(place);
    // Allows slightly more than the 2 s of the flight, then tells whether the camera got there. A
    // refused request leaves it elsewhere.
    const auto show = [&] {
        camera->ShowPlace(goal, 2);
        scene.Advance(2.1f);
        return Distance(Middle(), place) < 0.1f;
    };
    camera->ShowPlace(goal, 2);
    scene.Advance(0.5f);
    fingers.Drag({600, 300}, {700, 300}, 0.5f);
    fingers.Lift(0);
    scene.Advance(2);
    EXPECT_GT(Distance(Middle(), place), 3) << "he dragged on the way there";
    // Two seconds after the lift the request is still refused. This attempt takes 2.1 s and one
    // more follows, so the next request comes about 5 s after the lift and is accepted.
    EXPECT_FALSE(show()) << "still looking round";
    scene.Advance(1);
    EXPECT_TRUE(show());
}

TEST_F(TouchCameraTest, who_asked_where_something_is_and_then_looks_elsewhere_stays_there) {
    Open(Battle);
    const Vec3 place(12, 0, 9);
    EXPECT_TRUE(camera->TurnTo(place));
    scene.Advance(0.2f);
    fingers.Drag({600, 300}, {700, 300}, 0.5f);
    fingers.Lift(0);
    scene.Advance(2);
    EXPECT_GT(Distance(Middle(), place), 3);
    // The same 2 s after a drag at which ShowPlace is refused: TurnTo answers a question of the
    // player and does not wait.
    EXPECT_TRUE(camera->TurnTo(place)) << "he asks again";
    scene.Advance(1);
    EXPECT_LT(Distance(Middle(), place), 0.1f);
}

TEST_F(TouchCameraTest, what_lies_at_the_border_is_shown_without_springing_back) {
    Open(Battle);
    // Only 5 m inside the border at 60, while half the view is about 25 m wide, so a view centred
    // here would reach far beyond the map.
    const Vec3 corner(55, 0, -55);
    // The first second covers the way, the second shows whether the camera is then pulled back. A
    // way that ended outside the limits would show up as movement after arrival.
    const auto settles = [this] {
        scene.Advance(1);
        const Vec3 arrived = Position();
        scene.Advance(1);
        return Distance(arrived, Position()) < 0.1f;
    };
    camera->ShowPlace(camera->GetCameraPosFocusOnTarget(corner), 1);
    EXPECT_TRUE(settles());
    // The opposite corner, (-55, 0, 55), tests the lower x limit and the upper z limit through the
    // other call.
    camera->TurnTo(-corner);
    EXPECT_TRUE(settles());
}

TEST_F(TouchCameraTest, the_wheel_ends_the_way_and_its_zoom_stays) {
    Open(Battle);
    camera->ShowPlace(camera->GetCameraPosFocusOnTarget({12, 0, 9}), 4);
    scene.Advance(1);
    const float before = camera->CamZoom();
    // Puts the pointer in the middle of the screen before the wheel turns.
    InputFeed::Touch(0, {640, 360});
    InputFeed::Lift(0);
    InputFeed::Turn(2);
    scene.Advance(1);
    const float zoom = camera->CamZoom();
    EXPECT_LT(zoom, before - 5);
    // Longer than the 3 s left of the flight, so a flight that went on would have changed the zoom
    // by its end.
    scene.Advance(4);
    EXPECT_NEAR(camera->CamZoom(), zoom, 0.1f);
}

TEST_F(TouchCameraTest, the_wheel_is_not_heard_where_fingers_are_not) {
    Open(Battle);
    const float before = camera->CamZoom();
    camera->GetObject().Get<Gestures>()->SetEnabled(false);
    InputFeed::Turn(2);
    scene.Advance(1);
    EXPECT_EQ(camera->CamZoom(), before);
    // Switching back on shows that the turn was dropped and not merely kept for later.
    camera->GetObject().Get<Gestures>()->SetEnabled(true);
    scene.Advance(1);
    EXPECT_EQ(camera->CamZoom(), before) << "nor later";
}

TEST_F(TouchCameraTest, it_goes_back_to_its_first_view) {
    Open(Map);
    // Taken before any gesture, as the position to compare with at the end.
    const CameraViewState first(*camera);
    fingers.Drag({600, 300}, {900, 300}, 0.5f);
    fingers.Lift(0);
    // The drag changed the position only; this changes the zoom too, so that SetDefault has both
    // to restore.
    camera->SetCamZoom(5);
    camera->SetDefault();
    scene.Advance(2);
    EXPECT_EQ(Position(), first.WPos);
    EXPECT_EQ(camera->CamZoom(), 8);
}

TEST_F(TouchCameraTest, a_reversed_zoom_range_is_turned_round) {
    camera = scene.Add<TouchCamera>(R"({"camZoomMin": 9, "camZoomMax": 3})");
    EXPECT_EQ(camera->camZoomMin, 3);
    EXPECT_EQ(camera->camZoomMax, 9);
}

TEST_F(TouchCameraTest, a_tap_picks_and_a_drag_on_the_selection_moves_it_in_steps) {
    Open(Battle);
    const Ref<Picking> picking = camera->GetObject().Get<Picking>();
    const Ref<Object> house = scene
                                  .Load(R"({"id": "house", "pos": [1.5, 0, 0],
        "components": [{"is": "BoxCollider", "set": {"size": [3, 2, 3]}}],
        "children": [{"id": "sign", "pos": [0, 0, 5], "components": [{"is": "BoxCollider"}]}]})")
                                  .front();
    // Collects the callbacks as text in order of arrival, so one comparison checks their order,
    // number and arguments. Coordinates are written times ten to keep the half metre: 4.5 becomes
    // 45.
    std::vector<std::string> heard;
    picking->picked.Add(house, [&](Ref<Object> who) { heard.push_back("picked " + who->name); });
    picking->unpicked.Add(house, [&] { heard.push_back("unpicked"); });
    picking->moveStarted.Add(house, [&] { heard.push_back("starts"); });
    picking->moved.Add(house, [&](Ref<Object> who) {
        heard.push_back("x " + std::to_string(int(who->GetPosition().x * 10)));
    });
    picking->moveEnded.Add(house, [&](Vec3 start, Ref<Object>) {
        heard.push_back("from " + std::to_string(int(start.x * 10)));
    });

    // Works out the pixel with the camera as it stands now, so it has to be called again after the
    // view has moved.
    const auto onScreen = [&](Vec3 point) { return Vec2(camera->GetCamera()->ToScreen(point)); };
    const Vec3 view = Position();
    // The tap hits the collider of the sign, a child 5 m from the house, and still the house is
    // what gets picked.
    fingers.Tap(onScreen({1.5f, 0, 5}));
    // The finger moves 4.5 m, but with a snap unit of 3 the house takes one step from 1.5 to 4.5
    // and moved is told once.
    fingers.Drag(onScreen({1.5f, 0, 0}), onScreen({6, 0, 0}), 0.5f);
    fingers.Lift(0);
    EXPECT_THAT(heard, ElementsAre("picked house", "starts", "x 45", "from 15"));
    EXPECT_EQ(house->GetPosition(), Vec3(4.5f, 0, 0));
    // A drag that begins on the selection belongs to the house, so the camera has to stay put.
    EXPECT_EQ(Position(), view);

    heard.clear();
    fingers.Drag(onScreen({-6, 0, 0}), onScreen({-2, 0, 0}), 0.5f);  // beside it
    fingers.Lift(0);
    EXPECT_NE(Position(), view);
    EXPECT_TRUE(heard.empty());
    // Lets the view come to rest before the pixel for the next tap is worked out.
    scene.Advance(2);
    fingers.Tap(onScreen({-6, 0, 0}));
    EXPECT_THAT(heard, ElementsAre("unpicked"));

    heard.clear();
    // A loose collider needs no tap beforehand: the drag itself picks the house and moves it, here
    // one step back from 4.5 to 1.5.
    picking->loose = house->Get<Collider>();
    fingers.Drag(onScreen({4.5f, 0, 0}), onScreen({0, 0, 0}), 0.5f);
    fingers.Lift(0);
    EXPECT_THAT(heard, ElementsAre("picked house", "starts", "x 15", "from 45"));
}

TEST_F(TouchCameraTest, a_follow_camera_keeps_its_target_in_the_middle) {
    Open(Battle);
    // The touch camera would compete for the same object. Middle still uses it to work out the
    // ground point while it is disabled.
    camera->SetEnabled(false);
    const Ref<FollowCamera> follow = camera->GetObject().Add<FollowCamera>();
    follow->target = NewObject("car");
    for (int i = 0; i < 90; ++i) {
        // A tenth of a metre in each frame is 3 metres a second; while the target moves, the
        // camera may trail by up to 1.5 m.
        follow->target->SetPosition({float(i) * 0.1f, 0, 5});
        scene.Frame();
    }
    EXPECT_LT(Distance(Middle(), follow->target->GetPosition()), 1.5f);
    scene.Advance(2);
    EXPECT_LT(Distance(Middle(), follow->target->GetPosition()), 0.01f);
    // The camera follows over the ground only and keeps the height it was loaded with.
    EXPECT_NEAR(Position().y, 38.97f, 0.01f);
}
