/*
 * Checks that a widget ray meets the closest hit area on the layers asked for, in canvas units and
 * not in pixels.
 */
#include "engine/physics/Physics.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/TestUi.h"
#include "engine/widgets/Widget.h"

using namespace rovane;

TEST(RaycastWidgets, finds_the_nearest_border_of_its_layer) {
    TestUi ui;
    const auto border = [&](const char* name, float x, const char* layer) {
        const Ref<Widget> widget = ui.MakeWidget<Widget>(name, {x, 0}, {40, 400});
        widget->GetObject().SetLayer(GetLayer(layer));
        HitArea::Ensure(widget->GetObject());
    };
    // Made before the nearer one, so the order of creation cannot give the right answer by chance.
    border("far", 700, "GUIRaycastOnly");
    border("near", 500, "GUIRaycastOnly");
    border("other", 300, "UI");
    const LayerMask mask = LayerMask::Of({"GUIRaycastOnly"});
    const std::optional<Hit> hit = Physics::RaycastWidgets({0, 0}, {1, 0}, 10, mask);
    ASSERT_TRUE(hit);
    // The left edge is at 500 - 40 / 2 = 480 pixels.
    EXPECT_NEAR(hit->point.x, 480 / 540.0f, 1e-4f);  // the canvas is two units high
    EXPECT_FALSE(Physics::RaycastWidgets({0, 0}, {0, 1}, 10, mask));
}
