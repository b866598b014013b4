/*
 * Checks how a camera turns places in the world into pixels and back, how the shape of the screen
 * changes what it shows, and which camera answers for a layer. The tests move cameras through
 * their objects and compare projected points with values worked out by hand. The screen size
 * outlives a test, so the fixture sets 1280 x 720 both before and after.
 */
#include "engine/render/Camera.h"

#include "TestScene.h"
#include "engine/render/Screen.h"

using namespace rovane;

struct CameraTest : testing::Test {
    CameraTest() { Screen::SetSize(1280, 720); }
    ~CameraTest() override { Screen::SetSize(1280, 720); }
    TestScene scene;
};

TEST_F(CameraTest, looks_down_on_the_battle_and_finds_the_ground_under_a_finger) {
    const Ref<Camera> camera = scene.Add<Camera>();
    const Quat turn = Euler(60, 0, 0);
    camera->GetObject().SetRotation(turn);
    camera->GetObject().SetPosition(turn * Vec3(0, 0, -42));  // looks at the origin

    // The camera stands 42 back along its own line of sight, so the origin lands at 1280 / 2 by
    // 720 / 2 with a depth of 42 in z.
    const Vec3 middle = camera->ToScreen(Vec3(0));
    EXPECT_NEAR(middle.x, 640, 0.01);
    EXPECT_NEAR(middle.y, 360, 0.01);
    EXPECT_NEAR(middle.z, 42, 0.001);
    EXPECT_GT(camera->ToScreen({3, 0, 0}).x, 640);  // east is right
    EXPECT_GT(camera->ToScreen({0, 0, 3}).y, 360);  // north is up
    // 50 back from the origin is 8 behind the camera, hence the negative depth.
    EXPECT_LT(camera->ToScreen(turn * Vec3(0, 0, -50)).z, 0);

    for (const Vec3 place : {Vec3(5, 0, -3), Vec3(-8, 0, 6), Vec3(1, 2, 3)}) {
        const Vec3 point = camera->ToScreen(place);
        EXPECT_LT(Distance(camera->FromScreen(point), place), 0.001f);
        const Ray ray = camera->ScreenRay(Vec2(point));
        EXPECT_LT(Length(Cross(place - ray.origin, ray.direction)), 0.001f);
    }
    EXPECT_TRUE(camera->Sees({Vec3(0), Vec3(1)}));
    EXPECT_FALSE(camera->Sees({Vec3(60, 0, 0), Vec3(1)}));
}

TEST_F(CameraTest, sees_the_canvas_without_perspective_whatever_the_screen) {
    const Ref<Camera> camera = scene.Add<Camera>(R"({"orthographicSize": 1})");
    camera->GetObject().SetPosition({0, 0, -5});
    for (const Vec2 size : {Vec2(1280, 720), Vec2(2400, 1080)}) {
        Screen::SetSize(int(size.x), int(size.y));
        // The size is half the height seen: y = 1 meets the upper edge and x = 2400 / 1080 the
        // right one.
        EXPECT_NEAR(camera->ToScreen({0, 1, 0}).y, size.y, 0.01);
        EXPECT_NEAR(camera->ToScreen({size.x / size.y, 0, 0}).x, size.x, 0.01);
        EXPECT_FLOAT_EQ(Screen::GetCanvasSize().y, 1080);
        EXPECT_FLOAT_EQ(Screen::GetCanvasSize().x, 1080 * size.x / size.y);
    }
}

TEST_F(CameraTest, a_tablet_shows_more_above_and_not_less_at_the_sides) {
    const Ref<Camera> camera = scene.Add<Camera>();
    const auto placeOf = [&](Vec3 point) { return camera->ToViewport(point); };
    const Vec3 side = placeOf({3, 0, 10}), top = placeOf({0, 2, 10});
    Screen::SetSize(1024, 768);
    // 4:3 is narrower than 16:9, so the canvas keeps its 1920 across and grows to 1920 * 3 / 4 =
    // 1440 in height.
    EXPECT_EQ(Screen::GetCanvasSize(), Vec2(1920, 1440));
    EXPECT_NEAR(placeOf({3, 0, 10}).x, side.x, 1e-4f);
    EXPECT_LT(placeOf({0, 2, 10}).y, top.y);
    camera->isFramed = true;
    EXPECT_NEAR(placeOf({0, 2, 10}).y, top.y, 1e-4f) << "a picture in a widget has a shape of its own";
}

TEST_F(CameraTest, a_layer_belongs_to_the_last_that_draws_it_unless_that_one_is_framed) {
    const Ref<Camera> top = scene.Add<Camera>(R"({"depth": 5})"), low = scene.Add<Camera>(R"({"depth": 1})");
    const Ref<Camera> framed = scene.Add<Camera>(R"({"depth": 9})");
    framed->isFramed = true;
    top->mask = LayerMask::Of({"GUIPopup"});
    EXPECT_EQ(Camera::ForLayer(GetLayer("GUIPopup")), top);
    // top draws popups only, and framed, despite its depth of 9, is passed over as long as another
    // camera draws the layer.
    EXPECT_EQ(Camera::ForLayer(GetLayer("Zombie")), low);
    low->SetEnabled(false);
    EXPECT_EQ(Camera::ForLayer(GetLayer("Zombie")), framed);
    EXPECT_FALSE(Camera::Main());
    framed->GetObject().tag = "MainCamera";
    EXPECT_EQ(Camera::Main(), framed);
}
