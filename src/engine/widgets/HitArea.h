#pragma once

#include <array>

#include "engine/scene/Object.h"

namespace rovane {

/// Makes its object feel fingers: what lies on top under the finger gets OnPress(bool), OnClick(),
/// OnHover(bool), OnDragStart(), OnDrag(Vec2 delta), OnDragEnd(), OnDrop(Ref<Object>) and OnTooltip(bool).
/// Controls add one to their object by themselves.
class HitArea final : public Component {
public:
    Vec2 center{0, 0};
    Vec2 size{0, 0};           // 0: as large as the object's widget, and never smaller than a finger needs
    bool passesDrags = false;  // a drag that begins here is for the map below

    std::array<Vec3, 4> GetWorldCorners() const;
    static void Ensure(Object& object);

    static void Describe(Class<HitArea>& c);
};

}  // namespace rovane
