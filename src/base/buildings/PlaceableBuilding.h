#pragma once

#include "core/Maths.h"
#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

struct BuildingCfg;
struct BuildingInfo;

/// The ground that a building of this kind covers when it stands there, a little less than its tiles: so
/// neighbours may touch.
Rect GetFootprint(const BuildingCfg& cfg, Vec3 position);
/// A place as the player's data and the service write it: "(1.5, 0.0, -3.0)".
std::string ToPositionText(Vec3 position);

/// One building of the home base: its model, the signs and clocks over it, and what a tap on it does. A new
/// one has a record without an ID until the service has confirmed it.
class PlaceableBuilding final : public Component {
public:
    /// Binds it to its record and shows what that says. Called again after each change that concerns it.
    void Init(const Shared<BuildingInfo>& info);
    void UpdateModel();
    void RefreshState();  // the signs, unless work goes on here
    void RefreshBadges();

    void OnSelected(bool selected);
    void MakeRoom();  // for another one's buttons
    void ClearSelectionVisual(bool alsoOverlap);
    void SetOverlapMark(bool on);

    /// Whether it may not stand where it is; shows that, and on its neighbours too if wanted.
    bool CheckOverlap(bool markOthers);
    void CheckMoveOverlap() { CheckOverlap(true); }
    bool IsPlacementValid() const;
    bool OverlapsRecord(const BuildingInfo& info) const;
    bool OverlapsFootprint(const BuildingCfg& cfg, Vec3 position) const;
    void SnapToGrid();

    void PlayBuildEffect();
    void ShowAddResourceEffect(int count, LoaiPhanThuong kind, const std::string& itemName);
    void ShowFarmArrow();

    Ref<Object> Model3D;          // of its level
    Ref<Object> NormalStateObj;   // seen while it is selected
    Ref<Object> OverlapStateObj;  // seen while it stands where it may not
    bool IsSelected = false;
    Shared<BuildingInfo> BuildingData;
    Shared<BuildingCfg> BCfg;
    // Widgets that follow it, its own though they stand on the screen.
    Ref<Object> FollowStatusItem;  // crop, or the buttons of a new building
    Ref<Object> FollowWeaponUpgradeItem;
    Ref<Object> FollowVehicleUpgradeItem;
    Ref<Object> FollowVehicleCraftItem;
    Ref<Object> FollowWeaponCraftItem;
    Ref<Object> FollowBuildingItem;
    Ref<Object> FollowArrowFarmItem;
    Ref<Object> BienUpgrade;  // signs: an upgrade is possible ...
    Ref<Object> BienCraft;    // ... something can be made here
    Vec4 BuildArea{0};        // (min x, max z, max x, min z)

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    static void Describe(Class<PlaceableBuilding>& c);

private:
    Rect GetOwnFootprint() const;
    bool IsUnderConstruction() const;
    void Rise();
    bool ShowStatus();  // these answer whether there is something to show
    bool ShowWorkshops();
    bool ShowConstruction();
    bool Harvest();  // false: refused
    void ShowValidity(bool isValid);
};

}  // namespace rovane
