#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// The touch messages of its object as events, for data and for code: `Ui::Listen(object)->onClick.Set(this,
/// ...)`.
class Listener final : public Component {
public:
    Event<Ref<Object>> onClick;  // hands over the object
    Event<bool> onPress;
    Event<bool> onHover;
    Event<> onDragStart;
    Event<Vec2> onDrag;
    Event<> onDragEnd;
    Event<Ref<Object>> onDrop;  // hands over what was dropped
    Event<bool> onTooltip;

    void OnClick();
    void OnPress(bool isPressed);
    void OnHover(bool isOver);
    void OnDragStart();
    void OnDrag(Vec2 delta);
    void OnDragEnd();
    void OnDrop(Ref<Object> dropped);
    void OnTooltip(bool isShown);

    static void Describe(Class<Listener>& c);
};

}  // namespace rovane
