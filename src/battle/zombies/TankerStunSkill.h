#pragma once

#include "battle/units/UnitKinds.h"
#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;
class ZombieBase;

/// A heavy zombie throws once: at the first vehicle that comes near enough. Whoever stands around the vehicle
/// is hurt, and vehicles are held there for a while. A body that comes out of the pool again throws no second
/// time.
class TankerStunSkill final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<TankerStunSkill>& c);

private:
    Routine ThrowRoutine(Ref<UnitBase> vehicle);
    Routine HoldStillRoutine(float seconds);

    float stunTime = 0;
    float throwDamage = 0;
    float throwRadius = 0;
    float throwRange = 0;
    Ref<ZombieBase> zombie;
    bool thrown = false;
    float scanClock = 0;
};

}  // namespace rovane
