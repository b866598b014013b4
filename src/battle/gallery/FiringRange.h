#pragma once

#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

class AlliedSoliderBase;
class UnitBase;

/// One weapon at work against somebody who bears everything.
struct FiringLane {
    std::string weapon;
    WeaponType type = WeaponType::SWORD;
    float distance = 1;

    // What came of it.
    int hits = 0;
    float damage = 0;
    float damagePerSecond = 0;
    int ammunition = 0;  // left in the clip
    int clip = 0;

    Ref<AlliedSoliderBase> shooter;
    Ref<UnitBase> target;

    static void Describe(Class<FiringLane>& c);
};

/// Puts a soldier with each weapon into a lane of its own and counts what he does. The scripted run of the
/// range reads the lanes.
class FiringRange final : public Component {
public:
    Ref<Object> dummy;  // copied for each lane
    List<Shared<FiringLane>> lanes = List<Shared<FiringLane>>::Empty();
    float width = 4;  // of a lane
    int level = 1;    // of all weapons
    float elapsed = 0;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<FiringRange>& c);

private:
    Routine Prepare();
    void Fill(const Shared<FiringLane>& lane, Vec3 place);
};

}  // namespace rovane
