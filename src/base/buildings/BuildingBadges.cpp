/*
 * Keeps the badges over the buildings clear of the signs on the screen. Each pass collects the
 * rectangles of the visible signs in the screen's own coordinates, brings the badges' corners into
 * the same coordinates and tests for overlap. It measures from the place noted in OnCreate, so the
 * shifts of earlier frames never add up.
 */
#include "base/buildings/BuildingBadges.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Sprite.h"
#include "ui/show/GUIFollow3D.h"

namespace rovane {

void BuildingBadges::OnCreate() {
    home = GetObject().GetLocalPosition();
}

static std::vector<Rect> FindSigns(const Object& screen) {
    std::vector<Rect> signs;
    for (const Ref<GUIFollow3D>& sign : screen.GetAllInChildren<GUIFollow3D>())
        for (const Ref<Widget>& part : sign->GetObject().GetAllInChildren<Widget>()) {
            const bool isGroup = part->GetClass().Name() == "Widget";  // nothing is seen of it
            if (!isGroup && part->GetFinalAlpha() > 0) signs.push_back(part->GetRectIn(screen));
        }
    return signs;
}

void BuildingBadges::KeepClear(const Object& screen, const Camera& world) {
    const Ref<Camera> own = Camera::ForLayer(screen.GetLayer());
    if (!own) return;
    const auto toScreen = [&](Vec3 place) {
        return Vec2(screen.ToLocal(own->FromScreen(world.ToScreen(place))));
    };
    const std::vector<Rect> signs = FindSigns(screen);
    const auto isClear = [&](const Ref<Sprite>& badge) {
        const std::array<Vec3, 4> corners = badge->GetWorldCorners();
        // Corners 0 and 2 are taken as opposite ones, so these two are enough for an upright
        // rectangle.
        const Vec2 low = toScreen(corners[0]), size = toScreen(corners[2]) - low;
        const Rect place{low.x, low.y, size.x, size.y};
        return std::ranges::none_of(signs, [&](const Rect& sign) { return sign.Overlaps(place); });
    };
    for (const Ref<BuildingBadges>& badges : Scenes::FindAll<BuildingBadges>()) {
        Object& root = badges->GetObject();
        const List<Ref<Sprite>> shown = root.GetAllInChildren<Sprite>();
        bool areClear = false;
        for (const float lower : {0.0f, 2.4f, 3.6f}) {  // down to its doorstep
            // The drop is turned by the root's own rotation, so it runs along the badges' downward
            // axis and not their parent's.
            root.SetLocalPosition(badges->home - root.GetLocalRotation() * Vec3(0, lower, 0));
            areClear = std::ranges::all_of(shown, isClear);
            if (areClear) break;
        }
        // If no height is clear, the root stays 3.6 lower and becomes invisible; the next pass
        // tries again from home.
        Widget::FrameOf(root)->alpha = areClear ? 1 : 0;
    }
}

void BuildingBadges::Describe(Class<BuildingBadges>&) {}
COMPONENT(BuildingBadges);

}  // namespace rovane
