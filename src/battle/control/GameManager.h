#pragma once

#include <map>

#include "core/DateTime.h"
#include "data/Enums.h"
#include "data/ZombieType.h"
#include "engine/scene/Event.h"
#include "ui/tools/BattleState.h"

namespace rovane {

class AlliedSoliderBase;
class Camera;
class ChanceRoll;
class NavSurface;
class TouchCamera;
class UnitBase;
class VehicleUnit;
class ZombieBase;
struct BattleVehicleData;
struct NewPvPBattleData;

/// Leads one battle: prepares its scene, starts it, keeps its clock, and decides how it ends. It brings along
/// those who do the rest, on the same object: `UnitRegister` knows who is there, `Column` leads the player's
/// vehicles, `VehicleSwitches` does what a mission wants of them, `ArenaRace` runs the arena.
class GameManager final : public BattleState {
public:
    static Ref<GameManager> Instance() { return Scenes::Find<GameManager>(); }  // none outside a battle

    // --- What the scene decides
    Ref<Camera> cam3D;          // none: the main camera
    bool IsLockCamera = false;  // it follows a vehicle ...
    int LockOnVehicleID = 0;    // ... at this place of the column, counted from 1
    std::string mEnviScene;     // scenery that several battles share
    Ref<Object> NavmeshSurfaceObject;
    List<Ref<Object>> NavmeshBuildObjects = List<Ref<Object>>::Empty();  // join the surfaces for the build
    bool AutoTurnOffNavmeshRenderers = false;
    bool DontUseGamerData = false;  // the scene's own column fights, not the player's
    bool TurnOffVehicleRevealerAtStart = false;
    List<Shared<BattleVehicleData>> ListVehicleData = List<Shared<BattleVehicleData>>::Empty();
    List<Ref<Object>> VehicleSpawnPoints = List<Ref<Object>>::Empty();  // one for each vehicle
    bool InvisibleVehicle = false;    // the column is on foot: its vehicles neither show nor draw zombies
    float ForceRangeFogRevealer = 0;  // above 0: how far vehicles lift the fog
    int ZombieLevel = 1;
    bool ScaleDesignUnitByZombieLevel = false;  // placed walls, targets ... grow with it
    float RecommendPL = 0;                      // weapon level that the battle is made for
    bool ZombieFindWallWhileCantFindPath = false;
    bool UseOptimizedCode = true;          // zombies follow a neighbour who has seen somebody
    bool isShowAIStateTest = false;        // all bars are shown, and units write down what they do
    bool isShowAITargetIndicator = false;  // a line leads from each unit to its target
    bool LoseWhenAllVehicleDie = true;
    bool ReloadOnLoseGame = false;  // a scripted scene: played again until it is won, and never reported
    std::string MessageStart;       // key, shown while it is loaded again
    float TimeDelayShowWin = 0;     // seconds from the victory to its report
    EventList onTimeIsUpEvents;     // once
    EventList OnLostVehicleEvent;   // each time
    bool IsFarmWaveMode = false;
    bool IsFarm2Mode = false;
    // Of the arena
    bool isNewPvPMode = false;
    List<Shared<NewPvPBattleData>> ListPvPOps = List<Shared<NewPvPBattleData>>::Empty();
    List<Ref<Object>> ListSpawnOpponent1 = List<Ref<Object>>::Empty();
    List<Ref<Object>> ListSpawnOpponent2 = List<Ref<Object>>::Empty();

    // --- From the scene's load to the first shot: BattleSetup.cpp
    bool IsStarted() const { return isStarted; }           // its set-up has begun
    bool IsPlaying() const override { return isPlaying; }  // to the end of the scene
    bool IsGameOver() const { return isGameOver; }         // how it ends is decided
    float GetLoadingProgress() const override { return loadingProgress; }
    Ref<Camera> GetCamera() const override { return cam3D; }
    static Ref<TouchCamera> GetView();  // as the player moves it; none outside a battle
    const std::string& GetEnvironmentScene() const { return mEnviScene; }
    Routine PreCachePoolsRoutine();  // what the scene's spawners will need
    void StartGame();                // the set-up does it, but over the home base the base does
    void SetLockCamera(bool locked);

    /// What the battle's level makes of hit points and damage; 1 at level 1.
    float GetZombieLevelScale();

    // --- Who tells it of newcomers and deaths: BattleOutcome.cpp
    void OnUnitJoined(const UnitBase& unit);
    int GetZombieCount() const { return zombieCount; }  // living ones
    int GetAllyCount() const { return alliedCount; }
    void OnSoldierDied();  // of a vehicle's crew
    void OnPersonHurt(const UnitBase& person, const Ref<UnitBase>& attacker, float damage);
    /// Whoever breaks a vehicle has its crew on his account, too.
    void OnVehicleBroken(const VehicleUnit& vehicle, const Ref<UnitBase>& attacker);
    /// The kind of enemy that has hurt the player's crews most; empty while nobody is hurt.
    std::string GetWorstEnemy() const;
    bool HasLostMostOnTheMove() const { return lostOnTheMove * 2 > soldierDeaths; }
    void OnAlliedSoldierDied(const Ref<AlliedSoliderBase>&) { OnAllyDied(); }
    void OnAllyDied();  // whoever the level itself has on the player's side
    void OnZombieDied(const Ref<ZombieBase>& zombie);
    void OnVehicleDied(const std::string& vehicleId);
    bool HasLostAllVehicles() const;
    void CheckAllVehiclesLost();
    void FireVehicleLostEvents() { OnLostVehicleEvent.Fire(); }

    // --- How it ends: BattleOutcome.cpp, and its report BattleReport.cpp. The first of these counts.
    void CAOIXYZSIH();  // victory
    void WinGame();     // without report and result: the scene's own events go on
    void LoseGame();
    void LoseGameTimeOut();
    void LoseGameFailedProtection();
    void Retreat(float delay);
    /// From the arena everybody comes home, and at the fence of the depot nobody has gone out.
    bool CostsPeople() const { return !isNewPvPMode && !ListVehicleData.IsEmpty(); }
    LoseType GetLoseType() const { return loseType; }
    void SetLoseType(LoseType type) { loseType = type; }
    int GetBattleResult() const { return battleResult; }  // 1 victory, 0 defeat, -1 retreat
    DateTime GetEndTime() const { return endTime; }
    /// Writes into `ListVehicleData` who is left.
    void RecordBattleResults();
    struct SoldierLosses {
        int dead = 0;
        int total = 0;
    };
    /// Who retreats (`result` -1) loses some of the survivors, too.
    static SoldierLosses CountSoldierLosses(const List<Shared<BattleVehicleData>>& records, int result);

    // --- For whoever builds a battle, and asks a script why it stands
    List<std::string> Tell() const;  // a line for each unit
    void ShowAIState(bool isShown);
    void ShowAITargetIndicator(bool isShown) { isShowAITargetIndicator = isShown; }

    void OnEndFarmWave(int waves);
    void OnShowGameMessage(const std::string& text, float seconds);  // until it has been read
    void HideGameMessage();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnPhysicsStep() override;
    void OnDestroy() override;
    static void Describe(Class<GameManager>& c);

    GameManager();
    ~GameManager() override;

private:
    void CoverScene() const;
    void SetUpCamera();
    void FindSurfaces();
    Routine BattleStartRoutine();
    Routine LoadEnvironmentSceneRoutine();
    Routine BuildNavMeshRoutine();
    Routine SpawnColumnRoutine();
    Routine SpawnPvPOpponentsRoutine();
    void PrepareSceneColumn();
    List<Ref<Object>> FindSpawnPoints() const;
    void FireTimeUp();

    bool IsWonBy(const Ref<UnitBase>& killer) const;
    void ShowCounts() const;
    void End(int result, float delay);
    Routine EndRoutine(int result, float delay);
    Routine QuietEndRoutine();
    void Settle(int result);
    void KeepPlayMode();
    void ContinueScript(bool isWon);
    static void LogTutorialStep();
    void SendEndBattleReport();
    void Report(const SoldierLosses& losses, bool hasColumn);
    void ShowResult(const SoldierLosses& losses);

    bool isStarted = false, isPlaying = false, isGameOver = false, isTimeUp = false;
    bool isOverBase = false;  // a mini mission: the home base is the active scene and goes on below
    float loadingProgress = 0;
    List<Ref<NavSurface>> navMeshSurfaces;
    Ref<TouchCamera> touchCamera;
    float remainingTime = 180;
    float elapsedTime = 0;

    int zombieCount = 0, alliedCount = 0;  // living ones
    int soldierDeaths = 0;
    int lostOnTheMove = 0;                 // of those, with a vehicle that broke as it drove
    int vehicleDeaths = 0;                 // the player's
    std::map<ZombieType, float> harmDone;  // to the player's crews, by whom
    int zombiesDied = 0;
    int zombieKills = 0;  // by the player
    Shared<ChanceRoll> foodDropChance;
    LoseType loseType = LoseType::LOSE;
    int battleResult = 0;
    DateTime startTime, endTime;
    int wavesReached = 0;
};

}  // namespace rovane
