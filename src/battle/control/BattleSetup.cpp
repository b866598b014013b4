/*
 * Brings a battle from a loaded scene to play. BattleStartRoutine runs the stages in a fixed
 * order: scenery, navigation mesh, pools, column. Each builds on those before it, and each moves
 * loadingProgress on. The column comes from the scene, the player's formation or a trial order,
 * depending on the play mode. StartGame then resets the tallies and opens the battle, except over
 * the base, where the base calls it.
 */
#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/ColumnSpawn.h"
#include "battle/control/GameManager.h"
#include "battle/control/PoolPrewarm.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/switches/VehicleSwitches.h"
#include "battle/units/FindTargetExceptionList.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/PVPSeasonData.h"
#include "engine/camera/FollowCamera.h"
#include "engine/camera/Gestures.h"
#include "engine/camera/TouchCamera.h"
#include "engine/navigation/NavSurface.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/services/Device.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "ui/ScreenManager.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/OKPopup.h"

// A battle's scene becomes ready behind the loading screen, a little in every frame.
namespace rovane {

Routine GameManager::BattleStartRoutine() {
    // The stages below ask BaseManager for scenes and for the battle's order, so they wait until
    // it is ready.
    co_await Until([] { return BaseManager::Instance()->IsStartupComplete(); });
    loadingProgress = 0;
    if (!mEnviScene.empty()) co_await LoadEnvironmentSceneRoutine();
    loadingProgress = 0.4f;
    co_await BuildNavMeshRoutine();
    loadingProgress = 0.6f;
    co_await PreCachePoolsRoutine();
    loadingProgress = 0.8f;
    co_await SpawnColumnRoutine();
    loadingProgress = 1;
    // Comes after the column stage, since that may take a level of 0 from the order; food and
    // report multiply by this level.
    ZombieLevel = std::max(ZombieLevel, 1);
    if (isOverBase) co_return;  // the base starts it
    StartGame();
    LoadScenePopup::DestroyPopup();
}

/// Tries again and again: without its scenery there is no battle.
Routine GameManager::LoadEnvironmentSceneRoutine() {
    // Each round makes a new request. No request at all is treated like a failed one and leads to
    // the popup too.
    while (true) {
        const Ref<BaseManager> app = BaseManager::Instance();
        const Shared<SceneLoadRequest> request = app->LoadScene(mEnviScene, true);
        while (request && !request->IsDone() && !request->HasError()) {
            // Loading fills the first 0.4 of the bar: at 50 percent it shows 0.2. A retry begins
            // at the start again.
            loadingProgress = float(app->GetSceneLoadPercent()) / 100 * 0.4f;
            co_await NextFrame();
        }
        if (request && !request->HasError()) co_return;
        // The popup may outlive this routine.
        const Shared<bool> isAskedAgain = New<bool>(false);
        OKPopup::Create(L("Mes_Loading_Scene_Error"_text), {this, [isAskedAgain] { *isAskedAgain = true; }});
        while (!*isAskedAgain) co_await NextFrame();
    }
}

// Collects the surfaces that BuildNavMeshRoutine builds, so it has to run before that. If no
// object is assigned, it searches the scene, and as a last resort wakes an object named
// "NavMeshSurface".
void GameManager::FindSurfaces() {
    if (NavmeshSurfaceObject) {
        NavmeshSurfaceObject->SetActive(true);
        navMeshSurfaces = NavmeshSurfaceObject->GetAll<NavSurface>();
        return;
    }
    Log::Error("No assign [Game Manager].[Navmesh Surface]");
    navMeshSurfaces = Scenes::FindAll<NavSurface>();
    const Ref<Object> hidden = Scenes::Find("NavMeshSurface", true);
    if (!navMeshSurfaces.IsEmpty() || !hidden) return;
    hidden->SetActive(true);
    navMeshSurfaces = hidden->GetAll<NavSurface>();
}

Routine GameManager::BuildNavMeshRoutine() {
    for (const Ref<Object>& object : NavmeshBuildObjects) {
        if (!object) continue;
        // Moved below the surface object and switched on before any build starts, so that the
        // builds can take them in.
        object->SetParent(NavmeshSurfaceObject);
        object->SetActive(true);
    }
    // Goes by index with its own Ref to the surface, because the routine is suspended during each
    // build and must not hold an iterator into the list meanwhile.
    for (int i = 0; i < navMeshSurfaces.Count(); ++i) {
        const Ref<NavSurface> surface = navMeshSurfaces[i];
        const int agentType = surface->agentType;
        const double start = Time::Real();
        Log::Info(Format("Start build navmesh for {0}", agentType));
        co_await surface->Build();
        Log::Info(Format("Finish build navmesh for {0} in {1}s", agentType, float(Time::Real() - start)));
    }
    if (!AutoTurnOffNavmeshRenderers) co_return;
    // The renderers go off only after every surface is built and a frame has passed; they then no
    // longer draw what served for building.
    co_await NextFrame();
    for (const Ref<NavSurface>& surface : navMeshSurfaces)
        for (const Ref<Renderer>& renderer : surface->GetObject().GetAllInChildren<Renderer>())
            renderer->SetEnabled(false);
}

Routine GameManager::PreCachePoolsRoutine() {
    return PoolPrewarm::PrewarmSpawners();
}

// --- the column

static void SetLevels(const List<Shared<BattleVehicleData>>& column, int level) {
    for (const Shared<BattleVehicleData>& vehicle : column) {
        vehicle->Level = level;
        for (const Shared<BattleSoliderData>& soldier : vehicle->ListSoliders) soldier->Level = level;
    }
}

// Decides whose vehicles drive and at what level, then spawns them. A trial uses its own column or
// the scene's. A mission takes its levels from the order, and its vehicles from the scene if
// DontUseGamerData is set, otherwise from the player's formation. The arena uses the formation but
// keeps the scene's levels. Other modes spawn no column.
Routine GameManager::SpawnColumnRoutine() {
    if (isOverBase) co_return;  // nobody drives there
    const bool isTrial = BaseManager::Instance()->IsBattleScene();
    const Shared<const MapBattleData> order = BaseManager::Instance()->GetBattle();
    if (isNewPvPMode)
        ListPvPOps = order->pvpMatch ? order->pvpMatch->ListOps : nullptr;
    else if (IsFarmWaveMode)
        wavesReached = 0;

    const EPlayMode mode = order->playMode;
    const bool isMission =
        mode == EPlayMode::Default || mode == EPlayMode::FarmWave || mode == EPlayMode::Farm2;
    const auto [zombies, weapons] = order->curBattleCfg;
    if (isTrial) {
        if (order->trialColumn) {
            ListVehicleData = order->trialColumn;
            ZombieLevel = zombies;
            RecommendPL = weapons;
        } else if (zombies > 0) {                         // whoever tries the scene asks for other levels
            // Needs the scene's old ZombieLevel, so it precedes the next assignment. With a scene
            // level of 5, a recommended 100 and 8 asked for, it becomes 103.
            RecommendPL += float(zombies - ZombieLevel);  // as on harder difficulties
            ZombieLevel = zombies;
            SetLevels(ListVehicleData, int(weapons));
        }
        PrepareSceneColumn();
    } else if (isMission || mode == EPlayMode::NewPvP) {
        if (isMission) {
            ZombieLevel = zombies;
            RecommendPL = weapons;
        }
        if (isMission && DontUseGamerData)
            PrepareSceneColumn();
        else
            ListVehicleData = BattleVehicleData::CreateList(User(), LoaiDoiHinh::Default);
    } else {
        co_return;  // the scene brings its own units
    }
    if (ListVehicleData.IsEmpty()) co_return;
    co_await ColumnSpawn::SpawnVehicles(ListVehicleData, FindSpawnPoints());
    // LockOnVehicleID counts from 1, so 1 means index 0. The vehicle can be looked up only once it
    // has spawned, and this is done before any opponents join the register.
    if (const Ref<FollowCamera> follow = cam3D->GetObject().Get<FollowCamera>())
        if (const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicleAt(LockOnVehicleID - 1))
            follow->target = &vehicle->GetObject();
    if (mode == EPlayMode::NewPvP && !isTrial) co_await SpawnPvPOpponentsRoutine();
}

/// Scenes may still call their vehicles by former names, and leave ids and seats to the order of the list.
void GameManager::PrepareSceneColumn() {
    struct Renamed {
        const char *former, *now;
    };
    constexpr Renamed Vehicles[] = {
        {"OldMustang", "Sedan_B1"}, {"ATV", "ATV_B1"}, {"FordEscape", "PickUp_B1"}, {"SUV6", "SUV_B1"}};
    for (int i = 0; i < ListVehicleData.Count(); ++i) {
        const Shared<BattleVehicleData>& record = ListVehicleData[i];
        if (!record) continue;
        for (const Renamed& vehicle : Vehicles)
            if (record->VehicleName == vehicle.former) record->VehicleName = vehicle.now;
        // Ids follow the place in the list, from "1" on, and a null record leaves a gap. Results
        // are later matched to vehicles by this id, so it must be set before spawning and be
        // unique.
        record->ID = std::to_string(i + 1);
        for (int seat = 0; seat < record->ListSoliders.Count(); ++seat)
            record->ListSoliders[seat]->PosSlot = seat;
    }
}

// Falls back from the assigned points to an object named "vehiclespawn", and creates one if there
// is none, so the list is never empty.
List<Ref<Object>> GameManager::FindSpawnPoints() const {
    if (!VehicleSpawnPoints.IsEmpty()) return VehicleSpawnPoints;
    const Ref<Object> found = Scenes::Find("vehiclespawn");
    return {found ? found : NewObject("vehiclespawn")};
}

Routine GameManager::SpawnPvPOpponentsRoutine() {
    const List<Ref<Object>> points[] = {ListSpawnOpponent1, ListSpawnOpponent2};
    // Opponents get the teams 1 and 2, as the player's is 0. Two are spawned at most, and fewer if
    // the match lists fewer.
    for (int i = 0; i < 2 && i < ListPvPOps.Count(); ++i)
        co_await ColumnSpawn::SpawnOpponents(ListPvPOps[i]->DoiHinh, points[i], i + 1);
}

// Opens the battle: it clears the tallies of the last one and lets End work again by resetting
// isGameOver. It expects the column to be there already, since it selects the player's vehicles.
void GameManager::StartGame() {
    Device::SetSleepTimeout(Device::NeverSleep);
    if (isOverBase) BaseManager::Instance()->PlayBattleMusic();
    elapsedTime = 0;
    cam3D->GetObject().SetActive(true);
    soldierDeaths = 0;
    lostOnTheMove = 0;
    vehicleDeaths = 0;
    harmDone.clear();
    startTime = LocalNow();
    isGameOver = false;
    isPlaying = true;
    loseType = LoseType::LOSE;

    // The play screen is made current before BattleScreen is looked for.
    ScreenManager::setScreen(GAME_SCREEN::PlayScreen);
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) {
        screen->PlayMode = BaseManager::Instance()->GetPlayMode();
        screen->OnStartGame();
    }
    ShowCounts();  // until somebody joins, the screen shows those of the battle before
    const Ref<Column> column = GetObject().Get<Column>();
    const VehicleList vehicles = column->GetPlayerVehicles();
    // A single vehicle is selected by itself and several as a group, so the player can give orders
    // at once; with none, nothing is selected.
    if (vehicles.Count() == 1)
        column->ToggleVehicleSelection(vehicles[0]);
    else if (vehicles.Count() > 1)
        column->SelectAllVehicles();

    if (InvisibleVehicle) {
        const Ref<UnitRegister> units = UnitRegister::Instance();
        // A list that is already registered is kept and only extended, so exceptions set by others
        // survive.
        if (!units->GetTargetExceptions())
            units->SetTargetExceptions(GetObject().Add<FindTargetExceptionList>());
        units->GetTargetExceptions()->AddException(UnitType::VEHICLE, UnitType::ZOMBIE);
    }
    if (TurnOffVehicleRevealerAtStart) GetObject().Get<VehicleSwitches>()->TurnOffVehicleRevealer();
}

// Passes control of the camera between the player and FollowCamera. Dragging and touch are off
// while it is locked, or both would move it. A missing FollowCamera is added only for locking;
// unlocking needs none.
void GameManager::SetLockCamera(bool locked) {
    IsLockCamera = locked;
    Object& object = cam3D->GetObject();
    if (touchCamera) touchCamera->SetEnabled(!locked);
    if (const Ref<Gestures> gestures = object.Get<Gestures>()) gestures->isDragEnabled = !locked;
    Ref<FollowCamera> follow = object.Get<FollowCamera>();
    if (!follow && locked) follow = object.Add<FollowCamera>();
    if (follow) follow->SetEnabled(locked);
}

}  // namespace rovane
