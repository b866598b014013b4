/*
 * Passes a zombie's death on to each counter in the list, and leaves it to them whether they are
 * paused.
 */
#include "battle/scripting/triggers/CountZombieDieTriggerManager.h"

#include "battle/scripting/triggers/CountZombieDieTrigger.h"

namespace rovane {

void CountZombieDieTriggerManager::OnZombieDie(const Ref<ZombieBase>& zombie) {
    // Null entries are skipped; the copy lets events change the list.
    for (const Ref<CountZombieDieTrigger>& trigger : ListCountTrigger.Copy())
        if (trigger) trigger->OnZombieDie(zombie);
}

void CountZombieDieTriggerManager::Describe(Class<CountZombieDieTriggerManager>& c) {
    FIELD(ListCountTrigger).Needed();
}
COMPONENT(CountZombieDieTriggerManager);

}  // namespace rovane
