/*
 * Sorts each reported death by where the zombie came from and fires the rows whose number is
 * reached by it. OnZombieDie first raises the shared totals, then asks Count for every row how far
 * its own kind has come. Rows for certain spawners keep their tally in the row itself, the others
 * read the shared totals.
 */
#include "battle/scripting/triggers/CountZombieDieTrigger.h"

#include "battle/scripting/SpawnerBase.h"
#include "battle/zombies/ZombieBase.h"

namespace rovane {

bool CountZombieDieData::HasSpawner(const Ref<SpawnerBase>& spawner) const {
    return spawner && SpecificSpawner.Contains(spawner);
}

void CountZombieDieData::Describe(Class<CountZombieDieData>& c) {
    FIELD(Name);
    FIELD(Type);
    FIELD(ZombieDieCount);
    FIELD(Events);
    FIELD(SpecificSpawner);
}

void CountZombieDieTrigger::OnStart() {
    ApplyPauseAtStart();
}

void CountZombieDieTrigger::OnZombieDie(const Ref<ZombieBase>& zombie) {
    if (isPaused) return;
    ++CountAll;
    ++(zombie->bornFromSpawner ? CountSpawner : CountSetup);
    // Only the exact number fires: with ZombieDieCount 5 the fifth death of the kind does, the
    // sixth does not. A death of another kind gives 0, which must not match a row that asks for 0.
    for (const Shared<CountZombieDieData>& data : CountZombieData.Copy())
        if (const int count = Count(*data, *zombie); count > 0 && count == data->ZombieDieCount)
            data->Events.Fire();
}

/// How many of its kind have died with this one; 0 for a zombie of another kind.
int CountZombieDieTrigger::Count(CountZombieDieData& data, const ZombieBase& zombie) const {
    switch (data.Type) {
        case ZombieDieCountType::FromSpawner: return zombie.bornFromSpawner ? CountSpawner : 0;
        case ZombieDieCountType::Setup: return zombie.bornFromSpawner ? 0 : CountSetup;
        case ZombieDieCountType::All: return CountAll;
        case ZombieDieCountType::FromSpecificSpawner:
            // This raises the row's own tally, so Count may be called only once for each row and
            // death.
            return zombie.bornFromSpawner && data.HasSpawner(zombie.MySpawner) ? ++data.CountSpecificSpawner
                                                                               : 0;
    }
    return 0;
}

void CountZombieDieTrigger::Describe(Class<CountZombieDieTrigger>& c) {
    c.Base<Pausable>();
    FIELD(CountZombieData);
    FIELD(CountAll).ReadOnly();
    FIELD(CountSpawner).ReadOnly();
    FIELD(CountSetup).ReadOnly();
}
COMPONENT(CountZombieDieTrigger);

}  // namespace rovane
