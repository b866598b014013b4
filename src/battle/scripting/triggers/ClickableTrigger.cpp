/*
 * Recognises a tap over several frames: a press must begin on this object, stay nearly still and
 * end with one finger. The object is put on the trigger layer at creation, because the ray tests
 * that layer alone.
 */
#include "battle/scripting/triggers/ClickableTrigger.h"

#include <algorithm>
#include <array>

#include "battle/touch/TouchDrawingInput.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/widgets/Touches.h"

namespace rovane {

static const int TriggerLayer = GetLayer("Trigger");

void ClickableTrigger::OnCreate() {
    GetObject().SetLayer(TriggerLayer);
}

bool ClickableTrigger::IsPointedAt(const Camera& camera) const {
    const Ray ray = camera.ScreenRay(Input::Pointer());
    std::array<Hit, 32> hits;
    const int count =
        Physics::RaycastAll(ray.origin, ray.direction, 1000, LayerMask::OfLayer(TriggerLayer), hits);
    // Looks through all the hits returned, not just the nearest, so another trigger in front does
    // not block the tap.
    return std::any_of(hits.begin(), hits.begin() + count,
                       [this](const Hit& hit) { return &hit.collider->GetObject() == &GetObject(); });
}

void ClickableTrigger::OnFrame() {
    if ((TriggerOnce && wasClicked) || Input::Fingers().empty()) return;
    const Input::Finger& finger = Input::Fingers().front();
    if (finger.began) {
        const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
        // Decided only when the finger goes down; sliding onto the object later does not count as
        // a press.
        isPressed = touch && touch->cam3D && !touch->IsPointerOverUI() && IsPointedAt(*touch->cam3D);
        if (isPressed) touch->UsePress();
    }
    // Whoever looks round or zooms with a finger on a drum wants to keep it.
    if (Input::Fingers().size() > 1 || Distance(finger.start, finger.position) > Touches::GetSlip())
        isPressed = false;
    if (!isPressed || !finger.ended) return;
    // Reset before the test for cancellation, so a canceled touch leaves no press behind.
    isPressed = false;
    if (finger.isCanceled) return;
    wasClicked = true;
    EventList.Fire();
}

void ClickableTrigger::Describe(Class<ClickableTrigger>& c) {
    FIELD(TriggerOnce);
    FIELD(EventList).Needed();
}
COMPONENT(ClickableTrigger);

}  // namespace rovane
