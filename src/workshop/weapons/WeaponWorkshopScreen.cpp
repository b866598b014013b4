/*
 * Runs the weapon workshop: one tab at a time is filled, either the list of weapons kept here or
 * one of three containers that do their own work. Whether opened or switched, the screen goes
 * through SetGroup, which marks the tab, refreshes the badges and fills the page. OnFrame repeats
 * the parts that belong to this screen when the player's goods change. The sort order is shared by
 * the weapon list and the recycle tab. Weapons go from the session into ListSortedWeapon, are
 * sorted there and handed to the paged list, and lose their new mark once their page has been
 * shown.
 */
#include "workshop/weapons/WeaponWorkshopScreen.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/player/BuildingInfo.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/rules/Tutorial.h"
#include "ui/lists/Pages.h"
#include "ui/show/BuildingPortrait.h"
#include "workshop/VWUpgradeContainer.h"
#include "workshop/arms/WeaponPopup.h"
#include "workshop/weapons/WeaponCraftContainer.h"
#include "workshop/weapons/WeaponRecycleContainer.h"
#include "workshop/weapons/WeaponUpgradeItem.h"

namespace rovane {

void WeaponWorkshopScreen::OnActive() {
    WeaponWorkshopView::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::TopBar);
    SetGUI();
}

void WeaponWorkshopScreen::SetGUI() {
    // Before SetGroup, as the cells that it fills compare their weapons with this formation.
    mListDoiHinh = User().GetDefaultFormation();
    Portrait->Show(User().FindBuilding("B_WeaponWorkshop"_building));
    SetGroup();
}

// --- tabs

void WeaponWorkshopScreen::SetGroupEnum(WeaponWorkshopEnum tab) {
    GrpEnum = tab;
    // While the screen is closed the tab is just remembered; OnActive shows it later by way of
    // SetGUI.
    if (IsActiveAndEnabled()) SetGroup();
}

void WeaponWorkshopScreen::ShowBadges() {
    const Shared<BuildingInfo> workshop = User().FindBuilding("B_WeaponWorkshop"_building);
    // Without a workshop there is nothing to ask about, and the badge stays off.
    NotifyUpgradeBuilding->SetActive(workshop && User().CanUpgradeBuilding(workshop));
    NotifyUpgradeWeapon->SetActive(User().HasUpgradableWeapon());
    NotifyCraftWeapon->SetActive(User().HasCraftableWeapon());
}

void WeaponWorkshopScreen::SetGroup() {
    // The page is about to be filled from the present records, so OnFrame need not do it again for
    // the same change.
    goods.Note();
    ShowBadges();
    const auto choose = [this](const Ref<Toggle>& tab, const char* title) {
        tab->Set(true);
        TitleLabel->text = L(title);
    };
    switch (GrpEnum) {
        case WeaponWorkshopEnum::Weapon: choose(WeaponBtn, "GUI_Weapon"_text); return ShowWeapons();
        case WeaponWorkshopEnum::UpgradeBuilding:
            choose(UpgradeBtnp, "GUI_Building"_text);
            return UpgradeCont->SetGUI(User().FindBuilding("B_WeaponWorkshop"_building));
        case WeaponWorkshopEnum::Craft: choose(CraftBtn, "CraftLabel"_text); return CraftCont->SetGUI();
        case WeaponWorkshopEnum::Recycle:
            choose(RecycleBtn, "GUI_Recycle"_text);
            return RecycleCont->SetGUI(mSortType);
    }
}

/// The other tabs look after themselves.
void WeaponWorkshopScreen::OnFrame() {
    if (!goods.HasNews()) return;
    Portrait->Show(User().FindBuilding("B_WeaponWorkshop"_building));
    ShowBadges();
    if (GrpEnum == WeaponWorkshopEnum::Weapon) ShowWeapons();
}

void WeaponWorkshopScreen::OnClickBtnWeaponSort() {
    mSortType = GetNextSort(mSortType);
    // The order has moved on before this test, so both lists follow one setting and agree when the
    // player changes tabs.
    if (GrpEnum == WeaponWorkshopEnum::Recycle) return RecycleCont->ReOrder(mSortType);
    SortWeapons();
}

// --- the player's weapons

void WeaponWorkshopScreen::ShowWeapons() {
    ListSortedWeapon = User().GetOwnedWeapons();
    // Only once: news that come while the player turns the pages must not take him back to the first one.
    if (WrapWeapon->GetDataCount() == 0) {
        WrapWeapon->onChangePage.Set(this, [this] { ShowPage(); });
        WrapWeapon->Init(
            ListSortedWeapon,
            [this](const Ref<Object>& cell, const Shared<WeaponData>& weapon) {
                OnUpdateItemData(cell, weapon);
            },
            [this](const Ref<Object>& cell) { OnClickItem(cell); });
    }
    SortWeapons();
}

void WeaponWorkshopScreen::SortWeapons() {
    SortWeaponLabel->text = GetSortText(mSortType);
    Sort(ListSortedWeapon, WeaponOrder{mSortType});
    // After the sort, which would otherwise undo it. The weapon of the lesson stands in front
    // while its level is below 2; from level 2 on it takes its sorted place.
    PutLessonFirst(ListSortedWeapon, User(), [](const Shared<WeaponData>& weapon, const std::string& code) {
        return weapon->WeaponName == code && weapon->Level < 2;
    });
    ShowWholePages(WrapWeapon, ListSortedWeapon);
    ShowPage();
}

/// What the player has seen is no longer new. The cells go on saying so until they are filled again.
void WeaponWorkshopScreen::ShowPage() {
    ShowPaging(WrapWeapon, lblPagingWeapon, PrevWeaponBtn, NextWeaponBtn);
    // Pages count from 0. With 8 to a page and 20 weapons, page 2 begins at 16 and the loop ends
    // before 20 instead of 24.
    const int perPage = WrapWeapon->GetItemsPerPage(), first = WrapWeapon->GetCurrentPage() * perPage;
    for (int i = first; i < std::min(first + perPage, ListSortedWeapon.Count()); ++i)
        ClearNewMark(*ListSortedWeapon[i]);
}

void WeaponWorkshopScreen::ClearNewMark(WeaponData& weapon) {
    if (!weapon.IsNew) return;
    // Cleared here without waiting for the server, so that showing the page again sends no second
    // request.
    weapon.IsNew = false;
    ServerApiClient::Instance()->UnNewWeapon(weapon.WeaponID);
}

void WeaponWorkshopScreen::OnUpdateItemData(const Ref<Object>& cell, const Shared<WeaponData>& weapon) {
    const Ref<WeaponUpgradeItem> item = cell->Get<WeaponUpgradeItem>();
    // A blank cell comes with no weapon, so there is none to ask for its use.
    item->SetData(weapon, weapon && weapon->IsWeaponInUsed(mListDoiHinh));
    // After SetData, since ShowPower goes by the weapon that the item has accepted.
    item->ShowPower(mSortType);
}

void WeaponWorkshopScreen::OnClickItem(const Ref<Object>& cell) {
    const Shared<WeaponData> weapon = cell->Get<WeaponUpgradeItem>()->GetWeapon();
    if (!weapon) return;
    WeaponPopup::CreateDetail(weapon);
    // Filled again from the same record: ShowPage has cleared its new mark after the cell was
    // drawn, and so the cell catches up.
    OnUpdateItemData(cell, weapon);
}

void WeaponWorkshopScreen::Describe(Class<WeaponWorkshopScreen>& c) {
    c.Base<WeaponWorkshopView>();
    FIELD(NotifyUpgradeBuilding).Needed();
    FIELD(NotifyUpgradeWeapon).Needed();
    FIELD(NotifyCraftWeapon).Needed();
    FIELD(WeaponBtn).Needed();
    FIELD(UpgradeBtnp).Needed();
    FIELD(CraftBtn).Needed();
    FIELD(RecycleBtn).Needed();
    FIELD(TitleLabel).Needed();
    FIELD(Portrait).Needed();
    FIELD(CraftCont).Needed();
    FIELD(UpgradeCont).Needed();
    FIELD(RecycleCont).Needed();
    FIELD(WrapWeapon).Needed();
    FIELD(lblPagingWeapon).Needed();
    FIELD(PrevWeaponBtn).Needed();
    FIELD(NextWeaponBtn).Needed();
    FIELD(SortWeaponLabel).Needed();
    METHOD(OnClickBtnWeaponSort);
    METHOD(SetWeapon);
    METHOD(SetUpgradeBuilding);
    METHOD(SetCraft);
    METHOD(SetRecycle);
}
COMPONENT(WeaponWorkshopScreen);

}  // namespace rovane
