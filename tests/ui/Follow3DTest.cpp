/*
 * Checks the components that tie a widget and an object in the world together, and those that turn
 * a model. The fixture sets up two cameras with separate layers: one draws the canvas, the other
 * looks straight down on the world from a height of 40. As widget and object live in different
 * spaces, ExpectTogether compares them on the screen, each through its own camera. The tests move
 * an object, a camera or the finger, run a frame so that the components can react, and then
 * compare.
 */
#include "core/Maths.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/LayerMask.h"
#include "engine/render/Camera.h"
#include "engine/widgets/TestUi.h"
#include "engine/widgets/Widget.h"
#include "ui/show/DragRotateModel.h"
#include "ui/show/FaceCameraBillboard.h"
#include "ui/show/FollowObject3DUI.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/tools/BattleState.h"

namespace rovane {

/// A canvas, and a world seen from 40 above.
struct Follow3DTest : testing::Test {
    TestUi ui;
    Ref<Camera> world;
    Ref<Object> thing;
    Ref<Widget> label;

    Follow3DTest() {
        const int uiLayer = GetLayer("UI");
        // The masks exclude each other: the canvas camera sees the UI layer alone, the world
        // camera everything else. Otherwise widgets would be drawn by both.
        Camera::ForLayer(uiLayer)->mask = LayerMask::OfLayer(uiLayer);
        ui.root->SetLayer(uiLayer, true);
        const Ref<Object> eye = NewObject("eye");
        eye->SetPosition({0, 40, 0});
        // A quarter turn about x makes the camera look down, so x and z of the world become the
        // two directions of the screen.
        eye->SetRotation(Euler(90, 0, 0));
        world = eye->Add<Camera>();
        world->mask = ~LayerMask::OfLayer(uiLayer);
        thing = NewObject("thing");
        label = ui.MakeWidget<Widget>("label", {0, 0}, {100, 40});
    }
    void ExpectTogether(Vec3 point) const {
        const Vec3 shown =
            Camera::ForLayer(label->GetObject().GetLayer())->ToScreen(label->GetObject().GetPosition());
        const Vec3 wanted = world->ToScreen(point);
        EXPECT_NEAR(shown.x, wanted.x, 0.1f);
        EXPECT_NEAR(shown.y, wanted.y, 0.1f);
    }
};

TEST_F(Follow3DTest, a_widget_stays_over_a_moving_object_and_grows_as_the_camera_comes_down) {
    const Ref<GUIFollow3D> follow = label->GetObject().Add<GUIFollow3D>();
    follow->SetTarget(thing);
    // The scale is this height divided by that of the camera: 50 / 40 = 1.25, already set before a
    // frame has run.
    follow->SetScaleHeight(50);
    EXPECT_NEAR(label->GetObject().GetLocalScale().x, 1.25f, 0.001f);
    for (const Vec3 place : {Vec3(3, 0, 2), Vec3(-9, 1, 4)}) {
        thing->SetPosition(place);
        ui.Frame();
        ExpectTogether(place);
    }
    EXPECT_EQ(label->GetObject().GetLocalPosition().z, 0);
    // The target rests while the camera moves, so the label has to be placed anew for that too.
    // The scale becomes 50 / 25 = 2; the target's own height of 1 does not enter into it.
    world->GetObject().SetPosition({2, 25, 1});
    ui.Frame();
    ExpectTogether({-9, 1, 4});
    EXPECT_NEAR(label->GetObject().GetLocalScale().x, 2, 0.001f);

    thing->SetRotation(Euler(0, 90, 0));
    // The offset follows the axes of the target. Turned by 90 degrees, its 2 forward point along
    // x, so the place is -9 + 2 = -7.
    follow->SetTarget(thing, {0, 0, 2});
    ui.Frame();
    ExpectTogether({-7, 1, 4});
}

TEST_F(Follow3DTest, a_follower_without_a_target_says_so_and_rests) {
    const Ref<GUIFollow3D> follow = label->GetObject().Add<GUIFollow3D>();
    // The error has to be announced before the frame that raises it. The follower then switches
    // itself off instead of repeating it, and SetTarget wakes it again.
    ui.ExpectError("Expected to have 'target' set to a valid transform");
    ui.Frame();
    EXPECT_FALSE(follow->IsEnabled());
    follow->SetTarget(thing);
    ui.Frame();
    ExpectTogether({0, 0, 0});
}

TEST_F(Follow3DTest, an_object_stays_under_a_widget_or_lies_on_the_ground_under_the_finger) {
    const Ref<FollowObject3DUI> follow = thing->Add<FollowObject3DUI>();
    // This place gives the distance to keep, 40 - 10 = 30 from the camera. Under the widget the
    // object moves sideways but remains 30 away.
    thing->SetPosition({0, 10, 0});
    follow->SetTarget(&label->GetObject());
    label->GetObject().SetLocalPosition({300, -200, 0});
    ui.Frame();
    ExpectTogether(thing->GetPosition());
    EXPECT_NEAR(Distance(thing->GetPosition(), {0, 40, 0}), 30, 0.001f);

    const Ref<Object> ground = NewObject("ground");
    ground->SetLayer(GetLayer("Background"));
    // The box is 2 high around the origin, so its upper side, where the ray from the finger ends,
    // is at 1.
    ground->Add<BoxCollider>()->SetSize({20, 2, 20});
    follow->LayerCastRay = GetLayer("Background");
    ui.Press({100, 50});
    const Vec3 place = thing->GetPosition();
    EXPECT_NEAR(place.y, 1, 0.001f);
    EXPECT_NEAR(world->ToScreen(place).x, TestUi::ToScreen({100, 50}).x, 0.1f);
    ui.MoveTo({900, 0});  // beyond the ground: under the widget again
    ExpectTogether(thing->GetPosition());
}

TEST_F(Follow3DTest, a_model_turns_with_the_finger_and_swings_on) {
    const Ref<DragRotateModel> drag = label->GetObject().Add<DragRotateModel>();
    drag->ItemRotate = thing;
    const auto angle = [&] { return Angles(thing->GetLocalRotation()).y; };
    thing->SetLocalRotation(Euler(0, 180, 0));
    // A way of 40 to the right turns the model by -40 degrees, from 180 to 140. The finger is
    // still down afterwards; the swing begins with Lift.
    ui.Drag({0, 0}, {40, 0}, 4);
    EXPECT_NEAR(angle(), 140, 0.01f);
    ui.Lift();
    ui.Advance(0.3f);
    const float swung = angle();
    EXPECT_LT(swung, 130);
    // Touching the model stops the swing at once, so the angle must not change at all while the
    // finger rests.
    ui.Press({0, 0});
    const float halted = angle();
    ui.Advance(0.3f);
    EXPECT_EQ(angle(), halted);
    ui.Lift();

    // With a pivot the model travels around it instead of turning on the spot: a quarter circle
    // takes (5, 0, 0) to x = 0 and z = 5 or -5. The side is left open, hence the abs.
    drag->RefObj = NewObject("pivot");
    drag->IsSpring = false;
    thing->SetPosition({5, 0, 0});
    ui.Drag({0, 0}, {-90, 0});
    EXPECT_NEAR(thing->GetPosition().x, 0, 0.01f);
    EXPECT_NEAR(std::abs(thing->GetPosition().z), 5, 0.01f);
}

class SeenBattle final : public BattleState {
public:
    Ref<Camera> camera;
    bool IsPlaying() const override { return true; }
    float GetLoadingProgress() const override { return 1; }
    Ref<Camera> GetCamera() const override { return camera; }
};

TEST_F(Follow3DTest, a_billboard_turns_to_the_battle_s_camera) {
    thing->Add<FaceCameraBillboard>();
    // There is no battle yet and so no camera to turn to; the component has to get through this
    // frame as well.
    ui.Frame();
    NewObject("battle")->Add<SeenBattle>()->camera = world;
    world->GetObject().SetPosition({30, 40, 0});
    ui.Frame();
    // The model starts at 90 degrees from the x axis and turns gradually, so one frame must bring
    // it closer but not all the way. Ending within 1 degree of the axis shows that the camera's
    // height is ignored: looking straight at it would leave about 53.
    const float first = Angle(thing->GetForward(), {1, 0, 0});
    EXPECT_LT(first, 89);
    EXPECT_GT(first, 45);
    ui.Advance(4);
    EXPECT_LT(Angle(thing->GetForward(), {1, 0, 0}), 1);
}

}  // namespace rovane
