/*
 * Shows how far a scene load has come and turns tips meanwhile. `CreateEmpty` opens the popup and
 * picks the tips; `LoadScene` then calls `Load`, which keeps a request for `OnFrame` to follow. A
 * failure drops the request and offers a retry; success may unload listed scenes, set a screen and
 * close the popup, as its owner has chosen. While enabled, the popup also keeps the 3D figure
 * shown.
 */
#include "ui/popups/LoadScenePopup.h"

#include <algorithm>
#include <utility>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/config/OtherConfig.h"
#include "data/player/ListUserChapter.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/popups/Loading3DGrp.h"
#include "ui/popups/OKPopup.h"
#include "ui/tools/BattleState.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

Ref<LoadScenePopup> LoadScenePopup::CreateEmpty(bool autoDestroyWhenDone, bool showTip) {
    const Ref<LoadScenePopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return nullptr;
    popup->AutoDestroyWhenDone = autoDestroyWhenDone;
    if (showTip) popup->ChooseTips();
    // Needs the tips to be chosen first: without any, the whole group is hidden.
    popup->tipGrp->GetObject().SetActive(!popup->tips.IsEmpty());
    popup->lblProgress->text = "00%";
    popup->lblLoading->text.clear();  // the template's text has given it its height
    return popup;
}

Ref<LoadScenePopup> LoadScenePopup::LoadScene(const std::string& sceneName, bool autoDestroyWhenDone,
                                              bool showTip) {
    const Ref<LoadScenePopup> popup = CreateEmpty(autoDestroyWhenDone, showTip);
    if (popup) popup->Load(sceneName);
    return popup;
}

void LoadScenePopup::Load(const std::string& sceneName) {
    loadingScene = sceneName;
    BeginLoad();
}

void LoadScenePopup::BeginLoad() {
    loadSceneHandler = SceneLoader::Instance()->LoadScene(loadingScene, false);
}

void LoadScenePopup::AutoSetScreenWhenDone(GAME_SCREEN screen) {
    autoSetScreenWhenDone = true;
    screenSetWhenDone = screen;
}

void LoadScenePopup::OnEnable() {
    Loading3DGrp::Create();
}

void LoadScenePopup::OnDisable() {
    Loading3DGrp::Release();
}

void LoadScenePopup::OnStart() {
    PopupBase::OnStart();
    NextTip();
    timeShowTip = Single<GameConfig>().OtherCfg->TimeNextTip;
}

void LoadScenePopup::OnFrame() {
    if (loadSceneHandler) FollowLoad();

    if (tips.IsEmpty()) return;
    if (timeShowTip > 0) {
        timeShowTip -= Time::Delta();
    } else {
        // Only this restarts the wait. `NextTip` and `PreTip` do not, so a tip turned by hand may
        // soon be followed by another.
        timeShowTip = Single<GameConfig>().OtherCfg->TimeNextTip;
        NextTip();
    }
}

// --- the load

void LoadScenePopup::FollowLoad() {
    constexpr float tick = 0.075f;
    // `updateCount` starts at 1, so the first frame already shows progress. Later the text is
    // renewed in about every sixth frame at 60 frames a second, as five steps of 1/60 exceed
    // 0.075.
    if (updateCount > tick) {
        updateCount = 0;
        // Must leave here, for `OfferRetry` clears the handler that the test below uses.
        if (loadSceneHandler->HasError()) return OfferRetry();
        ShowProgress();
    } else {
        updateCount += Time::UnscaledDelta();
    }
    // Tested in every frame, so the end does not wait for a tick; an error does, and is then taken
    // up above.
    if (loadSceneHandler->IsDone() && !loadSceneHandler->HasError()) FinishLoad();
}

void LoadScenePopup::ShowProgress() {
    int percent = std::max(0, SceneLoader::Instance()->GetSceneLoadPercent());
    // A battle is prepared after its scene has come, and that takes longer. Until then another one may still
    // be there: that which is left, or one at the fence.
    if (loadingScene != "Main" && loadingScene != "loading") {
        const Ref<BattleState> battle = loadSceneHandler->IsDone() ? BattleState::Find() : nullptr;
        // The scene has the first 30 percent and the battle the other 70: a scene load at 50 shows
        // 15, a battle progress of 0.5 shows 35 + 30 = 65.
        percent = battle ? Floor(battle->GetLoadingProgress() * 70) + 30 : percent * 3 / 10;
    }
    // Stops at 99, even when everything is loaded.
    lblProgress->text = Format("{0:00}%", std::min(percent, 99));
    // Goes through one, two and three dots, then back to one.
    lblLoading->text = lblLoading->text.size() < 3 ? lblLoading->text + "." : ".";
}

void LoadScenePopup::OfferRetry() {
    // Without a handler `OnFrame` follows nothing, so the question comes once per failure.
    // `loadingScene` is kept for the retry.
    loadSceneHandler = nullptr;
    OKPopup::Create(L("Mes_Loading_Scene_Error"_text), {this, [this] { BeginLoad(); }});
}

void LoadScenePopup::FinishLoad() {
    if (Scenes::GetActive() == "Main") {
        for (const std::string& scene : listSceneBeUnloaded)
            SceneLoader::Instance()->UnloadSceneBundle(scene);
        // While the popup stays open after the load, `FinishLoad` runs again in later frames; the
        // empty list keeps a scene from being unloaded twice.
        listSceneBeUnloaded = List<std::string>();
    }
    if (autoSetScreenWhenDone) ScreenManager::setScreen(screenSetWhenDone);
    if (AutoDestroyWhenDone) Close();
}

// --- tips

void LoadScenePopup::ChooseTips() {
    const Shared<UserInfo> user = Single<Session>().user;
    if (user->GID.empty()) return;
    const Shared<ChapterData> chapter = user->GetCurrentChapter();
    if (!chapter || chapter->Name.empty()) return;
    const Dict<List<std::string>>& table = Single<GameConfig>().OtherCfg->TipConfig;
    const List<std::string> keys = table.Find(table.Has(chapter->Name) ? chapter->Name : "Chapter1");
    // Asks for as many distinct indices as there are keys, which gives all the tips in random
    // order.
    for (const int index : GameRulesHelper::GetRandomDistinctIndices(keys.Count(), keys.Count()))
        tips.Add(keys[index]);
    // The first `NextTip` shows index 0, so the swap keeps a new popup from opening with the tip
    // that was read last.
    if (tips.Count() > 1 && tips.First() == lastTip) std::swap(tips[0], tips[tips.Count() - 1]);
}

void LoadScenePopup::TurnTips(int step) {
    if (tips.IsEmpty()) return;
    // Adding the count keeps a step back in range: with 5 tips, index 0 goes to (0 - 1 + 5) % 5 =
    // 4. From the initial -1, a step forward gives 0.
    curTip = (curTip + step + tips.Count()) % tips.Count();
    lastTip = tips[curTip];
    lblTip->text = L(lastTip);
}

void LoadScenePopup::NextTip() {
    TurnTips(1);
}
void LoadScenePopup::PreTip() {
    TurnTips(-1);
}

void LoadScenePopup::Describe(Class<LoadScenePopup>& c) {
    c.Base<PopupBase>();
    FIELD(lblProgress).Needed();
    FIELD(lblLoading).Needed();
    FIELD(lblTip).Needed();
    FIELD(tipGrp).Needed();
    METHOD(NextTip);
    METHOD(PreTip);
}
COMPONENT(LoadScenePopup);

}  // namespace rovane
