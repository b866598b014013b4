/*
 * Keeps the shared DrawList up to date: renderers and canvas layers enter it when switched on and
 * leave it when switched off.
 */
#include "engine/render/Renderer.h"

#include "core/Host.h"
#include "engine/render/CanvasLayer.h"
#include "engine/render/gl/DrawList.h"

namespace rovane {

// Pools switch hundreds on and off, so leaving is a swap and the order of solids means nothing.
void Renderer::OnEnable() {
    std::vector<Renderer*>& all = Single<DrawList>().renderers;
    place = int(all.size());
    all.push_back(this);
}

void Renderer::OnDisable() {
    std::vector<Renderer*>& all = Single<DrawList>().renderers;
    if (place < 0) return;
    // When this renderer is itself the last, the swap works on itself, so its own place is set to
    // -1 only after that.
    all.back()->place = place;
    all[std::size_t(place)] = all.back();
    all.pop_back();
    place = -1;
}

// Starts as a point at the middle and takes in all eight corners, since after a turn any of them
// may be outermost. Corner 5 is high x, low y, high z.
Bounds Renderer::BoundsAround(Vec3 low, Vec3 high) const {
    const Object& object = GetObject();
    Bounds bounds{object.ToWorld((low + high) * 0.5f), Vec3(0)};
    for (int corner = 0; corner < 8; ++corner)
        bounds.Include(object.ToWorld(
            {corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z}));
    return bounds;
}

void Renderer::Describe(Class<Renderer>& c) {
    FIELD(isShown);
}

void CanvasLayer::ShowLayer() {
    // Leaving first keeps a layer that is shown twice from standing in the list twice.
    HideLayer();
    Single<DrawList>().layers.push_back(this);
}

void CanvasLayer::HideLayer() {
    if (Host::HasCurrent()) std::erase(Single<DrawList>().layers, this);
}

}  // namespace rovane
