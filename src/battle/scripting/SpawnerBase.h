#pragma once

#include "battle/scripting/Pausable.h"
#include "battle/units/UnitBase.h"

namespace rovane {

/// A place in a scene that puts units into the battle. Each unit keeps its distance from the others of its
/// wave along the whole patrol. Paused it begins nothing new; what is under way goes on.
class SpawnerBase : public Component, public Pausable {
public:
    List<Ref<Object>> listPatrol = List<Ref<Object>>::Empty();
    bool IsLoopPatrol = false;
    List<Ref<Object>> listSpawnPosition = List<Ref<Object>>::Empty();  // empty: here
    bool PreCacheWhenLoadScene = true;                                 // its units are made in advance

    /// Whether this unit is one of its own. A zombie that another spawner uses again no longer is.
    bool HasSpawned(const Ref<UnitBase>& unit) const;
    static bool IsFromOneOf(const List<Ref<SpawnerBase>>& spawners,
                            const Ref<UnitBase>& unit);  // none: anybody is

    void OnStart() override { Run(StartRoutine()); }
    virtual Routine StartRoutine();  // over when the battle begins
    static void Describe(Class<SpawnerBase>& c);

protected:
    struct Place {
        Vec3 position;
        List<Vec3> patrol;
    };
    Vec3 ChooseSpawnBase() const;  // once for each wave
    Place ChoosePlace(Vec3 spawnBase, float range) const;

    UnitList spawnedUnits = UnitList::Empty();  // dead ones too
};

}  // namespace rovane
