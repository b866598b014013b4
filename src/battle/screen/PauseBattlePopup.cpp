/*
 * Opens the pause menu over a battle and stops the clock for as long as it is up. Create pauses,
 * and continue, back and a permitted retreat pass through ClosePopup, which resumes; a new way out
 * has to do the same or the battle stays frozen.
 */
#include "battle/screen/PauseBattlePopup.h"

#include "battle/control/GameManager.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/config/TutorialData.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "engine/widgets/Sprite.h"
#include "player/SettingPopup.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/OKPopup.h"
#include "ui/tools/TimeManager.h"

namespace rovane {

/// Newcomers finish what they have begun, or their first lessons would lead nowhere.
static bool MayRetreat() {
    constexpr int SecondChapter = 200;
    const UserInfo& user = User();
    // Without a loaded player the rule does not apply and retreat is allowed. Otherwise map 199
    // refuses it unless the tutorial was skipped, and map 200 allows it.
    const bool isPlaying = !user.GID.empty() && user.Gamer && user.listChapter && user.listChapter->listMaps;
    return !isPlaying || user.Gamer->CurTut == TutorialSteps::Skipped ||
           user.GetCurrentMapNumber() >= SecondChapter;
}

void PauseBattlePopup::Create() {
    const Ref<PauseBattlePopup> popup = Open({.isAlwaysOnTop = true});
    // No popup, no pause: nothing would be there to resume it.
    if (!popup) return;
    popup->retreat->isGrey = !MayRetreat();  // a tap still names the reason
    const Ref<GameManager> battle = GameManager::Instance();
    popup->toll->SetActive(MayRetreat() && battle && battle->CostsPeople());
    PauseGame();
}

void PauseBattlePopup::PauseGame() {
    if (GameManager::Instance()) TimeManager::Instance()->Pause();
}

void PauseBattlePopup::UnPauseGame() {
    if (GameManager::Instance()) TimeManager::Instance()->Resume();
}

void PauseBattlePopup::ClosePopup() {
    UnPauseGame();
    Close();
}

void PauseBattlePopup::OnSettingClick() {
    SettingPopup::CreateBattle();
}

void PauseBattlePopup::OnRetreatClick() {
    if (!MayRetreat()) {
        // Steps aside for the message and returns when that is answered; the battle stays paused
        // meanwhile.
        GetObject().SetActive(false);
        return OKPopup::Create(L("CanRetreatAtChap1"_text), {this, [this] { GetObject().SetActive(true); }});
    }
    // The clock must run again before the battle is told to retreat.
    ClosePopup();
    if (const Ref<GameManager> battle = GameManager::Instance()) battle->Retreat(0);
}

void PauseBattlePopup::Describe(Class<PauseBattlePopup>& c) {
    c.Base<PopupBase>();
    FIELD(retreat).Needed();
    FIELD(toll).Needed();
    METHOD(OnContinueClick);
    METHOD(OnSettingClick);
    METHOD(OnRetreatClick);
}
COMPONENT(PauseBattlePopup);

}  // namespace rovane
