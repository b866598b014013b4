/*
 * Shows one entry of the vehicle craft list and carries its work through to the finish. Set binds
 * the entry and picks the look: a plan with its cost, or a countdown if VehicleData is there.
 * Clicks come in through Row's callbacks, and starting the work fills in VehicleData on the shared
 * entry and binds it again. While mNeedUpdateTime is true, OnFrame refreshes the countdown, and
 * once the wait is over the row tries to finish the vehicle by itself.
 */
#include "workshop/vehicles/VWCraftVehicleItem.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/VehicleCfg.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/PlayerRules.h"
#include "ui/goods/BluePrintsAvatar.h"
#include "ui/goods/VehicleAvatar.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"
#include "workshop/BusyWorkshop.h"
#include "workshop/CraftRow.h"

namespace rovane {

void VWCraftVehicleItem::OnCreate() {
    Row->CraftWanted.Set(this, [this] { OnCraftBtnClick(); });
    Row->CraftConfirmed.Set(this, [this] { OnYesCraftClick(); });
    Row->FinishWanted.Set(this, [this] { OnFinishBtnClick(); });
    Row->FinishConfirmed.Set(this, [this] { OnYesFinishClick(); });
}

// --- what it shows

void VWCraftVehicleItem::Set(const Shared<CraftItemData>& entry) {
    mData = entry;
    // Stops the countdown of the entry shown before; UpdateCraftTime turns it on again if this one
    // is in work. It stands ahead of the early return so that an unknown vehicle doesn't tick.
    mNeedUpdateTime = false;
    const BlueprintData& plan = *entry->BluePrintData;
    if (!Single<GameConfig>().m_vehicleCfg.Has(plan.Name)) return;
    BAvatar->Set(plan.Name, plan.Level, -1, 0);
    VAvatar->Set(plan.Name, plan.Level);
    UpdateInfoCraft();
}

void VWCraftVehicleItem::UpdateInfoCraft() {
    Row->SetPlan(*mData->BluePrintData, bool(mData->VehicleData));
    if (mData->VehicleData) return UpdateCraftTime();
    // No work has begun at this point, so the requirement is there: GetListCraftVehicle drops
    // plans without one.
    const RequirementInfo& need = *mData->RequirementInfo;
    const bool isShort = Row->ShowPlan(need, "B_Vehicle"_building, "Mess_RequirementVehicleWorkshop"_text);
    // The gem price appears when ShowPlan reports a shortage. Otherwise the label is emptied, as
    // it may still hold the price of an earlier plan.
    if (GemInstantLabel)
        GemInstantLabel->text =
            isShort ? std::to_string(GameConfig::GetGemCost(need.ListComponent, need.Time)) : "";
}

void VWCraftVehicleItem::UpdateCraftTime() {
    // ShowWait decides whether to go on ticking; false means the wait is over, and the row goes on
    // to finishing without a click.
    mNeedUpdateTime =
        Row->ShowWait(mData->VehicleData->FinishTime, mData->RequirementInfo, ETimeParse::Short);
    if (!mNeedUpdateTime) OnYesFinishClick();
}

void VWCraftVehicleItem::OnFrame() {
    if (mNeedUpdateTime && beat.IsDue()) UpdateCraftTime();
}

// --- the work begins

void VWCraftVehicleItem::OnCraftBtnClick() {
    if (OfferToFinishFirst("B_Vehicle"_building)) return;
    const BlueprintData& plan = *mData->BluePrintData;
    const auto need = Single<GameConfig>().GetCraftRequirement(plan.Name, plan.Level, plan.BaseLevel);
    if (!need || PlayerRules::CheckCanAfford(need->ListComponent)) Row->ShowCraftBtn(true);
}

// The order matters: the check and the payment can each still stop the work, so the record is made
// after both, and the service is told last.
void VWCraftVehicleItem::OnYesCraftClick() {
    const BlueprintData plan = *mData->BluePrintData;  // the payment may take the last one out of the profile
    const auto check = User().CheckCraftVehicle(plan.Name, plan.Level, plan.BaseLevel, false);
    if (ShowRefusal(check.refusal)) return;
    // Refers into check.requirement, so check has to outlive it.
    const List<Shared<PhanThuong>>& cost = check.requirement->ListComponent;
    if (!CraftRow::Pay(cost, "vehicle")) return;
    if (const std::int64_t food = UserInfo::SumResourceCosts(cost).food; food > 0)
        AnalyticsTracker::LogFoodOutcomeVehicle(food);
    Single<Session>().GetEffects().RefreshTopBar(true);

    // Entry and profile hold the same record. It must be in mData before Set runs, since Set
    // chooses the countdown by it.
    mData->VehicleData = User().CreateCraftingVehicle(plan.Name, plan.Level, float(check.requirement->Time));
    User().ListVehicle.Add(mData->VehicleData);
    Set(mData);
    ServerApiClient::Instance()->CraftVehicle(plan.Name, plan.Level, plan.BaseLevel, false);
}

// Sends the same request as OnYesCraftClick but with true as the last argument, and leaves the
// profile and the row as they are.
void VWCraftVehicleItem::InstantCraftVehicle() {
    const BlueprintData& plan = *mData->BluePrintData;
    ServerApiClient::Instance()->CraftVehicle(plan.Name, plan.Level, plan.BaseLevel, true);
}

// --- and ends

/// It gets its id with the service's answer; until then it cannot be finished.
bool VWCraftVehicleItem::HasVehicle() const {
    return mData && mData->VehicleData && !mData->VehicleData->ID.empty();
}

// Countdown gets two ways on: end the work directly, or show the button whose confirmation leads
// to OnYesFinishClick.
void VWCraftVehicleItem::OnFinishBtnClick() {
    if (HasVehicle())
        Countdown(mData->VehicleData->FinishTime)
            .Finish([this] { OnYesFinishClick(); }, [this] { Row->ShowFinishBtn(true); });
}

void VWCraftVehicleItem::OnYesFinishClick() {
    if (!HasVehicle()) return;
    const std::string id = mData->VehicleData->ID;
    // The base watches the time, too: whoever comes first tells the service.
    const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, id, User().ListVehicle);
    if (!vehicle || vehicle->NextLevel > 0) {
        // The profile goes first, so the service isn't told of a finish that the profile has
        // refused.
        if (ShowRefusal(User().FinishCraftVehicle(id).refusal)) return;
        ServerApiClient::Instance()->FinishCraftVehicle(id, false);
    }
    mNeedUpdateTime = false;
}

void VWCraftVehicleItem::Describe(Class<VWCraftVehicleItem>& c) {
    FIELD(Row).Needed();
    FIELD(BAvatar).Needed();
    FIELD(VAvatar).Needed();
    // Optional, hence the null test in UpdateInfoCraft.
    FIELD(GemInstantLabel);
    METHOD(InstantCraftVehicle);
}
COMPONENT(VWCraftVehicleItem);

}  // namespace rovane
