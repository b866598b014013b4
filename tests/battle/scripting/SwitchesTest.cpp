/*
 * Tests small helpers of a battle scene: showing, destroying and killing things from a switch, a
 * path point that moves with its object, and the overlap of turned boxes. The switches are told
 * what to do once and then spread the work over frames, so their tests look again after each
 * frame. The box test is pure arithmetic and needs no scene.
 */
#include "battle/BoxOverlapHelper.h"
#include "battle/npc/PathPoint.h"
#include "battle/scripting/switches/KillUnitHelper.h"
#include "battle/scripting/switches/ObjectHelper.h"
#include "battle/scripting/switches/TurnOnOffObject.h"
#include "battle/zombies/Horde.h"
#include "core/Maths.h"

namespace rovane {
namespace {

TEST(Switches, show_objects_a_few_at_a_time) {
    TestScene scene;
    const Ref<Object> root = scene.Load(R"({"id": "root", "components": [
        {"is": "TurnOnOffObject", "set": {"GetListFromChildren": true, "numObjectTurnOnEachFrame": 2}}],
      "children": [{"id": "a", "active": false}, {"id": "b", "active": false}, {"id": "c", "active": false},
                   {"id": "d", "active": false}, {"id": "e", "active": false}]})")[0];
    const Ref<TurnOnOffObject> switches = root->Get<TurnOnOffObject>();
    const auto shown = [&] {
        int count = 0;
        for (const Ref<Object>& child : root->Children()) count += child->IsActive();
        return count;
    };
    switches->TurnOn();
    // The first two appear in the call itself, before a frame has passed; the fifth child comes
    // alone, and a further frame changes nothing.
    for (const int expected : {2, 4, 5, 5}) {
        EXPECT_EQ(shown(), expected);
        scene.Frame();
    }
    // Taking the list from the children serves TurnOn alone, so with an empty list nothing is
    // hidden here.
    switches->TurnOff();  // only what is on its list
    EXPECT_EQ(shown(), 5);
    // The empty entry is passed over, and one child fewer is shown.
    switches->listObject = {root->Children()[0], nullptr};
    switches->TurnOff();
    EXPECT_EQ(shown(), 4);

    // Hidden itself, it still shows all at once.
    root->SetActive(false);
    switches->listObject = {root};
    switches->GetListFromChildren = false;
    // Zero sets no limit per frame. This matters as the switch sits on the hidden object and the
    // check comes without a frame in between.
    switches->numObjectTurnOnEachFrame = 0;
    switches->TurnOn();
    EXPECT_TRUE(root->IsActive());
}

TEST(Switches, end_an_object_now_or_later) {
    TestScene scene;
    // The one without a target destroys its own object; the other destroys its target and stays.
    const Ref<ObjectHelper> own = scene.Add<ObjectHelper>(), other = scene.Add<ObjectHelper>();
    other->target = NewObject("thing");
    const Ref<Object> thing = other->target;
    own->DestroyObject(0);
    other->DestroyObject(0.5f);
    scene.Frame();
    EXPECT_FALSE(own);
    EXPECT_TRUE(thing);
    scene.Advance(0.6f);
    EXPECT_FALSE(thing);
    EXPECT_TRUE(other);
}

TEST(Switches, kill_one_unit_a_frame) {
    Horde field;
    const Ref<KillUnitHelper> lamp = field.Add<KillUnitHelper>();
    for (int i = 0; i < 4; ++i) lamp->listUnits.Add(field.Send(Vec3(float(i) * 2, 0, 0)));
    // Already dead when the killing starts, this unit must not use up a frame: the three others go
    // in three frames.
    lamp->listUnits[1]->Die();
    lamp->KillUnits();
    // The call itself kills nobody yet.
    EXPECT_EQ(field.battle->GetZombieCount(), 3);
    for (const int left : {2, 1, 0}) {
        field.Frame();
        EXPECT_EQ(field.battle->GetZombieCount(), left);
    }
}

TEST(PathPoint, follows_its_object) {
    TestScene scene;
    const Ref<PathPoint> point = scene.Add<PathPoint>(R"({"mLocalHandle": [0, 0, 2]})");
    point->GetObject().SetPosition(Vec3(3, 0, 1));
    point->GetObject().SetRotation(Turn(90, Vec3(0, 1, 0)));
    scene.Frame();
    EXPECT_EQ(point->Point, Vec3(3, 0, 1));
    // A quarter turn about the y axis takes the handle (0, 0, 2) to (2, 0, 0). The tangent adds
    // the position, giving (5, 0, 1), while GetHandle returns the offset alone.
    EXPECT_LT(Distance(point->Tangent, Vec3(5, 0, 1)), 0.001f);
    EXPECT_LT(Distance(point->GetHandle(), Vec3(2, 0, 0)), 0.001f);
}

TEST(Boxes, meet_unless_an_axis_tells_them_apart) {
    const Vec3 half(1);
    const auto meet = [&](Vec3 way, Quat turn) {
        return BoxOverlapHelper::IntersectsOrientedBoxes(Vec3(0), half, {}, way, half, turn);
    };
    const Quat turned = Turn(45, Vec3(0, 1, 0)), tipped = Euler(45, 45, 0);
    EXPECT_TRUE(meet(Vec3(0), {}));
    // Boxes that just touch, 1 + 1 = 2 apart, count as meeting.
    EXPECT_TRUE(meet({2, 0, 0}, {}));
    EXPECT_FALSE(meet({2.01f, 0, 0}, {}));
    // Turned by 45 degrees, a corner reaches 1.414 towards the other box, so the limit is 2.414.
    EXPECT_TRUE(meet({2.4f, 0, 0}, turned));  // its corner reaches out
    EXPECT_FALSE(meet({2.43f, 0, 0}, turned));
    // On the x and z axes these still overlap, as 1.8 is below 2.414. Along the diagonal they are
    // 2.546 apart and reach 1.414 + 1, so the turned box's own side must be tested too.
    EXPECT_FALSE(meet({1.8f, 0, 1.8f}, turned));  // a side faces the corner
    // Edge against edge: no face tells these two apart.
    EXPECT_TRUE(meet({1.95f, 1.95f, 0}, tipped));
    // What separates them is an axis at right angles to one edge of each box; a test of the face
    // directions alone would report a meeting here.
    EXPECT_FALSE(meet({2.15f, 2.15f, 0}, tipped));
}

}  // namespace
}  // namespace rovane
