/*
 * Shows one entry of the weapon craft list, with avatars, figures and power, and carries the work
 * from payment to finish. SetCraft binds an entry and shows either the plan with its cost or, if
 * WeaponData is there, the remaining time; ShowPower reads that entry and so comes after it. On
 * confirmation yesBtnClick pays, puts a weapon record into both the entry and the profile, binds
 * the entry again and tells the service. OnFrame keeps the time current while mcheckUpdate is
 * true.
 */
#include "workshop/weapons/CraftWeaponItem.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/AtLevel.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/WeaponCfg.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/PlayerRules.h"
#include "ui/goods/BluePrintsAvatar.h"
#include "ui/goods/PowerBadge.h"
#include "ui/goods/WeaponAvatar.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"
#include "workshop/BusyWorkshop.h"
#include "workshop/CraftRow.h"
#include "workshop/arms/WeaponSheet.h"

namespace rovane {

// The wanted callbacks test first and may bring up a confirm button; the confirmed ones do the
// work. OnYesFinishClick has a second way in, from the countdown in FinishCraftClick.
void CraftWeaponItem::OnCreate() {
    Row->CraftWanted.Set(this, [this] { craftBtnClick(); });
    Row->CraftConfirmed.Set(this, [this] { yesBtnClick(); });
    Row->FinishWanted.Set(this, [this] { FinishCraftClick(); });
    Row->FinishConfirmed.Set(this, [this] { OnYesFinishClick(); });
}

// --- what it shows

void CraftWeaponItem::SetCraft(const Shared<CraftItemData>& entry) {
    mCraftData = entry;
    // Ends the ticking for the entry bound before; UpdateTimeFinish sets it again for work that
    // still runs.
    mcheckUpdate = false;
    const BlueprintData& plan = *entry->BluePrintData;
    weaponAva->Set(plan.Name, plan.Level, plan.BaseLevel);
    blueAva->Set(plan.Name, plan.Level, plan.BaseLevel, 0);
    // The figures start folded on each binding, the one made by yesBtnClick included.
    InfoGrp->SetActive(false);
    ShowFigures(plan);
    Row->SetPlan(plan, bool(entry->WeaponData));
    // The wait takes the requirement as a pointer, which may be null for a weapon in work. The
    // plan dereferences it and relies on GetListCraftWeapon having dropped plans without one.
    if (entry->WeaponData)
        UpdateTimeFinish(ETimeParse::Long);
    else
        Row->ShowPlan(*entry->RequirementInfo, "B_WeaponWorkshop"_building,
                      "Mess_RequirementWeaponWorkshop"_text);
}

void CraftWeaponItem::ShowFigures(const BlueprintData& plan) {
    const Shared<WeaponCfg> kind = Single<GameConfig>().m_weaponCfg.Find(plan.Name);
    const Shared<LevelStats> level = kind ? AtLevel(kind->LevelStats, plan.Level) : nullptr;
    // Returns before touching a label if the weapon, its level or AllStats can't be found. HP and
    // damage depend on the level, the other figures on the kind alone.
    if (!level || !kind->AllStats) return;
    const AllStats& stats = *kind->AllStats;
    HealthLabel->text = Format("{0}", level->HP);
    DamageLabel->text = Format("{0}", level->Damage);
    RangeLabel->text = WithUnit(stats.Range, "GUI_MetShortLabel"_text);
    AtkLabel->text = WithUnit(kind->GetAtkTime(), "SecondShortLabel"_text);
    ReloadLabel->text = WithUnit(stats.Reloadtime, "SecondShortLabel"_text);
    // A clip of 1 takes the text GUI_Hit, one of 2 or more takes GUI_Rounds.
    AmmoLabel->text =
        WithUnit(float(stats.AmmoClip), stats.AmmoClip < 2 ? "GUI_Hit"_text : "GUI_Rounds"_text);
    // Set in both directions, so a row that showed a melee weapon gets the two labels back for the
    // next one that isn't.
    ReloadLabel->GetObject().SetActive(!kind->IsMelee());
    AmmoLabel->GetObject().SetActive(!kind->IsMelee());
}

void CraftWeaponItem::ShowPower(SortType order) {
    Power->Show(order, mCraftData->BluePrintData->Name, mCraftData->BluePrintData->Level);
}

void CraftWeaponItem::ShowInfoClick() {
    InfoGrp->SetActive(!InfoGrp->IsActiveSelf());
}

/// The base ends the work when its time has come; until then the row is gone.
void CraftWeaponItem::UpdateTimeFinish(ETimeParse style) {
    mcheckUpdate = Row->ShowWait(mCraftData->WeaponData->FinishTime, mCraftData->RequirementInfo, style);
    if (!mcheckUpdate) GetObject().SetActive(false);
}

void CraftWeaponItem::OnFrame() {
    // With beat's period of 0.5 the time is refreshed about twice a second rather than on each
    // frame.
    if (mcheckUpdate && beat.IsDue()) UpdateTimeFinish(ETimeParse::Short);
}

// --- the work begins

void CraftWeaponItem::craftBtnClick() {
    // A true result ends the click before the cost is looked at.
    if (OfferToFinishFirst("B_WeaponWorkshop"_building)) return;
    if (PlayerRules::CheckCanAfford(mCraftData->RequirementInfo->ListComponent)) Row->ShowCraftBtn(true);
}

// Checks again although craftBtnClick has tested the cost, since the profile may change between
// the two clicks. The weapon is created after the payment went through, so a failed payment leaves
// no record.
void CraftWeaponItem::yesBtnClick() {
    const BlueprintData plan = *mCraftData->BluePrintData;  // the payment may take the last one away
    const auto check = User().CheckCraftWeapon(plan.Name, plan.Level, plan.BaseLevel, false);
    if (ShowRefusal(check.refusal)) return;
    // A reference into check.requirement, valid as long as check lives.
    const List<Shared<PhanThuong>>& cost = check.requirement->ListComponent;
    if (!User().CanAfford(cost)) return MessagePopup::Create(L("InvalidRequest"_text));
    if (!CraftRow::Pay(cost, "weapon")) return;
    // A cost without food sums to 0 and is not logged.
    if (const std::int64_t food = UserInfo::SumResourceCosts(cost).food; food > 0)
        AnalyticsTracker::LogFoodOutcomeWeapon(food);
    Single<Session>().GetEffects().RefreshTopBar(true);

    // BaseLevel goes before Level here, while CheckCraftWeapon and CraftWeapon get Level first.
    mCraftData->WeaponData =
        User().CreateCraftingWeapon(plan.Name, plan.BaseLevel, plan.Level, float(check.requirement->Time));
    User().ListWeapon.Add(mCraftData->WeaponData);
    // Needs WeaponData in place, as that decides between plan and countdown. The row thus shows
    // the work before the service is asked.
    SetCraft(mCraftData);
    ServerApiClient::Instance()->CraftWeapon(plan.Name, plan.Level, plan.BaseLevel, false);
}

// Sends the same request with true as the last argument; payment and local records are left alone,
// unlike in yesBtnClick.
void CraftWeaponItem::instantCraft() {
    const BlueprintData& plan = *mCraftData->BluePrintData;
    ServerApiClient::Instance()->CraftWeapon(plan.Name, plan.Level, plan.BaseLevel, true);
}

// --- and ends

/// It gets its id with the service's answer; until then it cannot be finished.
bool CraftWeaponItem::HasWeapon() const {
    return mCraftData && mCraftData->WeaponData && !mCraftData->WeaponData->WeaponID.empty();
}

// Does nothing while the id is still awaited. Otherwise Countdown either finishes directly or
// brings up the button that asks for confirmation.
void CraftWeaponItem::FinishCraftClick() {
    if (HasWeapon())
        Countdown(mCraftData->WeaponData->FinishTime)
            .Finish([this] { OnYesFinishClick(); }, [this] { Row->ShowFinishBtn(true); });
}

void CraftWeaponItem::OnYesFinishClick() {
    if (!HasWeapon()) return;
    // The base watches the time, too: whoever comes first tells the service. A reply may have replaced the
    // record since.
    const std::string id = mCraftData->WeaponData->WeaponID;
    // Searched by id so that NextLevel is read from the profile's present record. If that is gone
    // or its NextLevel is 0, nothing is sent and just the ticking ends.
    const Shared<WeaponData> made = FindById(&WeaponData::WeaponID, id, User().ListWeapon);
    if (made && made->NextLevel > 0) {
        if (ShowRefusal(User().FinishCraftWeapon(made).refusal)) {
            // After a refusal the three sections are fetched again and the service is not told of
            // a finish. The return leaves mcheckUpdate as it was.
            ServerApiClient::Instance()->GetUserInfo({"gamer", "weapon", "blueprint"}, true);
            return;
        }
        ServerApiClient::Instance()->FinishCraftWeapon(id, false);
    }
    mcheckUpdate = false;
}

void CraftWeaponItem::Describe(Class<CraftWeaponItem>& c) {
    FIELD(Row).Needed();
    FIELD(blueAva).Needed();
    FIELD(weaponAva).Needed();
    FIELD(Power).Needed();
    FIELD(InfoGrp).Needed();
    FIELD(HealthLabel).Needed();
    FIELD(DamageLabel).Needed();
    FIELD(RangeLabel).Needed();
    FIELD(AtkLabel).Needed();
    FIELD(ReloadLabel).Needed();
    FIELD(AmmoLabel).Needed();
    // OnCreate doesn't wire these two to Row, so they are exposed here.
    METHOD(instantCraft);
    METHOD(ShowInfoClick);
}
COMPONENT(CraftWeaponItem);

}  // namespace rovane
