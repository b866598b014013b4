/*
 * Takes the object as a parameter of each call, so one component can serve many objects. An empty
 * reference is ignored, and a delay is passed on unchanged.
 */
#include "battle/scripting/switches/LevelHelper.h"

namespace rovane {

void LevelHelper::DestroyObject(const Ref<Object>& object, float delay) {
    if (object) Destroy(object, delay);
}

void LevelHelper::EnableObject(const Ref<Object>& object) {
    if (object) object->SetActive(true);
}

void LevelHelper::DisableObject(const Ref<Object>& object) {
    if (object) object->SetActive(false);
}

void LevelHelper::Describe(Class<LevelHelper>& c) {
    METHOD(DestroyObject);
    METHOD(EnableObject);
    METHOD(DisableObject);
}
COMPONENT(LevelHelper);

}  // namespace rovane
