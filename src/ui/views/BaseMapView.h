#pragma once

#include "core/List.h"
#include "ui/ScreenManager.h"

namespace rovane {

struct BuildingInfo;
struct HTTPPhanThuongResponse;

/// What replies and the player's rules ask of the home base's screen, which derives from this.
class BaseMapView : public GameScreen {
public:
    /// Hidden or not; none before it has been shown for the first time.
    static Ref<BaseMapView> Find() { return ScreenManager::Find<BaseMapView>(GAME_SCREEN::BaseMapScreen); }
    static bool IsCurrent() {
        return ScreenManager::instance().CurrentScreen() == GAME_SCREEN::BaseMapScreen;
    }

    /// Not on the way to a small battle and back, when only its ground is to be seen.
    static bool IsShown() {
        const Ref<BaseMapView> base = IsCurrent() ? Find() : nullptr;
        return base && base->IsActiveAndEnabled();
    }

    static void HidePanel() {
        if (const Ref<BaseMapView> base = Find()) base->HideBuildingPanel();
    }

    /// None: the service has refused the building that is being placed.
    virtual void UpdateAddBuilding(const Shared<BuildingInfo>& info) = 0;
    virtual void RefreshAllBuildings() = 0;
    virtual void HideBuildingPanel() = 0;
    virtual bool SelectBuilding(const std::string& buildingName) = 0;  // the first of its kind
    virtual void SelectBuilding(const BuildingInfo& /*building*/) {}
    virtual void CheckNotifyNewBuilding() = 0;
    virtual void CheckOnActiveScreen() = 0;                     // runs what waits for him, once he is free
    virtual void CelebrateBuilding(const std::string& id) = 0;  // now, or when it is shown next
    virtual void SpawnEffectSurGate(int count) = 0;
    virtual void SpawnEffectCrops(int food, int fields) = 0;
    virtual Routine UpdatePlantCrops(Shared<HTTPPhanThuongResponse> harvest) = 0;
    virtual void BackToBaseMap() = 0;  // from a mini battle
    virtual void SetMapCameraHidden(bool /*isHidden*/) {}
    // For the tutorial, which points at them.
    virtual bool IsBuilding(const Ref<Object>& /*object*/) const { return false; }
    virtual void LookAtBuilding(const Ref<Object>& /*object*/) {}  // or at what a widget stands over
    virtual void TapBuilding(const Ref<Object>& /*object*/) {}
    virtual Ref<Object> FindBuildingAt(Vec2 /*point*/) const { return nullptr; }  // on the screen
    virtual void ReleaseBuildings() {}  // none is selected any more: nothing lies over them

    static void Describe(Class<BaseMapView>& c) { c.Base<GameScreen>(); }
};

}  // namespace rovane
