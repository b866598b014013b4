/*
 * Times frames of the user interface: one with thousands of widgets at rest, one with a long list
 * in motion, and the search for the widget under a point. Interface builds the screen, a root and
 * a camera, and Fill puts a grid of cells under a parent. Fill also runs and draws one frame, so
 * that the first layout is over before the loop starts. A timed frame is the engine's frame
 * followed by Screen::Draw.
 */
#include <benchmark/benchmark.h>

#include "core/Format.h"
#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiRoot.h"

using namespace rovane;

namespace {

/// A canvas with its camera. The picture is tiny, so that what counts is our own work and not the pixels,
/// which are the graphics card's.
struct Interface {
    Host host;
    // Stands before the engine and the objects are made, and outlives them, since members go in
    // reverse order.
    HostScope scope{host};
    Engine engine;
    Ref<Object> root;

    Interface() {
        Resources::SetFolder("content");
        Screen::SetSize(160, 90);
        root = NewObject("UI");
        root->Add<UiRoot>();
        const Ref<Object> eye = NewObject("Camera");
        eye->SetPosition({0, 0, -10});
        const Ref<Camera> camera = eye->Add<Camera>();
        camera->orthographicSize = 1;
        camera->takesTouches = true;
    }
    /// Two widgets and a control each: a cell with its text.
    void Fill(const Ref<Object>& parent, int cells, int columns) {
        const Ref<Grid> grid = parent->Add<Grid>();
        grid->columns = columns;
        // Shares a width of 1900 among the columns: 40 columns give cells of 47.5 and 4 give cells
        // of 475.
        grid->cellWidth = 1900.0f / float(columns);
        grid->cellHeight = 30;
        grid->pivot = Pivot::Center;
        for (int i = 0; i < cells; ++i) {
            const Ref<Object> cell = NewObject("cell", parent);
            const Ref<Sprite> box = cell->Add<Sprite>();
            // Cells 0, 7, 14 and so on get the second style, so the boxes aren't all alike.
            box->style = i % 7 ? "plain" : "main";
            // The box is 4 smaller than its cell in both directions, which leaves gaps between
            // neighbours.
            box->width = grid->cellWidth - 4;
            box->height = 26;
            const Ref<Label> label = cell->Add<Label>();
            label->text = Format("{0}", i);
            label->fontSize = 14;
            cell->Add<Button>();
        }
        // The cells are all in place by now, so this frame takes in the whole grid at once.
        engine.Frame(1.0f / 60);
        Screen::Draw();
    }
};

void ThreeThousandWidgetsAFrame(benchmark::State& state) {
    Interface ui;
    ui.Fill(ui.root, 1500, 40);
    for (auto _ : state) {
        ui.engine.Frame(1.0f / 60);
        Screen::Draw();
    }
}
BENCHMARK(ThreeThousandWidgetsAFrame)->Unit(benchmark::kMillisecond);

void ATouchAmongThreeThousandWidgets(benchmark::State& state) {
    Interface ui;
    ui.Fill(ui.root, 1500, 40);
    // The middle of a picture of 160 by 90. No frame runs between the passes, so each asks the
    // same question of the same layout.
    for (auto _ : state) benchmark::DoNotOptimize(Ui::FindAt({80, 45}));
}
BENCHMARK(ATouchAmongThreeThousandWidgets)->Unit(benchmark::kMicrosecond);

/// 400 rows, of which some 30 are in sight.
void AFrameOfFlingingALongList(benchmark::State& state) {
    Interface ui;
    const Ref<Object> list = NewObject("list", ui.root);
    const Ref<Panel> window = list->Add<Panel>();
    // 400 rows of 30 are 12,000 high, so the window shows less than a tenth of them.
    window->height = 900;
    const Ref<ScrollView> view = list->Add<ScrollView>();
    view->movement = ScrollView::Movement::Vertical;
    view->isRestricted = true;
    // The rows hang on an object of their own below the list, which carries the panel and the
    // scroll view.
    ui.Fill(NewObject("rows", list), 1600, 4);
    float way = 1;
    for (auto _ : state) {
        // The list is pushed the same way in each frame until it has no momentum left, as when it
        // comes to rest at an end. Then the direction turns, so it stays in motion however many
        // passes run.
        if (view->GetMomentum().y == 0) way = -way;
        view->Turn(way);
        ui.engine.Frame(1.0f / 60);
        Screen::Draw();
    }
}
BENCHMARK(AFrameOfFlingingALongList)->Unit(benchmark::kMillisecond);

}  // namespace
