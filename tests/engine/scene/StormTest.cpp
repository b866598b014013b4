/*
 * Lets a crowd of components do random things to each other from within their own hooks, and
 * checks that the hooks of each still come in order. Every component keeps a state that the next
 * hook must find; hooks and routine steps then call Act, which picks targets from a shared list
 * and may set off further hooks. A shared budget, refilled for each frame, keeps this from running
 * on without end. Seeds are fixed, so a failing round can be repeated.
 */
#include "TestScene.h"
#include "core/Random.h"

using namespace rovane;

namespace {

/// Does something at random to some object in every hook, and watches that its own hooks stay in order.
class Chaos final : public Component {
public:
    void OnCreate() override { Enter(Fresh, Off); }
    void OnEnable() override { Enter(Off, On); }
    void OnStart() override {
        EXPECT_FALSE(std::exchange(hasStarted, true));
        Act();
    }
    void OnPhysicsStep() override { Step(); }
    void OnFrame() override { Step(); }
    void OnLateFrame() override { Step(); }
    void OnDisable() override { Enter(On, Off); }
    void OnDestroy() override { Enter(Off, Ended); }
    // Counts only those whose last hook came. One that was created but freed without OnDestroy
    // leaves the two totals unequal.
    ~Chaos() override { ended += state == Ended; }

    Routine Wander(int steps) {
        for (int i = 0; i < steps; ++i) {
            Act();
            co_await NextFrame();
            EXPECT_NE(state, Ended);
        }
        const Ref<Chaos> other = Any();
        // The awaited routine has one step less, so the nesting ends: Wander(3) can await
        // Wander(2), that one Wander(1), which awaits nothing.
        if (other && steps > 1) co_await other->Wander(steps - 1);
        Act();
    }

    static Ref<Chaos> Any() {
        return all.empty() ? nullptr : all[std::size_t(Random::Int(0, int(all.size())))];
    }
    static void Act() {
        if (budget-- <= 0) return;
        // The list may still hold references to components that are gone, so either pick can be
        // empty; the turn is used up all the same.
        const Ref<Chaos> one = Any(), other = Any();
        if (!one || !other) return;
        Object& object = one->GetObject();
        switch (Random::Int(0, 12)) {
            case 0: return Destroy(&object);
            case 1: return Destroy(one);
            case 2: return Destroy(&object, Random::Float(0, 0.1f));
            case 3: return object.SetActive(!object.IsActiveSelf());
            case 4: return one->SetEnabled(!one->IsEnabled());
            case 5: return object.SetParent(nullptr);
            case 6: {
                // Walks up from the new parent. If the object itself is met, it would become its
                // own ancestor, so nothing is done.
                for (Ref<Object> above = &other->GetObject(); above; above = above->GetParent())
                    if (above == Ref<Object>(&object)) return;
                return object.SetParent(&other->GetObject());
            }
            case 7: return Add(NewObject("new", Random::Int(0, 2) ? &object : nullptr));
            case 8: return Add(&object);
            case 9: return void(Instantiate(&object, Ref<Object>(&other->GetObject())));
            case 10: return void(one->Run(other->Wander(Random::Int(1, 5))));
            default: return one->StopRoutines();
        }
    }
    static void Add(Ref<Object> to) { to->Add<Chaos>(); }

    inline static std::vector<Ref<Chaos>> all;
    inline static int created = 0, ended = 0, budget = 0;

private:
    enum State { Fresh, Off, On, Ended };
    void Enter(State from, State to) {
        EXPECT_EQ(state, from);
        // Must be set before Act, which may call further hooks of this same component; these have
        // to find the new state.
        state = to;
        if (to == Off && from == Fresh) {
            ++created;
            all.push_back(this);
        }
        Act();
    }
    void Step() {
        EXPECT_EQ(state, On);
        EXPECT_TRUE(hasStarted);
        Act();
    }

    State state = Fresh;
    bool hasStarted = false;
};

}  // namespace

TEST(Storm, hooks_stay_in_order_whatever_they_do_to_each_other) {
    for (int seed = 1; seed <= 40; ++seed) {
        {
            TestScene scene;
            Random::Seed(seed);
            for (int frame = 0; frame < 60; ++frame) {
                Chaos::budget = 40;
                for (int i = 0; i < 3; ++i) Chaos::Add(NewObject("root"));
                scene.Frame();
                // Dropping the empty references first makes the list comparable with a search that
                // includes inactive components.
                std::erase_if(Chaos::all, [](const Ref<Chaos>& each) { return !each; });
                EXPECT_EQ(Scenes::FindAll<Chaos>(true).Count(), int(Chaos::all.size()));
            }
            // Gives the hooks that run while the scene is torn down something to do as well. The
            // block ends the scene before the totals are compared.
            Chaos::budget = 40;
        }
        EXPECT_EQ(std::exchange(Chaos::created, 0), std::exchange(Chaos::ended, 0)) << "seed " << seed;
        Chaos::all.clear();
        if (HasFailure()) break;
    }
}
