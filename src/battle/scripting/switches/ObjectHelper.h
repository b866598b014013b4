#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Shows, hides or destroys one object; its own when none is given.
class ObjectHelper final : public Component {
public:
    Ref<Object> target;

    void DestroyObject(float delay);
    void EnableObject();
    void DisableObject();

    void OnCreate() override;
    static void Describe(Class<ObjectHelper>& c);
};

}  // namespace rovane
