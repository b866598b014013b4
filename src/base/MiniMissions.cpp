#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "battle/control/GameManager.h"
#include "battle/popups/TalkingPopup.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Texts.h"
#include "data/player/GamerData.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "engine/tweens/TweenPlace.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/views/Popups.h"

// A small battle outside the fence. Its scene stands beside the base, and the camera flies there and back.
namespace rovane {

/// Nothing of a screen is seen or tapped on the flight.
static void HideScreen() {
    ScreenManager::ShowGadgets(ScreenManager::NoGadgets);
    if (const Ref<GameScreen> shown = ScreenManager::getScreen(ScreenManager::instance().CurrentScreen()))
        shown->GetObject().SetActive(false);
}

// --- before it

bool BaseMapControler::PrepareMiniBattle(const std::string& scene) {
    if (IsMiniSceneBusy || LoadScenePopup::instance) return false;
    IsMiniSceneBusy = true;
    Run(LoadMiniMissionRoutine(scene));
    return true;
}

Routine BaseMapControler::LoadMiniMissionRoutine(std::string scene) {
    // The same one may still stand since the last visit.
    if (MiniSceneName != scene || !GameManager::Instance()) {
        co_await UnloadMiniSceneRoutine();
        const Shared<SceneLoadRequest> request = BaseManager::Instance()->LoadScene(scene, true);
        while (request && !request->IsDone() && !request->HasError()) co_await NextFrame();
        if (request && !request->HasError()) MiniSceneName = scene;
        Log::Info("Loading complete");
    }
    co_await Until([] {
        const Ref<GameManager> battle = GameManager::Instance();
        return !battle || battle->GetLoadingProgress() >= 1;
    });
    IsMiniSceneBusy = false;
    const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
    if (hub && GameManager::Instance()) hub->ReadyMiniBattle();
}

Routine BaseMapControler::UnloadMiniSceneRoutine() {
    if (MiniSceneName.empty()) co_return;
    const std::string scene = std::exchange(MiniSceneName, "");
    if (Scenes::GetLoaded().Contains(scene)) co_await Scenes::Unload(scene);
    BaseManager::Instance()->UnloadSceneBundle(scene);
}

// --- there

Routine BaseMapControler::FlyRoutine(Vec3 place, Quat rotation) {
    TouchCamera->SetEnabled(false);
    TweenPlace::Begin(&TouchCamera->GetObject(), 2, place, rotation);
    co_await Seconds(2.5f);
}

void BaseMapControler::StartMiniBattle() {
    const Ref<GameManager> battle = GameManager::Instance();
    if (battle && battle->IsStarted() && !IsMiniSceneBusy && !IsInMiniBattle) Run(StartMiniBattleRoutine());
}

Routine BaseMapControler::StartMiniBattleRoutine() {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle->cam3D || !battle->cam3D->GetObject().Get<rovane::TouchCamera>()) co_return;
    IsInMiniBattle = true;
    const Ref<Object> goal = &battle->cam3D->GetObject();
    HideScreen();
    Popups::ShowNotice(L("Goal_" + MiniSceneName), 2);  // there is little else to see on the way
    co_await FlyRoutine(goal->GetPosition(), goal->GetRotation());
    // What he did just before the alarm may have opened a popup only now. He closes it first: its buttons
    // must not lead away from a battle.
    const auto isFree = [] {
        return !ServerApiClient::Instance()->IsWaiting() && PopupManager::Instance()->IsFree();
    };
    co_await Until(isFree);
    if (!BaseMapView::IsCurrent()) {
        ReturnCamera();
        IsInMiniBattle = false;
        co_return;
    }

    BaseManager::Instance()->DriveTo(
        {.playMode = EPlayMode::MiniMission, .battleCode = User().Gamer->BattleCode});
    if (battle) battle->StartGame();
    co_await Seconds(0.8f);
    TouchCamera->GetObject().SetActive(false);
}

/// At once: another screen is shown.
void BaseMapControler::ReturnCamera() {
    TouchCamera->GetObject().SetPosition(SavedCameraView.WPos);
    TouchCamera->GetObject().SetRotation(SavedCameraView.WRot);
    TouchCamera->SetEnabled(true);
}

// --- and back

bool BaseMapControler::ReturnFromMiniMission() {
    if (IsInMiniBattle && !IsMiniSceneBusy) Run(ReturnFromMiniMissionRoutine());
    return IsInMiniBattle;
}

Routine BaseMapControler::ReturnFromMiniMissionRoutine() {
    IsMiniSceneBusy = true;
    const Ref<Object> camera = &TouchCamera->GetObject();
    if (const Ref<GameManager> battle = GameManager::Instance(); battle && battle->cam3D) {
        camera->SetPosition(battle->cam3D->GetObject().GetPosition());
        battle->cam3D->GetObject().SetActive(false);
    }
    camera->SetActive(true);
    TalkingPopup::DestroyPopup();  // the way home takes time
    co_await NextFrame();
    HideScreen();
    co_await FlyRoutine(SavedCameraView.WPos, SavedCameraView.WRot);
    TouchCamera->SetEnabled(true);
    co_await UnloadMiniSceneRoutine();
    ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen,
                             true);  // also when it was only hidden for the flight
    co_await Seconds(1);
    IsInMiniBattle = IsMiniSceneBusy = false;
}

}  // namespace rovane
