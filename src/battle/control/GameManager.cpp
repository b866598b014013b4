/*
 * Sets a battle up, drives it frame by frame and clears up after it. `OnCreate` adds the helper
 * components and readies cover, camera and surfaces; `OnStart` then launches the start routine.
 * From there `isPlaying` and `isGameOver` gate the work: `OnFrame` runs the clock, `OnPhysicsStep`
 * lets units think, and `OnLateFrame` holds time while a popup or lesson is in the way.
 * `isOverBase`, set once in `OnCreate`, decides about cover, music and which shared objects
 * `OnDestroy` may take down.
 */
#include "battle/control/GameManager.h"

#include <cmath>
#include <utility>

#include "app/BaseManager.h"
#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/ArenaRace.h"
#include "battle/control/BattleLog.h"
#include "battle/control/Column.h"
#include "battle/control/TargetLines.h"
#include "battle/control/UnitRegister.h"
#include "battle/fog/FogOfWarManager.h"
#include "battle/popups/LoadNextCutScenePopup.h"
#include "battle/scripting/switches/VehicleSwitches.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/ChanceRolls.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/PVPSeasonData.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "player/tutorial/TutorialPopup.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/tools/TimeManager.h"

namespace rovane {

constexpr float NearestZoom = 30, FarthestZoom = 60;
constexpr int AllDetails = 500, FewDetails = 200;

GameManager::GameManager() : foodDropChance(New<PseudoRandomGenerator>(10)) {}
GameManager::~GameManager() = default;

void GameManager::OnCreate() {
    BaseManager::Instance();
    GetObject().Add<UnitRegister>();
    GetObject().Add<Column>();
    GetObject().Add<VehicleSwitches>();
    GetObject().Add<ArenaRace>();
    // Open to scenes as a field, yet off at the start here; `ShowAIState` can switch it on later.
    isShowAIStateTest = false;
    // Must come before `CoverScene`, which reads it.
    isOverBase = Scenes::GetActive() == "Main";
    CoverScene();
    SetUpCamera();
    if (!SoundManager::instance) GetObject().Add<SoundManager>();
    FindSurfaces();
}

/// Until the battle is ready, and not only its scene.
void GameManager::CoverScene() const {
    if (isOverBase || LoadNextCutScenePopup::instance) return;
    // A loading popup that is already up is kept and told not to vanish by itself; otherwise an
    // empty one is made.
    if (LoadScenePopup::instance)
        LoadScenePopup::instance->AutoDestroyWhenDone = false;
    else
        LoadScenePopup::CreateEmpty(false, true);
}

void GameManager::SetUpCamera() {
    // By their objects: no camera is switched on yet.
    for (const Ref<Object>& found : {Scenes::FindTagged("MainCamera"), Scenes::Find("Main Camera")})
        if (!cam3D && found) cam3D = found->Get<Camera>();
    if (!cam3D) return Log::Error(GetObject().name + ": the battle has no camera");
    cam3D->mask = ~LayerMask::Of({"UI", "GUIPopup", "OnTopPopup"});
    cam3D->fieldOfView = 35;
    cam3D->nearPlane = 10;
    cam3D->farPlane = 100;
    Object& object = cam3D->GetObject();
    const Vec3 angles = Angles(object.GetRotation());
    // Only the pitch is forced to 60 degrees; the scene keeps its own heading and roll.
    object.SetRotation(Euler(60, angles.y, angles.z));
    touchCamera = object.Get<TouchCamera>();
    if (touchCamera) {
        touchCamera->camZoomMin = NearestZoom;
        touchCamera->camZoomMax = FarthestZoom;
    }
    // Comes last, once `touchCamera` has been looked up; without a camera the method has already
    // returned.
    SetLockCamera(IsLockCamera);
}

Ref<TouchCamera> GameManager::GetView() {
    const Ref<GameManager> battle = Instance();
    return battle && battle->cam3D ? battle->cam3D->GetObject().Get<TouchCamera>() : nullptr;
}

void GameManager::OnStart() {
    isStarted = true;
    if (!isOverBase) BaseManager::Instance()->PlayBattleMusic();
    // The clock and the units' thinking wait for `isPlaying`, so the set-up can take many frames
    // without using up battle time.
    Run(BattleStartRoutine());
}

void GameManager::OnEndFarmWave(int waves) {
    if (IsFarmWaveMode) wavesReached = waves;
}

void GameManager::OnFrame() {
    // `elapsedTime` goes on after time is up, until the game is over; `remainingTime` stops at 0.
    if (isGameOver || !isPlaying) return;
    elapsedTime += Time::Delta();
    if (isTimeUp) return;
    remainingTime -= Time::Delta();
    // Without a battle screen the time runs on below 0 and this is tried again each frame;
    // `FireTimeUp` then sets it back to 0.
    if (remainingTime < 0 && BattleScreen::Find()) FireTimeUp();
}

void GameManager::FireTimeUp() {
    isTimeUp = true;
    remainingTime = 0;
    // The list is emptied before its events run, so they cannot be fired a second time from here.
    std::exchange(onTimeIsUpEvents, {}).Fire();
}

void GameManager::OnPhysicsStep() {
    if (isPlaying && !isGameOver) UnitRegister::Instance()->StepThinking(Time::Step());
}

void GameManager::OnLateFrame() {
    const Ref<PopupManager> popups = PopupManager::Instance();
    // Nobody fights unseen, nor while he can do nothing but what a lesson wants.
    const bool isBusy = (popups && !popups->IsFree()) || TutorialPopup::IsPending();
    // Set anew each frame, so time is released by itself when the popup closes, the lesson ends or
    // the game is over.
    Time::Hold(isPlaying && !isGameOver && isBusy);
    // The flag may be raised in mid-battle, hence the question each frame; the lookup keeps it to
    // one component.
    if (isShowAITargetIndicator && !GetObject().Get<TargetLines>()) GetObject().Add<TargetLines>();
    // Catches a `TouchCamera` that was not yet on the camera's object during `OnCreate`.
    if (!touchCamera && cam3D) touchCamera = cam3D->GetObject().Get<TouchCamera>();
    if (!touchCamera) return;
    // From far off nobody sees the details that cost most.
    constexpr float Middle = (NearestZoom + FarthestZoom) / 2;
    // The middle is 45: a zoom of 44 gets all details, 45 and beyond get few.
    BaseManager::Instance()->LimitShaderLod(touchCamera->CamZoom() < Middle ? AllDetails : FewDetails);
}

void GameManager::OnDestroy() {
    // `OnLateFrame` will not run again to lift its hold or its detail limit, so both are undone
    // here, over the base as well.
    Time::Hold(false);
    BaseManager::Instance()->LimitShaderLod(AllDetails);
    // Stands before the return below: the fog goes in either case.
    if (const Ref<FogOfWarManager> fog = FogOfWarManager::Instance()) Destroy(&fog->GetObject());
    if (isOverBase) return;  // the base goes on with its pools and its time
    if (const Ref<Object> pools = ObjectPoolManager::GetRoot()) Destroy(pools);
    if (const Ref<TimeManager> time = TimeManager::GetInstanceIfExists()) Destroy(&time->GetObject());
}

float GameManager::GetZombieLevelScale() {
    // Writes the raised level back, so level 0 counts as 1 from then on. The exponent is one less
    // than the level: with a rate of 1.2, level 3 gives 1.2 * 1.2 = 1.44.
    ZombieLevel = std::max(ZombieLevel, 1);
    return std::pow(Single<GameConfig>().OtherCfg->RateScaleByZombieLevel, float(ZombieLevel - 1));
}

List<std::string> GameManager::Tell() const {
    return BattleLog::TellUnits();
}

void GameManager::ShowAIState(bool isShown) {
    // Set before the loop, so that the new state already holds when each bar is refreshed.
    isShowAIStateTest = isShown;
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits())
        if (unit && unit->unitHealth) unit->unitHealth->RefreshHpBar();
}

void GameManager::OnShowGameMessage(const std::string& text, float seconds) {
    // Without a battle screen the message is dropped, not kept for later.
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->ShowGameMessage(text, seconds);
}

void GameManager::HideGameMessage() {
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->HideGameMessage();
}

/// What scenes ask of the battle is done by a component beside it.
template <class T>
static T& Beside(GameManager& battle) {
    // Relies on `OnCreate` having added the component, as it does for the three types named in
    // `Describe`. A further helper type has to be added there too.
    return *battle.GetObject().Get<T>();
}

void GameManager::Describe(Class<GameManager>& c) {
    c.Helper<Beside<VehicleSwitches>>();
    c.Helper<Beside<ArenaRace>>();
    c.Helper<Beside<Column>>();
    FIELD(ListVehicleData);
    FIELD(VehicleSpawnPoints);
    FIELD(InvisibleVehicle);
    FIELD(ForceRangeFogRevealer).Range(0, 100);
    // `GetZombieLevelScale` raises levels below 1 itself but applies no upper limit.
    FIELD(ZombieLevel).Range(1, 16);
    FIELD(ScaleDesignUnitByZombieLevel);
    FIELD(cam3D);
    FIELD(IsLockCamera);
    FIELD(LockOnVehicleID).Range(0, 10);
    FIELD(mEnviScene).Naming(Names::Scene);
    FIELD(NavmeshSurfaceObject).Needed();
    FIELD(NavmeshBuildObjects);
    FIELD(AutoTurnOffNavmeshRenderers);
    FIELD(DontUseGamerData);
    FIELD(TurnOffVehicleRevealerAtStart);
    FIELD(RecommendPL);
    FIELD(ZombieFindWallWhileCantFindPath);
    FIELD(UseOptimizedCode);
    FIELD(isShowAIStateTest);
    FIELD(isShowAITargetIndicator);
    FIELD(LoseWhenAllVehicleDie);
    FIELD(ReloadOnLoseGame);
    FIELD(MessageStart).Naming(Names::Text);
    FIELD(TimeDelayShowWin).Range(0, 60);
    FIELD(onTimeIsUpEvents);
    FIELD(OnLostVehicleEvent);
    FIELD(IsFarmWaveMode);
    FIELD(IsFarm2Mode);
    FIELD(isNewPvPMode);
    FIELD(ListPvPOps);
    FIELD(ListSpawnOpponent1);
    FIELD(ListSpawnOpponent2);
    METHOD(CAOIXYZSIH);
    METHOD(WinGame);
    METHOD(LoseGame);
    METHOD(LoseGameTimeOut);
    METHOD(LoseGameFailedProtection);
    METHOD(Retreat);
    METHOD(OnEndFarmWave);
    METHOD(OnShowGameMessage);
    METHOD(GetWorstEnemy);
    METHOD(Tell);
    METHOD(ShowAIState);
    METHOD(ShowAITargetIndicator);
    METHOD(HideGameMessage);
    // For scripted runs
    FIELD(isPlaying).ReadOnly();
    // Read only, since `OnFrame`, `OnPhysicsStep` and `OnLateFrame` all steer by this flag and
    // `isPlaying`.
    FIELD(isGameOver).ReadOnly();
    FIELD(loadingProgress).ReadOnly();
    FIELD(elapsedTime).ReadOnly();
    FIELD(remainingTime).ReadOnly();
    FIELD(battleResult).ReadOnly();
    FIELD(loseType).ReadOnly();
    FIELD(zombieCount).ReadOnly();
    FIELD(alliedCount).ReadOnly();
    FIELD(zombieKills).ReadOnly();
}
COMPONENT(GameManager);

}  // namespace rovane
