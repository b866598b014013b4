/*
 * Works on a target that OnCreate settles, so the calls that follow can share it.
 */
#include "battle/scripting/switches/ObjectHelper.h"

namespace rovane {

void ObjectHelper::OnCreate() {
    // A target set in the scene stays; only an empty one becomes the component's own object.
    if (!target) target = &GetObject();
}

void ObjectHelper::DestroyObject(float delay) {
    if (!target) return;
    if (delay > 0)
        Destroy(target, delay);
    else
        Destroy(target);
}

void ObjectHelper::EnableObject() {
    if (target) target->SetActive(true);
}

void ObjectHelper::DisableObject() {
    if (target) target->SetActive(false);
}

void ObjectHelper::Describe(Class<ObjectHelper>& c) {
    FIELD(target);
    METHOD(DestroyObject);
    METHOD(EnableObject);
    METHOD(DisableObject);
}
COMPONENT(ObjectHelper);

}  // namespace rovane
