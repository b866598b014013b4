#pragma once

#include "core/Shared.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Touch.h"

namespace rovane {

/// Something that a finger carries: its object, or a copy of it, until it is let go over another. The steps
/// are public because a hint may drive a real item by them; an override calls the base.
///
/// A carried item is drawn above all others, takes no touches, and keeps no place in its Grid.
class DragItem : public Component {
public:
    NESTED_ENUM(Restriction, None, Horizontal, Vertical, PressAndHold)
    bool isInteractable = true;
    bool cloneOnDrag = false;
    Restriction restriction = Restriction::None;  // how a drag must begin, so that a list can still scroll
    float holdTime = 0.4f;                        // seconds until PressAndHold begins
    Shared<Touch> touch;                          // that presses or carries it
    bool isPressed = false;
    bool isDragging = false;
    static List<Ref<DragItem>>& Dragged();  // all that are being carried

    // In this order.
    virtual void OnDragStart();                // may refuse: the restriction, a foreign touch
    virtual void StartDragging();              // makes the copy, if wanted
    virtual void OnClone(Ref<Object> source);  // on the copy
    virtual void OnDragDropStart();
    virtual void OnDragDropMove(Vec2 delta);              // canvas units
    virtual void OnDragDropRelease(Ref<Object> surface);  // what lies under the finger, or none
    virtual void OnDragDropEnd();

    bool IsCopy() const { return isCopy; }
    /// Made by StartDragging and still carried; none without cloneOnDrag.
    Ref<DragItem> GetCopy() const { return copy; }

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);
    void OnDragEnd();

    static void Describe(Class<DragItem>& c);

private:
    bool HasLeftList() const;

    Ref<DragItem> copy;
    Ref<Object> home;
    Vec3 homePlace{0, 0, 0};
    float held = 0;
    bool isCopy = false;
    bool isLanding = false;  // on its way home
};

}  // namespace rovane
