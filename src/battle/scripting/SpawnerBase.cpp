/*
 * Holds what spawners share: the wait for the battle, the choice of places and the test of whose a
 * unit is. ChooseSpawnBase gives a wave its centre, and ChoosePlace scatters units around it and
 * shifts their patrol alike.
 */
#include "battle/scripting/SpawnerBase.h"

#include <algorithm>

#include "battle/control/ListRandom.h"
#include "battle/zombies/ZombieBase.h"
#include "ui/tools/BattleState.h"

namespace rovane {

Routine SpawnerBase::StartRoutine() {
    // Comes before the wait, so an UnPause that arrives during it still holds when the battle
    // begins.
    ApplyPauseAtStart();
    co_await Until([] { return BattleState::IsBattleOn(); });
}

bool SpawnerBase::HasSpawned(const Ref<UnitBase>& unit) const {
    if (!unit || !spawnedUnits.Contains(unit)) return false;
    const auto* const zombie = dynamic_cast<const ZombieBase*>(unit.Get());
    return !zombie || zombie->MySpawner == Ref<const SpawnerBase>(this);
}

bool SpawnerBase::IsFromOneOf(const List<Ref<SpawnerBase>>& spawners, const Ref<UnitBase>& unit) {
    // An empty list accepts even a null unit, while a list of nothing but nulls accepts nobody.
    return spawners.IsEmpty() || std::ranges::any_of(spawners, [&](const Ref<SpawnerBase>& spawner) {
               return spawner && spawner->HasSpawned(unit);
           });
}

// Null places are dropped before the draw, so they cannot be picked.
Vec3 SpawnerBase::ChooseSpawnBase() const {
    List<Ref<Object>> places = List<Ref<Object>>::Empty();
    for (const Ref<Object>& place : listSpawnPosition)
        if (place) places.Add(place);
    return places.IsEmpty() ? GetObject().GetPosition() : ListRandom::Pick(places)->GetPosition();
}

SpawnerBase::Place SpawnerBase::ChoosePlace(Vec3 spawnBase, float range) const {
    Vec3 offset(0);
    offset.x = Random::Float(-range, range);
    offset.z = Random::Float(-range, range);
    // One offset serves both: with (1.5, 0, -1), a base at (10, 0, 10) gives (11.5, 0, 9), and a
    // patrol point at (20, 0, 10) becomes (21.5, 0, 9).
    Place place{spawnBase + offset, List<Vec3>::Empty()};
    for (const Ref<Object>& point : listPatrol)
        if (point) place.patrol.Add(point->GetPosition() + offset);
    return place;
}

void SpawnerBase::Describe(Class<SpawnerBase>& c) {
    c.Base<Pausable>();
    FIELD(listPatrol);
    FIELD(IsLoopPatrol);
    FIELD(listSpawnPosition);
    FIELD(PreCacheWhenLoadScene);
}

}  // namespace rovane
