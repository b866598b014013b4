#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Flies the touch camera beside it to a view of something.
class CameraFocus final : public Component {
public:
    float seconds = 0.5f;

    void FocusOn(Vec3 point);
    void FocusOn(Ref<Object> object);
    static void Describe(Class<CameraFocus>& c);
};

}  // namespace rovane
