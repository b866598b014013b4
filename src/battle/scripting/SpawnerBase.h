#pragma once

#include "battle/units/UnitBase.h"

namespace rovane {

/// A place in a scene that puts units into the battle. Each unit keeps its distance from the others of its
/// wave along the whole patrol.
class SpawnerBase : public Component {
public:
    List<Ref<Object>> listPatrol = List<Ref<Object>>::Empty();
    bool IsLoopPatrol = false;
    bool IsPauseAtStart = false;
    List<Ref<Object>> listSpawnPosition = List<Ref<Object>>::Empty();  // empty: here
    bool isPaused = false;              // begins nothing new; what is under way goes on
    bool PreCacheWhenLoadScene = true;  // its units are made in advance

    void Pause() { isPaused = true; }
    void UnPause() { isPaused = false; }
    void SetPaused(bool paused) { isPaused = paused; }
    bool IsPaused() const { return isPaused; }

    /// Whether this unit is one of its own. A zombie that another spawner uses again no longer is.
    bool HasSpawned(const Ref<UnitBase>& unit) const;

    void OnCreate() override {}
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
