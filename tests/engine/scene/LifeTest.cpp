/*
 * Tests when the hooks of components are called, in which order and how often, from creation to
 * the end of objects and of the engine. A Witness writes "name hook" into the shared notes; Take
 * hands them over and empties them, and the tests compare the lists. With Do a test sets an action
 * that runs inside one hook, so that objects are created, moved or destroyed in the middle of a
 * frame. Tests about time pass seconds to the scene or engine themselves, while Life::Frame plays
 * zero seconds.
 */
#include <algorithm>

#include "TestScene.h"

using namespace rovane;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> notes;

std::vector<std::string> Take() {
    return std::exchange(notes, {});
}

/// Writes down its hooks, and does in one of them what the test wants.
class Witness final : public Component {
public:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnPhysicsStep() override { Note("physics"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnPause(bool isPaused) override { Note(isPaused ? "pause" : "resume"); }
    void OnQuit() override { Note("quit"); }

    static void Describe(Class<Witness>&) {}

    inline static std::string when;  // "name hook"
    inline static void (*then)(Object& object) = nullptr;

private:
    void Note(const std::string& hook) {
        notes.push_back(GetObject().name + " " + hook);
        if (notes.back() != when || !then) return;
        // Cleared before the action runs, so that it happens once even if the action causes the
        // same note again.
        when.clear();
        then(GetObject());
    }
};

Ref<Object> NewWitness(const std::string& name, Ref<Object> parent = nullptr) {
    const Ref<Object> object = NewObject(name, parent);
    object->Add<Witness>();
    return object;
}

/// Frames without the physics, whose steps do not fall on every frame.
class Life : public testing::Test {
protected:
    // The scene of an earlier test may have written notes while it ended, after the last Take.
    Life() { Take(); }
    // The scene is destroyed after this body, and its witnesses still write notes then, so no
    // action may be left to run.
    ~Life() override { Witness::then = nullptr; }
    void Do(const std::string& when, void (*then)(Object& object)) {
        Witness::when = when;
        Witness::then = then;
    }
    std::vector<std::string> Frame() {
        scene.Frame(0);
        return Take();
    }
    TestScene scene;
};

}  // namespace

TEST_F(Life, hooks_come_in_their_order) {
    const Ref<Object> a = NewWitness("a");
    EXPECT_THAT(Take(), ElementsAre("a create", "a enable"));
    scene.Frame(0.03f);
    EXPECT_THAT(Take(), ElementsAre("a start", "a frame", "a late")) << "no physics step before the start";
    scene.Frame(0.03f);
    // The counts here and below fit steps of 0.02 s: the first frame used up one unheard and left
    // 0.01, and 0.01 + 0.03 gives two.
    EXPECT_THAT(Take(), ElementsAre("a physics", "a physics", "a frame", "a late"));
    scene.engine.Pause(true);
    scene.engine.Quit();
    EXPECT_THAT(Take(), ElementsAre("a pause", "a quit"));
    Destroy(a);
    // The disable comes within Destroy, the destroy with the next frame, and no frame hook in
    // between.
    EXPECT_THAT(Take(), ElementsAre("a disable"));
    EXPECT_THAT(Frame(), ElementsAre("a destroy"));
    EXPECT_TRUE(a.IsGone());
}

TEST_F(Life, physics_follows_game_time_and_a_hitch_does_not_leap) {
    NewWitness("a");
    Frame();
    const auto steps = [&](float seconds) {
        Take();
        scene.Frame(seconds);
        return std::ranges::count(Take(), "a physics");
    };
    EXPECT_EQ(steps(0.05f), 2);
    EXPECT_EQ(steps(0.05f), 3);
    EXPECT_EQ(steps(10), 5);  // 0.1 s
    Time::SetScale(0);
    EXPECT_EQ(steps(0.1f), 0);
    Time::SetScale(0.5f);
    // The ten seconds are cut to 0.1 before the scale applies: 0.1 * 0.5 = 0.05, so two steps. Cut
    // after it, they would give five.
    EXPECT_EQ(steps(10), 2);
}

TEST_F(Life, a_slow_machine_plays_as_many_frames_as_others) {
    NewWitness("a");
    const auto frames = [&](float seconds) {
        Take();
        scene.engine.Show(seconds);
        return std::ranges::count(Take(), "a frame");
    };
    EXPECT_EQ(frames(1.0f / 60), 1);
    EXPECT_EQ(frames(0.035f), 1) << "a timer is never exact";
    // A long gap is split into several frames: 1/12 s is about 0.083 and gives three, while 0.035
    // still counts as one.
    EXPECT_EQ(frames(1.0f / 12), 3);
    const float before = Time::Now();
    frames(1.0f / 8);
    EXPECT_NEAR(Time::Now() - before, 1.0f / 8, 0.001f) << "its clock is right";
    frames(3);
    // The time in before was taken ahead of the 1/8 s, so the three seconds may add less than
    // 0.175.
    EXPECT_LT(Time::Now() - before, 0.3f) << "a hitch does not leap";
}

TEST_F(Life, time_scale_zero_still_plays_frames) {
    Time::SetScale(0);
    NewWitness("a");
    Take();
    EXPECT_THAT(Frame(), ElementsAre("a start", "a frame", "a late"));
}

TEST_F(Life, start_waits_for_the_first_active_moment_and_never_comes_again) {
    const Ref<Object> a = NewObject("a");
    a->SetActive(false);
    const Ref<Witness> witness = a->Add<Witness>();
    EXPECT_THAT(Take(), ElementsAre("a create"));
    EXPECT_THAT(Frame(), IsEmpty());
    witness->SetEnabled(false);
    a->SetActive(true);
    EXPECT_THAT(Frame(), IsEmpty());
    witness->SetEnabled(true);
    a->SetActive(false);  // again before its first frame
    EXPECT_THAT(Take(), ElementsAre("a enable", "a disable"));
    EXPECT_THAT(Frame(), IsEmpty());
    a->SetActive(true);
    // The start comes with the first frame in which the component is both enabled and active.
    // Switching off and on later repeats the enable but not the start.
    EXPECT_THAT(Frame(), ElementsAre("a enable", "a start", "a frame", "a late"));
    a->SetActive(false);
    a->SetActive(true);
    EXPECT_THAT(Frame(), ElementsAre("a disable", "a enable", "a frame", "a late"));
}

TEST_F(Life, steps_run_in_the_order_of_becoming_active_and_bear_changes) {
    const Ref<Object> a = NewWitness("a"), b = NewWitness("b"), c = NewWitness("c");
    Frame();
    // Off and on again puts a behind b and c in the order of frames.
    a->SetActive(false);
    a->SetActive(true);
    Take();
    EXPECT_THAT(Frame(), ElementsAre("b frame", "c frame", "a frame", "b late", "c late", "a late"));

    // The action is a plain function pointer and can capture nothing, so it finds its objects by
    // name. The frame of c was still due and is left out; new is enabled at once but starts with
    // the next frame.
    Do("b frame", [](Object&) {
        Scenes::Find("c")->SetActive(false);
        NewWitness("new");
    });
    EXPECT_THAT(Frame(), ElementsAre("b frame", "c disable", "new create", "new enable", "a frame", "b late",
                                     "a late"));
    // What a start creates starts in the same frame.
    Do("new start", [](Object&) { NewWitness("newer"); });
    EXPECT_THAT(Frame(),
                ElementsAre("new start", "newer create", "newer enable", "newer start", "b frame", "a frame",
                            "new frame", "newer frame", "b late", "a late", "new late", "newer late"));
}

TEST_F(Life, destroyed_objects_leave_at_once_and_end_with_the_frame) {
    const Ref<Object> parent = NewObject("parent"), a = NewWitness("a", parent), b = NewWitness("b", a);
    a->SetLocalPosition({1, 2, 3});
    Frame();
    Destroy(a);
    Destroy(a);
    EXPECT_THAT(Take(), ElementsAre("a disable", "b disable"));
    EXPECT_THAT(parent->Children(), IsEmpty());
    EXPECT_FALSE(Scenes::Find("b", true));
    EXPECT_EQ(Scenes::FindAll<Witness>(true).Count(), 0);
    EXPECT_TRUE(b->Get<Witness>()) << "its own code runs on";
    EXPECT_EQ(b->GetPosition(), Vec3(1, 2, 3));
    EXPECT_FALSE(b->IsActive());
    EXPECT_THAT(Frame(), ElementsAre("a destroy", "b destroy"));
    EXPECT_TRUE(a.IsGone());
    EXPECT_TRUE(b.IsGone());
}

TEST_F(Life, a_loop_over_children_may_destroy_and_add_them) {
    const Ref<Object> grid = NewObject("grid");
    for (int i = 0; i < 5; ++i) NewWitness("old", grid);
    // The loop keeps to the five children it began with: 5 * 3 = 15. Following the changing list,
    // it would destroy the new ones too and never end.
    for (const Ref<Object>& child : grid->Children()) {
        Destroy(child);
        for (int i = 0; i < 3; ++i) NewObject("new", grid);
    }
    ASSERT_EQ(grid->Children().size(), 15u);
    for (const Ref<Object>& child : grid->Children()) EXPECT_EQ(child->name, "new");
}

TEST_F(Life, a_child_that_is_moved_out_in_time_lives_on) {
    const Ref<Object> vehicle = NewWitness("vehicle"), soldier = NewWitness("soldier", vehicle);
    Frame();
    // The hook runs while vehicle still has its children. The one moved out is spared and enabled
    // again, with no second start.
    Do("vehicle destroy", [](Object& object) { object.Children()[0]->SetParent(nullptr); });
    Destroy(vehicle);
    EXPECT_THAT(Frame(),
                ElementsAre("vehicle disable", "soldier disable", "vehicle destroy", "soldier enable"));
    ASSERT_TRUE(soldier);
    EXPECT_TRUE(soldier->IsActive());
    EXPECT_THAT(Frame(), ElementsAre("soldier frame", "soldier late"));
}

TEST_F(Life, last_hooks_may_create_and_destroy) {
    NewWitness("b");
    Do("a destroy", [](Object& object) {
        Destroy(Scenes::Find("b"));
        // Gets a create but no enable, since its parent is ending, and ends in the same frame; new
        // stands outside and stays.
        NewWitness("late", &object);  // into what is ending
        NewWitness("new");
    });
    const Ref<Object> a = NewWitness("a");
    Frame();
    Destroy(a);
    EXPECT_THAT(Frame(), ElementsAre("a disable", "b frame", "b late", "a destroy", "b disable",
                                     "late create", "new create", "new enable", "late destroy", "b destroy"));
    EXPECT_TRUE(Scenes::Find("new"));
}

TEST_F(Life, one_component_can_end_alone) {
    const Ref<Object> a = NewObject("a");
    const Ref<Witness> first = a->Add<Witness>(), second = a->Add<Witness>();
    Take();
    Destroy(first);
    EXPECT_EQ(a->Get<Witness>(), second);
    // The disable and the destroy come from first, the start and the frame hooks from second; both
    // write the same name.
    EXPECT_THAT(Frame(), ElementsAre("a disable", "a start", "a frame", "a late", "a destroy"));
    EXPECT_TRUE(first.IsGone());
    EXPECT_TRUE(second);
}

TEST_F(Life, destroy_after_a_time_can_be_cancelled) {
    const Ref<Object> a = NewObject("a"), b = NewObject("b");
    Destroy(a, 0.5f);
    Destroy(b, 0.5f);
    CancelDestroy(b);
    // The wait counts game time: 0.4 s, then 1 s at scale 0 that adds nothing, then 0.2 s make
    // 0.6, past the 0.5.
    scene.Advance(0.4f);
    EXPECT_TRUE(a);
    Time::SetScale(0);
    scene.Advance(1);
    EXPECT_TRUE(a);
    Time::SetScale(1);
    scene.Advance(0.2f);
    EXPECT_TRUE(a.IsGone());
    EXPECT_TRUE(b);
}

TEST_F(Life, a_failing_hook_harms_nobody_else) {
    const Ref<Object> a = NewWitness("a");
    NewWitness("b");
    Take();
    // The note is written before the failure, so "a start" is still heard, and a plays its frame
    // like b.
    Do("a start", [](Object&) { Ref<Witness>()->StopRoutines(); });
    scene.ExpectError("'a': Witness.OnStart: reached through none: ");
    EXPECT_THAT(Frame(), ElementsAre("a start", "b start", "a frame", "b frame", "a late", "b late"));
}

TEST_F(Life, the_end_of_the_engine_is_the_end_of_all) {
    {
        // The inner scope ends this scene before the check. The Witness of the template writes
        // nothing, so just the two hooks of a are heard.
        TestScene other;
        NewWitness("a");
        NewTemplate("template")->Add<Witness>();
        Take();
    }
    EXPECT_THAT(Take(), ElementsAre("a disable", "a destroy"));
}
