/*
 * Gives animations and events calls without parameters for switching. The box calls do nothing
 * where the object has no box collider.
 */
#include "battle/scripting/switches/EnableHelper.h"

#include "engine/physics/BoxCollider.h"

namespace rovane {

void EnableHelper::EnableBox(bool isEnabled) {
    if (const Ref<BoxCollider> box = GetObject().Get<BoxCollider>()) box->SetEnabled(isEnabled);
}

void EnableHelper::Describe(Class<EnableHelper>& c) {
    METHOD(enableCollider);
    METHOD(disableCollider);
    METHOD(showGO);
    METHOD(hideGO);
}
COMPONENT(EnableHelper);

}  // namespace rovane
