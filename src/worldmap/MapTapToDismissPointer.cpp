/*
 * Hangs a pointer on a target through GUIFollow3D and waits for a tap; Set starts a delay of half
 * a second, which OnFrame runs down before it listens.
 */
#include "worldmap/MapTapToDismissPointer.h"

#include "core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "ui/show/GUIFollow3D.h"

namespace rovane {

void MapTapToDismissPointer::Set(const Ref<Object>& target, const std::optional<Action>& onTap) {
    DismissAction = onTap;
    Follow->Cam3D = Camera::Main();
    Follow->SetTarget(target);
    Follow->SetScaleHeight(50);
    ArmTimer = 0.5f;
}

void MapTapToDismissPointer::OnFrame() {
    if (ArmTimer > 0) {
        ArmTimer -= Time::Delta();
        return;
    }
    if (!Input::IsDown()) return;
    // With an action the pointer stays visible; hiding it is then up to that action.
    if (DismissAction)
        DismissAction->Run();
    else
        GetObject().SetActive(false);
}

void MapTapToDismissPointer::Describe(Class<MapTapToDismissPointer>& c) {
    FIELD(Follow).Needed();
}
COMPONENT(MapTapToDismissPointer);

}  // namespace rovane
