/*
 * Checks how coroutines owned by a component start, wait, stop, fail and await each other. The
 * routines write what they do into a shared list of notes; a test starts them through Run, moves
 * time on with the scene's frames and compares the list with the expected order. Take empties the
 * list as it reads it, so an expectation covers only what was noted since the one before. The list
 * outlives a test, so a test has to take all its notes or the next one finds the rest.
 */
#include "TestScene.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

std::vector<std::string> notes;

std::vector<std::string> Take() {
    return std::exchange(notes, {});
}

/// What a routine locks it releases here.
struct Lock {
    std::string name;
    explicit Lock(std::string name) : name(std::move(name)) {}
    // A copy would note a second release when it ends, while the tests expect one for each lock.
    Lock(const Lock&) = delete;
    ~Lock() { notes.push_back(name + " released"); }
};

// Stands for something that loads: the test sets isDone by hand, and Waits goes on once IsDone
// gives true.
class Load {
public:
    bool IsDone() const { return isDone; }
    bool isDone = false;
};

class Runner final : public Component {
public:
    Routine Steps(std::string name, int count) {
        // The lock lives in the coroutine's frame, so its note comes both when the routine runs to
        // its end and when it is stopped in the middle of a wait.
        const Lock lock(name);
        for (int i = 0; i < count; ++i) {
            notes.push_back(name + std::to_string(i));
            // A count of 2 means two waits: "0" is noted at the start, "1" in the first frame and
            // "done" in the second.
            co_await NextFrame();
        }
        notes.push_back(name + " done");
    }
    Routine Parent(Ref<Runner> other, std::string name) {
        // The awaited steps belong to the other component, so they can end with that one while
        // this routine lives on.
        co_await other->Steps(name, 2);
        notes.push_back("parent goes on");
        co_await NextFrame();
        notes.push_back("parent done");
    }
    // Ends the running routine from within, by stopping all, deactivating, destroying or stopping
    // its own reference. The call returns in each case, so "runs on" is still noted; the frame
    // with its lock goes at the next wait, and the last note must not be reached.
    Routine EndsItself(int way) {
        const Lock lock("own");
        if (way == 0) StopRoutines();
        if (way == 1) GetObject().SetActive(false);
        if (way == 2) Destroy(&GetObject());
        if (way == 3) own.Stop();
        notes.push_back("runs on");
        co_await NextFrame();
        notes.push_back("never");
    }
    Routine EndsInItsTest() {
        const Lock lock("tested");
        // The string has 35 characters, more than common libraries store inside the string object,
        // so it lies on the heap. Reading it after SetActive touches freed memory if ending the
        // routine destroys a condition that is still running.
        const auto test = [this, name = std::string("a name too long to be kept in place")] {
            // The first call only sets isReady; the second finds it set and deactivates the
            // object, which ends the routine inside its own condition.
            if (std::exchange(isReady, true)) GetObject().SetActive(false);
            notes.push_back(name.substr(0, 6));
            return false;
        };
        co_await Until(test);
    }
    // Reaches EndsItself a frame later and as an awaited routine, so the end has to take the outer
    // routine down too: neither of the two "never" notes may appear.
    Routine Later(int way) {
        co_await NextFrame();
        co_await EndsItself(way);
        notes.push_back("never");
    }
    Routine Waits(Shared<Load> load, RoutineRef other) {
        co_await load;
        notes.push_back("loaded");
        co_await other;
        notes.push_back("other ended");
    }
    Routine Timed() {
        co_await Seconds(0.5f);
        notes.push_back("half a second");
        co_await RealSeconds(0.5f);
        notes.push_back("half a real second");
        // Zero seconds still cost a frame, and they pass even while the game clock stands: the
        // test has the scale at 0 here.
        co_await Seconds(0);
        notes.push_back("one frame");
        co_await Until([this] { return isReady; });
        notes.push_back("ready");
    }
    Routine Fails(bool late) {
        const Lock lock("failing");
        if (late) co_await NextFrame();
        // Reaching through an empty Ref throws NoneError. Unwinding releases the lock before the
        // error gets to whoever awaits this routine or, if nobody does, to the log.
        Ref<Runner>()->StopRoutines();
    }
    Routine Catches() {
        bool hasFailed = false;
        try {
            co_await Fails(true);
        } catch (const NoneError&) {
            hasFailed = true;
        }
        notes.push_back(hasFailed ? "caught" : "missed");
        // The first call finds isReady false and gives false; the next gets past the && and
        // reaches through an empty Ref, so here the condition itself throws.
        co_await Until([this] { return std::exchange(isReady, true) && Ref<Runner>()->isReady; });
    }

    // Filled by the test from what Run returns, hence still empty while a routine runs up to its
    // first wait.
    RoutineRef own;
    bool isReady = false;
};

// tests/misuse shows that what is refused does not compile.
template <class... Parameters>
constexpr bool Accepts = RoutineRules::Check<Parameters...>::HasOnlyValues;
static_assert(Accepts<> && Accepts<Runner&, Ref<Object>, std::string, void (*)()> && Accepts<const Runner&>);
// Parameters must stay valid across waits, so references, views and raw pointers are refused.
// Runner& passes only in first place, where a member coroutine has its object; Load& is refused
// even there.
static_assert(!Accepts<Runner&, const std::string&> && !Accepts<std::string&&> && !Accepts<Load&>);
static_assert(!Accepts<Runner&, std::string_view> && !Accepts<Runner&, int, Object*> &&
              !Accepts<const char*>);

}  // namespace

TEST(Routine, runs_to_its_first_wait_at_once_and_then_once_a_frame_in_order_of_start) {
    TestScene scene;
    const Ref<Runner> runner = scene.Add<Runner>();
    const RoutineRef a = runner->Run(runner->Steps("a", 2));
    runner->Run(runner->Steps("b", 1));
    EXPECT_THAT(Take(), ElementsAre("a0", "b0"));
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("a1", "b done", "b released"));
    EXPECT_FALSE(a.IsDone());
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("a done", "a released"));
    EXPECT_TRUE(a.IsDone());
}

TEST(Routine, waits_follow_their_clocks) {
    TestScene scene;
    const Ref<Runner> runner = scene.Add<Runner>();
    runner->Run(runner->Timed());
    scene.Advance(0.4f);
    Time::SetScale(0);
    // After 0.4 game seconds the scale of 0 makes three more seconds count for nothing; the 0.1
    // that follows at scale 1 completes the half second.
    scene.Advance(3);
    EXPECT_THAT(Take(), ElementsAre());  // game time stands
    Time::SetScale(1);
    scene.Advance(0.1f);
    EXPECT_THAT(Take(), ElementsAre("half a second"));
    Time::SetScale(0);
    scene.Advance(0.5f);
    EXPECT_THAT(Take(), ElementsAre("half a real second"));
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("one frame"));
    runner->isReady = true;
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("ready"));
}

TEST(Routine, awaits_loads_and_running_routines) {
    TestScene scene;
    const Ref<Runner> runner = scene.Add<Runner>();
    const Shared<Load> load = New<Load>();
    const RoutineRef other = runner->Run(runner->Steps("a", 9));
    runner->Run(runner->Waits(load, other));
    scene.Frame();
    Take();
    load->isDone = true;
    // Stop is called on a copy of the const reference and still ends the routine that both refer
    // to, at once and without a frame.
    RoutineRef(other).Stop();
    EXPECT_THAT(Take(), ElementsAre("a released"));
    // Both waits pass in this one frame, as a stopped routine counts as ended for whoever awaits
    // it.
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("loaded", "other ended"));
}

TEST(Routine, ends_with_its_owner_or_when_that_goes_inactive) {
    for (int way = 0; way < 4; ++way) {
        TestScene scene;
        const Ref<Runner> runner = scene.Add<Runner>();
        const Ref<Object> parent = NewObject("parent");
        runner->GetObject().SetParent(parent);
        const RoutineRef running = runner->Run(runner->Steps("a", 9));
        runner->SetEnabled(false);
        scene.Frame();
        EXPECT_THAT(Take(), ElementsAre("a0", "a1")) << "a disabled component keeps its routines";
        if (way == 0) parent->SetActive(false);
        if (way == 1) Destroy(parent);
        if (way == 2) Destroy(runner);
        if (way == 3) runner->StopRoutines();
        EXPECT_THAT(Take(), ElementsAre("a released")) << way;
        EXPECT_TRUE(running.IsDone());
        // Stopping the routines leaves the object active, so it could start new ones and the check
        // below would not hold.
        if (way == 3) continue;
        // The body does not even begin: there is no "b0", and no lock that could be released. The
        // Ref still reaches the destroyed component, as no frame has passed since.
        EXPECT_TRUE(runner->Run(runner->Steps("b", 1)).IsDone());
        EXPECT_THAT(Take(), ElementsAre()) << "an inactive object starts nothing: " << way;
    }
}

TEST(Routine, that_ends_itself_runs_on_to_its_next_wait) {
    for (int way = 0; way < 4; ++way) {
        for (const bool late : {false, true}) {
            TestScene scene;
            const Ref<Runner> runner = scene.Add<Runner>();
            // Later waits a frame first, so Run has returned and own is filled before way 3 uses
            // it.
            if (late) runner->own = runner->Run(runner->Later(way));
            if (late) scene.Frame();
            if (!late && way < 3) runner->Run(runner->EndsItself(way));
            if (!late && way == 3) continue;  // it has no reference to itself yet
            EXPECT_THAT(Take(), ElementsAre("runs on", "own released")) << way << late;
            // Two further frames show that nothing of the ended routine is resumed.
            scene.Frame();
            scene.Frame();
            EXPECT_THAT(Take(), ElementsAre());
        }
    }
}

TEST(Routine, may_end_in_the_test_that_it_waits_for) {
    TestScene scene;
    const Ref<Runner> runner = scene.Add<Runner>();
    runner->Run(runner->EndsInItsTest());
    scene.Frame();
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("a name", "a name", "tested released"));
}

TEST(Routine, of_a_destroyed_object_ends_and_whoever_awaits_it_goes_on) {
    TestScene scene;
    const Ref<Runner> manager = scene.Add<Runner>();
    const Ref<Runner> popup = scene.Add<Runner>();
    manager->Run(manager->Parent(popup, "popup"));
    manager->Run(popup->Steps("own", 9));
    scene.Frame();
    Take();
    Destroy(&popup->GetObject());
    // Manager runs both routines though their steps belong to popup, so they do not end at once
    // but when their turn comes in the next frame, in order of start.
    EXPECT_THAT(Take(), ElementsAre());
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("popup released", "parent goes on", "own released"));
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("parent done"));
}

TEST(Routine, failures_reach_whoever_awaits_it_or_the_log) {
    TestScene scene;
    const Ref<Runner> runner = scene.Add<Runner>();
    scene.ExpectError("'Runner': Runner.a routine: reached through none: ");
    // Without a wait it throws while Run is still starting it, and since nobody awaits it, the
    // error goes to the log instead of to the caller.
    runner->Run(runner->Fails(false));
    EXPECT_THAT(Take(), ElementsAre("failing released"));
    runner->Run(runner->Catches());
    scene.Frame();
    EXPECT_THAT(Take(), ElementsAre("failing released", "caught"));
    scene.ExpectError("'Runner': Runner.a routine: reached through none: ");
    scene.Frame();  // the condition fails
}

TEST(Routine, not_run_or_run_after_its_object_does_nothing) {
    TestScene scene;
    const Ref<Runner> runner = scene.Add<Runner>();
    const Ref<Runner> other = scene.Add<Runner>();
    {
        // A routine begins only when it is run or awaited, so dropping it here takes no lock and
        // leaves no note.
        const Routine unused = runner->Steps("a", 1);
    }
    Routine late = other->Steps("b", 1);
    Destroy(&other->GetObject());
    scene.Frame();
    EXPECT_TRUE(runner->Run(std::move(late)).IsDone());
    EXPECT_THAT(Take(), ElementsAre());
}
