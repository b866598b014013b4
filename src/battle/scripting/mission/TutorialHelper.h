#pragma once

#include "data/config/TutorialData.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class TutorialPopup;

/// Shows in the middle of a battle what to do next, as the tutorial does.
class TutorialHelper final : public Component {
public:
    float TimeFadeInBlack = 0;
    bool BlackScreen = true;
    std::string TargetClick;
    List<Shared<TalkingData>> Talk;
    TutorialData::TipConfig Tip;
    EventList OnEndTut;  // also when what it points at is gone: the battle must go on

    void ShowTut();

    static void Describe(Class<TutorialHelper>& c);

private:
    Routine AwaitEnd(Ref<TutorialPopup> popup);
};

}  // namespace rovane
