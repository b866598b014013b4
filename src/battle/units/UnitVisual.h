#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Model;
class Renderer;
class UnitBase;

/// What a unit looks and sounds like.
class UnitVisual final : public Component {
public:
    Ref<Model> mainMesh;  // takes a look out of the group `VisualGrpName`
    std::string VisualGrpName;
    Ref<Object> weaponMesh;  // hidden while the unit has its hands full
    Ref<Object> arrow;       // of a bow
    Ref<Object> ChestBond;   // where it bleeds
    List<std::string> FX_Impacts;
    List<std::string> SFX_Impacts;
    std::string FX_Stun;
    std::string FX_Die;
    float DelayFXDie = 0.6f;
    List<std::string> SFX_Die;

    void Hide() { SetShown(false); }
    void Show() { SetShown(true); }
    bool IsShown() const { return isShown; }
    /// Draws a look from the group. Runs by itself at the start, and again for a reused unit.
    Routine LoadVisualMesh();
    bool IsMeshReady() const { return meshReady; }

    void OnCreate() override;
    void OnStart() override;
    static void Describe(Class<UnitVisual>& c);

private:
    void SetShown(bool);
    Routine StartRoutine();

    List<Ref<Renderer>> rendererCache;
    Ref<UnitBase> ownerUnit;
    bool meshReady = true;
    bool isShown = true;
};

}  // namespace rovane
