#pragma once

#include "core/Shared.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Touch.h"

namespace rovane {

/// Something that a finger carries: its object, or a copy of it, until it is let go over another. The steps
/// are public because a hint may drive a real item by them; an override calls the base.
class DragItem : public Component {
public:
    NESTED_ENUM(Restriction, None, Horizontal, Vertical, PressAndHold)
    bool isInteractable = true;
    bool cloneOnDrag = false;
    Restriction restriction =
        Restriction::None;  // which way a drag must begin, so that a list can still scroll
    float holdTime = 1;     // seconds until PressAndHold begins
    Shared<Touch> touch;
    bool isPressed = false;
    bool isDragging = false;
    static List<Ref<DragItem>>& Dragged();  // all that are being carried

    // In this order.
    virtual void OnDragStart();                // may refuse: the restriction, a foreign touch
    virtual void StartDragging();              // makes the copy, if wanted
    virtual void OnClone(Ref<Object> source);  // the copy, told what it was made from
    virtual void OnDragDropStart();
    virtual void OnDragDropMove(Vec2 delta);
    virtual void OnDragDropRelease(Ref<Object> surface);  // what lies under the finger, or none
    virtual void OnDragDropEnd();

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);
    void OnDragEnd();

    static void Describe(Class<DragItem>& c);
};

}  // namespace rovane
