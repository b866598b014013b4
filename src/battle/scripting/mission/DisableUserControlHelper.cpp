#include "battle/scripting/mission/DisableUserControlHelper.h"

#include "battle/control/GameManager.h"
#include "battle/touch/TouchDrawingInput.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"

namespace rovane {

Ref<TouchCamera> DisableUserControlHelper::GetBattleCamera() {
    const Ref<GameManager> battle = GameManager::Instance();
    return battle && battle->cam3D ? battle->cam3D->GetObject().Get<TouchCamera>() : nullptr;
}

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
