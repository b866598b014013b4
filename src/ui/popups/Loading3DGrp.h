#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Renderer;

/// The moving figure of the loading screens. Made once, then shown and hidden.
class Loading3DGrp final : public Component {
public:
    static Ref<Loading3DGrp> instance;
    /// Shows it.
    static Ref<Loading3DGrp> Create();
    /// Hides it unless another loading screen still shows it.
    static void Release();

    void Show3D();
    void Hide3d();

    void OnCreate() override;
    void OnLateFrame() override;  // lies right above whatever loading screen shows it
    static void Describe(Class<Loading3DGrp>& c);

private:
    Ref<Renderer> meshRenderer;
};

}  // namespace rovane
