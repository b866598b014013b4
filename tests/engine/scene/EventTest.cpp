/*
 * Tests events and the calls stored in them: converting values, changing the list during a fire,
 * entries for once, owners that end, copies, and messages sent by method name. Methods of Bell
 * write what they hear into the shared notes; Take hands these over and empties them, so a check
 * sees what came since the last Take. Describe registers the fields and methods that CallOf and
 * the tests look up by name.
 */
#include "TestScene.h"

using namespace rovane;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> notes;

std::vector<std::string> Take() {
    return std::exchange(notes, {});
}

class Bell final : public Component {
public:
    EventList onRing;
    Event<Ref<Object>, int> Rung;
    Ref<Object> LastGuest;
    int count = 0;

    void Greet(Ref<Bell> who, float loudness) {
        // Loudness is written times ten as a whole number: 0.5 gives 5, 2 gives 20.
        notes.push_back("greet " + (who ? who->GetObject().name : "nobody") + " " +
                        std::to_string(int(loudness * 10)));
    }
    void Count(int number) { notes.push_back("count " + std::to_string(number)); }
    int Ring() {
        notes.push_back("ring");
        return ++count;
    }
    void Fail() { Ref<Bell>()->Ring(); }
    void RingAgain() {
        notes.push_back("again");
        onRing.Fire();
    }
    void ClearAll() { onRing.Clear(); }
    void EndAll() { Destroy(&GetObject()); }

    static void Describe(Class<Bell>& c) {
        FIELD(onRing);
        FIELD(Rung);
        FIELD(LastGuest);
        FIELD(count);
        METHOD(Greet);
        METHOD(Count);
        METHOD(Ring);
        METHOD(Fail);
        METHOD(RingAgain);
        METHOD(ClearAll);
        METHOD(EndAll);
    }
};

// Builds an entry without arguments of its own that takes the event's values and stays after it
// ran; tests change takesEventValues or once where they need it otherwise.
BoundCall CallOf(Ref<Bell> target, std::string_view method) {
    return {target, ClassOf<Bell>().FindMethod(method), {}, true, false};
}

}  // namespace

TEST(Event, data_calls_convert_their_values) {
    TestScene scene;
    const Ref<Bell> bell = scene.Add<Bell>(), guest = scene.Add<Bell>();
    guest->GetObject().name = "guest";

    // The event's own values, as many as the method takes: an object as its component, an int as a float.
    bell->Rung.AddCall(CallOf(bell, "Greet"));
    bell->Rung.AddCall(CallOf(bell, "Ring"));
    bell->Rung.Fire(&guest->GetObject(), 2);
    EXPECT_THAT(Take(), ElementsAre("greet guest 20", "ring"));

    // A field is read at the moment of firing; a source that is gone gives none.
    BoundCall reads = CallOf(bell, "Greet");
    reads.takesEventValues = false;
    // The first argument names a field to read, the second is a fixed value. LastGuest is empty at
    // the first fire and set before the second, hence nobody, then guest.
    reads.arguments = {{{}, bell, ClassOf<Bell>().FindField("LastGuest")}, {Value(0.5f), nullptr, nullptr}};
    bell->onRing.AddCall(reads);
    bell->onRing.Fire();
    bell->LastGuest = &guest->GetObject();
    bell->onRing.Fire();
    EXPECT_THAT(Take(), ElementsAre("greet nobody 5", "greet guest 5"));

    bell->Rung.Clear();
    // Values go by position: the int of Count meets the object that Rung passes first, so the call
    // is refused though the 3 behind it would fit.
    bell->Rung.AddCall(CallOf(bell, "Count"));
    scene.ExpectError("'Bell': Bell.Count: takes a int as value 1, not a ");
    bell->Rung.Fire(nullptr, 3);
}

TEST(Event, lists_may_change_while_they_fire) {
    struct Case {
        std::vector<const char*> methods;
        std::vector<std::string> heard;
        int left;
    };
    // A fire goes on through the entries it began with: after ClearAll the second Ring is still
    // heard, though no entry is left. An entry that fails is reported and does not stop those
    // behind it.
    const Case cases[] = {
        {{"Ring", "ClearAll", "Ring"}, {"ring", "ring"}, 0},
        {{"EndAll", "Ring"}, {"ring"}, 2},  // the owner is being destroyed, its code runs on
        {{"Ring", "Fail", "Ring"}, {"ring", "ring"}, 3},
    };
    for (const Case& c : cases) {
        TestScene scene;
        const Ref<Bell> bell = scene.Add<Bell>();
        if (c.methods[1] == std::string("Fail")) scene.ExpectError("'Bell': Bell.Fail: reached through none");
        for (const char* method : c.methods) bell->onRing.AddCall(CallOf(bell, method));
        bell->onRing.Fire();
        EXPECT_EQ(Take(), c.heard);
        EXPECT_EQ(bell->onRing.Count(), c.left);
    }
}

TEST(Event, an_entry_for_once_leaves_after_it_ran_even_when_it_fires_the_event_itself) {
    TestScene scene;
    const Ref<Bell> bell = scene.Add<Bell>();
    // The entry notes "again" and fires onRing; that inner fire skips it and rings once, then the
    // outer one goes on to Ring. Were the entry still live during its own call, it would call
    // itself without end.
    BoundCall once = CallOf(bell, "RingAgain");
    once.once = true;
    bell->onRing.AddCall(once);
    bell->onRing.AddCall(CallOf(bell, "Ring"));
    bell->onRing.Fire();
    EXPECT_THAT(Take(), ElementsAre("again", "ring", "ring"));
    EXPECT_EQ(bell->onRing.Count(), 1);
}

TEST(Event, listeners_are_heard_as_long_as_their_owner_lives) {
    TestScene scene;
    const Ref<Bell> bell = scene.Add<Bell>(), guest = scene.Add<Bell>();
    bell->Rung.Add(guest, [](Ref<Object>, int number) { notes.push_back(std::to_string(number)); });
    bell->Rung.Add(bell, [] { notes.push_back("own"); });
    bell->Rung.Fire(nullptr, 7);
    EXPECT_THAT(Take(), ElementsAre("7", "own"));
    Destroy(&guest->GetObject());
    scene.Frame();
    bell->Rung.Fire(nullptr, 8);
    EXPECT_THAT(Take(), ElementsAre("own"));
    // Set drops the entries before it: entry 0 is now the new one, not "own".
    bell->Rung.Set(bell, [] { notes.push_back("only"); });
    bell->Rung.FireOne(0, nullptr, 9);
    EXPECT_THAT(Take(), ElementsAre("only"));
    bell->Rung.Remove(bell);
    EXPECT_EQ(bell->Rung.Count(), 0);
    EXPECT_THROW(bell->Rung.FireOne(0, nullptr, 9), NoneError);
}

TEST(Event, assigned_events_share_their_list_and_copies_do_not) {
    TestScene scene;
    const Ref<Bell> bell = scene.Add<Bell>();
    EventList shared = bell->onRing;  // none has an entry yet
    EventList copy = bell->onRing.Copy();
    bell->onRing.AddCall(CallOf(bell, "Ring"));
    // An assigned list is shared even if it was empty at that time, so the later entry shows in
    // shared but not in copy.
    EXPECT_EQ(shared.Count(), 1);
    EXPECT_EQ(copy.Count(), 0);
}

TEST(Event, messages_reach_whoever_has_the_method) {
    TestScene scene;
    const Ref<Bell> bell = scene.Add<Bell>();
    // An inactive child with a Bell of its own: Send leaves it out, SendDown reaches it all the
    // same, hence two rings.
    const Ref<Object> hidden = NewObject("hidden", &bell->GetObject());
    hidden->Add<Bell>();
    hidden->SetActive(false);
    // Surplus values are dropped, and a name that nobody has is no error. Too few values are one,
    // and then the method does not run.
    bell->GetObject().Send("Count", 3, "too many");
    bell->GetObject().Send("Nothing");
    EXPECT_THAT(Take(), ElementsAre("count 3"));
    bell->GetObject().SendDown("Ring");
    EXPECT_THAT(Take(), ElementsAre("ring", "ring"));
    scene.ExpectError("'Bell': Bell.Count: takes 1 values, but there are 0");
    bell->GetObject().Send("Count");
    EXPECT_THAT(Take(), IsEmpty());
}
