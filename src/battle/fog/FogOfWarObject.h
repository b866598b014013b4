#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class FogOfWar;
class Renderer;

/// Scenery that only shows while somebody sees it.
class FogOfWarObject final : public Component {
public:
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }

    void OnStart() override;
    void OnDestroy() override;
    static void Describe(Class<FogOfWarObject>& c);

private:
    void SetShown(bool);

    List<Ref<Renderer>> renderers = List<Ref<Renderer>>::Empty();
    bool isShown = true;
};

/// Shows its object's picture from the moment on that the fog has been lifted there.
class FogOfWarMaterialBinder final : public Component {
public:
    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(Class<FogOfWarMaterialBinder>& c);

private:
    Ref<FogOfWar> fog;
    Ref<Renderer> picture;
};

}  // namespace rovane
