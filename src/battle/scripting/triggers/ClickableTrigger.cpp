#include "battle/scripting/triggers/ClickableTrigger.h"

#include <array>

#include "battle/touch/TouchDrawingInput.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

namespace rovane {

static const int TriggerLayer = GetLayer("Trigger");

void ClickableTrigger::OnCreate() {
    GetObject().SetLayer(TriggerLayer);
}

void ClickableTrigger::OnFrame() {
    if ((TriggerOnce && wasClicked) || !Input::IsDown()) return;
    const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
    if (!touch || !touch->cam3D || touch->IsPointerOverUI()) return;
    const Ray ray = touch->cam3D->ScreenRay(Input::Pointer());
    std::array<Hit, 32> hits;
    const int count =
        Physics::RaycastAll(ray.origin, ray.direction, 1000, LayerMask::OfLayer(TriggerLayer), hits);
    for (int i = 0; i < count; ++i) {
        if (&hits[std::size_t(i)].collider->GetObject() != &GetObject()) continue;
        wasClicked = true;
        touch->UsePress();
        EventList.Fire();
    }
}

void ClickableTrigger::Describe(Class<ClickableTrigger>& c) {
    FIELD(TriggerOnce);
    FIELD(EventList).Needed();
}
COMPONENT(ClickableTrigger);

}  // namespace rovane
