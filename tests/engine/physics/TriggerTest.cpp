/*
 * Sends units through a gate and compares, step by step, what a Witness on it was told. Each
 * Witness writes into a list that it shares with the test, and Take empties that list, so every
 * check sees only what came since the last one. A trigger reports enter, then stay in each step,
 * then exit; two solid colliders report a single contact. The tests also switch off, move and
 * destroy things between steps and in the middle of a report.
 */
#include <functional>

#include "TestScene.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"

using namespace rovane;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Writes down what it is told, and may do something about it.
class Witness final : public Component {
public:
    List<std::string> heard = List<std::string>::Empty();  // shared: read when the witness is gone, too
    std::function<void()> then;

    void OnTriggerEnter(Collider& other) override { Hear("enter ", other); }
    void OnTriggerStay(Collider& other) override { Hear("stay ", other); }
    void OnTriggerExit(Collider& other) override { Hear("exit ", other); }
    void OnContact(Collider& other) override { Hear("contact ", other); }

private:
    void Hear(const char* what, Collider& other) {
        heard.Add(what + other.GetObject().name);
        // Called after the entry is written, so a change that destroys the witness cannot lose the
        // report that set it off.
        if (then) then();
    }
};

// The list is passed as a handle to the same items, so emptying it here empties it for the witness
// as well.
std::vector<std::string> Take(List<std::string> heard) {
    return std::exchange(heard.Items(), {});
}

/// A gate of 4 m at the origin, and walkers that can be sent through it.
struct Gate {
    Gate() {
        const Ref<Object> object = NewObject("gate");
        box = object->Add<BoxCollider>();
        box->SetSize({4, 4, 4});
        box->isTrigger = true;
        witness = object->Add<Witness>();
        // Keeps its own hold on the list, which can then be read after the gate is destroyed.
        heard = witness->heard;
    }
    static Ref<Object> AddUnit(const std::string& name, Vec3 place) {
        const Ref<Object> unit = NewObject(name);
        unit->SetPosition(place);
        // The body is what makes a unit take part: the rock in the first test has only a collider,
        // and the gate hears nothing of it.
        unit->Add<Body>();
        unit->Add<SphereCollider>();
        return unit;
    }
    /// One physics step.
    std::vector<std::string> Step() {
        scene.Frame(0.02f);
        return Take(heard);
    }

    TestScene scene;
    Ref<BoxCollider> box;
    Ref<Witness> witness;
    List<std::string> heard;
};

constexpr Vec3 Inside{0, 0, 0}, Outside{0, 0, 20};

}  // namespace

TEST(Triggers, a_unit_enters_stays_in_every_step_and_leaves) {
    Gate gate;
    const Ref<Object> unit = Gate::AddUnit("unit", Outside);
    const Ref<Witness> own = unit->Add<Witness>();
    const Ref<Object> rock = NewObject("rock");
    rock->Add<BoxCollider>();
    EXPECT_THAT(gate.Step(), IsEmpty()) << "scenery reports nothing";

    unit->SetPosition(Inside);
    EXPECT_THAT(gate.Step(), ElementsAre("enter unit"));
    // 0.06 s holds three physics steps of 0.02 s, hence three stays from one frame.
    gate.scene.Frame(0.06f);
    EXPECT_THAT(Take(gate.heard), ElementsAre("stay unit", "stay unit", "stay unit"));
    unit->SetPosition(Outside);
    EXPECT_THAT(gate.Step(), ElementsAre("exit unit"));
    EXPECT_THAT(gate.Step(), IsEmpty());
    // This list was not emptied on the way, so it holds the whole visit. The rock is solid and
    // gives one contact, with no stay or exit.
    EXPECT_THAT(Take(own->heard), ElementsAre("enter gate", "contact rock", "stay gate", "stay gate",
                                              "stay gate", "exit gate"));
}

TEST(Triggers, who_is_switched_off_or_destroyed_inside_does_not_leave_and_enters_anew) {
    Gate gate;
    const Ref<Object> unit = Gate::AddUnit("unit", Inside), other = Gate::AddUnit("other", Inside);
    EXPECT_THAT(gate.Step(), ElementsAre("enter unit", "enter other"));
    // Switching off drops the pair without an exit, so code that counts who is inside cannot rely
    // on enters and exits matching.
    unit->SetActive(false);
    EXPECT_THAT(gate.Step(), ElementsAre("stay other"));
    unit->SetActive(true);
    EXPECT_THAT(gate.Step(), ElementsAre("enter unit", "stay other"));

    // A pooled unit: off, elsewhere, and on again between two steps.
    unit->SetActive(false);
    unit->SetPosition(Outside);
    unit->SetActive(true);
    Destroy(other);
    // The unit was inside at the last step and is outside now, but being off in between made the
    // gate forget it, so no exit comes.
    EXPECT_THAT(gate.Step(), IsEmpty());

    unit->SetPosition(Inside);
    // Uses up the enter report, so that the unit is known to be inside when the gate's volume goes
    // off.
    gate.Step();
    gate.box->SetEnabled(false);
    EXPECT_THAT(gate.Step(), IsEmpty());
    gate.box->SetEnabled(true);
    EXPECT_THAT(gate.Step(), ElementsAre("enter unit"));
}

TEST(Triggers, reports_bear_every_change_made_while_they_run) {
    using Units = std::pair<Ref<Object>, Ref<Object>>;
    struct Case {
        const char* what;
        void (*change)(Gate& gate, Units units);  // when the first unit enters
        std::vector<std::string> thisStep, nextStep;
    };
    // The change runs inside the first enter report. Whoever is destroyed, or loses the gate's
    // volume, gets no more reports in that step, while moving or hiding the first unit leaves the
    // second one's enter alone. Going off and on forgets both, so both enter anew. A newcomer
    // waits for the next step, where enters come before stays.
    const Case cases[] = {
        {"nothing happens",
         [](Gate&, Units) {},
         {"enter first", "enter second"},
         {"stay first", "stay second"}},
        {"the next one is destroyed",
         [](Gate&, Units units) { Destroy(units.second); },
         {"enter first"},
         {"stay first"}},
        {"it is hidden",
         [](Gate&, Units units) { units.first->SetActive(false); },
         {"enter first", "enter second"},
         {"stay second"}},
        {"it is moved out",
         [](Gate&, Units units) { units.first->SetPosition(Outside); },
         {"enter first", "enter second"},
         {"exit first", "stay second"}},
        {"the gate is destroyed",
         [](Gate& gate, Units) { Destroy(Ref<Object>(&gate.box->GetObject())); },
         {"enter first"},
         {}},
        {"the gate's volume goes off",
         [](Gate& gate, Units) { gate.box->SetEnabled(false); },
         {"enter first"},
         {}},
        {"the gate's volume goes off and on",
         [](Gate& gate, Units) { gate.box->SetEnabled(false), gate.box->SetEnabled(true); },
         {"enter first"},
         {"enter first", "enter second"}},
        {"a third one comes",
         [](Gate&, Units) { Gate::AddUnit("third", Inside); },
         {"enter first", "enter second"},
         {"enter third", "stay first", "stay second"}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        // A new gate and scene for each case, as some changes destroy the gate.
        Gate gate;
        const Ref<Object> first = Gate::AddUnit("first", Inside), second = Gate::AddUnit("second", Inside);
        bool isDone = false;
        gate.witness->then = [&] {
            // The flag is set before the change runs, so later reports, or any that the change
            // itself sets off, do not repeat it.
            if (!std::exchange(isDone, true)) test.change(gate, {first, second});
        };
        EXPECT_EQ(gate.Step(), test.thisStep);
        EXPECT_EQ(gate.Step(), test.nextStep);
    }
}

TEST(Triggers, two_solid_ones_touch_once_until_they_part) {
    Gate gate;
    gate.box->isTrigger = false;
    const Ref<Object> car = Gate::AddUnit("car", Inside);
    car->Add<Witness>();
    // Parts of one body do not touch each other.
    const Ref<Object> door = NewObject("door", car);
    // The door has no body of its own and belongs to the car's, yet the gate hears of each
    // collider by its own object's name.
    door->Add<BoxCollider>();
    EXPECT_THAT(gate.Step(), ElementsAre("contact car", "contact door"));
    EXPECT_THAT(gate.Step(), IsEmpty());
    car->SetPosition(Outside);
    // Parting is silent for solid pairs; it only clears the way for a new contact.
    EXPECT_THAT(gate.Step(), IsEmpty());
    car->SetPosition(Inside);
    EXPECT_THAT(gate.Step(), ElementsAre("contact car", "contact door"));
    // One contact for each of the two visits: the car's witness hears neither of the door's
    // touches nor of the door itself.
    EXPECT_THAT(Take(car->Get<Witness>()->heard), ElementsAre("contact gate", "contact gate"));
}
