/*
 * Covers the screen while another scene loads, and fades away once its battle is on. LoadNextScene
 * reports how the first mission went, shows the message and starts LoadRoutine, which does the
 * waiting and the fading. If loading fails, a message box leads back into LoadNextScene with the
 * same arguments.
 */
#include "battle/popups/LoadNextCutScenePopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/player/GamerData.h"
#include "engine/helpers/SceneCommonUtils.h"
#include "engine/services/Analytics.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/OKPopup.h"
#include "ui/tools/BattleState.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

/// How the player got on in the first mission, which is played in two scenes.
static void ReportFirstMission(const std::string& next) {
    const std::string now = CommonUtils::GetActiveSceneName();
    const bool hasWon = next == "C1L0_2" && now == "C1L0";
    // The step from C1L0 to C1L0_2 is a win, and C1L0_2 to itself a failed second half. Going to
    // C1L0 counts as failing it, whichever scene is being left; other pairs give null and are not
    // reported.
    const char* const outcome = hasWon                                ? "Completed C1L0"
                                : next == "C1L0_2" && now == "C1L0_2" ? "Failed C1L0_2"
                                : next == "C1L0"                      ? "Failed C1L0"
                                                                      : nullptr;
    const Shared<GamerData>& gamer = User().Gamer;
    if (!outcome || !gamer) return;  // nobody has signed in: a developer tries the scene
    if (hasWon) Analytics::Event("WIN_MAINQUEST_C1L0");
    Analytics::Event("TUTORIAL_STEP", {{"StepID", gamer->CurTut}, {"StepDes", outcome}});
}

void LoadNextCutScenePopup::Create(const std::string& sceneName, const std::string& messageKey) {
    if (const Ref<LoadNextCutScenePopup> popup = Open()) popup->LoadNextScene(sceneName, messageKey);
}

void LoadNextCutScenePopup::LoadNextScene(const std::string& sceneName, const std::string& messageKey) {
    // Has to come before the load, as it compares the scene being left with the next one.
    ReportFirstMission(sceneName);
    BlackLoading->alpha = 1;
    lblLoadingMessage->text = L(messageKey);
    Run(LoadRoutine(sceneName, messageKey));
}

// The strings are taken by value because the routine outlives the call that started it, and the
// retry needs them too.
Routine LoadNextCutScenePopup::LoadRoutine(std::string sceneName, std::string messageKey) {
    const Shared<SceneLoadRequest> load = SceneLoader::Instance()->LoadScene(sceneName, false);
    co_await load;
    if (load->HasError()) {
        OKPopup::Create(L("Mes_Loading_Scene_Error"_text),
                        {this, [this, sceneName, messageKey] { LoadNextScene(sceneName, messageKey); }});
        co_return;
    }
    // A loaded scene need not have its battle running yet, so the black stays until it does.
    co_await Until([] { return BattleState::IsBattleOn(); });
    while (BlackLoading->alpha > 0) {
        // Two per second, so the fade from 1 to 0 takes about half a second.
        BlackLoading->alpha -= 2 * Time::Delta();
        co_await NextFrame();
    }
    Close();
}

void LoadNextCutScenePopup::Describe(Class<LoadNextCutScenePopup>& c) {
    c.Base<PopupBase>();
    FIELD(BlackLoading).Needed();
    FIELD(lblLoadingMessage).Needed();
}
COMPONENT(LoadNextCutScenePopup);

}  // namespace rovane
