

/*
 * Draws small pictures for real and checks the colours of single pixels. A test sets up layers,
 * models, grounds or lights, calls Take to render them into pixels, and reads these with At in
 * units of the canvas; until the next Take, At goes on showing the old picture. Layers paint
 * through plain functions that cannot capture anything, so what a test changes between pictures is
 * kept in static variables. The fixture's camera sees without perspective unless a test sets its
 * orthographicSize to 0.
 */
#include "TestScene.h"
#include "core/FileTools.h"
#include "core/Json.h"
#include "engine/render/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/Canvas.h"
#include "engine/render/CanvasLayer.h"
#include "engine/render/Ground.h"
#include "engine/render/GroundMark.h"
#include "engine/render/Light.h"
#include "engine/render/Model.h"
#include "engine/render/Particles.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/Theme.h"
#include "engine/resources/Resources.h"
#include "engine/services/Device.h"

using namespace rovane;

namespace {

/// A layer that draws what a test hands it.
class TestLayer final : public CanvasLayer {
public:
    // The layer is shown only in the body, when the members are set, since GetLayerObject
    // dereferences the object. A plain function pointer takes only lambdas without captures.
    TestLayer(int depth, void (*paint)(Canvas&)) : depth(depth), paint(paint), object(NewObject("layer")) {
        ShowLayer();
    }
    const Object& GetLayerObject() const override { return *object; }
    int GetLayerDepth() const override { return depth; }
    void Draw(Canvas& canvas) override { paint(canvas); }
    bool HidesAll() const override { return hidesAll; }

    bool hidesAll = false;
    int depth;
    void (*paint)(Canvas&);
    Ref<Object> object;
};

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

}  // namespace

/// Draws for real, in a small picture.
struct PictureTest : testing::Test {
    static constexpr int Width = 192, Height = 108;  // a tenth of the canvas

    PictureTest() {
        Resources::SetFolder("content");
        Screen::SetSize(Width, Height);
        camera = scene.Add<Camera>(R"({"orthographicSize": 1})");
        camera->GetObject().SetPosition({0, 0, -5});
    }
    // The size would otherwise stay this small for the tests that follow.
    ~PictureTest() override { Screen::SetSize(1280, 720); }

    void Take() { pixels = Screen::TakePicture(); }
    // Looks straight down from a height of 20, with north at the top and east on the right. Half
    // the height is 5.4 m, so 1080 units show 10.8 m and the full width of 1920 units shows 19.2
    // m.
    void LookDown() {
        camera->orthographicSize = 5.4f;  // a metre is 100 units of the canvas
        camera->GetObject().SetRotation(Euler(90, 0, 0));
        camera->GetObject().SetPosition({0, 20, 0});
    }
    /// At a point of the canvas, from its middle.
    Color At(float x, float y) const {
        // Ten units are one pixel, and rows count down from the top: (-600, 80) is column 96 - 60
        // = 36 in row 54 - 8 = 46. There is no check of the range, so x has to stay below 960 and
        // y above -540, and a picture must have been taken. The alpha is always given as 1.
        const int column = int(float(Width) * 0.5f + x * 0.1f), row = int(float(Height) * 0.5f - y * 0.1f);
        const std::uint8_t* pixel = &pixels[std::size_t(row * Width + column) * 4];
        return {float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255, 1};
    }

    TestScene scene;
    Ref<Camera> camera;
    std::vector<std::uint8_t> pixels;
};

TEST_F(PictureTest, what_a_loading_screen_hides_is_drawn_now_and_then) {
    // Static variables keep their value when the test is repeated in one run, hence the reset on
    // the next line.
    static int drawn;
    drawn = 0;
    const TestLayer behind(0, [](Canvas&) { ++drawn; });
    TestLayer loading(0, [](Canvas&) {});
    loading.object->SetLayer(GetLayer("UI"));
    camera->mask = LayerMask::Of({"Default"});
    // The loading layer is moved to "UI", which this second camera draws after the first. The
    // layer behind it belongs to the first camera alone.
    scene.Add<Camera>(R"({"depth": 1, "mask": ["UI"]})");
    loading.hidesAll = true;
    for (int i = 0; i < 60; ++i) Take();
    // Hidden is not the same as never drawn: two of the sixty pictures still include the layer.
    // Once nothing hides it, the very next picture draws it again.
    EXPECT_EQ(drawn, 2);
    loading.hidesAll = false;
    Take();
    EXPECT_EQ(drawn, 3);
}

TEST_F(PictureTest, later_things_cover_earlier_ones_whatever_their_kind) {
    // Boxes, pictures and letters go out in separate batches; their order must not change by that.
    const TestLayer layer(0, [](Canvas& canvas) {
        const Shared<Texture> green = Texture::FromPixels(1, 1, {0, 255, 0, 255});
        static std::vector<Shared<Texture>> kept;
        // Keeps the texture alive after the function has returned, as its batch may go out later
        // than that.
        kept = {green};
        for (float x : {-600.f, -200.f, 200.f}) canvas.DrawRect({x, 0}, {300, 300}, Red);
        canvas.DrawTexture(*green, {-600, 0}, {200, 200});
        canvas.DrawRect({-600, 0}, {100, 100}, Blue);
        canvas.DrawTexture(*green, {200, 0}, {200, 200});
        canvas.SetAlpha(0.5f);
        canvas.DrawRect({200, 0}, {100, 100}, Blue);
    });
    Take();
    // On the left, squares of 300, 200 and 100 lie on one another, so 0, 80 and 130 above their
    // middle hit blue, green and red in turn. On the right, the blue at half strength mixes with
    // the green below it, not with the red.
    EXPECT_EQ(At(-600, 0), Blue);
    EXPECT_EQ(At(-600, 80), Green);
    EXPECT_EQ(At(-600, 130), Red);
    EXPECT_EQ(At(-200, 0), Red);
    EXPECT_NEAR(At(200, 0).b, 0.5f, 0.01f);
    EXPECT_NEAR(At(200, 0).g, 0.5f, 0.01f);
    EXPECT_EQ(At(600, 0), (Color{0, 0, 0, 1}));
}

TEST_F(PictureTest, inner_clips_narrow_outer_ones_and_end_with_them) {
    const TestLayer layer(0, [](Canvas& canvas) {
        canvas.PushClip({0, 0}, {400, 400});
        canvas.PushClip({200, 0}, {400, 200});
        // The outer clip covers -200 to 200 both ways, the inner one 0 to 400 across and -100 to
        // 100 in height. Only what they share, 0 to 200 across and -100 to 100 in height, lets the
        // red through.
        canvas.DrawRect({0, 0}, {1900, 1000}, Red);
        canvas.PopClip();
        // Moves whatever is drawn from here on down by 150. Taking away a clip does not undo it,
        // so the blue box lands at -150 as well, outside the outer clip that has ended by then.
        canvas.SetPlace(Place2D{{1, 0}, {0, 1}, {0, -150}});
        canvas.DrawRect({0, 0}, {1900, 40}, Green);
        canvas.PopClip();
        canvas.DrawRect({-800, 0}, {100, 40}, Blue);
    });
    Take();
    EXPECT_EQ(At(100, 0), Red);
    EXPECT_EQ(At(-100, 0), (Color{0, 0, 0, 1}));
    EXPECT_EQ(At(300, 0), (Color{0, 0, 0, 1}));
    EXPECT_EQ(At(100, 150), (Color{0, 0, 0, 1}));
    EXPECT_EQ(At(-100, -150), Green);
    EXPECT_EQ(At(-300, -150), (Color{0, 0, 0, 1}));
    EXPECT_EQ(At(-800, -150), Blue);
}

TEST_F(PictureTest, letters_get_narrow_with_the_note_that_folds_up_around_them) {
    const TestLayer layer(0, [](Canvas& canvas) {
        // The x axis is shortened to a tenth, so the text begins at -30 instead of -300, and its
        // letters must shrink along with it.
        canvas.SetPlace(Place2D{{0.1f, 0}, {0, 1}, {0, 0}});
        canvas.DrawText("HHH", {-300, 150}, {.size = 300});
    });
    Take();
    const auto isInked = [this](float x) {
        // Steps of 10 units look at each row of pixels once, from 300 above the middle to 300
        // below.
        for (float y = -300; y <= 300; y += 10)
            if (At(x, y).r > 0) return true;
        return false;
    };
    // Without this check, a picture with no text at all would pass the loop that follows.
    EXPECT_TRUE(isInked(0));
    for (float x = 60; x <= 500; x += 10) EXPECT_FALSE(isInked(x)) << x;
}

TEST_F(PictureTest, models_stand_between_their_own_layer_and_the_next) {
    const TestLayer back(1, [](Canvas& canvas) { canvas.DrawRect({0, 0}, {1900, 1000}, Red); });
    const TestLayer front(2, [](Canvas& canvas) { canvas.DrawRect({400, 0}, {800, 1000}, Blue); });
    // The model hangs on the object of the back layer and is drawn with it, whatever its distance.
    // At 540 units a metre it reaches from -270 to 270, and the front layer covers the half to the
    // right of the middle.
    const Ref<Object> object = NewObject("ball", back.object);
    const Ref<Model> model = object->Add<Model>();
    AssetFile file;
    file.bytes = R"({"colors": {"a": "#00ff00"}, "parts": [{"box": [1, 1, 0.1], "color": "a", "glow": 1}]})";
    model->look = ModelLook::ReadAsset(file);
    model->GetObject().SetPosition({0, 0, 3});  // farther away than all widgets
    Take();
    EXPECT_GT(At(-100, 0).g, 0.8f);
    EXPECT_LT(At(-100, 0).r, 0.5f);
    EXPECT_EQ(At(100, 0), Blue);
    EXPECT_EQ(At(-600, 0), Red);
    model->isShown = false;
    Take();
    EXPECT_EQ(At(-100, 0), Red);
}

TEST_F(PictureTest, what_stands_in_the_sun_throws_a_shadow_at_every_level) {
    LookDown();
    const Ref<Ground> ground = scene.Add<Ground>(R"({"grass": 0, "pebbles": 0, "fogFrom": 500})");
    // White ground makes the shade stand out as far as it can.
    ground->colors = {Color{1, 1, 1, 1}, Color{1, 1, 1, 1}, Color{1, 1, 1, 1}};
    const Ref<Model> post = scene.Add<Model>();
    AssetFile file;
    file.bytes =
        R"({"colors": {"a": "#808080"}, "parts": [{"box": [1, 4, 1], "at": [0, 2, 0], "color": "a"}]})";
    post->look = ModelLook::ReadAsset(file);
    Color sun;
    // Both pairs of detail and quality must give a shadow. The post is 4 m high and stands in the
    // middle; the pixel 2 m east of it lies in its shade, the one 2 m west does not.
    for (const int detail : {500, 200}) {
        Device::SetShaderDetail(detail);
        Device::SetQuality(detail == 500 ? 4 : 0);
        Take();
        sun = At(-200, 0);  // it stands in the west
        EXPECT_LT(At(200, 0).r, sun.r * 0.8f);
    }
    post->castsShadow = false;
    Take();
    // sun still holds the value of the last round, taken with the same settings as this picture.
    EXPECT_NEAR(At(200, 0).r, sun.r, 0.05f);
}

TEST_F(PictureTest, the_ground_covers_what_lies_below_it) {
    const Ref<Ground> ground = scene.Add<Ground>(R"({"grass": 0, "pebbles": 0, "fogFrom": 500})");
    ground->colors = {Color{1, 1, 1, 1}, Color{1, 1, 1, 1}, Color{1, 1, 1, 1}};
    const Ref<Model> cellar = scene.Add<Model>();
    AssetFile file;
    file.bytes = R"({"colors": {"a": "#00ff00"}, "parts": [{"box": [4, 2, 4], "color": "a", "glow": 1}]})";
    cellar->look = ModelLook::ReadAsset(file);
    // A shadow would darken the ground that serves as the measure.
    cellar->castsShadow = false;
    LookDown();
    for (const float size : {5.4f, 0.f}) {  // without perspective, and with it
        camera->orthographicSize = size;
        for (const float opacity : {1.f, 0.4f}) {
            cellar->tint.a = opacity;
            // The box is 2 high about its middle, so its top is at -0.2 here and stays hidden. At
            // -0.8 the top is at 0.2 and sticks out of the ground.
            cellar->GetObject().SetPosition({0, -1.2f, 0});
            Take();
            EXPECT_NEAR(At(0, 0).r, At(-800, 0).r, 0.05f);
            cellar->GetObject().SetPosition({0, -0.8f, 0});
            Take();
            // Four neighbouring pixels are averaged because a see-through model leaves out every
            // other one. Green has no red in it, so half the ground's red remains, or none if the
            // model is opaque.
            const float shown = (At(0, 0).r + At(10, 0).r + At(0, 10).r + At(10, 10).r) / 4;
            EXPECT_NEAR(shown, opacity < 1 ? At(-800, 0).r / 2 : 0, 0.1f);  // every other pixel
        }
    }
}

TEST_F(PictureTest, neighbouring_grounds_run_into_each_other) {
    // Each ground names the rectangle of the other one, not its own: the white one has its
    // neighbour in the north and so lies south of z = 0, the black one north of it.
    LookDown();
    scene.Add<Ground>(R"({"grass": 0, "pebbles": 0, "scrub": 0, "fogFrom": 500,
        "colors": ["#FFFFFF", "#FFFFFF", "#FFFFFF"], "neighbour": {"x": -200, "y": 0, "width": 400, "height": 200}})");
    scene.Add<Ground>(R"({"grass": 0, "pebbles": 0, "scrub": 0, "fogFrom": 500,
        "colors": ["#000000", "#000000", "#000000"], "neighbour": {"x": -200, "y": -200, "width": 400, "height": 200}})");
    const auto brightness = [&](float z) {
        camera->GetObject().SetPosition({0, 20, z});
        Take();
        return At(0, 0).g;
    };
    const float here = brightness(-80), there = brightness(80);
    EXPECT_GT(here, there + 0.3f);
    // 20 cm across the border may change the brightness by 0.02 at most, though the two sides
    // differ by more than 0.3 farther out.
    EXPECT_NEAR(brightness(-0.1f), brightness(0.1f), 0.02f) << "whoever flies across sees no leap";
}

TEST_F(PictureTest, plants_grow_on_open_ground_only) {
    LookDown();
    const Ref<Ground> ground = scene.Add<Ground>(R"({"grass": 2, "pebbles": 0, "scrub": 0, "fogFrom": 500})");
    Take();
    const std::vector<std::uint8_t> meadow = pixels;
    ground->grass = 0;
    Take();
    EXPECT_NE(pixels, meadow);
    // 40 m reach beyond the 19.2 m in view, so no edge of the mark shows and the whole picture is
    // paved.
    const Ref<GroundMark> yard = scene.Add<GroundMark>(R"({"size": [40, 40], "color": "#808080"})");
    Take();
    const std::vector<std::uint8_t> paved = pixels;
    ground->grass = 2;
    Take();
    // Grass of 0 and of 2 must give the same bytes here, so none grows on a sharp mark. With a
    // blur the ground counts as open again. Comparing whole pictures works because no frame runs
    // between them.
    EXPECT_EQ(pixels, paved);
    yard->blur = 2;  // a stain, or the shade below a tree
    Take();
    EXPECT_NE(pixels, paved);
}

TEST_F(PictureTest, lamps_beside_the_picture_dim_none_in_it) {
    LookDown();
    scene.Add<Ground>(R"({"grass": 0, "pebbles": 0, "fogFrom": 500})");
    Take();
    const Color dark = At(0, 0);
    scene.Add<Light>(R"({"range": 3})");
    Take();
    const Color lit = At(0, 0);
    EXPECT_GT(lit.r, dark.r);
    // Lamps at x = 30 with a range of 14 reach only to 16, while the picture ends at 9.6. However
    // many there are, they must not push out the one in the middle.
    for (int i = 0; i < 20; ++i) scene.Add<Light>(R"({"range": 14})")->GetObject().SetPosition({30, 0, 0});
    Take();
    EXPECT_EQ(At(0, 0), lit);

    // Nor does a fire in the picture, or the lamp would flicker.
    for (int i = 0; i < 20; ++i)
        scene.Add<Particles>(R"({"effect": "fire", "sizeScale": 2})")
            ->GetObject()
            .SetPosition({i % 2 ? 8.f : -8.f, 0, float(i / 2) - 4.5f});
    scene.Advance(1);
    Take();
    EXPECT_EQ(At(0, 0), lit);
}

TEST_F(PictureTest, explosions_in_a_row_flash_three_times_a_second_at_most) {
    LookDown();
    scene.Add<Ground>();
    // Averages eleven pixels in a column 8 m east of the explosions, to catch the light they throw
    // on the ground.
    const auto measure = [this] {
        Take();
        float sum = 0;
        for (float y = -500; y <= 500; y += 100) sum += At(800, y).g / 11;
        return sum;
    };
    int flashes = 0;
    float before = measure();
    for (int frame = 0; frame < 30; ++frame) {
        // Five explosions in thirty frames, more than may flash.
        if (frame % 6 == 0) scene.Add<Particles>(R"({"effect": "explosion"})");
        scene.Frame();
        const float now = measure();
        // Only a rise counts, as the light fades over later frames. A rise that took two frames of
        // more than 0.05 each would count twice.
        flashes += now > before + 0.05f;
        before = now;
    }
    EXPECT_GT(flashes, 0);
    EXPECT_LE(flashes, 3);
}

TEST_F(PictureTest, solids_cost_by_their_size_on_the_screen) {
    camera->orthographicSize = 0;
    const Ref<Model> figure = scene.Add<Model>(R"({"look": "Zombie"})");
    const auto costAt = [&](Vec3 place) {
        figure->GetObject().SetPosition(place);
        Take();
        return Screen::GetWorldCost().triangles;
    };
    const auto near = costAt({0, 0, 1}), far = costAt({0, 0, 60});
    EXPECT_GT(near, 2 * far);
    EXPECT_GT(far, 0);
    // Far outside the view to the right, the figure costs nothing, which also shows that no other
    // solid is counted.
    EXPECT_EQ(costAt({200, 0, 60}), 0);
    camera->viewport = {0, 0, 0.1f, 0.1f};  // a small picture in the picture
    EXPECT_GT(near, 2 * costAt({0, 0, 1}));
}

TEST_F(PictureTest, a_written_picture_shows_the_half_that_is_asked_for) {
    static Shared<Texture> map;
    AssetFile file;
    // The views are stacked from the top, each taking half of the 216 rows: red with a blue line
    // near its upper edge, then green.
    file.bytes = R"({"size": [192, 216], "views": [
        [{"box": [0, 0, 1920, 1080], "fill": "#ff0000"}, {"line": [[-900, 500], [900, 500]], "width": 100, "fill": "#0000ff"}],
        [{"box": [0, 0, 1920, 1080], "fill": "#00ff00"}]]})";
    map = Texture::ReadAsset(file);
    static Rect part;
    const TestLayer layer(0,
                          [](Canvas& canvas) { canvas.DrawTexture(*map, {0, 0}, {1920, 1080}, {}, part); });
    // Parts are fractions of the texture counted from its bottom, so 0.5 to 1 is the first view.
    part = {0, 0.5f, 1, 0.5f};
    Take();
    EXPECT_EQ(At(0, 0), Red);
    EXPECT_EQ(At(0, 500), Blue);  // upright
    part = {0, 1, 1, 0.5f};       // beyond the top it begins again at the bottom
    Take();
    EXPECT_EQ(At(0, 0), Green);
    // Shows the texture twice, one above the other, 540 units each. At y = 100 that is (100 + 540)
    // / 540 = 1.19, which wraps to 0.19 in the green half; y = -100 gives 0.81, in the red one.
    part = {0, 0, 1, 2};
    Take();
    EXPECT_EQ(At(0, 400), Red);
    EXPECT_EQ(At(0, 100), Green);
    EXPECT_EQ(At(0, -100), Red);
    // A static would keep the texture until the program ends, long after the test.
    map = nullptr;
}

TEST_F(PictureTest, textures_outlive_the_drawing_context) {
    AssetFile recipe;
    recipe.bytes = R"({"size": [64, 64], "views": [[{"box": [0, 0, 1080, 1080], "fill": "#ff0000"}]]})";
    static Shared<Texture> written, read, hidden;
    written = Texture::ReadAsset(recipe);
    read = Texture::FromPixels(1, 1, {0, 255, 0, 255});
    hidden = Texture::FromPixels(1, 1, {0, 0, 255, 255});
    static bool showsAll = true;
    const TestLayer layer(0, [](Canvas& canvas) {
        if (showsAll) canvas.DrawTexture(*hidden, {600, 0}, {200, 200});
        canvas.DrawTexture(*read, {0, 0}, {200, 200});
        canvas.DrawTexture(*written, {-600, 0}, {200, 200});
    });
    Take();
    const std::vector<std::uint8_t> before = pixels;
    Screen::LoseContext();
    Take();
    // Textures made from a recipe and from pixels both come back without help from the test.
    EXPECT_EQ(pixels, before);
    EXPECT_EQ(At(600, 0), Blue);

    // hidden is not drawn after this loss, so it has no place in the new context when it is
    // released. The other two must survive that release.
    showsAll = false;
    Screen::LoseContext();
    Take();
    hidden = nullptr;  // its place in the last context belongs to another texture in this one
    Take();
    EXPECT_EQ(At(-600, 0), Red);
    EXPECT_EQ(At(0, 0), Green);
    written = read = nullptr;
}

TEST_F(PictureTest, every_sprite_of_the_game_shows_something) {
    const Shared<Atlas> atlas = Atlas::GetDefault();
    ASSERT_TRUE(atlas);
    static const Sprite2D* shown = nullptr;
    const TestLayer layer(0, [](Canvas& canvas) {
        canvas.DrawRect({0, 0}, {2000, 1100}, Blue);
        if (shown) canvas.DrawSprite(*shown, {0, 0}, {1000, 1000}, {.tint = {}, .keepsShape = true});
    });
    Take();
    // The blue background alone is the measure: a sprite that leaves the picture as it was has
    // drawn nothing.
    const std::vector<std::uint8_t> empty = pixels;
    for (const char* name : {"icon_Gem", "VP_Loa2", "Sedan_B1", "NPC1", "bgr_rank_3", "locate_mission",
                             "icon_ranklv1", "HANDGUN_BASIC1", "mark_left"}) {
        shown = atlas->Find(name);
        ASSERT_TRUE(shown) << name;
        Take();
        EXPECT_NE(pixels, empty) << name;
    }
    shown = nullptr;
    EXPECT_FALSE(atlas->Find("nobody"));
}

TEST(Texture, decodes_only_pictures_of_a_sensible_size) {
    // Claims 65,536 pixels a side in a few bytes.
    const std::string bomb("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\1\0\0\0\1\0\0\x08\6\0\0\0", 29);
    EXPECT_FALSE(Texture::Decode(bomb));
    EXPECT_FALSE(Texture::Decode(""));
    EXPECT_FALSE(Texture::Decode("<html>not found</html>"));
    EXPECT_FALSE(Texture::Decode("\xff\xd8\xff"));
    AssetFile drawn;
    drawn.bytes = R"({"size": [2400, 2160], "views": [[]]})";  // more than a phone need have
    EXPECT_THROW(Texture::ReadAsset(drawn), Json::Error);

    const std::string file = testing::TempDir() + "rovane-picture/one.png";
    // The size of the picture is that of the screen, which the checks below rely on. There is no
    // fixture here, so the test puts the size back itself.
    Screen::SetSize(48, 27);
    TestScene scene;
    ASSERT_TRUE(Screen::SavePicture(file));  // though nothing was drawn before
    Screen::SetSize(1280, 720);
    const std::optional<std::string> bytes = ReadFile(file);
    ASSERT_TRUE(bytes);
    const Shared<Texture> picture = Texture::Decode(*bytes);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->GetWidth(), 48);
    EXPECT_EQ(picture->GetHeight(), 27);
    // A PNG ends in a closing chunk of 12 bytes, so cutting 20 also takes the last 8 before it.
    // Such a torn file must give no picture rather than part of one.
    EXPECT_FALSE(Texture::Decode(bytes->substr(0, bytes->size() - 20))) << "the line broke off";
}
