/*
 * Times overlaps, lines of fire and touch reports among colliders that are scattered at random.
 * Battle builds the scene from a fixed seed, so each benchmark starts with the same places. Each
 * pass begins with MoveUnits, which is timed too, so the questions meet colliders that have just
 * moved.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"

using namespace rovane;

namespace {

// The handlers only count, so what is timed is finding and delivering the touches and not a
// reaction to them.
class Listener final : public Component {
public:
    void OnTriggerEnter(Collider&) override { ++reports; }
    void OnTriggerStay(Collider&) override { ++reports; }
    void OnContact(Collider&) override { ++reports; }
    int reports = 0;
};

/// 300 zombies, 40 soldiers and 10 vehicles among 400 pieces of scenery, with 20 triggers, on 100 m.
struct Battle {
    Battle() {
        for (int i = 0; i < 400; ++i) Add<BoxCollider>("ObstacleGunFire")->SetSize({2, 2, 1});
        for (int i = 0; i < 350; ++i) {
            // The first ten are vehicles with boxes, the next 40 soldiers and the rest zombies,
            // both with capsules. The two kinds of Ref have no common type, so the choice is made
            // between pointers to their objects.
            units.push_back(i < 10 ? &Add<BoxCollider>("Vehicle")->GetObject()
                                   : &Add<CapsuleCollider>(i < 50 ? "Solider" : "Zombie")->GetObject());
            units.back()->Add<Body>();
            if (i < 10) units.back()->Add<Listener>();
        }
        for (int i = 0; i < 20; ++i) {
            const Ref<BoxCollider> trigger = Add<BoxCollider>("Trigger");
            trigger->SetSize({9, 2, 9});
            trigger->isTrigger = true;
            trigger->GetObject().Add<Listener>();
        }
    }
    Vec3 AnyPlace() {
        std::uniform_real_distribution<float> number(-50, 50);
        const float x = number(random);
        return {x, 0, number(random)};
    }
    template <class T>
    Ref<T> Add(std::string_view layer) {
        const Ref<Object> object = NewObject("thing");
        // Layer and place are set before the component is added, so the collider starts out where
        // it belongs.
        object->SetLayer(GetLayer(layer));
        object->SetPosition(AnyPlace());
        return object->Add<T>();
    }
    void MoveUnits() {
        // The sign changes with each call: all units go 0.5 one way, then 0.5 back. However many
        // passes run, the scene stays as dense as it began.
        shift = -shift;
        for (const Ref<Object>& unit : units) unit->SetPosition(unit->GetPosition() + Vec3(shift, 0, 0));
    }

    std::mt19937 random{1};
    Host host;
    // Host, scope and engine are built in this order before the constructor's body makes objects.
    // They go in reverse, after the units have been let go.
    HostScope scope{host};
    Engine engine;
    std::vector<Ref<Object>> units;
    float shift = 0.5f;
};

/// Each unit moves, then looks around: 350 moves and 1000 overlaps of 8 m.
void Overlap1000(benchmark::State& state) {
    Battle battle;
    const LayerMask mask = LayerMask::Of({"Zombie", "Solider"});
    // Room for 30 hits, used again by each question.
    Ref<Collider> found[30];
    for (auto _ : state) {
        battle.MoveUnits();
        // There are more questions than units: i % 350 takes each unit twice and the first 300 a
        // third time.
        for (int i = 0; i < 1000; ++i)
            benchmark::DoNotOptimize(
                Physics::OverlapSphere(battle.units[std::size_t(i) % 350]->GetPosition(), 8, mask, found));
    }
}

/// Lines of fire over 20 m.
void Blocked1000(benchmark::State& state) {
    Battle battle;
    const LayerMask mask = LayerMask::Of({"ObstacleGunFire"});
    for (auto _ : state) {
        battle.MoveUnits();
        for (int i = 0; i < 1000; ++i) {
            // The line runs level, 1 above the unit's own position. Its length is the root of 12 *
            // 12 + 16 * 16 = 400, so 20.
            const Vec3 from = battle.units[std::size_t(i) % 350]->GetPosition() + Vec3(0, 1, 0);
            benchmark::DoNotOptimize(Physics::IsBlocked(from, from + Vec3(12, 0, 16), mask));
        }
    }
}

/// One physics step's reports after everybody moved.
void ReportTouches(benchmark::State& state) {
    Battle battle;
    for (auto _ : state) {
        battle.MoveUnits();
        // Called directly and not through a frame of the engine, so that only the moves and the
        // reports are timed.
        Single<PhysicsWorld>().ReportTouches();
    }
}

}  // namespace

BENCHMARK(Overlap1000)->Unit(benchmark::kMillisecond);
BENCHMARK(Blocked1000)->Unit(benchmark::kMillisecond);
BENCHMARK(ReportTouches)->Unit(benchmark::kMillisecond);
