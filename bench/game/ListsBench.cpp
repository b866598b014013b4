#include <benchmark/benchmark.h>

#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/resources/SceneFile.h"
#include "engine/scene/Scenes.h"
#include "ui/gallery/ListGallery.h"
#include "ui/lists/WrapList.h"

using namespace rovane;

namespace {

/// The gallery's lists; the long one has ten thousand entries.
struct Lists {
    Host host;
    HostScope scope{host};
    Engine engine;
    Ref<WrapList> people;

    Lists() {
        Resources::SetFolder("content");
        Screen::SetSize(160, 90);  // the pixels are the graphics card's matter
        std::vector<Ref<Object>> roots;
        ReadScene("Lists", roots);
        Awaken(roots);
        engine.Frame(1.0f / 60);
        people = Scenes::Find("people")->Get<WrapList>();
    }
};

}  // namespace

/// A frame in which its content rushes by at seven screen heights a second.
static void FlingLongList(benchmark::State& state) {
    Lists lists;
    const Ref<ScrollView> view = lists.people->scrollView;
    const float end = view->GetContentBounds().height;
    float way = 7 * 1080 / 60, gone = 0;
    for (auto _ : state) {
        if (gone + way < 0 || gone + way > end) way = -way;
        gone += way;
        view->MoveRelative({0, way, 0});
        lists.engine.Frame(1.0f / 60);
        if (state.range(0)) Screen::Draw();
    }
    state.counters["cells"] = lists.people->GetCellCount();
}
BENCHMARK(FlingLongList)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// All other entries in the same list, as after a change of the order.
static void RenewLongList(benchmark::State& state) {
    Lists lists;
    const Ref<ListGallery> gallery = Scenes::Find<ListGallery>();
    for (auto _ : state) gallery->ShowPeople(1);
}
BENCHMARK(RenewLongList)->Unit(benchmark::kMicrosecond);
