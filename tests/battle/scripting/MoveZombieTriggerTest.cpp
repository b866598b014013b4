/*
 * Tests a trigger that sends listed zombies to a place, each at its own time. The trigger starts
 * paused, and its clock begins to run when it is released.
 */
#include "battle/scripting/triggers/MoveZombieTrigger.h"
#include "battle/zombies/Horde.h"
#include "core/Maths.h"

namespace rovane {

TEST(MoveZombieTrigger, sends_each_zombie_once_when_its_time_has_come) {
    Horde field;
    const Ref<ZombieBase> early = field.Send({0, 0, 0}), late = field.Send({10, 0, 0});
    const Ref<Object> place = NewObject("corner");
    place->SetPosition({0, 0, 25});
    const Ref<MoveZombieTrigger> trigger = field.Add<MoveZombieTrigger>(R"({"IsPauseAtStart": true})");
    // The entry without a zombie must not stop the list: it is marked as done like the others, and
    // the one after it still gets its turn.
    trigger->MoveTriggersData = {New<MoveData>(MoveData{"early", 0, place, early}),
                                 New<MoveData>(MoveData{"nobody", 0, place, nullptr}),
                                 New<MoveData>(MoveData{"late", 2, place, late})};
    field.Advance(3);
    EXPECT_FALSE(trigger->MoveTriggersData[0]->IsExecued) << "its clock stands still";

    trigger->UnPause();
    field.Frame();
    EXPECT_TRUE(trigger->MoveTriggersData[0]->IsExecued && trigger->MoveTriggersData[1]->IsExecued);
    // Three seconds have passed, more than the 2 this entry waits for, but they were spent paused
    // and do not count.
    EXPECT_FALSE(trigger->MoveTriggersData[2]->IsExecued);
    // Long enough for the 25 or so to the place; the distance of 8 allows for strolling there.
    field.Advance(35);
    for (const Ref<ZombieBase>& zombie : {early, late})  // there they stroll about again
        EXPECT_LT(Distance(zombie->GetObject().GetPosition(), place->GetPosition()), 8);
}

}  // namespace rovane
