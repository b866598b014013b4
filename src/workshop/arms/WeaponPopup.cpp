/*
 * Shows one weapon and takes it through an upgrade: a look at the gains, the confirmation, the
 * wait and the finish. SetWeaponUpgrade is the hub: it stores the weapon, its config and whether
 * an upgrade runs, and then redraws the figures and either the costs or the countdown. Each action
 * changes the user's data first and tells the server only if that wasn't refused. OnFrame keeps
 * the countdown moving and picks up changes made elsewhere.
 */
#include "workshop/arms/WeaponPopup.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/WeaponData.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/PlayerRules.h"
#include "ui/goods/RequirementItem.h"
#include "ui/goods/WeaponAvatar.h"
#include "ui/lists/Cells.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/tools/Countdown.h"
#include "ui/views/Popups.h"
#include "ui/views/WorkshopViews.h"
#include "workshop/BusyWorkshop.h"
#include "workshop/arms/WeaponSheet.h"

namespace rovane {

// Empty while the workshop isn't built. It is looked up afresh at each use, so a workshop built or
// improved meanwhile counts at once.
static Shared<BuildingInfo> FindWeaponWorkshop() {
    return User().FindBuilding("B_WeaponWorkshop"_building);
}

static std::string GetWorkshopNeed(int level) {
    return L("Mess_RequirementWeaponWorkshop"_text) + std::to_string(level);
}

bool WeaponPopup::CreateDetail(const Shared<WeaponData>& weapon) {
    // A weapon without a config is turned away here, because SetWeaponUpgrade uses mCfg without
    // checking it.
    if (!weapon || !Single<GameConfig>().m_weaponCfg.Has(weapon->WeaponName)) return false;
    const Ref<WeaponPopup> popup = Open();
    if (!popup) return false;
    popup->SetWeaponUpgrade(weapon);
    // This has to come after SetWeaponUpgrade, since CheckNew reads mWeaponSelected.
    popup->CheckNew();
    return true;
}

bool WeaponPopup::CreateDetail(const std::string& code, int level, int baseLevel) {
    // No WeaponID is given, and an empty one is what makes the popup treat the weapon as not
    // owned.
    const auto kind = New<WeaponData>();
    kind->WeaponName = code;
    kind->Level = level;
    kind->BaseLevel = baseLevel;
    kind->IsNew = false;
    return CreateDetail(kind);
}

void WeaponPopup::CheckNew() {
    if (!mWeaponSelected->IsNew || mWeaponSelected->WeaponID.empty()) return;
    // Clearing the flag in the shared data keeps the server from being told again when the same
    // weapon is opened once more.
    mWeaponSelected->IsNew = false;
    ServerApiClient::Instance()->UnNewWeapon(mWeaponSelected->WeaponID);
}

// --- what it shows

/// Also when its time has come and nobody has finished it yet.
static bool IsImproved(const WeaponData& weapon) {
    // A default DateTime means that no upgrade has been started. Level 3 with NextLevel 4 and a
    // finish time set counts as running, however long ago that time was.
    return weapon.Level < weapon.NextLevel && weapon.FinishTime != DateTime();
}

void WeaponPopup::SetWeaponUpgrade(const Shared<WeaponData>& weapon) {
    // shownLevel is 0 until the first weapon is shown, so opening the popup never celebrates. A
    // later step from 3 to 4 does.
    if (shownLevel > 0 && weapon->Level > shownLevel) {
        Rays->SetActive(true);
        TweenScale::Jump(&WeaponAvt->GetObject(), 1.3f);
    }
    // The fields come before the drawing: ShowFigures needs mCfg and mWeaponSelected, and
    // ShowUpgrade also needs checkFinishUpgrade. shownLevel may change only after the comparison
    // above.
    shownLevel = weapon->Level;
    mWeaponSelected = weapon;
    checkFinishUpgrade = IsImproved(*weapon);
    mCfg = Single<GameConfig>().m_weaponCfg.Find(weapon->WeaponName);
    WeaponAvt->setData(weapon, false);
    DesLabel->text = GameConfig::GetDescription(mCfg->CodeName);
    ShowFigures();
    ShowUpgrade();
}

void WeaponPopup::ShowFigures() {
    Sheet->Show(*mCfg, *StatsCalculator::GetWeaponStats(User(), mWeaponSelected));
}

Shared<RequirementInfo> WeaponPopup::GetRequirement() const {
    // With 5 entries in LevelStats, level 5 is the last and has no requirement, while level 4
    // still has one.
    if (mWeaponSelected->Level >= mCfg->LevelStats.Count()) return nullptr;
    return GameConfig::GetWeaponUpgradeRequirement(mCfg->CodeName, mWeaponSelected->Level);
}

void WeaponPopup::ShowUpgrade() {
    const Shared<RequirementInfo> requirement = GetRequirement();
    const bool isOwned = !mWeaponSelected->WeaponID.empty(), hasWork = isOwned && requirement;
    // An owned weapon at its last level also gets the read-only group, together with the text that
    // says so.
    NormalGroup->SetActive(hasWork);
    ReadOnlyGroup->SetActive(!hasWork);
    BlueprintHint->SetActive(!isOwned && requirement);
    RecycleBtn->SetActive(isOwned && User().FindBuilding("B_WeaponWorkshop"_building));
    NotifyLabel->text = requirement ? "" : L("Mes_WeaponMaxLevel"_text);
    if (!hasWork) return;

    // Kept for ShowWait, which needs the full length of the upgrade to work out how far the slider
    // has come.
    TimeBuilding = requirement->Time;
    TimeUpgradeLabel->text = TimeUpgrade2Label->text =
        GameConfig::FormatDuration(TimeSpan::FromSeconds(requirement->Time), ETimeParse::Long);
    // Each redraw goes back to the first step, so an open confirmation or finish question is
    // closed.
    ConfirmBtn->SetActive(false);
    UpgradeBtn->SetActive(!checkFinishUpgrade);
    ResourceGroup->SetActive(!checkFinishUpgrade);
    TimeUpgradeGroup->SetActive(checkFinishUpgrade);
    ShowAskFinish(false);
    if (checkFinishUpgrade)
        ShowWait();
    else
        ShowCost(*requirement);
}

std::string WeaponPopup::FindLock(const RequirementInfo& requirement) const {
    // The limit is tested first, so a weapon that can't go further isn't blamed on the workshop.
    // Otherwise a WorkShopLvl of 4 locks it with a workshop at level 3, or with none, and lets it
    // through at 4.
    if (mWeaponSelected->IsAtLimit()) return L("Mes_WeaponMaxLevel"_text);
    const Shared<BuildingInfo> workshop = FindWeaponWorkshop();
    return workshop && workshop->Level >= requirement.WorkShopLvl ? ""
                                                                  : GetWorkshopNeed(requirement.WorkShopLvl);
}

void WeaponPopup::ShowCost(const RequirementInfo& requirement) {
    const Shared<BuildingInfo> workshop = FindWeaponWorkshop();
    BtnGrp->SetActive(bool(workshop));
    if (!workshop) {
        // ShowUpgrade has just switched this group on, so it must be switched off again here.
        ResourceGroup->SetActive(false);
        NotifyLabel->text = L("Mess_NeedWeaponWorkshop"_text);
        return;
    }
    NotifyLabel->text = FindLock(requirement);
    // Both steps share the lock, so the confirming button can't look open while the first one is
    // locked.
    for (const Ref<Object>& button : {UpgradeBtn, UpgradeYesBtn})
        ShowLocked(button, !NotifyLabel->text.empty());
    // What is not to be had has no price.
    ResourceGroup->SetActive(!mWeaponSelected->IsAtLimit());
    TimeUpgradeLabel->GetObject().SetActive(!mWeaponSelected->IsAtLimit());
    const List<Shared<PhanThuong>>& costs = requirement.ListComponent;
    const List<Ref<RequirementItem>> cells = ShowCells<RequirementItem>(GridRequrement, costs.Count());
    for (int i = 0; i < costs.Count(); ++i) cells[i]->setData(costs[i]);
}

void WeaponPopup::ShowWait() {
    const Countdown wait(mWeaponSelected->FinishTime);
    wait.ShowShare(slider1, TimeBuilding);
    wait.ShowTime(TimeFinishUpgrade);
    wait.ShowPrice(GemFinishUpgradeLabel, GemFinishSprite);
}

/// What the player is looking at stays, but a better tool shop may have opened the next level.
void WeaponPopup::ShowNews() {
    const auto weapon = FindById(&WeaponData::WeaponID, mWeaponSelected->WeaponID, User().ListWeapon);
    if (!weapon) return;
    // A full redraw happens only when the level has changed or an upgrade has begun or ended.
    // Otherwise just the costs and the lock are refreshed, which leaves an open confirmation and
    // its gains in place.
    if (IsImproved(*weapon) != checkFinishUpgrade || weapon->Level != shownLevel)
        return SetWeaponUpgrade(weapon);
    mWeaponSelected = weapon;
    if (const auto requirement = GetRequirement(); requirement && !checkFinishUpgrade) ShowCost(*requirement);
}

void WeaponPopup::OnFrame() {
    // News comes first, as it may start or end the upgrade that the next line asks about.
    if (goods.HasNews()) ShowNews();
    if (checkFinishUpgrade) ShowWait();
}

// --- an upgrade begins

void WeaponPopup::BtnUpgradeWeaponOnClick() {
    UpgradeBtn->SetActive(false);
    ConfirmBtn->SetActive(true);
    // The level is raised on a copy, so the player's own weapon stays as it is while he only looks
    // at the gains.
    const Shared<WeaponData> next = mWeaponSelected->Clone();
    ++next->Level;
    Sheet->ShowGains(*StatsCalculator::GetWeaponStats(User(), next));
}

void WeaponPopup::CanCelConfirmOnClick() {
    ConfirmBtn->SetActive(false);
    UpgradeBtn->SetActive(true);
    // Writing the plain figures again is what takes the gains off.
    ShowFigures();
}

void WeaponPopup::ConfirmOnClick() {
    // The checks run in order, and the first that fails ends the click: workshop, lock, other work
    // there, costs. Without a requirement the lock and the costs are passed over, and
    // UpgradeWeapon has the last word.
    const Shared<BuildingInfo> workshop = FindWeaponWorkshop();
    if (!workshop) return MessagePopup::Create(L("MessChuaXayWorkshop"_text));
    const Shared<RequirementInfo> requirement = GetRequirement();
    if (const std::string lock = requirement ? FindLock(*requirement) : ""; !lock.empty())
        return MessagePopup::Create(lock);
    if (OfferToFinishFirst(workshop->Name)) return;
    if (requirement && !PlayerRules::CheckCanAfford(requirement->ListComponent)) return;

    const auto work = User().UpgradeWeapon(mWeaponSelected->WeaponID, false);
    if (ShowRefusal(work.refusal)) return;
    AnalyticsTracker::LogUpgradeWeapon(work.item->WeaponName, work.item->Level,
                                       std::string(NameOf(mCfg->WeaponType)));
    ServerApiClient::Instance()->UpgradeWeapon(work.item->WeaponID, false);
    SetWeaponUpgrade(work.item);
}

void WeaponPopup::InstantOnClick() {
    const Shared<RequirementInfo> requirement = GetRequirement();
    if (!requirement) return;
    // The price covers both the goods and the waiting time. Nothing is changed until the player
    // says yes.
    YesNoPopup::Create(
        {.message = "Instant weapon with gem?",
         .yesAction = {this, [this] { InstantWeapon(); }},
         .resourceCount = GameConfig::GetGemCost(requirement->ListComponent, requirement->Time)});
}

void WeaponPopup::InstantWeapon() {
    const auto work = User().UpgradeWeapon(mWeaponSelected->WeaponID, true);
    if (ShowRefusal(work.refusal)) return;
    // The item has already gone up here, whereas ConfirmOnClick logs one whose upgrade has only
    // begun. Taking 1 off makes both log the level they started from: 3 for a step from 3 to 4.
    AnalyticsTracker::LogUpgradeWeapon(work.item->WeaponName, work.item->Level - 1,
                                       std::string(NameOf(mCfg->WeaponType)));
    ServerApiClient::Instance()->UpgradeWeapon(work.item->WeaponID, true);
    Close();
}

// --- and ends

void WeaponPopup::ShowAskFinish(bool isAsked) {
    GemBtn->SetActive(!isAsked);
    YesNoTimeGroup->SetActive(isAsked);
}

void WeaponPopup::OnFinishWeapon() {
    // Countdown gets both ways on: finishing straight away, or asking first.
    Countdown(mWeaponSelected->FinishTime)
        .Finish([this] { ConfirmFinishWeapon(); }, [this] { ShowAskFinish(true); });
}

void WeaponPopup::CancelFinishWeapon() {
    ShowAskFinish(false);
}

void WeaponPopup::ConfirmFinishWeapon() {
    const auto work = User().FinishUpgradeWeapon(mWeaponSelected->WeaponID);
    if (ShowRefusal(work.refusal)) return;
    // The higher level sets off the celebration, and the cleared checkFinishUpgrade stops the
    // countdown in OnFrame.
    SetWeaponUpgrade(work.item);
    ServerApiClient::Instance()->FinishUpgradeWeapon(work.item->WeaponID);
}

void WeaponPopup::OnRecycleClick() {
    // A refusal leaves the popup open. Otherwise it closes before the workshop opens on its
    // recycling page.
    if (ShowRefusal(User().CheckRecycleWeapons({mWeaponSelected->WeaponID}))) return;
    Close();
    WeaponWorkshopView::Open(WeaponWorkshopEnum::Recycle);
}

void WeaponPopup::Describe(Class<WeaponPopup>& c) {
    c.Base<PopupBase>();
    FIELD(WeaponAvt).Needed();
    FIELD(Rays).Needed();
    FIELD(Sheet).Needed();
    FIELD(DesLabel).Needed();
    FIELD(NotifyLabel).Needed();
    FIELD(NormalGroup).Needed();
    FIELD(ReadOnlyGroup).Needed();
    FIELD(BlueprintHint).Needed();
    FIELD(RecycleBtn).Needed();
    FIELD(ResourceGroup).Needed();
    FIELD(GridRequrement).Needed();
    FIELD(BtnGrp).Needed();
    FIELD(UpgradeBtn).Needed();
    FIELD(ConfirmBtn).Needed();
    FIELD(UpgradeYesBtn).Needed();
    FIELD(TimeUpgradeLabel).Needed();
    FIELD(TimeUpgrade2Label).Needed();
    FIELD(TimeUpgradeGroup).Needed();
    FIELD(slider1).Needed();
    FIELD(TimeFinishUpgrade).Needed();
    FIELD(GemBtn).Needed();
    FIELD(GemFinishUpgradeLabel).Needed();
    FIELD(GemFinishSprite).Needed();
    FIELD(YesNoTimeGroup).Needed();
    FIELD(mWeaponSelected).ReadOnly();
    METHOD(BtnUpgradeWeaponOnClick);
    METHOD(CanCelConfirmOnClick);
    METHOD(ConfirmOnClick);
    METHOD(InstantOnClick);
    METHOD(OnFinishWeapon);
    METHOD(CancelFinishWeapon);
    METHOD(ConfirmFinishWeapon);
    METHOD(OnRecycleClick);
}
COMPONENT(WeaponPopup);

static void ShowWeapon(const Shared<WeaponData>& weapon) {
    // The result is dropped, so whoever asks isn't told when nothing has opened.
    WeaponPopup::CreateDetail(weapon);
}
static void ShowWeaponKind(const std::string& code, int level, int baseLevel) {
    WeaponPopup::CreateDetail(code, level, baseLevel);
}
ANSWERS(ShowWeapon, &ShowWeapon);
ANSWERS(ShowWeaponKind, &ShowWeaponKind);

}  // namespace rovane
