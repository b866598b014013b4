#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Button;
class Grid;
class Label;
struct BuildingCfg;
struct BuildingInfo;
struct ResourcesValue;

/// One building's next level: what it brings, costs and needs, and the buttons that begin it. Shows also
/// which kinds of building the present level has opened.
class HeadquartersPopup final : public SinglePopup<HeadquartersPopup> {
public:
    static Ref<HeadquartersPopup> Create(const Shared<BuildingInfo>& info);

    void SetGUI(const Shared<BuildingInfo>& info);  // closes it for a kind that the tables do not have
    void OnUpgradeBtnClick() { Upgrade(false); }
    void OnInstantBtnClick() { Upgrade(true); }
    void OnBackBtnClick() override { Close(); }

    static List<std::string> GetListBuildingUnLockFromHQ(int level);

    static void Describe(Class<HeadquartersPopup>& c);

private:
    void ShowCost(const ResourcesValue& cost);
    std::string FindUnmetNeed() const;
    void ShowUnlocked();
    void Upgrade(bool isInstant);

    Ref<Label> NameLabel, MoTaLabel, ValueLabel;
    Ref<Label> TimeLabel, FoodLabel, ScrapLabel, GemLabel;
    Ref<Label> NotifyLabel;  // what is missing; empty: nothing
    Ref<Button> UpgradeBtn, InstantBtn;
    Ref<Grid> ResourceRoot;
    Ref<Object> GridUnLock, GroupUnLock;
    Ref<Object> NormalGroup, MaxGroup;  // below the highest level, and at it
    Ref<Object> ItemRoot3D, Model3D;
    Shared<BuildingInfo> mInfo;
    Shared<BuildingCfg> mCfg;
};

}  // namespace rovane
