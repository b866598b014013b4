#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;

/// Blows its unit up: when an enemy comes near, or when it is told to. Zombies are never hurt by it.
class SelfExplosion final : public Component {
public:
    float rangeBoom = 0;  // how near an enemy sets it off; 0: nobody does
    float explosionRadius = 0;
    float explosionDamage = 0;  // the same to all within the radius

    std::string SFX_Swell;  // heard when an enemy is nearly there; empty: nothing

    void Setup(float range, float radius, float damage);  // armed again
    void Explode();
    bool HasExploded() const { return hasExploded; }
    void SetTeam(int team) { teamId = team; }  // that it spares

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<SelfExplosion>& c);

private:
    void Warn();

    Ref<UnitBase> ownerUnit;
    bool hasExploded = false;
    int teamId = -1;
    float checkTimer = 0;
    bool hasSwollen = false;
};

}  // namespace rovane
