/*
 * Fits two sprites to one area.
 */
#include "engine/helpers/AreaMarker.h"

#include "core/geometry/Boundary.h"
#include "engine/render/SpriteView.h"

namespace rovane {

void AreaMarker::Show(const Boundary& area, Color inner, Color outer) {
    const Vec2 center = area.GetCenter();
    // The area's y becomes the world's z, and 0.1 of height lifts the marker off the zero level.
    GetObject().SetPosition({center.x, 0.1f, center.y});
    spIn->size = spOut->size = area.GetSize();
    spIn->color = inner;
    spOut->color = outer;
}

void AreaMarker::Describe(Class<AreaMarker>& c) {
    FIELD(spIn).Needed();
    FIELD(spOut).Needed();
    METHOD(Show);
}
COMPONENT(AreaMarker);

}  // namespace rovane
