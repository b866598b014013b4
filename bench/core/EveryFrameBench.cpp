/*
 * Times small calls one by one, each in a loop of its own, whose result goes to DoNotOptimize so
 * that the work isn't dropped as unused. Where a function constructs a Game, it does so ahead of
 * the loop, so the set-up isn't measured, and the scope in it stands until the function returns.
 * The two that only do geometry go without.
 */
#include <benchmark/benchmark.h>

#include "core/Clock.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "core/geometry/MathUtils.h"

// What labels, timers and units ask for in every frame.

using namespace rovane;

namespace {

struct Game {
    Game() {
        Texts::Merge(
            R"({"language": "English", "texts": {"GUI_Start": "Start", "GUI_Left": "{0:00}:{1:00} left"}})");
    }
    Host host;
    // Declared after host, because members are built in this order and the scope takes the host by
    // reference. The constructor's body runs after both, so the texts are merged while the scope
    // stands.
    HostScope scope{host};
};

struct Table {
    int rows = 1;
};

void Clock(benchmark::State& state) {
    const Game game;
    for (auto _ : state) benchmark::DoNotOptimize(ServerNow());
}
BENCHMARK(Clock);

void TimerText(benchmark::State& state) {
    const Game game;
    int seconds = 0;
    for (auto _ : state) {
        // Minutes and seconds as a clock shows them: 3725 seconds give 62 % 60 = 2 and 3725 % 60 =
        // 5, so whole hours drop out.
        benchmark::DoNotOptimize(Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60));
        ++seconds;
    }
}
BENCHMARK(TimerText);

void FloatText(benchmark::State& state) {
    const Game game;
    float value = 0;
    for (auto _ : state) benchmark::DoNotOptimize(Format("{0:F2}", value += 0.1f));
}
BENCHMARK(FloatText);

void KeyedText(benchmark::State& state) {
    const Game game;
    for (auto _ : state) benchmark::DoNotOptimize(L("GUI_Start"));
}
BENCHMARK(KeyedText);

void KeyedTextWithNumbers(benchmark::State& state) {
    const Game game;
    for (auto _ : state) benchmark::DoNotOptimize(L("GUI_Left", 5, 7));
}
BENCHMARK(KeyedTextWithNumbers);

void SingleObject(benchmark::State& state) {
    const Game game;
    for (auto _ : state) benchmark::DoNotOptimize(Single<Table>().rows);
}
BENCHMARK(SingleObject);

void FrameTime(benchmark::State& state) {
    const Game game;
    for (auto _ : state) benchmark::DoNotOptimize(Time::Delta());
}
BENCHMARK(FrameTime);

void Chance(benchmark::State& state) {
    const Game game;
    for (auto _ : state) benchmark::DoNotOptimize(Random::Float(0, 1));
}
BENCHMARK(Chance);

void Sector(benchmark::State& state) {
    Vec3 target(3, 0, 3);
    for (auto _ : state) {
        // Makes the compiler take target as possibly changed, so that the test below can't be
        // worked out once for all passes.
        benchmark::DoNotOptimize(target);
        benchmark::DoNotOptimize(MathUtils::IsInSector(target, 0.5f, Vec3(0), Vec3(0, 0, 1), 10, 60));
    }
}
BENCHMARK(Sector);

void TurnTowards(benchmark::State& state) {
    Quat rotation;
    // The result is where the next pass starts, so the rotation nears its goal and later passes
    // turn through smaller angles.
    for (auto _ : state) benchmark::DoNotOptimize(rotation = Slerp(rotation, Facing({3, 0, 1}), 0.1f));
}
BENCHMARK(TurnTowards);

}  // namespace
