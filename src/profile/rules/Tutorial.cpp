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

/// There its control stands, or the building that it talks about.
static bool IsForHome(const std::string& name, const TutorialData& step) {
    const std::string& path = step.TargetClick;
    return IsStepOfBuilding(name) || path.starts_with("BaseMap/") ||
           path.starts_with("UI/ScreenContainer/BaseMapScreen/");
}

void OpenTutorial(const std::string& step) {
    const Shared<TutorialData> data = Single<GameConfig>().OtherCfg->Tutorials.Find(step);
    Effects& effects = Single<Session>().GetEffects();
    if (data && (effects.IsBaseMapCurrent() || !IsForHome(step, *data))) effects.OpenTutorial(step);
}

void FinishOpenTutorial(const UserInfo& user) {
    Effects& effects = Single<Session>().GetEffects();
    const Shared<TutorialData> done =
        Single<GameConfig>().OtherCfg->Tutorials.Find(effects.GetOpenTutorial());
    effects.CompleteOpenTutorial();
    if (done && done->OpenNextTut) OpenTutorial(user.Gamer->CurTut);
}

bool IsStepOfBuilding(const std::string& step) {
    return step == "Tutorial_37" || step == "Tutorial_41" || step == "Tutorial_94";
}

std::string GetLessonItem(const UserInfo& user) {
    static constexpr const char* items[][2] = {{"Tutorial_49", "BLUNT_COMMON1"},
                                               {"Tutorial_61", "HANDGUN_BASIC1"},
                                               {"Tutorial_69_U1_Fix1", "DAGGER_COMMON1"},
                                               {"Tutorial_76", "ATV_B1"},
                                               {"Tutorial_85", "HUNTING_RIFLE_COMMON1"}};
    const std::string lesson =
        Single<GameConfig>().OtherCfg->TutorialsActiveFromBase.Find(user.Gamer->CurTut);
    for (const auto& [first, item] : items)
        if (lesson == first) return item;
    return "";
}

}  // namespace rovane
