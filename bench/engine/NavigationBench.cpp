/*
 * Measures navigation on random maps: building a mesh, carving obstacles in and out, single
 * questions to a mesh, and whole steps of a crowd. Map draws the walls, builds a mesh for each
 * agent type and owns the walkers; Battle adds the crowd to it and gives the orders. The random
 * numbers start from a fixed seed, so a benchmark meets the same map whenever it's set up with the
 * same size. Changed obstacles are followed by a Carve, either at once or in the next Step.
 */
#include <benchmark/benchmark.h>

#include <deque>
#include <random>

#include "engine/navigation/NavWorld.h"

using namespace rovane;

namespace {

constexpr float Frame = 1.0f / 30;

/// A map of 100 m with 60 buildings, or of 250 m with 375: the argument of each benchmark.
struct Map {
    explicit Map(const benchmark::State& state) : size(float(state.range(0))) {
        // The number of walls grows with the area, so both sizes are equally dense and differ only
        // in extent.
        for (int i = 0; i < int(size * size * 0.006f); ++i)
            walls.push_back({AnyPlace(), {Number(0.5f, 4), Number(0.5f, 4)}, Turned(Number(0, 3))});
        // Comes after the walls, since Build reads them. Each type gets a mesh of its own, made
        // with the radius of that type.
        for (int type = 0; type < NavWorld::AgentTypes; ++type) world.SetMesh(type, Build(type));
    }
    std::unique_ptr<NavMesh> Build(int type) const {
        return std::make_unique<NavMesh>(Vec2(0), Vec2(size), NavWorld::AgentRadius[type], walls);
    }
    float Number(float low, float high) { return std::uniform_real_distribution<float>(low, high)(random); }
    Vec2 AnyPlace() { return {Number(2, size - 2), Number(2, size - 2)}; }
    Vec2 AnyOpenPlace(int type = 0) {
        // Draws again until the mesh of this type has a point for the place. It ends only on a
        // hit, so the mesh needs open room, and how many random numbers it uses up depends on the
        // map.
        while (true)
            if (const NavPoint point = world.GetMesh(type)->FindNearest(AnyPlace(), 0.1f)) return point.place;
    }
    // The angle in radians as a unit vector: 0 gives (1, 0).
    static Vec2 Turned(float angle) { return {std::cos(angle), std::sin(angle)}; }
    NavWalker& AddWalker(int type, int priority, float speed, float radius) {
        NavWalker& walker = walkers.emplace_back();
        walker.agentType = type;
        walker.priority = priority;
        walker.speed = speed;
        walker.radius = radius;
        walker.Place(AnyOpenPlace(type));
        world.AddWalker(walker);
        return walker;
    }

    float size;
    std::mt19937 random{1};
    std::vector<NavShape> walls;
    // The world is handed each walker by reference. Adding at the end of a deque leaves earlier
    // elements where they are, whereas a growing vector would move them.
    std::deque<NavWalker> walkers;
    // Declared after the walkers, so it's destroyed before them.
    NavWorld world;
};

void BuildSurface(benchmark::State& state) {
    const Map map(state);
    std::size_t memory = 0;
    for (auto _ : state) {
        const std::unique_ptr<NavMesh> mesh = map.Build(0);
        mesh->Update({});
        memory = mesh->GetMemory();
    }
    // The figure is from the last pass; each pass builds from the same walls.
    state.counters["MB"] = double(memory) / 1e6;
}

/// One wall comes, then goes: both meshes, so four changes.
void SwitchWall(benchmark::State& state) {
    Map map(state);
    for (auto _ : state) {
        const int wall = map.world.AddObstacle({map.AnyPlace(), {1.5f, 0.5f}});
        map.world.Carve();
        map.world.RemoveObstacle(wall);
        map.world.Carve();
    }
}

void SwitchColumn(benchmark::State& state) {
    Map map(state);
    for (auto _ : state) {
        const Vec2 place = map.AnyPlace();
        int parked[8];
        // Two files of four, 3 m apart: i = 5 gives (1, 2) * 3, so 3 m to the one side and 6 m to
        // the other.
        for (int i = 0; i < 8; ++i)
            parked[i] = map.world.AddObstacle({place + Vec2(i % 2, i / 2) * 3.0f, {1, 1.6f}});
        // One Carve takes in all eight at once, and the one below all eight removals.
        map.world.Carve();
        for (int each : parked) map.world.RemoveObstacle(each);
        map.world.Carve();
    }
}

/// The questions of the battle, between random open places.
template <class Ask>
void AskMesh(benchmark::State& state, Ask ask) {
    Map map(state);
    std::vector<Vec2> places;
    for (int i = 0; i < 1000; ++i) places.push_back(map.AnyOpenPlace());
    std::size_t next = 0;
    for (auto _ : state) {
        // The places are drawn ahead of the loop, so that only the question is timed. Each is
        // paired with the one 500 further on, round the end of the list: 700 goes with 200.
        benchmark::DoNotOptimize(ask(*map.world.GetMesh(0), places[next], places[(next + 500) % 1000]));
        next = (next + 1) % 1000;
    }
}

void Nearest(benchmark::State& state) {
    AskMesh(state, [](const NavMesh& mesh, Vec2 from, Vec2) { return mesh.FindNearest(from, 2).place; });
}
void SnapAndRay(benchmark::State& state) {
    AskMesh(state, [](const NavMesh& mesh, Vec2 from, Vec2) {
        // The answer isn't used; this search only adds its time to that of the second one and the
        // ray.
        mesh.FindNearest(from + Vec2(4.5f, 0), 2);
        return mesh.Raycast(mesh.FindNearest(from, 2).place, from + Vec2(4.5f, 0)).point;
    });
}
void Reach(benchmark::State& state) {
    AskMesh(state, [](const NavMesh& mesh, Vec2 from, Vec2 to) { return mesh.FindWay(from, to).status; });
}
void Path(benchmark::State& state) {
    // Static, so that the vector keeps its memory from one pass to the next and the lambda can use
    // it without a capture.
    static std::vector<dtPolyRef> polygons;
    AskMesh(state, [](const NavMesh& mesh, Vec2 from, Vec2 to) {
        const NavMesh::Way way = mesh.FindWay(from, to);
        mesh.FindPolygons(way.start, way.goal, polygons);
        return mesh.FindCorners(way.start.place, way.goal.place, polygons);
    });
}

/// 300 zombies that chase soldiers, 40 soldiers and 10 vehicles: a whole step, the zombies' new orders and
/// their paths included.
struct Battle : Map {
    explicit Battle(const benchmark::State& state) : Map(state) {
        // The order counts, since Step tells the walkers apart by index: 0 to 9 are vehicles, 10
        // to 49 soldiers and 50 to 349 zombies.
        for (int i = 0; i < 10; ++i) AddWalker(1, 1 + i, 5, 1.2f);
        for (int i = 0; i < 40; ++i) AddWalker(0, 10 + i, 3, 0.5f);
        for (int i = 0; i < 300; ++i) AddWalker(0, 99, 1.2f, 0.5f);
        // Two seconds of walking before anything is timed. By then each zombie has had its orders
        // several times.
        for (int i = 0; i < 60; ++i) Step();
    }
    void Step() {
        for (std::size_t i = 0; i < walkers.size(); ++i) {
            NavWalker& walker = walkers[i];
            // Vehicles and soldiers choose a new place once they have no way left to go. One whose
            // path is still pending is left alone, so that its order isn't replaced before it was
            // answered.
            if (i < 50 && !walker.IsPathPending() && walker.GetRemainingDistance() == 0)
                walker.SetDestination(AnyOpenPlace(walker.agentType));
            // A tenth of the zombies get new orders in a frame, so the searches are spread over
            // ten frames. Zombie 57 has its turn in frame 3, as 60 % 10 = 0, and follows walker 10
            // + 57 % 40 = 27. The index stays between 10 and 49, which are the soldiers.
            if (i >= 50 && (i + std::size_t(frame)) % 10 == 0)
                walker.SetDestination(walkers[10 + i % 40].GetPosition());
        }
        // Before the walk, so that obstacles added or removed since the last step count in this
        // one.
        world.Carve();
        world.Walk(Frame);
        ++frame;
    }
    int frame = 0;
};

void Walk350(benchmark::State& state) {
    Battle battle(state);
    for (auto _ : state) battle.Step();
}

void Walk350WhileEightPark(benchmark::State& state) {
    Battle battle(state);
    for (auto _ : state) {
        state.PauseTiming();
        int parked[8];
        // Puts an obstacle on each of the first eight walkers, all of them vehicles. Only the step
        // that carves these in is timed.
        for (int i = 0; i < 8; ++i)
            parked[i] = battle.world.AddObstacle({battle.walkers[std::size_t(i)].GetPosition(), {1, 1.6f}});
        state.ResumeTiming();
        battle.Step();
        state.PauseTiming();
        for (int each : parked) battle.world.RemoveObstacle(each);
        // Not timed. The first of these steps carves the removal, and the others let the crowd
        // move on before vehicles park again.
        for (int i = 0; i < 20; ++i) battle.Step();
        state.ResumeTiming();
    }
}

}  // namespace

// The argument is the side of the map that Map reads with range(0). The macro ends without a
// semicolon, so that each use can add its unit.
#define ON_BOTH_MAPS(name) BENCHMARK(name)->Arg(100)->Arg(250)
ON_BOTH_MAPS(BuildSurface)->Unit(benchmark::kMillisecond);
ON_BOTH_MAPS(SwitchWall)->Unit(benchmark::kMillisecond);
ON_BOTH_MAPS(SwitchColumn)->Unit(benchmark::kMillisecond);
ON_BOTH_MAPS(Nearest)->Unit(benchmark::kMicrosecond);
ON_BOTH_MAPS(SnapAndRay)->Unit(benchmark::kMicrosecond);
ON_BOTH_MAPS(Reach)->Unit(benchmark::kMicrosecond);
ON_BOTH_MAPS(Path)->Unit(benchmark::kMicrosecond);
ON_BOTH_MAPS(Walk350)->Unit(benchmark::kMillisecond);
ON_BOTH_MAPS(Walk350WhileEightPark)->Unit(benchmark::kMillisecond);
