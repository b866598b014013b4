#include "profile/rules/Tutorial.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/GamerData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

// Steps of the tutorial that end with what the player does.
namespace rovane {

bool GamerData::CompleteTutorial(const std::string& step) {
    const Dict<Shared<TutorialData>>& steps = Single<GameConfig>().OtherCfg->Tutorials;
    const int place = steps.IndexOf(step);
    if (place < 0) return true;
    const TutorialData& done = *steps.At(place).value;
    Single<Session>().GetEffects().LogTutorialStep(step, done.TutDes.empty() ? step : done.TutDes);
    if (!done.NextTutName.empty())
        CurTut = done.NextTutName;
    else
        CurTut = place + 1 < steps.Count() ? steps.At(place + 1).key : "";
    return true;
}

void OpenTutorial(const std::string& step) {
    if (Single<GameConfig>().OtherCfg->Tutorials.Has(step)) Single<Session>().GetEffects().OpenTutorial(step);
}

void FinishOpenTutorial(const UserInfo& user) {
    Effects& effects = Single<Session>().GetEffects();
    const Shared<TutorialData> done =
        Single<GameConfig>().OtherCfg->Tutorials.Find(effects.GetOpenTutorial());
    effects.CompleteOpenTutorial();
    if (done && done->OpenNextTut) OpenTutorial(user.Gamer->CurTut);
}

}  // namespace rovane
