#pragma once

#include "core/Dict.h"
#include "engine/resources/Asset.h"
#include "engine/scene/Object.h"

namespace rovane {

class Model;
class ModelLook;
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

    void Flash();  // it has been hit: ours turn red, others white
    /// A blow from there lifts a zombie off its feet; a dead one lands farther away. The height is metres.
    void ThrowBack(Vec3 from, float height);
    void LeapFrom(Vec3 place);  // to where it has just been put, near there
    void Hide() { SetShown(false); }
    void Show() { SetShown(true); }
    bool IsShown() const { return isShown; }
    void LoadVisualMesh();  // draws a look from the group; by itself at the start
    void InitUnit();        // for a new life: shown, in the look that it has been given for it

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    static void Describe(Class<UnitVisual>& c);

private:
    void SetShown(bool);
    Routine StartRoutine();

    List<Ref<Renderer>> rendererCache;
    Ref<UnitBase> ownerUnit;
    std::string templateGroup, loadedGroup;
    Asset<ModelLook> templateLook;
    Dict<Color> templateColors;
    bool isShown = true;
};

}  // namespace rovane
