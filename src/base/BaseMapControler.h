#pragma once

#include "core/List.h"
#include "core/Maths.h"
#include "data/Enums.h"
#include "engine/camera/CameraViewState.h"
#include "engine/scene/Object.h"

namespace rovane {

class Camera;
class CameraFocus;
class Picking;
class PlaceableBuilding;
class TouchCamera;
struct BuildingCfg;
struct BuildingInfo;

/// The ground of the home base. Each building that the player owns stands on it as an object, made from his
/// data once and bound to it anew after every change. Taps and drags of the map's camera come here first.
///
/// Rectangles lie on the ground: x along the world's x, y along its z. Those that only touch do not overlap.
class BaseMapControler final : public Component {
public:
    static Ref<BaseMapControler> Instance() { return instance; }  // none outside the scene "Main"

    // --- Buildings
    void LoadBuildings();  // once for each account; more of them come by placing
    /// Takes every building's record out of the player's data again.
    void RefreshBuildings(bool deselect);
    void RefreshBuildingsByName(const std::string& name);
    void RefreshAllBuildingStates();

    // --- What is seen over them
    void SpawnResourceEffect(const std::string& name, int count, LoaiPhanThuong kind,
                             const std::string& itemName);
    void ShowHarvest(int food, int fields);  // food of each field
    void PlayFinishEffect(const std::string& id);
    void ShowFarmArrow();

    // --- Camera and selection
    bool SelectBuildingByName(const std::string& name);  // the first of its kind
    bool SelectBuilding(const std::string& id);
    void FocusCameraOn(Vec3 point);
    void FocusCameraOn(const Ref<Object>& object);
    /// Whatever covers the whole base spares its drawing.
    void SetMapCameraHidden(bool hidden);
    void SetSnapUnitSize(int size);
    void ResetSelection();
    void DeselectAllBuildings();
    Ref<PlaceableBuilding> GetSelectedBuilding() const { return BuildingSelected; }
    void SetSelectedBuilding(const Ref<PlaceableBuilding>& building) { BuildingSelected = building; }

    // --- A new building: BuildingPlacement.cpp. It is looked at and dragged about before it is confirmed
    bool StartPlacingBuilding(const std::string& name);
    void ConfirmPlacement();
    void CancelPlacement();
    /// The service's answer; none: it has refused.
    void ApplyAddedBuilding(const Shared<BuildingInfo>& info);
    Shared<BuildingInfo> GetSampleBuildingData() const;
    bool IsPlacing() const;  // a new building has not been confirmed yet
    Vec3 FindFreeSpot(const BuildingCfg& cfg) const;

    // --- Where buildings stand, and where none may
    void RebuildFootprints(List<Ref<PlaceableBuilding>>& list);
    void UpdateFootprint(const List<Ref<PlaceableBuilding>>& list, int index);
    void CollectNoBuildZones();
    bool OverlapsNoBuildZone(const Rect& rect) const;
    bool IsFree(const Rect& rect) const;
    void MarkOverlap(const std::string& id);
    void UpdateOverlapList();

    // --- A battle outside the fence: MiniMissions.cpp
    bool PrepareMiniBattle(const std::string& scene);  // false: not now
    void StartMiniBattle();
    bool ReturnFromMiniMission();  // false: he is at home
    bool IsOutside() const { return IsInMiniBattle; }

    /// Completes a construction or upgrade, also before its time. In BaseTimers.cpp, with all that runs out.
    void FinishBuildingNow(const Shared<BuildingInfo>& building);

    Ref<Camera> BaseMapCamera;  // none: the first one below
    Ref<CameraFocus> FocusCam;
    Ref<Picking> PickingController;
    Ref<rovane::TouchCamera> TouchCamera;
    Ref<Object> VungCamXayTrans;  // its children's box colliders are the no-build zones
    Ref<Object> LooseTrans;       // its children make way for buildings
    List<Ref<PlaceableBuilding>> ListPlaceableBuilding = List<Ref<PlaceableBuilding>>::Empty();
    List<Ref<PlaceableBuilding>> ListOverlapPB = List<Ref<PlaceableBuilding>>::Empty();
    Ref<PlaceableBuilding> SampleBuildingItem;  // is being placed
    Ref<PlaceableBuilding> BuildingSelected;
    CameraViewState SavedCameraView;
    List<Rect> ListBuildingRect = List<Rect>::Empty();  // of ListPlaceableBuilding, in its order
    List<Rect> ListNoBuildRect = List<Rect>::Empty();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<BaseMapControler>& c);

private:
    static inline Ref<BaseMapControler> instance;

    void ListenToPicking();
    void ClearGround();
    bool SelectFirst(std::string BuildingInfo::* field, const std::string& value);
    Ref<PlaceableBuilding> CreateBuilding(const Shared<BuildingInfo>& info, Vec3 position);
    void DropSample();
    bool IsAwaitingReply() const;  // the sample has been confirmed, the service has not answered yet
    void OnBuildingMoved(const Ref<Object>& object);
    void OnBuildingMoveEnded(const Ref<Object>& object);

    Routine TimerLoopRoutine();
    Routine WeaponTimersRoutine();
    Routine VehicleTimersRoutine();
    Routine BuildingTimersRoutine();
    Routine CropsReadyRoutine();

    Routine LoadMiniMissionRoutine(std::string scene);
    Routine UnloadMiniSceneRoutine();
    Routine StartMiniBattleRoutine();
    Routine ReturnFromMiniMissionRoutine();
    Routine FlyRoutine(Vec3 place, Quat rotation);
    void ReturnCamera();

    std::string MiniSceneName;     // stands beside the base
    bool IsMiniSceneBusy = false;  // it is coming or going
    bool IsInMiniBattle = false;
    bool IsBuildingsLoaded = false;
    std::string Owner;  // the account whose buildings stand here
    bool IsCropsReadyNotified = false;
};

}  // namespace rovane
