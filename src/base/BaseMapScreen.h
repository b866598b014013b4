#pragma once

#include "core/DateTime.h"
#include "data/Enums.h"
#include "ui/tools/SectionWatch.h"
#include "ui/tools/Ticker.h"
#include "ui/views/BaseMapView.h"

namespace rovane {

class BaseMapControler;
class BuildingOnClickPanel;
class ButtonBuildingPanel;
class Camera;
class Label;
class Sprite;
class Widget;
struct BuildingCfg;

/// The game's main menu, over the home base: from here the player goes everywhere else. Whenever it is shown
/// it refreshes what may have changed, and runs what waits for the player to come home.
class BaseMapScreen final : public BaseMapView {
public:
    static constexpr int TileSize = 3;  // metres

    static Ref<BaseMapScreen> Instance() { return ScreenManager::Find<BaseMapScreen>(); }
    static Ref<BaseMapControler> BMControler();
    Ref<Camera> GetCam3D() const;

    void OnActive() override;
    void OnDeactive() override;
    void OnComeBack() override;
    bool ClosePanel() override;
    void OnFrame() override;
    void OnLateFrame() override;

    // --- Refreshed after what the player or the service did
    void UpdateData(bool deselectBuilding);
    void UpdateAddBuilding(const Shared<BuildingInfo>& info) override;
    void RefreshAllBuildings() override;
    void HideBuildingPanel() override;
    void CheckNotifyNewBuilding() override;
    static bool CanBuild(const std::string& name);  // one more of this kind, once the builders are free
    void SetNotifyMail();
    void SetNotifyShop();
    void SetNotifyMap();
    /// Shows the first thing that waits; what it shows calls this again when it ends.
    void CheckOnActiveScreen() override;
    void SetMapCameraHidden(bool hidden) override;
    bool IsBuilding(const Ref<Object>& object) const override;
    void LookAtBuilding(const Ref<Object>& object) override;
    void TapBuilding(const Ref<Object>& object) override;
    Ref<Object> FindBuildingAt(Vec2 point) const override;
    void ReleaseBuildings() override;

    // --- Seen over the buildings
    void CelebrateBuilding(const std::string& id) override;
    void SpawnEffectSurGate(int count) override;
    void SpawnEffectCrops(int food, int fields) override;
    void SpawnEffectScavenge(int count, const std::string& itemName);  // called by nothing
    Routine UpdatePlantCrops(Shared<HTTPPhanThuongResponse> harvest) override;

    // --- The day's small battles outside the fence, one after the other: MiniBattleAlarm.cpp
    void CheckMiniBattle();
    void ReadyMiniBattle();  // its scene stands: the alarm is given
    void OnStartMiniBattleBtnClick();
    /// What lies under the alarm, if only half, cannot be tapped without answering it.
    bool IsUnderAlarm(const Widget& widget) const;
    void BackToBaseMap() override;

    // --- Buttons
    void MissionOnClick();
    void OnShopBtnClick();
    void MailClick();
    void ArenaOnClick();
    bool GotoPvP();  // the arena is still closed: says so, and answers false
    void OnInventoryBtnClick();
    void SettingClick();
    void WeaponUpgradeOnClick();
    void VehicleOnClick();
    void OnBtnRovaneClick();
    void OnBuildButtonClick();
    void OnBuildingButtonClick(const BuildingCfg& cfg);
    void HideBuildingGUI();
    void RequestAddBuilding();
    void RequestCancelBuilding();
    bool SelectBuilding(const std::string& buildingName) override;
    void SelectBuilding(const BuildingInfo& building) override;
    void SetArrowFarm();  // points at the fields for a while

    Ref<BuildingOnClickPanel> BOCPanel;
    Ref<ButtonBuildingPanel> BBPanel;
    Ref<Object> GuiItemRoot;  // what follows the buildings stands below it
    // Of the tutorial; see LeaveHub.
    std::string shownLesson, triedLesson;
    bool isLeftAlone = false;
    bool isBackFromRoad = false;

    static void Describe(Class<BaseMapScreen>& c);

private:
    bool IsAtBuilding() const;
    void PlaceSigns();
    void CheckFinishBuildingsVisual();
    void ShowNews();
    void FindMiniBattle();
    Routine RefreshBarsAfterEffect(bool isSurvivors);
    Routine RefreshAfterHarvest();

    bool isQueueDue = false;
    Ref<Object> NotifyBuild;
    Ref<Object> NotifyShopObj;
    Ref<Object> SpecialNotifyShopObj;
    Ref<Object> NotifyMapObj;
    Ref<Label> NotifyMailLabel;
    Ref<Sprite> NotifyMailSprite;  // behind the number
    List<std::string> mFXBuldingFinish =
        List<std::string>::Empty();  // finished while another screen was shown
    Ref<Object> MiniBattleObj;
    Ref<Label> MiniBattleName;
    std::string mMiniBattle;        // the scene of the next one; empty: none is left today
    DateTime mMiniBattleTime;       // when it begins
    bool mReadyMiniBattle = false;  // its scene stands or is on its way
    bool isAlarmGiven = false;      // its scene stands
    float busyAt = 0;               // the player, with a lesson or a window
    // His food and level decide which of them can be upgraded.
    SectionWatch buildings{Section::Building | Section::Crops | Section::Radio | Section::Gamer};
    SectionWatch goods{Section::Weapon | Section::Vehicle | Section::Blueprint | Section::Vptt};
    SectionWatch alarms{Section::MiniBattle};
    Ticker badges{.period = 2, .isUnscaled = true, .passed = 1.5f};
};

}  // namespace rovane
