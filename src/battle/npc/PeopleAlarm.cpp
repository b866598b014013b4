#include "battle/npc/PeopleAlarm.h"

#include "battle/npc/NPCBase.h"
#include "battle/npc/NPCTriggerSpawner.h"
#include "battle/units/UnitHealth.h"
#include "core/Time.h"

namespace rovane {

void PeopleAlarm::OnFrame() {
    for (const List<Ref<NPCBase>>& people = spawner->GetNpcs(); watched < people.Count(); ++watched)
        if (const Ref<NPCBase> person = people[watched]; person && person->unitHealth)
            person->unitHealth->AddDamageTakenListener(this, [this, person](float) { Notice(person); });
    if (dangerLeft <= 0) return;
    if (hurt) GetObject().SetPosition(hurt->GetObject().GetPosition());
    dangerLeft -= Time::Delta();
    if (dangerLeft <= 0) OnSafe.Fire();
}

void PeopleAlarm::Notice(const Ref<NPCBase>& person) {
    const bool isNews = dangerLeft <= 0;
    hurt = person;
    dangerLeft = QuietTime;
    GetObject().SetPosition(person->GetObject().GetPosition());
    if (isNews) OnHurt.Fire();
}

void PeopleAlarm::Describe(Class<PeopleAlarm>& c) {
    FIELD(spawner).Needed();
    FIELD(QuietTime).Range(0, 100);
    FIELD(OnHurt).Needed();
    FIELD(OnSafe);
}
COMPONENT(PeopleAlarm);

}  // namespace rovane
