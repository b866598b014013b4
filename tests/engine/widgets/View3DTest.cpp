/*
 * Checks that a stage camera draws into the screen area of its frame widget, above the canvas,
 * without becoming the camera of the widgets' layer.
 */
#include "engine/widgets/View3D.h"

#include "engine/widgets/Sprite.h"
#include "engine/widgets/TestUi.h"

using namespace rovane;

TEST(View3D, shows_its_picture_over_the_widget_whatever_draws_that) {
    TestUi ui;
    const Ref<Camera> canvas = Camera::ForLayer(0);
    const Ref<View3D> view = NewObject("stage")->Add<View3D>();
    const Ref<Camera> stage = view->GetObject().Add<Camera>();
    // Covers the right half of the screen, x = 960 to 1920, and half its height, hence both values
    // of 0.5.
    view->frame = ui.MakeWidget<Sprite>("frame", {480, 0}, {960, 540});
    canvas->depth = 10;
    view->OnEnable();
    EXPECT_EQ(stage->viewport.width, 0) << "drawn before anybody knows where, it would cover all";
    ui.Frame();
    EXPECT_EQ(Camera::GetActive().Last(), stage);
    EXPECT_EQ(Camera::ForLayer(0), canvas) << "widgets are the canvas's matter";
    EXPECT_NEAR(stage->viewport.x, 0.5f, 0.001f);
    EXPECT_NEAR(stage->viewport.height, 0.5f, 0.001f);
}
