#pragma once

#include "battle/units/UnitBase.h"
#include "data/ZombieType.h"

namespace rovane {

class MissionMessageHelper;

/// Counts units of one kind that a scene brings to it, each once, and shows in the mission's message how many
/// there were.
class CountUnitTrigger final : public Component {
public:
    rovane::UnitType UnitType = rovane::UnitType::NONE;
    bool IsNeedSpecifyZombieType = false;
    ZombieType SpecifyZombieType = ZombieType::Zombie;
    int NumCount = 9999;
    EventList onReachNumCount;
    bool resetOnReach = false;
    UnitList ListUnit = UnitList::Empty();

    void AddUnit(Ref<Object> object);

    void OnStart() override;
    static void Describe(Class<CountUnitTrigger>& c);

private:
    bool IsCounted(const UnitBase& unit) const;
    void RefreshMessage();

    bool hasReached = false;
    Ref<MissionMessageHelper> missionMessage;
};

}  // namespace rovane
