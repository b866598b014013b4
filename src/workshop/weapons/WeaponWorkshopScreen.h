#pragma once

#include "profile/UserInfo.h"
#include "ui/goods/SortType.h"
#include "ui/tools/SectionWatch.h"
#include "ui/views/WorkshopViews.h"

namespace rovane {

class BuildingPortrait;
class Button;
class Label;
class Toggle;
class VWUpgradeContainer;
class WeaponCraftContainer;
class WeaponRecycleContainer;
class WrapList;

/// The tool shop: the player's weapons, new ones from blueprints, old ones back into parts, and the building
/// itself, a tab for each. It opens with the tab and the order of last time.
class WeaponWorkshopScreen final : public WeaponWorkshopView {
public:
    void OnActive() override;
    void SetGUI();
    void SetGroupEnum(WeaponWorkshopEnum tab) override;
    void OnClickBtnWeaponSort();  // of the weapons and of what can be recycled

    void OnFrame() override;
    static void Describe(Class<WeaponWorkshopScreen>& c);

private:
    void SetGroup();  // shows the tab and what it holds
    void ShowBadges();
    void ShowWeapons();
    void SortWeapons();
    void ShowPage();
    void OnUpdateItemData(const Ref<Object>& cell, const Shared<WeaponData>& weapon);
    void OnClickItem(const Ref<Object>& cell);
    void ClearNewMark(WeaponData& weapon);

    Ref<Object> NotifyUpgradeBuilding, NotifyUpgradeWeapon, NotifyCraftWeapon;
    Ref<Toggle> WeaponBtn, UpgradeBtnp, CraftBtn, RecycleBtn;  // each shows its page
    Ref<Label> TitleLabel;
    Ref<BuildingPortrait> Portrait;
    Ref<WeaponCraftContainer> CraftCont;
    Ref<VWUpgradeContainer> UpgradeCont;
    Ref<WeaponRecycleContainer> RecycleCont;
    Ref<WrapList> WrapWeapon;
    Ref<Label> lblPagingWeapon, SortWeaponLabel;
    Ref<Button> PrevWeaponBtn, NextWeaponBtn;
    SortType mSortType = SortType::Level;
    UserInfo::Column mListDoiHinh;
    List<Shared<WeaponData>> ListSortedWeapon;
    SectionWatch goods{Section::Building | Section::Weapon | Section::Blueprint | Section::Vptt};
};

}  // namespace rovane
