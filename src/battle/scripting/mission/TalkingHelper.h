#pragma once

#include "data/config/TutorialData.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Lets people talk in the middle of a battle.
class TalkingHelper final : public Component {
public:
    float DelayOnAutoplayEnd = 1;  // seconds that the last line stays when the lines go on by themselves
    std::string JSONConversation;  // of the table of conversations
    List<Shared<TalkingData>> conversation = List<Shared<TalkingData>>::Empty();
    EventList onTalkingFinish;

    void Init();  // reads the conversation
    void ShowTalking();

    void OnStart() override { Run(StartRoutine()); }
    static void Describe(Class<TalkingHelper>& c);

private:
    Routine StartRoutine();
};

}  // namespace rovane
