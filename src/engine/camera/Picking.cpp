/*
 * Turns the taps and drags reported by the Gestures on its own object into a selected collider and
 * a move of that collider's object along the camera's reference plane. A tap goes through FindAt
 * to Select; a drag runs from StartMove over Move to EndMove, with `isMoving` set in between. Each
 * Move reckons from `startPosition`, not from the last place, so rounding errors do not add up.
 */
#include "engine/camera/Picking.h"

#include <cmath>

#include "engine/camera/Gestures.h"
#include "engine/camera/TouchCamera.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/widgets/TapSound.h"

namespace rovane {

Picking::Picking() : mask(~LayerMask::Of({"Background"})) {}

void Picking::OnStart() {
    camera = GetObject().Get<TouchCamera>();
    const Ref<Gestures> gestures = GetObject().Get<Gestures>();
    if (!camera || !gestures) return;
    gestures->onClick.Add(this, [this](Vec2 point, bool, bool isLong) {
        if (!isLong) Tap(point);
    });
    gestures->onDragStart.Add(this, [this](Vec2 point, bool) { StartMove(point); });
    // The correction takes the slip out of the way: with a threshold of 10 pixels and a finger
    // first seen 25 to the right it is -10, so the object starts with 15.
    gestures->onDragUpdate.Add(
        this, [this](Vec2 start, Vec2 now, Vec2 correction) { Move(start, now + correction); });
    gestures->onDragStop.Add(this, [this] { EndMove(); });
}

void Picking::OnDisable() {
    EndMove();
}

Ref<Object> Picking::GetSelected() const {
    return selected ? &selected->GetObject() : nullptr;
}

void Picking::Select(Ref<Collider> collider) {
    // Picking the same collider again skips Release: `picked` fires once more, without `unpicked`.
    if (collider != selected) Release();
    selected = collider;
    if (!selected) return;
    TapSound::Play();
    picked.Fire(GetSelected());
}

void Picking::Release() {
    // Must come before `selected` is cleared, or `moveEnded` would have no object to hand over.
    EndMove();
    const Ref<Object> former = GetSelected();
    selected = nullptr;
    if (former) unpicked.Fire(former);
}

/// What hangs on an object, as a sign does, is picked with it.
static Ref<Collider> FindCarrier(const Ref<Collider>& hit) {
    const Ref<Object> parent = hit->GetObject().GetParent();
    const Ref<Collider> carrier = parent ? parent->GetInParents<Collider>() : nullptr;
    return carrier ? carrier : hit;
}

// The mask sorts only what the ray meets; the carrier is returned whatever its layer.
Ref<Collider> Picking::FindAt(Vec2 point) const {
    const Ray ray = camera->GetCamera()->ScreenRay(point);
    const std::optional<Hit> hit = Physics::Raycast(ray.origin, ray.direction, Physics::Far, mask);
    return hit ? FindCarrier(hit->collider) : nullptr;
}

void Picking::Tap(Vec2 point) {
    if (IsActiveAndEnabled() && TouchCamera::IsDraggableCamera() && camera->GetCamera())
        Select(FindAt(point));
}

void Picking::StartMove(Vec2 point) {
    if (!IsActiveAndEnabled() || !TouchCamera::IsDraggableCamera() || !camera->GetCamera()) return;
    const Ray ray = camera->GetCamera()->ScreenRay(point);
    // Asks this one collider instead of the world, so nothing in front of it can block the drag.
    const auto isUnder = [&](const Ref<Collider>& each) {
        return each && each->Raycast(ray.origin, ray.direction, Physics::Far);
    };
    if (!isUnder(selected)) {
        if (!isUnder(loose)) return;
        Select(loose);
    }
    // Works in either order of the two drag handlers: the camera's StartDrag refuses once this is
    // set, and its UpdateDrag lets go if it had begun.
    camera->OnDragSceneObject();
    isMoving = true;
    startPosition = GetSelected()->GetPosition();
    moveStarted.Fire(GetSelected());
}

void Picking::Move(Vec2 start, Vec2 current) {
    if (!isMoving || !selected) return;
    const Ref<Camera> lens = camera->GetCamera();
    const Vec3 way = camera->GetIntersectionPoint(lens->ScreenRay(current)) -
                     camera->GetIntersectionPoint(lens->ScreenRay(start));
    Vec2 steps = camera->ProjectVector3(way);
    // Rounds the way, not the place: with a size of 1, a way of 1.6 takes an object from 3.3 to
    // 5.3.
    if (snapUnitSize > 0)
        steps = {std::round(steps.x / snapUnitSize) * snapUnitSize,
                 std::round(steps.y / snapUnitSize) * snapUnitSize};
    const Ref<Object> object = GetSelected();
    const Vec3 place =
        camera->WithPlaneCoordinates(startPosition, camera->ProjectVector3(startPosition) + steps);
    if (place == object->GetPosition()) return;
    object->SetPosition(place);
    moved.Fire(object);
}

void Picking::EndMove() {
    if (!isMoving) return;
    // Cleared before the event, so a handler that calls Release does not end the move twice.
    isMoving = false;
    if (selected) moveEnded.Fire(startPosition, GetSelected());
}

void Picking::Describe(Class<Picking>& c) {
    FIELD(snapUnitSize).Range(0, 1000);
    FIELD(mask);
    FIELD(picked);
    FIELD(unpicked);
    FIELD(moveStarted);
    FIELD(moved);
    FIELD(moveEnded);
    METHOD(GetSelected);
    METHOD(Release);
}
COMPONENT(Picking);

}  // namespace rovane
