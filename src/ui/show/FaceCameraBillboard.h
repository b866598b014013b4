#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Camera;

/// Turns about the vertical axis until it faces the battle's camera.
class FaceCameraBillboard final : public Component {
public:
    void OnLateFrame() override;
    static void Describe(Class<FaceCameraBillboard>& c);

private:
    Ref<Camera> camera;
};

}  // namespace rovane
