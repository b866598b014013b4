/*
 * Times whole pictures, one of a battle full of models and one of a long list of boxes, sprites
 * and texts, and apart from these the laying out of a sentence. Stage sets up the host, the
 * engine, the content folder, the screen and a camera, and has to stand before a scene is made.
 * The scenes don't change, and a first picture is taken ahead of the loop, so that work needed
 * only once stays out of the time.
 */
#include <benchmark/benchmark.h>

#include "core/Host.h"
#include "engine/Engine.h"
#include "engine/render/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/Canvas.h"
#include "engine/render/CanvasLayer.h"
#include "engine/render/Ground.h"
#include "engine/render/Model.h"
#include "engine/render/Screen.h"
#include "engine/render/Theme.h"
#include "engine/resources/Resources.h"

using namespace rovane;

namespace {

struct Stage {
    Stage() {
        Resources::SetFolder("content");
        Screen::SetSize(1280, 720);
        camera = NewObject("camera")->Add<Camera>();
    }
    Host host;
    HostScope scope{host};
    Engine engine;
    // Filled in the constructor's body, when the engine already stands.
    Ref<Camera> camera;
};

/// Three layers for each of 1000 cells, as a long list of goods has them.
class Cells final : public CanvasLayer {
public:
    Cells() {
        TextStyle style;
        style.type = "badge";
        // The texts are laid out once, here, so Draw has only to put them in place.
        for (int i = 0; i < 1000; ++i) labels.push_back(Font::LayOut(std::to_string(i), style));
        // Comes last, so that the layer isn't shown before the labels that Draw reads are there.
        ShowLayer();
    }
    const Object& GetLayerObject() const override { return *object; }
    int GetLayerDepth() const override { return 0; }
    void Draw(Canvas& canvas) override {
        // Looked up once for a whole Draw, while the box is looked up by name for each cell.
        const Sprite2D& picture = *Atlas::GetDefault()->Find("icon_Gem");
        for (int i = 0; i < 1000; ++i) {
            // Cells stand in rows of 40, 47 apart across and 42 down. Cell 85 is in column 5 of
            // row 2, at -930 + 235 = -695 and 510 - 84 = 426.
            const Vec2 at(-930 + i % 40 * 47, 510 - i / 40 * 42);
            canvas.DrawBox(at, {44, 40}, Theme::GetBox("rarity.2"));
            canvas.DrawSprite(picture, at, {30, 30});
            canvas.DrawText(labels[std::size_t(i)], at, Color(), 4);
        }
    }

private:
    Ref<Object> object = NewObject("cells");
    std::vector<TextLayout> labels;
};

}  // namespace

/// A whole picture without graphics hardware, pixels included.
static void BattlePicture(benchmark::State& state) {
    Stage stage;
    const Quat view = Euler(60, 0, 0);
    stage.camera->GetObject().SetRotation(view);
    // Moves the camera back by 42 along its own line of sight, so that it looks at the origin.
    // Tilted by 60 degrees it stands at about (0, 36.4, -21).
    stage.camera->GetObject().SetPosition(view * Vec3(0, 0, -42));
    NewObject("ground")->Add<Ground>();
    const auto put = [](const char* name, int count, float spread) {
        for (int i = 0; i < count; ++i) {
            const Ref<Object> object = NewObject(name);
            // Scatters the objects without random numbers, so each run shows the same picture. 37
            // and 61 share no factor with 100, so the first 100 objects get 100 different places:
            // i = 3 gives 11 - 50 = -39 and 83 - 50 = 33, before the spread. Then the places
            // repeat, and 300 zombies stand three to a place.
            object->SetPosition(
                {float(i * 37 % 100 - 50) * spread, 0, float(i * 61 % 100 - 50) * spread * 0.6f});
            object->Add<Model>()->look = Resources::Load<ModelLook>(name);
        }
    };
    put("Zombie", 300, 0.5f);
    put("soldier", 40, 0.3f);
    put("PickUp_B1", 8, 0.3f);
    put("tree", 30, 0.6f);
    Screen::TakePicture();
    for (auto _ : state) benchmark::DoNotOptimize(Screen::TakePicture());
}
// Measured by the wall clock, since the processor time of this thread would leave out work done on
// others.
BENCHMARK(BattlePicture)->Unit(benchmark::kMillisecond)->UseRealTime();

static void ThreeThousandWidgets(benchmark::State& state) {
    Stage stage;
    // Made after the stage, because its object is created as soon as it is.
    const Cells cells;
    Screen::TakePicture();
    for (auto _ : state) benchmark::DoNotOptimize(Screen::TakePicture());
}
BENCHMARK(ThreeThousandWidgets)->Unit(benchmark::kMillisecond)->UseRealTime();

static void LayOutOneSentence(benchmark::State& state) {
    Stage stage;
    TextStyle style;
    style.width = 400;
    for (auto _ : state) benchmark::DoNotOptimize(Font::LayOut("The crew builds one thing at a time", style));
}
BENCHMARK(LayOutOneSentence)->Unit(benchmark::kMicrosecond);
