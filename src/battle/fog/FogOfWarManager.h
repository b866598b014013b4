/*
 * Ties together the layers, revealers and scenery of a battle. Instance only searches the scenes
 * and can come back empty, while EnsureInstance adds a manager when there is none.
 */
#pragma once

#include "battle/units/UnitKinds.h"
#include "engine/scene/Scenes.h"

namespace rovane {

class FogOfWar;
class FogOfWarObject;
class FogOfWarRevealer;

/// Knows who lifts the fog of a battle, and hides whom nobody sees. Made on first use.
class FogOfWarManager final : public Component {
public:
    static Ref<FogOfWarManager> Instance() { return Scenes::Find<FogOfWarManager>(); }
    static Ref<FogOfWarManager> EnsureInstance();

    // The first layer is the one that revealers and material binders take as theirs.
    List<Ref<FogOfWar>> FoWList = List<Ref<FogOfWar>>::Empty();
    List<Ref<FogOfWarRevealer>> FoWRevealerList = List<Ref<FogOfWarRevealer>>::Empty();
    List<Ref<FogOfWarObject>> FowObjList = List<Ref<FogOfWarObject>>::Empty();
    List<UnitType> ListHideByFog{UnitType::ZOMBIE};

    void RegisterFog(const Ref<FogOfWar>& layer);
    void AddRevealer(const Ref<FogOfWarRevealer>& revealer);
    void RemoveRevealer(const Ref<FogOfWarRevealer>& revealer) { FoWRevealerList.Remove(revealer); }

    void OnFrame() override;
    static void Describe(Class<FogOfWarManager>& c);

private:
    bool IsSeen(Vec3 point) const;
    void HideUnits() const;

    // Its remainder by four picks the units whose turn it is.
    int frameCounter = 0;
};

}  // namespace rovane
