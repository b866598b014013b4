/*
 * Lets scene events act on one chosen component; every call does nothing while that reference is
 * empty.
 */
#include "battle/scripting/switches/ComponentHelper.h"

namespace rovane {

void ComponentHelper::DestroyComponent(float delay) {
    if (!target) return;
    // Zero or a negative delay takes the overload without a delay.
    if (delay > 0)
        Destroy(target, delay);
    else
        Destroy(target);
}

void ComponentHelper::EnableComponent() {
    if (target) target->SetEnabled(true);
}

void ComponentHelper::DisableComponent() {
    if (target) target->SetEnabled(false);
}

void ComponentHelper::Describe(Class<ComponentHelper>& c) {
    FIELD(target).Needed();
    METHOD(DestroyComponent);
    METHOD(EnableComponent);
    METHOD(DisableComponent);
}
COMPONENT(ComponentHelper);

}  // namespace rovane
