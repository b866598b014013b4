#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Switches or destroys one component.
class ComponentHelper final : public Component {
public:
    Ref<Component> target;

    void DestroyComponent(float delay);
    void EnableComponent();
    void DisableComponent();

    static void Describe(Class<ComponentHelper>& c);
};

}  // namespace rovane
