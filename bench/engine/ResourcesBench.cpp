/*
 * Times the making of a scene's objects from text that is already in memory, and the loading of
 * one resource by the same path over and over. SceneText writes the scene ahead of the loop, so
 * neither that nor a disk counts in the reading. Both benchmarks set up a host, its scope and an
 * engine first, in that order.
 */
#include <benchmark/benchmark.h>

#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/physics/BoxCollider.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/ObjectFile.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"

using namespace rovane;

namespace {

/// A scene as they are written: an object in ten with children, each with a collider, all named.
std::string SceneText(int count) {
    std::string text = R"({"scene": "Bench", "objects": [)";
    // Each turn writes ten objects, a parent and nine children: 2000 gives 200 parents and 1800
    // children. A count that isn't a multiple of ten is rounded down.
    for (int i = 0; i < count / 10; ++i) {
        const std::string id = "wreck" + std::to_string(i);
        // The inner brackets are needed: they make a std::string of the right side first. Without
        // them two plain character pointers would be added, which doesn't compile. The comma comes
        // before each entry but the first, so none is left over at the end.
        text += (i ? ",\n" : "") + (R"({"id": ")" + id) +
                R"(", "layer": "Wall", "pos": [1.5, 0, 3], "rot": [0, 90, 0],
            "components": [{"is": "BoxCollider", "set": {"center": [0, 1, 0], "size": [2, 2, 4.5]}}], "children": [)";
        for (int j = 0; j < 9; ++j)
            text +=
                (j ? ",\n" : "") + (R"({"id": ")" + id) + "_" + std::to_string(j) +
                R"(", "pos": [0.25, 1, -2], "components": [{"is": "BoxCollider", "set": {"isTrigger": true}}]})";
        text += "]}";
    }
    return text + "]}";
}

void ReadScene(benchmark::State& state) {
    Host host;
    const HostScope scope(host);
    Engine engine;
    const std::string text = SceneText(int(state.range(0)));
    for (auto _ : state) {
        const std::vector<Ref<Object>> roots = ReadObjects({"bench", text});
        // Destroying is kept out of the time. It's done in each pass, so that the objects of
        // earlier passes don't pile up.
        state.PauseTiming();
        for (const Ref<Object>& root : roots) Destroy(root);
        state.ResumeTiming();
    }
    state.SetBytesProcessed(state.iterations() * std::int64_t(text.size()));
}
BENCHMARK(ReadScene)->Arg(2000)->Unit(benchmark::kMillisecond);

void LoadKnownPath(benchmark::State& state) {
    Host host;
    const HostScope scope(host);
    Engine engine;
    Resources::SetFolder("content");
    for (auto _ : state) benchmark::DoNotOptimize(Resources::Load<Object>("GUI/Screens/StartScreen"));
}
BENCHMARK(LoadKnownPath);

}  // namespace
