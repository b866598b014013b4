/*
 * Puts a whole picture together from cameras, models and canvas layers. For each camera the
 * visible renderers are sorted by the canvas layer they stand below; each group is drawn into a
 * world picture with depth, which is then laid onto the canvas like any other picture. `Begin` has
 * to come first, as it sizes and clears the target that the canvas draws to. The canvas gathers
 * its work, so it is flushed before a world picture is used again and once more at the end.
 */
#include "engine/render/gl/ScreenPainter.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "core/Host.h"
#include "engine/render/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/CanvasLayer.h"
#include "engine/render/Renderer.h"
#include "engine/render/Theme.h"
#include "engine/render/gl/DrawList.h"
#include "engine/render/gl/PicturePainter.h"
#include "engine/render/gl/PlaceModel.h"
#include "engine/render/gl/WorldLight.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"

namespace rovane {

namespace {

constexpr int GoodQuality = 3;     // below it edges are rough and nothing grows on the ground
constexpr int FineDetail = 300;    // of the shaders: below it shadows have harder edges
constexpr float ShadowMargin = 8;  // as far outside the picture stands what still throws a shadow into it

WorldView ViewOf(const Camera& camera, float aspect) {
    const Object& object = camera.GetObject();
    WorldView view = MakeLight();
    view.eye = object.GetPosition();
    // For a pure rotation the transpose is the inverse, so no general matrix inversion is needed.
    const glm::mat3 toCamera = glm::transpose(ToMatrix(object.GetRotation()));
    view.view = glm::mat4(toCamera);
    view.view[3] = glm::vec4(-(toCamera * view.eye), 1);
    const float size = camera.orthographicSize;
    // A size above 0 chooses the flat projection and is half the height seen. Both kinds are
    // left-handed with depth from -1 to 1, as OpenGL clips it.
    view.projection = size > 0 ? glm::orthoLH_NO(-size * aspect, size * aspect, -size, size, camera.nearPlane,
                                                 camera.farPlane)
                               : glm::perspectiveLH_NO(2 * std::atan(camera.GetSlope()), aspect,
                                                       camera.nearPlane, camera.farPlane);

    constexpr float HalfCanvas = 540;  // on a tablet, too: it shows more of the world, and is to draw no more
    view.isFlat = size > 0;
    // For a flat camera of size 10 that fills the screen: 0.1 * 540 = 54 units. With perspective
    // the number holds at one metre's distance.
    view.unitsPerMetre = view.projection[1][1] * HalfCanvas * camera.viewport.height;

    // The middle of what lies on the ground in front of the camera, and how far that reaches.
    const auto onGround = [&](float x, float y, float farthest) {
        const Vec3 from = camera.FromViewport({x, y, camera.nearPlane});
        const Vec3 way = Normalized(camera.FromViewport({x, y, camera.nearPlane + 1}) - from);
        // From 10 metres up, a ray that sinks 0.5 per metre meets the ground after 20. One that is
        // level or rises never does and takes `farthest`, which also avoids dividing by almost
        // nothing.
        const float distance = way.y < -0.01f ? std::min(-from.y / way.y, farthest) : farthest;
        return from + way * std::max(distance, 0.f);
    };
    view.centre = onGround(0.5f, 0.5f, camera.farPlane * 0.5f);
    const float distance = Distance(view.eye, view.centre);
    view.reach = 0;
    for (std::size_t i = 0; i < 4; ++i) {
        // Bit 0 of the index is x and bit 1 is y: (0, 0), (1, 0), (0, 1), (1, 1). The limit of 1.8
        // times the middle's distance keeps corners near the horizon from stretching the reach.
        const Vec3 point = view.corners[i] = onGround(i & 1 ? 1.f : 0.f, i & 2 ? 1.f : 0.f, distance * 1.8f);
        view.reach =
            std::max(view.reach, Distance(Vec2(point.x, point.z), Vec2(view.centre.x, view.centre.z)));
    }
    return view;
}

/// The canvas layer that an object stands below, among those given.
CanvasLayer* LayerOf(const Object& object, const std::vector<CanvasLayer*>& layers) {
    // Goes up from the parent, so the nearest layer wins when layers are nested, and an object
    // that is itself a layer does not count as below itself.
    for (Ref<Object> above = object.GetParent(); above; above = above->GetParent())
        for (CanvasLayer* layer : layers)
            if (&layer->GetLayerObject() == above.Get()) return layer;
    return nullptr;
}

}  // namespace

ScreenPainter::ScreenPainter() {
    // `sprites` is built from `world`, so `world` can learn of it only now that both exist.
    world.sprites = &sprites;
    PicturePainter::SetTools(&canvas, &sprites);
}

ScreenPainter::~ScreenPainter() {
    PicturePainter::SetTools(nullptr, nullptr);
}

void ScreenPainter::Begin(int width, int height) {
    worldCost = {};
    picture.Resize(width, height, 1, false);
    picture.Bind();
    glClearColor(0, 0, 0, 1);
    // A clear obeys the scissor, so one left on would clean only its own rectangle.
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_COLOR_BUFFER_BIT);
    canvas.Begin(picture);
}

void ScreenPainter::Paint(int width, int height, Vec2 worldSize) {
    // A world 720 high in a picture of 1440 gives 0.5. It is never enlarged beyond 1, and a height
    // of 0 means full resolution.
    worldScale = worldSize.y > 0 ? std::min(worldSize.y / float(height), 1.f) : 1;
    Begin(width, height);
    const List<Ref<Camera>> cameras = Camera::GetActive();
    for (int i = FindFirstSeen(cameras); i < cameras.Count(); ++i) PaintCamera(*cameras[i]);
    canvas.Flush();
}

/// What a loading screen hides would cost most of the time that it takes. Now and then it is drawn all the
/// same, so that textures and shaders are there when it comes into sight.
int ScreenPainter::FindFirstSeen(const List<Ref<Camera>>& cameras) {
    constexpr int Rarely = 30;
    int first = 0;
    // Ends at the last camera with a layer that hides all; those before it are covered. The first
    // camera needs no test, as nothing lies beneath it.
    for (const CanvasLayer* layer : Single<DrawList>().layers)
        for (int i = first + 1; i < cameras.Count(); ++i)
            if (layer->HidesAll() && cameras[i]->mask.Has(layer->GetLayerObject().GetLayer())) first = i;
    // Counts 1 to 29 while something is hidden, then wraps to 0, and that thirtieth picture shows
    // all cameras. It starts over as soon as nothing is hidden.
    hiddenPictures = first > 0 ? (hiddenPictures + 1) % Rarely : 0;
    return first > 0 && hiddenPictures == 0 ? 0 : first;
}

void ScreenPainter::PaintStill(const std::vector<Ref<Object>>& roots, Vec3 point, float distance, int width,
                               int height) {
    Begin(width, height);
    const Quat turn = Euler(Theme::GetNumber("world.camera.battle.pitch"), 0, 0);
    // Exists only to carry the camera, and is destroyed once the picture is flushed.
    const Ref<Object> place = NewTemplate("camera");
    place->SetRotation(turn);
    // The camera looks along its own z, so stepping back that way keeps `point` in the middle of
    // the picture.
    place->SetPosition(point - turn * Vec3(0, 0, distance));
    const Ref<Camera> camera = place->Add<Camera>();
    camera->fieldOfView = Theme::GetNumber("world.camera.battle.fov");

    std::vector<Renderer*> seen;
    // Walks the given roots instead of the `DrawList`. An object that is switched off takes all
    // its children with it. The lambda gets itself as an argument, since it cannot call itself by
    // name.
    const auto gather = [&](const auto& self, const Object& object) -> void {
        if (!object.IsActiveSelf()) return;
        for (const Ref<Renderer>& renderer : object.GetAll<Renderer>())
            if (renderer->isShown && renderer->IsEnabled() &&
                camera->Sees(renderer->GetBounds(), ShadowMargin))
                seen.push_back(renderer.Get());
        for (const Ref<Object>& child : object.Children()) self(self, *child);
    };
    for (const Ref<Object>& root : roots) gather(gather, *root);
    PaintWorld(*camera, seen, {0, 0, float(width), float(height)});
    canvas.Flush();
    Destroy(place);
}

void ScreenPainter::Prepare() {
    if (const Shared<Atlas> atlas = Atlas::GetDefault()) sprites.PrepareOne(*atlas);
}

void ScreenPainter::PaintCamera(const Camera& camera) {
    const DrawList& all = Single<DrawList>();
    const auto isSeen = [&](const Object& object) { return camera.mask.Has(object.GetLayer()); };
    std::vector<CanvasLayer*> layers;
    for (CanvasLayer* layer : all.layers)
        if (isSeen(layer->GetLayerObject())) layers.push_back(layer);
    // Stable, so layers of equal depth keep the order of the list and do not flicker from picture
    // to picture.
    std::stable_sort(layers.begin(), layers.end(), [](const CanvasLayer* a, const CanvasLayer* b) {
        return a->GetLayerDepth() < b->GetLayerDepth();
    });

    std::vector<std::vector<Renderer*>> ofLayer(layers.size() + 1);  // the first: of none
    for (Renderer* renderer : all.renderers) {
        if (!renderer->isShown || !isSeen(renderer->GetObject())) continue;
        if (!camera.Sees(renderer->GetBounds(), ShadowMargin)) continue;
        const CanvasLayer* owner = layers.empty() ? nullptr : LayerOf(renderer->GetObject(), layers);
        const auto place = std::find(layers.begin(), layers.end(), owner);
        // An owner of null is not found among the layers and lands in slot 0; layer i has slot i +
        // 1.
        ofLayer[place == layers.end() ? 0 : std::size_t(place - layers.begin()) + 1].push_back(renderer);
    }

    const Vec2 screen = canvas.GetSize();
    const Rect area{camera.viewport.x * screen.x, camera.viewport.y * screen.y,
                    camera.viewport.width * screen.x, camera.viewport.height * screen.y};
    // A clear background leaves the picture of earlier cameras in sight.
    if (camera.background.a > 0)
        canvas.AddBox({{}, area.Center(), {area.width, area.height}, area},
                      BoxStyle{.top = camera.background, .bottom = camera.background}, Color());
    // Models without a layer come first. Each layer's own models then go over its page and beneath
    // the next layer.
    PaintWorld(camera, ofLayer[0], area);
    for (std::size_t i = 0; i < layers.size(); ++i) {
        Canvas page(canvas, sprites, &camera, area);
        layers[i]->Draw(page);
        const Rect clip = layers[i]->GetModelClip();
        PaintWorld(camera, ofLayer[i + 1], clip.width > 0 ? clip : area);
    }
}

void ScreenPainter::PaintWorld(const Camera& camera, const std::vector<Renderer*>& renderers,
                               const Rect& clip) {
    if (renderers.empty()) return;
    const Vec2 screen = canvas.GetSize();
    // At least one pixel each way, since the aspect below divides by the height.
    const Vec2 size{std::max(camera.viewport.width * screen.x, 1.f),
                    std::max(camera.viewport.height * screen.y, 1.f)};
    canvas.Flush();  // may still need the last picture of a world
    const int samples = Device::GetQuality() >= GoodQuality ? 4 : 1;
    // A small picture in a widget has memory of its own: shared, both would be made anew in each frame.
    gl::Target& worldPicture = camera.isFramed ? framedWorld : wholeWorld;
    worldPicture.Resize(int(std::ceil(size.x * worldScale)), int(std::ceil(size.y * worldScale)), samples,
                        true);

    WorldView view = ViewOf(camera, size.x / size.y);
    view.isRich = samples > 1;
    if (!view.isRich) view.fineness = {.corners = 80, .ink = 17, .shadow = 26};
    view.shadowTaps = Device::GetShaderDetail() >= FineDetail ? 4 : 1;
    // Points to a local variable, so it is valid only until it is set back to null below.
    world.view = &view;
    for (Renderer* renderer : renderers) {
        // True for what is kept only because its shadow may reach into the picture. It is set anew
        // for each renderer, and `DrawSpot` reads it.
        view.isBeside = !camera.Sees(renderer->GetBounds());
        renderer->Draw(world);
    }
    view.isBeside = false;
    // A second round, so that `DrawLast` runs when all renderers have had their `Draw`.
    for (Renderer* renderer : renderers) renderer->DrawLast(world);
    // The counter runs over all drawing; the difference leaves only the world's share, summed over
    // all cameras since `Begin`.
    const Screen::Cost before = gl::GetCost();
    world.Paint(view, worldPicture);
    worldCost.calls += gl::GetCost().calls - before.calls;
    worldCost.triangles += gl::GetCost().triangles - before.triangles;
    world.view = nullptr;
    CanvasPainter::Picture finished;
    finished.texture = worldPicture.Flatten();
    const Vec2 corner = Vec2(camera.viewport.x, camera.viewport.y) * screen;
    // Laid out at full `size`, so a world drawn at a lower resolution is stretched here, while the
    // canvas around it stays sharp.
    canvas.AddPicture({{}, corner + size * 0.5f, size, clip}, finished);
}

}  // namespace rovane
