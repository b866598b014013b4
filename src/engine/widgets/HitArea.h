#pragma once

#include "core/Maths.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Makes its object feel fingers: what lies on top under the finger gets OnPress(bool), OnClick(),
/// OnHover(bool), OnDragStart(), OnDrag(Vec2 delta), OnDragEnd(), OnDrop(Ref<Object>) and OnTooltip(bool).
/// Controls add one to their object by themselves.
class HitArea final : public Component {
public:
    Vec2 center{0, 0};
    Vec2 size{0, 0};           // 0: the object's widget
    bool passesDrags = false;  // a drag that begins here is for the map below
    double cameAt = 0;         // under the fingers, by the clock of Touches

    Rect GetRect() const;  // in the object's space
    static void Ensure(Object& object);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<HitArea>& c);
};

}  // namespace rovane
