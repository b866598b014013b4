/*
 * Builds a single tutorial step from its fields, opens it as a popup and fires OnEndTut when that
 * is gone. Once the game is over it does nothing, and no event follows.
 */
#include "battle/scripting/mission/TutorialHelper.h"

#include "battle/control/GameManager.h"
#include "player/tutorial/TutorialPopup.h"

namespace rovane {

void TutorialHelper::ShowTut() {
    if (GameManager::Instance()->IsGameOver()) return;
    const Shared<TutorialData> step = New<TutorialData>();
    step->OpenNextTut = step->RequestEndTut = false;
    step->TimeFadeInBlack = TimeFadeInBlack;
    step->BlackScreen = BlackScreen;
    step->TargetClick = TargetClick;
    step->Talk = Talk;
    step->Tip = Tip;
    Run(AwaitEnd(TutorialPopup::Create("TutBattle", step, false)));
}

// Looks once a frame whether the popup is still there. If none was created, the events fire
// without waiting.
Routine TutorialHelper::AwaitEnd(Ref<TutorialPopup> popup) {
    while (popup) co_await NextFrame();
    OnEndTut.Fire();
}

void TutorialHelper::Describe(Class<TutorialHelper>& c) {
    FIELD(TimeFadeInBlack).Range(0, 60);
    FIELD(BlackScreen);
    FIELD(TargetClick);
    FIELD(Talk);
    FIELD(Tip);
    FIELD(OnEndTut);
    METHOD(ShowTut);
}
COMPONENT(TutorialHelper);

}  // namespace rovane
