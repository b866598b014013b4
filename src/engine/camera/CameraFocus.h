#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Flies the touch camera beside it to a view of something.
class CameraFocus final : public Component {
public:
    float seconds = 0.5f;
    Vec3 aside{0};  // the middle of the picture lies so far from it

    void FocusOn(Vec3 point);
    void FocusOn(Ref<Object> object);
    static void Describe(Class<CameraFocus>& c);
};

}  // namespace rovane
