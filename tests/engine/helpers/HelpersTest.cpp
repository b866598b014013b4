/*
 * Checks the small helpers around the engine, each in a scene of its own where one is needed:
 * object paths, layers, loaded templates, screen and canvas coordinates, ranges and path lengths.
 * The last two tests run components over frames, the frame rate label and the wheel zoom, and
 * there the number and length of the frames decide the result.
 */
#include "TestScene.h"
#include "engine/camera/ScrollZoomCamera.h"
#include "engine/helpers/FpsDisplay.h"
#include "engine/helpers/SceneCommonUtils.h"
#include "engine/helpers/SceneGameUtils.h"
#include "engine/input/InputFeed.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/resources/TestContent.h"
#include "engine/widgets/Label.h"

using namespace rovane;

TEST(GameUtils, a_path_leaves_the_root_out) {
    TestScene scene;
    Ref<Object> object;
    // Each new object becomes the parent of the next, so the loop ends with object at C, below B,
    // A and root.
    for (const char* name : {"root", "A", "B", "C"}) object = NewObject(name, object);
    EXPECT_EQ(GameUtils::GetHierarchyPath(object), "A=>B=>C");
    EXPECT_EQ(GameUtils::GetHierarchyPath(object->GetParent()->GetParent()), "A");
    // The root is left out only if something follows it; alone it gives its own name.
    EXPECT_EQ(GameUtils::GetHierarchyPath(Scenes::Find("root")), "root");
    EXPECT_EQ(GameUtils::GetHierarchyPath(nullptr), "");
}

TEST(GameUtils, an_unknown_layer_changes_nothing) {
    TestScene scene;
    const Ref<Object> parent = NewObject("parent"), child = NewObject("child", parent);
    EXPECT_EQ(GameUtils::SetLayer(parent, "Zombie", true), GetLayer("Zombie"));
    // The misspelt name gives a negative number, and the child keeps the layer it got from the
    // line above.
    EXPECT_LT(GameUtils::SetLayer(parent, "Zomby", true), 0);
    EXPECT_EQ(child->GetLayer(), GetLayer("Zombie"));
}

TEST(GameUtils, a_resource_comes_to_its_parent_as_asked) {
    TestScene scene;
    BuildIn({{"templates/Sign.json", R"({"id": "sign", "pos": [1, 2, 3], "rot": [0, 90, 0], "scale": 2})"}});
    const Ref<Object> parent = NewObject("parent");
    // With false, true the position and scale of the template are dropped and its rotation is
    // kept: 90 degrees round y turn the forward direction to x.
    const Ref<Object> sign = GameUtils::InstantiateResource("Sign", parent, false, true);
    EXPECT_EQ(sign->GetParent(), parent);
    EXPECT_EQ(sign->GetLocalPosition(), Vec3(0));
    EXPECT_EQ(sign->GetLocalScale(), Vec3(1));
    EXPECT_NEAR(sign->GetForward().x, 1, 0.001f);
    EXPECT_EQ(GameUtils::InstantiateResource("Sign", nullptr, true, true)->GetLocalPosition(), Vec3(1, 2, 3));
    EXPECT_THROW(GameUtils::InstantiateResource("Sing", parent, true, true), std::invalid_argument);
}

TEST(GameUtils, canvas_points_count_from_the_middle_whatever_the_screen) {
    TestScene scene;
    const Ref<Camera> camera = scene.Add<Camera>(R"({"orthographicSize": 1})");
    for (const Vec2 screen : {Vec2(1280, 720), Vec2(2400, 1080)}) {
        Screen::SetSize(int(screen.x), int(screen.y));
        const Vec3 point = GameUtils::WorldToCanvasPoint({1, -0.5f, 4}, "Camera");
        // The view is 2 units high whatever the screen, and the canvas 1080, so one unit is 540: x
        // = 1 gives 540 and y = -0.5 gives -270. z is the distance from the camera.
        EXPECT_NEAR(point.x, 540, 0.01f);
        EXPECT_NEAR(point.y, -270, 0.01f);
        EXPECT_NEAR(point.z, 4, 0.001f);
    }
    EXPECT_EQ(GameUtils::WorldToCanvasPoint({1, 1, 1}, "nobody"), Vec3(0));
    // The size is set statically and outlasts the test, so it is put back.
    Screen::SetSize(1280, 720);
}

TEST(GameUtils, a_rectangle_of_the_screen_reaches_down_from_its_top) {
    const List<RectItem> items = {{{100, 300, 50, 80}, nullptr}};
    // From y = 300 the rectangle reaches down 80 to 220, so 230 lies inside and 310 above it.
    EXPECT_TRUE(GameUtils::IsInsideAnyRect({110, 230}, items));
    EXPECT_FALSE(GameUtils::IsInsideAnyRect({110, 310}, items));
    EXPECT_FALSE(GameUtils::IsInsideAnyRect({100, 230}, items));  // its edge
    EXPECT_FALSE(GameUtils::IsInsideAnyRect({110, 230}, nullptr));
}

TEST(CommonUtils, a_box_is_reached_at_its_nearest_side) {
    TestScene scene;
    const Ref<BoxCollider> box = scene.Add<BoxCollider>(R"({"center": [0, 1, 0], "size": [4, 2, 4]})");
    Vec3 closest;
    // The side is at x = 2, so 5 is exactly 3 away and still in range, while 5.1 is not. The
    // closest point takes the height of the box's middle.
    EXPECT_FALSE(CommonUtils::IsOutOfRange(*box, {5, 9, 0}, 3, closest));  // heights do not count
    EXPECT_EQ(closest, Vec3(2, 1, 0));
    EXPECT_TRUE(CommonUtils::IsOutOfRange(*box, {5.1f, 0, 0}, 3, closest));
}

TEST(CommonUtils, a_way_is_as_long_as_its_parts) {
    // No path at all gives -1, which keeps it apart from a path of one corner with length 0. The
    // last one is 5 + 2.
    EXPECT_EQ(CommonUtils::NavPathLength({}), -1);
    EXPECT_EQ(CommonUtils::NavPathLength({Nav::Path::Partial, {{0, 0, 0}}}), 0);
    EXPECT_EQ(CommonUtils::NavPathLength({Nav::Path::Complete, {{0, 0, 0}, {3, 0, 4}, {3, 0, 6}}}), 7);
}

TEST(FpsDisplay, counts_for_half_a_second_and_forgets_a_sleep) {
    TestScene scene;
    const Ref<Label> label = scene.Add<Label>();
    label->GetObject().Add<FpsDisplay>();
    scene.Advance(1.1f);
    EXPECT_EQ(label->text, "30 FPS - GLES3");
    scene.Frame(3);
    // Fourteen frames are 0.23 s, too short for a new count, so the label must not yet show the
    // sleep or the faster rate. With the 48 below, more than a whole half second has run at 60.
    for (int i = 0; i < 14; ++i) scene.Frame(1.0f / 60);
    EXPECT_EQ(label->text, "30 FPS - GLES3");
    for (int i = 0; i < 48; ++i) scene.Frame(1.0f / 60);
    EXPECT_EQ(label->text, "60 FPS - GLES3");
}

TEST(ScrollZoomCamera, may_end_one_step_beyond_its_limit) {
    TestScene scene;
    const Ref<Camera> camera = scene.Add<Camera>(R"({"orthographicSize": 5.02})");
    const Ref<ScrollZoomCamera> zoom = scene.Add<ScrollZoomCamera>(R"({"minZoom": 5, "maxZoom": 9})");
    zoom->camera1 = camera;
    for (int i = 0; i < 3; ++i) {
        InputFeed::Turn(2);
        scene.Frame();
        // From 5.02, still above the minimum of 5, one step leads to 4.97. Being below the minimum
        // then, the further turns change nothing.
        EXPECT_NEAR(camera->orthographicSize, 4.97f, 0.001f);
    }
}
