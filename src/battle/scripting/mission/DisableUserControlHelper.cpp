/*
 * Locks and unlocks the player's touch input when a scene asks for it. Both methods act on the
 * battle's own camera through one static setter, which other scripts can call with a camera of
 * their choice.
 */
#include "battle/scripting/mission/DisableUserControlHelper.h"

#include "battle/control/GameManager.h"
#include "battle/touch/TouchDrawingInput.h"
#include "engine/camera/TouchCamera.h"

namespace rovane {

void DisableUserControlHelper::DisableControl() {
    SetLocked(GameManager::GetView(), true);
}
void DisableUserControlHelper::EnableControl() {
    SetLocked(GameManager::GetView(), false);
}

// No lock count is kept, so a single unlock undoes however many locks came before. Without a
// camera only the touch drawing is switched.
void DisableUserControlHelper::SetLocked(const Ref<TouchCamera>& camera, bool isLocked) {
    if (const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance()) touch->SetDrawMode(isLocked);
    if (camera) camera->IsLockDragging = camera->IsLockPiching = isLocked;
}

void DisableUserControlHelper::Describe(Class<DisableUserControlHelper>& c) {
    METHOD(DisableControl);
    METHOD(EnableControl);
}
COMPONENT(DisableUserControlHelper);

}  // namespace rovane
