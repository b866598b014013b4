/*
 * Puts colliders into a scene and asks Physics about them with overlaps, rays and widget rays. No
 * test turns a frame: moves, layer changes, switching off and destroying must all show in the very
 * next query. The expected numbers follow from the default shapes, a box 1 wide and a sphere of
 * radius 0.5, and from the transforms set on the objects and their parents. Overlaps and
 * RaycastAll fill a buffer of the caller's and return how many entries they wrote.
 */
#include "engine/physics/Physics.h"

#include "TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/widgets/HitArea.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

const LayerMask Everything = LayerMask::All();

Ref<Object> At(Vec3 place, std::string_view layer = "Default") {
    const Ref<Object> object = NewObject("thing");
    object->SetLayer(GetLayer(layer));
    object->SetPosition(place);
    return object;
}

// The buffer of eight is cut to the count returned, so a test can compare the whole list; more
// than eight colliders would not show.
std::vector<Ref<Collider>> InSphere(Vec3 centre, float radius, LayerMask mask = Everything) {
    std::vector<Ref<Collider>> found(8);
    found.resize(std::size_t(Physics::OverlapSphere(centre, radius, mask, found)));
    return found;
}

}  // namespace

TEST(Physics, a_collider_is_found_where_it_stands_at_the_moment_of_asking) {
    TestScene scene;
    const Ref<Object> car = At({0, 0, 0});
    const Ref<Object> roof = NewObject("roof", car);
    const Ref<BoxCollider> box = roof->Add<BoxCollider>();
    EXPECT_THAT(InSphere({0, 0, 0}, 0.1f), ElementsAre(box));

    car->SetPosition({20, 0, 0});
    EXPECT_THAT(InSphere({0, 0, 0}, 0.1f), ElementsAre());
    EXPECT_THAT(InSphere({20, 0, 0}, 0.1f), ElementsAre(box));
    // Centre and size are in the object's own space. The centre goes from 5 along x to 10 along
    // -z, giving {20, 0, -10}; the size becomes 8 along x, 2 high and 4 along z.
    box->SetCenter({5, 0, 0});
    box->SetSize({2, 1, 4});
    car->SetRotation(Euler(0, 90, 0));
    car->SetLocalScale({2, 2, 2});
    // Turned by a quarter, its x points along -z, and all is twice as large.
    EXPECT_LT(Distance(box->GetBounds().Min(), {16, -1, -12}), 0.001f);
    EXPECT_LT(Distance(box->GetBounds().Max(), {24, 1, -8}), 0.001f);
    EXPECT_THAT(InSphere({20, 0, -10}, 0.1f), ElementsAre(box));
    // The box ends at x 24: a sphere at 24.1 reaches back to 23.9 and touches, one at 24.3 reaches
    // only 24.1.
    EXPECT_THAT(InSphere({24.1f, 0, -10}, 0.2f), ElementsAre(box));
    EXPECT_THAT(InSphere({24.3f, 0, -10}, 0.2f), ElementsAre());

    roof->SetActive(false);
    EXPECT_THAT(InSphere({20, 0, -10}, 0.1f), ElementsAre());
    EXPECT_TRUE(box->Raycast({20, 10, -10}, {0, -1, 0}, 20)) << "this one alone, though it is off";
    roof->SetActive(true);
    EXPECT_THAT(InSphere({20, 0, -10}, 0.1f), ElementsAre(box));
    // The collider sits on a child, which must go along with its parent.
    Destroy(car);
    EXPECT_THAT(InSphere({20, 0, -10}, 0.1f), ElementsAre()) << "in the same call, not at the frame's end";
}

TEST(Physics, overlaps_list_each_collider_in_the_order_of_creation_until_the_buffer_is_full) {
    TestScene scene;
    const Ref<Object> wall = At({0, 0, 1}, "Wall"), zombie = At({0, 0, 2}, "Zombie"),
                      rat = At({1, 0, 0}, "Zombie");
    // The order that counts is that of the Add calls, not of the objects: the wall was made before
    // the zombie, yet its collider comes second. Moving the wall afterwards changes nothing.
    const Ref<Collider> first = zombie->Add<CapsuleCollider>(), second = wall->Add<BoxCollider>(),
                        third = rat->Add<SphereCollider>(), fourth = zombie->Add<BoxCollider>();
    wall->SetPosition({0, 0, 0});
    EXPECT_THAT(InSphere({0, 0, 0}, 3), ElementsAre(first, second, third, fourth));
    EXPECT_THAT(InSphere({0, 0, 0}, 3, LayerMask::Of({"Zombie"})), ElementsAre(first, third, fourth));
    rat->SetLayer(GetLayer("Solider"));  // it changes sides
    EXPECT_THAT(InSphere({0, 0, 0}, 3, LayerMask::Of({"Solider"})), ElementsAre(third));
    rat->SetLayer(GetLayer("Zombie"));

    Ref<Collider> found[2];
    // All four lie in the box, but the count stops at the buffer's two.
    EXPECT_EQ(Physics::OverlapBox({0, 0, 0}, {3, 3, 3}, Quat(), Everything, found), 2);
    EXPECT_THAT(found, ElementsAre(first, second));
    // Thin in x and long in z, the box lies along x after the quarter turn. It reaches the rat at
    // x 1 and misses the zombie at z 2, and the mask leaves out the wall.
    EXPECT_EQ(Physics::OverlapBox({0, 0, 0}, {0.1f, 3, 3}, Euler(0, 90, 0), LayerMask::Of({"Zombie"}), found),
              1);
    EXPECT_EQ(found[0], third);
    EXPECT_EQ(Physics::OverlapCapsule({-5, 0, 0}, {5, 0, 0}, 0.2f, Everything, found), 2);
    EXPECT_THAT(found, ElementsAre(second, third));
}

TEST(Physics, rays_hit_triggers_but_not_what_they_start_in) {
    TestScene scene;
    const Ref<Collider> near = At({0, 0, 5}, "Trigger")->Add<BoxCollider>();
    const Ref<Collider> far = At({0, 0, 9}, "Background")->Add<SphereCollider>();
    near->isTrigger = true;

    const std::optional<Hit> hit = Physics::Raycast({0, 0, 0}, {0, 0, 2}, 100, Everything);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider, near);
    // The direction has length 2, yet the distance is in metres: the near box at z 5 begins at
    // 4.5.
    EXPECT_FLOAT_EQ(hit->distance, 4.5f);
    EXPECT_FLOAT_EQ(hit->point.z, 4.5f);
    EXPECT_FALSE(Physics::Raycast({0, 0, 0}, {0, 0, 1}, 4, Everything));
    EXPECT_EQ(Physics::Raycast({0, 0, 5}, {0, 0, 1}, 100, Everything)->collider, far);

    Hit hits[4];
    EXPECT_EQ(Physics::RaycastAll({0, 0, 20}, {0, 0, -1}, 1000, Everything, hits), 2);
    // Coming from z 20 the ray meets the far sphere first, but near is listed first, so callers
    // must not take the first entry for the closest.
    EXPECT_EQ(hits[0].collider, near);
    // The sphere at z 9 begins at 8.5, between the two ends tried here. The trigger on the way is
    // not in the mask.
    EXPECT_TRUE(Physics::IsBlocked({0, 0, 0}, {0, 0, 8.6f}, LayerMask::Of({"Background"})));
    EXPECT_FALSE(Physics::IsBlocked({0, 0, 0}, {0, 0, 8.4f}, LayerMask::Of({"Background"})));
}

TEST(Physics, rays_in_the_plane_of_the_widgets_stop_at_their_hit_areas) {
    TestScene scene;
    const Ref<Object> canvas = NewObject("canvas");
    canvas->SetLocalScale(Vec3(0.5f));
    canvas->SetLayer(GetLayer("GUIRaycastOnly"));
    const auto addBorder = [&](Vec3 place, Vec2 size) {
        const Ref<Object> border = NewObject("border", canvas);
        border->SetLocalPosition(place);
        border->Add<HitArea>()->size = size;
        return border;
    };
    // At the canvas's scale of 0.5 this border covers y 15 to 25, and the next one y 10 to 14.
    // Neither is given a layer here; the mask must find them by the canvas's.
    addBorder({0, 40, 7}, {200, 20});
    const Ref<Object> near = addBorder({0, 24, 0}, {200, 8});
    const LayerMask borders = LayerMask::Of({"GUIRaycastOnly"});

    std::optional<Hit> hit = Physics::RaycastWidgets({3, 0}, {0, 2}, 100, borders);
    ASSERT_TRUE(hit);
    EXPECT_LT(Distance(hit->point, {3, 10, 0}), 0.001f);
    near->SetActive(false);
    hit = Physics::RaycastWidgets({3, 0}, {0, 1}, 100, borders);
    ASSERT_TRUE(hit);
    EXPECT_FLOAT_EQ(hit->distance, 15) << "whatever its depth";
    EXPECT_FALSE(Physics::RaycastWidgets({3, 0}, {0, 1}, 14, borders));
    EXPECT_FALSE(Physics::RaycastWidgets({3, 0}, {0, 1}, 100, LayerMask::Of({"UI"})));
}
