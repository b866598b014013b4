#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class NPCBase;
class NPCTriggerSpawner;

/// Tells the scene when a spawner's people are being hurt, and goes along with who was hurt last: a sign on
/// the same object leads to him. Where a crew stands beside them, nobody has to be called.
class PeopleAlarm final : public Component {
public:
    Ref<NPCTriggerSpawner> spawner;
    float QuietTime = 5;  // without a wound, until they count as safe
    EventList OnHurt;     // at the first wound after a quiet time
    EventList OnSafe;

    void OnFrame() override;
    static void Describe(Class<PeopleAlarm>& c);

private:
    void Notice(const Ref<NPCBase>& person);

    int watched = 0;  // of the spawner's people, who come one by one
    Ref<NPCBase> hurt;
    float dangerLeft = 0;
};

}  // namespace rovane
