/*
 * Times the running of a scene: frames over many components or waiting routines, making, hiding,
 * moving and destroying a unit, and searches by class and by name. The component classes here do
 * next to nothing themselves, so the time is that of the engine around them. Each benchmark
 * creates a Game first and its lasting objects before the loop, and UnitTemplate supplies the unit
 * that is copied.
 */
#include <benchmark/benchmark.h>

#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/scene/Event.h"
#include "engine/scene/Scenes.h"

using namespace rovane;

namespace {

class Health : public Component {
public:
    int HP = 100;
    float armour = 0.5f;
    std::string title = "somebody";
    // With this the class has fields of four kinds: a whole number, a fraction, a text and a list
    // of events.
    EventList OnDie;
    static void Describe(Class<Health>& c) {
        FIELD(HP);
        FIELD(armour);
        FIELD(title);
        FIELD(OnDie);
    }
};

class Walker : public Component {
public:
    float speed = 3;
    Vec3 goal{0};
    // UnitTemplate fills this with parts of the same unit, and health with a component of it, so
    // the references stay inside the unit.
    List<Ref<Object>> wheels;
    Ref<Health> health;
    // Not listed in Describe, unlike the other fields; it only gives OnFrame something to do.
    int steps = 0;
    void OnFrame() override { ++steps; }
    static void Describe(Class<Walker>& c) {
        FIELD(speed);
        FIELD(goal);
        FIELD(wheels);
        FIELD(health);
    }
};

class Manager : public Component {
public:
    Routine Wait() {
        // Never ends: it wakes in a frame and at once waits for the next. A thousand of these mean
        // a thousand wakings a frame.
        for (;;) co_await NextFrame();
    }
};

/// A unit as the game has them: a body and nine parts, 12 components.
Ref<Object> UnitTemplate() {
    const Ref<Object> unit = NewTemplate("unit");
    const Ref<Walker> walker = unit->Add<Walker>();
    walker->health = unit->Add<Health>();
    for (int i = 0; i < 9; ++i) {
        // Parts 0, 3 and 6 hang on the unit itself, the others on the child that was last added to
        // it. So parts 1 and 2 are under 0, and the tree is two levels deep below the unit.
        const Ref<Object> part = NewObject("part", i % 3 ? unit->Children().back() : unit);
        part->Add<Health>();
        part->SetLocalPosition({float(i), 0, 1});
        walker->wheels.Add(part);
    }
    unit->Add<Manager>();
    return unit;
}

struct Game {
    Host host;
    // Takes the host by reference, so it comes after it, and the engine is made while the scope
    // stands.
    HostScope scope{host};
    Engine engine;
};

void FrameOf2000Components(benchmark::State& state) {
    Game game;
    for (int i = 0; i < 2000; ++i) NewObject("walker")->Add<Walker>();
    for (auto _ : state) game.engine.Frame(1 / 30.0f);
}
BENCHMARK(FrameOf2000Components)->Unit(benchmark::kMicrosecond);

void FrameOf1000Routines(benchmark::State& state) {
    Game game;
    for (int i = 0; i < 1000; ++i) {
        const Ref<Manager> manager = NewObject("manager")->Add<Manager>();
        manager->Run(manager->Wait());
    }
    for (auto _ : state) game.engine.Frame(1 / 30.0f);
}
BENCHMARK(FrameOf1000Routines)->Unit(benchmark::kMicrosecond);

void InstantiateAndDestroyUnit(benchmark::State& state) {
    Game game;
    const Ref<Object> unit = UnitTemplate();
    for (auto _ : state) {
        std::vector<Ref<Object>> all;
        for (int i = 0; i < 100; ++i) all.push_back(Instantiate(unit, Vec3(1, 0, 2), Quat()));
        for (const Ref<Object>& each : all) Destroy(each);
        // The frame after the destroying is timed here as well, with whatever the engine still
        // does for the destroyed objects. InstantiateUnit leaves both out.
        game.engine.Frame(1 / 30.0f);
    }
    // A pass makes 100 units, so the rate is given in units and not in passes.
    state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(InstantiateAndDestroyUnit)->Unit(benchmark::kMicrosecond);

void InstantiateUnit(benchmark::State& state) {
    Game game;
    const Ref<Object> unit = UnitTemplate();
    for (auto _ : state) {
        std::vector<Ref<Object>> all;
        for (int i = 0; i < 100; ++i) all.push_back(Instantiate(unit, Vec3(1, 0, 2), Quat()));
        // Destroying isn't timed, but it has to happen in each pass, or the scene would grow and
        // later passes would run in a fuller one.
        state.PauseTiming();
        for (const Ref<Object>& each : all) Destroy(each);
        game.engine.Frame(1 / 30.0f);
        state.ResumeTiming();
    }
    state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(InstantiateUnit)->Unit(benchmark::kMicrosecond);

void HideAndShowUnit(benchmark::State& state) {
    Game game;
    const Ref<Object> unit = Instantiate(UnitTemplate());
    // Lets the unit have its first frame before the loop, so that this isn't part of the time.
    game.engine.Frame(1 / 30.0f);
    for (auto _ : state) {
        // One pass is two switches and leaves the unit active, as the next pass needs it.
        unit->SetActive(false);
        unit->SetActive(true);
    }
}
BENCHMARK(HideAndShowUnit);

void MoveUnit(benchmark::State& state) {
    Game game;
    const Ref<Object> unit = Instantiate(UnitTemplate());
    float x = 0;
    // Moves the unit on by 1 in a pass, rather than to the place where it already is.
    for (auto _ : state) unit->SetPosition({x += 1, 0, 0});
}
BENCHMARK(MoveUnit);

void GetComponent(benchmark::State& state) {
    Game game;
    const Ref<Object> unit = Instantiate(UnitTemplate());
    // Manager was added to the unit last, after Walker and Health.
    for (auto _ : state) benchmark::DoNotOptimize(unit->Get<Manager>());
}
BENCHMARK(GetComponent);

void FindByClass(benchmark::State& state) {
    Game game;
    for (int i = 0; i < 2000; ++i) NewObject("walker")->Add<Walker>();
    // The only one of its class, made after 2000 objects that don't have it.
    NewObject("manager")->Add<Manager>();
    for (auto _ : state) benchmark::DoNotOptimize(Scenes::Find<Manager>());
}
BENCHMARK(FindByClass);

void FindByName(benchmark::State& state) {
    Game game;
    for (int i = 0; i < 2000; ++i) NewObject("walker")->Add<Walker>();
    // The name is what counts here, so the object gets no component.
    NewObject("manager");
    for (auto _ : state) benchmark::DoNotOptimize(Scenes::Find("manager"));
}
BENCHMARK(FindByName);

}  // namespace
