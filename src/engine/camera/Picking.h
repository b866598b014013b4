#pragma once

#include "core/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "engine/scene/Event.h"

namespace rovane {

class TouchCamera;

/// Selects the object whose collider is tapped, and drags it over the ground in steps. A drag that begins on
/// the selection, or on what lies loose, moves that, not the camera. Stands beside a TouchCamera. The events
/// hand over the collider's object.
class Picking final : public Component {
public:
    float snapUnitSize = 1;  // from where the drag began; 0: no steps
    LayerMask mask;          // what can be selected; from the start all but "Background"
    Ref<Collider> loose;     // still looks for its place: no tap is needed first, whatever stands before it

    Event<Ref<Object>> picked;    // with each tap on it
    Event<Ref<Object>> unpicked;  // another one was picked, a tap met nothing, or `Release`
    Event<Ref<Object>> moveStarted;
    Event<Ref<Object>> moved;            // by a step
    Event<Vec3, Ref<Object>> moveEnded;  // where it stood before

    Picking();
    void Select(Ref<Collider> collider);
    void Release();
    Ref<Object> GetSelected() const;
    /// What a tap there would select.
    Ref<Collider> FindAt(Vec2 point) const;

    void OnStart() override;
    void OnDisable() override;
    static void Describe(Class<Picking>& c);

private:
    void Tap(Vec2 point);
    void StartMove(Vec2 point);
    void Move(Vec2 start, Vec2 current);
    void EndMove();

    Ref<TouchCamera> camera;
    Ref<Collider> selected;
    bool isMoving = false;
    Vec3 startPosition{0};
};

}  // namespace rovane
