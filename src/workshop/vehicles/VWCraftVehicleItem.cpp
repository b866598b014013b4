#include "workshop/vehicles/VWCraftVehicleItem.h"

#include "base/RequirementItem.h"
#include "core/Clock.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "formation/VehicleAvatar.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Cells.h"
#include "ui/tools/Countdown.h"
#include "workshop/BluePrintsAvatar.h"
#include "workshop/BusyWorkshop.h"

namespace rovane {

static UserInfo& User() {
    return *Single<Session>().user;
}

// --- what it shows

void VWCraftVehicleItem::Set(const Shared<CraftItemData>& entry) {
    mData = entry;
    mNeedUpdateTime = false;
    const BlueprintData& plan = *entry->BluePrintData;
    if (!Single<GameConfig>().m_vehicleCfg.Has(plan.Name)) return;
    BAvatar->Set(plan.Name, plan.Level, -1, 0);
    VAvatar->Set(plan.Name, plan.Level);
    UpdateInfoCraft();
}

void VWCraftVehicleItem::ShowCraftBtn(bool isAsking) {
    CraftBtn->SetActive(!isAsking);
    YesNoCraft->SetActive(isAsking);
}

void VWCraftVehicleItem::ShowFinishBtn(bool isAsking) {
    FinishBtn->SetActive(!isAsking);
    YesNoFinish->SetActive(isAsking);
}

void VWCraftVehicleItem::UpdateInfoCraft() {
    const bool isMade = bool(mData->VehicleData);
    CraftGroup->SetActive(!isMade);
    FinishGroup->SetActive(isMade);
    NotifyLabel->text = "";
    if (isMade) {
        ShowFinishBtn(false);
        return UpdateCraftTime();
    }
    ShowCraftBtn(false);
    const RequirementInfo& need = *mData->RequirementInfo;
    const bool isShort = ShowCosts();
    TimeCraftLabel->text = GameConfig::FormatDuration(TimeSpan::FromSeconds(need.Time), ETimeParse::Long);
    if (GemInstantLabel)
        GemInstantLabel->text =
            isShort ? std::to_string(GameConfig::GetGemCost(need.ListComponent, need.Time)) : "";

    const Shared<BuildingInfo> garage = User().FindBuilding("B_Vehicle");
    if (need.WorkShopLvl <= (garage ? garage->Level : 0)) return;
    NotifyLabel->text = L("Mess_RequirementVehicleWorkshop") + std::to_string(need.WorkShopLvl);
    CraftBtn->SetActive(false);
}

bool VWCraftVehicleItem::ShowCosts() {
    List<Shared<PhanThuong>> costs = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuong>& cost : mData->RequirementInfo->ListComponent)
        if (cost->Loai != LoaiPhanThuong::BluePrints) costs.Add(cost);  // the row itself shows it
    const List<Ref<RequirementItem>> cells = ShowCells<RequirementItem>(ItemRootRI, costs.Count());
    bool isShort = false;
    for (int i = 0; i < costs.Count(); ++i) isShort |= cells[i]->setData(costs[i]);
    return isShort;
}

void VWCraftVehicleItem::UpdateCraftTime() {
    const Countdown countdown(mData->VehicleData->FinishTime);
    mNeedUpdateTime = !countdown.IsOver();
    countdown.ShowPrice(GemFinishLabel, GemIconSprite);
    countdown.ShowTime(TimeSliderLabel);
    countdown.ShowShare(TimeSlider, mData->RequirementInfo ? mData->RequirementInfo->Time : 0);
    if (countdown.IsOver()) OnYesFinishClick();
}

void VWCraftVehicleItem::OnFrame() {
    if (mNeedUpdateTime && beat.IsDue()) UpdateCraftTime();
}

// --- the work begins

void VWCraftVehicleItem::OnCraftBtnClick() {
    if (OfferToFinishFirst("B_Vehicle")) return;
    const BlueprintData& plan = *mData->BluePrintData;
    const auto need = Single<GameConfig>().GetCraftRequirement(plan.Name, plan.Level, plan.BaseLevel);
    if (!need || GameConfig::CheckCanAfford(need->ListComponent)) ShowCraftBtn(true);
}

void VWCraftVehicleItem::OnNoCraftClick() {
    ShowCraftBtn(false);
}

void VWCraftVehicleItem::OnYesCraftClick() {
    const BlueprintData plan = *mData->BluePrintData;  // the payment may take the last one out of the profile
    const auto check = User().CheckCraftVehicle(plan.Name, plan.Level, plan.BaseLevel, false);
    if (ShowRefusal(check.refusal)) return;
    const List<Shared<PhanThuong>>& cost = check.requirement->ListComponent;
    if (const std::string refusal = User().PayCost(cost); !refusal.empty()) {
        // The player's copy was wrong about what he has.
        ServerApiClient::Instance()->GetUserInfo({"gamer", "vatphamtieuthu", "blueprint", "vehicle"}, true);
        ShowRefusal(refusal);
        return;
    }
    if (const std::int64_t food = UserInfo::SumResourceCosts(cost).food; food > 0)
        AnalyticsTracker::LogFoodOutcomeVehicle(food);
    Single<Session>().GetEffects().RefreshTopBar(true);

    mData->VehicleData = User().CreateCraftingVehicle(plan.Name, plan.Level, float(check.requirement->Time));
    User().ListVehicle.Add(mData->VehicleData);
    Set(mData);
    ServerApiClient::Instance()->CraftVehicle(plan.Name, plan.Level, plan.BaseLevel, false);
}

void VWCraftVehicleItem::InstantCraftVehicle() {
    const BlueprintData& plan = *mData->BluePrintData;
    ServerApiClient::Instance()->CraftVehicle(plan.Name, plan.Level, plan.BaseLevel, true);
}

// --- and ends

/// It gets its id with the service's answer; until then it cannot be finished.
bool VWCraftVehicleItem::HasVehicle() const {
    return mData && mData->VehicleData && !mData->VehicleData->ID.empty();
}

void VWCraftVehicleItem::OnFinishBtnClick() {
    if (!HasVehicle()) return;
    const int gems = Countdown(mData->VehicleData->FinishTime).gems;
    if (gems < 1) return OnYesFinishClick();
    if (User().CheckEnoughGem(gems)) ShowFinishBtn(true);
}

void VWCraftVehicleItem::OnNoFinishClick() {
    ShowFinishBtn(false);
}

void VWCraftVehicleItem::OnYesFinishClick() {
    if (!HasVehicle()) return;
    const std::string id = mData->VehicleData->ID;
    // The base watches the time, too: whoever comes first tells the service.
    const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, id, User().ListVehicle);
    if (!vehicle || vehicle->NextLevel > 0) {
        if (ShowRefusal(User().FinishCraftVehicle(id).refusal)) return;
        ServerApiClient::Instance()->FinishCraftVehicle(id, false);
    }
    mNeedUpdateTime = false;
    // The row goes, and the vehicle stands among the others.
    mData->VehicleData = nullptr;
    mData->BluePrintData = nullptr;
    if (container) container->Reorder();
}

void VWCraftVehicleItem::Describe(Class<VWCraftVehicleItem>& c) {
    FIELD(BAvatar).Needed();
    FIELD(VAvatar).Needed();
    FIELD(TimeCraftLabel).Needed();
    FIELD(GemInstantLabel);
    FIELD(GemFinishLabel).Needed();
    FIELD(GemIconSprite).Needed();
    FIELD(TimeSlider).Needed();
    FIELD(TimeSliderLabel).Needed();
    FIELD(CraftBtn).Needed();
    FIELD(FinishBtn).Needed();
    FIELD(NotifyLabel).Needed();
    FIELD(YesNoFinish).Needed();
    FIELD(YesNoCraft).Needed();
    FIELD(CraftGroup).Needed();
    FIELD(FinishGroup).Needed();
    FIELD(ItemRootRI).Needed();
    METHOD(OnCraftBtnClick);
    METHOD(OnNoCraftClick);
    METHOD(OnYesCraftClick);
    METHOD(InstantCraftVehicle);
    METHOD(OnFinishBtnClick);
    METHOD(OnNoFinishClick);
    METHOD(OnYesFinishClick);
}
COMPONENT(VWCraftVehicleItem);

}  // namespace rovane
