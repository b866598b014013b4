#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Destroys, shows or hides the objects that an event names.
class LevelHelper final : public Component {
public:
    void DestroyObject(const Ref<Object>& object, float delay);
    void EnableObject(const Ref<Object>& object);
    void DisableObject(const Ref<Object>& object);

    static void Describe(Class<LevelHelper>& c);
};

}  // namespace rovane
