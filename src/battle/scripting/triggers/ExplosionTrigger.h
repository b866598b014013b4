#pragma once

#include "engine/physics/LayerMask.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Something in a scene that blows up when it is told to, and hurts all around it alike.
class ExplosionTrigger final : public Component {
public:
    float explosionRadius = 0;
    float explosionDamage = 0;
    Ref<Object> visualPrefab;
    LayerMask m_TargetMask;
    bool DestroyAfterExplosion = true;
    bool ShouldTeleportToTriggerObj = false;  // goes off where that object is

    void StartExplosion(Ref<Object> trigger);

    void OnStart() override { Run(StartRoutine()); }
    static void Describe(Class<ExplosionTrigger>& c);

private:
    Routine StartRoutine();
};

}  // namespace rovane
