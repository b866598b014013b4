/*
 * Shows one vehicle at a time, turns through the sorted list and carries an upgrade from the
 * question through the wait to its end. UpdateGUI is the centre: SelectVehicle settles VData and
 * mVIndex, then VCfg is looked up, and only then are the stats and the requirement filled in,
 * because they read all of these. OnFrame refills the view when there is news and moves the
 * countdown while mNeedUpdateTime is set. A normal upgrade and its finish are first applied to the
 * player's own data and sent to the service only if that was not refused.
 */
#include "workshop/VWVehicleContainer.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/VehicleData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/PlayerRules.h"
#include "ui/goods/RequirementItem.h"
#include "ui/lists/Cells.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"
#include "workshop/BusyWorkshop.h"
#include "workshop/VehicleSheet.h"

namespace rovane {

// Callers treat a null result as a workshop that is too low.
static Shared<BuildingInfo> FindVehicleWorkshop() {
    return User().FindBuilding("B_Vehicle"_building);
}

static std::string GetWorkshopNeed(const RequirementInfo& step) {
    return L("Mess_RequirementVehicleWorkshop"_text) + std::to_string(step.WorkShopLvl);
}

// The flag is cleared before the service is told, so repeated calls for the same record send one
// request. Vehicles without an id are skipped, as there is nothing to name in the request.
static void ClearNewMark(const Shared<VehicleData>& vehicle) {
    if (!vehicle || !vehicle->IsNew || vehicle->ID.empty()) return;
    vehicle->IsNew = false;
    ServerApiClient::Instance()->UnNewVehicle(vehicle->ID);
}

// --- which vehicle

void VWVehicleContainer::SetGUI() {
    InitListData();
    UpdateGUI();
}

// mVIndex is not set here; SelectVehicle finds the place by id during the update.
void VWVehicleContainer::SetVehicleData(const Shared<VehicleData>& vehicle) {
    VData = vehicle;
    UpdateGUI();
}

void VWVehicleContainer::InitListData() {
    // A copy, so that sorting does not disturb the list it comes from.
    ListData = User().GetOwnedVehicles().Copy();
    Sort(ListData, [](const Shared<VehicleData>& a, const Shared<VehicleData>& b) {
        // Highest level first, equal levels by name: for a at 5 and b at 3 the result is -2, which
        // puts a in front.
        return a->Level != b->Level ? b->Level - a->Level : CompareText(a->Name, b->Name);
    });
}

static int FindPlace(const List<Shared<VehicleData>>& vehicles, const std::string& id) {
    for (int i = 0; i < vehicles.Count(); ++i)
        if (vehicles[i]->ID == id) return i;
    return -1;
}

/// The same vehicle stays in view when the order changes; one that is gone makes room for its neighbour.
void VWVehicleContainer::SelectVehicle() {
    // If the vehicle has gone, the index stays and points to the one that moved up. Was it the
    // last, say index 2 when only two are left, the view goes back to 0. With an empty list VData
    // remains what it was given.
    if (!ListData.IsEmpty()) {
        const int place = VData ? FindPlace(ListData, VData->ID) : 0;
        if (place >= 0)
            mVIndex = place;
        else if (mVIndex >= ListData.Count())
            mVIndex = 0;
        // Taken from the list even when the id was found, so that index and record match.
        VData = ListData[mVIndex];
    }
    // Replies bring new records, and only those are worked on.
    const auto present = VData ? FindById(&VehicleData::ID, VData->ID, User().ListVehicle) : nullptr;
    if (present) VData = present;
}

// A vehicle that is not in ListData is ignored, so the list must have been built before.
void VWVehicleContainer::ShowInfoVehicle(const Shared<VehicleData>& vehicle) {
    if (vehicle && FindPlace(ListData, vehicle->ID) >= 0) SetVehicleData(vehicle);
}

// Takes the first new vehicle in the sorted order; without one the view stays as it is.
void VWVehicleContainer::ShowNewOne() {
    for (const Shared<VehicleData>& each : ListData)
        if (each->IsNew) return SetVehicleData(each);
}

void VWVehicleContainer::Turn(int step) {
    if (ListData.IsEmpty()) return;
    // The mark belongs to the vehicle being left, so it has to be cleared before VData changes.
    ClearNewMark(VData);
    // Adding the count keeps the index from going negative: from 0 one step back among 4 gives (0
    // - 1 + 4) % 4 = 3.
    mVIndex = (mVIndex + step + ListData.Count()) % ListData.Count();
    SetVehicleData(ListData[mVIndex]);
}

void VWVehicleContainer::OnDisable() {
    ClearNewMark(VData);
}

// --- what it shows

void VWVehicleContainer::UpdateGUI() {
    goods.Note();
    SelectVehicle();
    VCfg = VData ? Single<GameConfig>().m_vehicleCfg.Find(VData->Name) : nullptr;
    // Everything below reads VCfg and VData without testing them again.
    if (!VCfg) return;
    if (STTLabel) {
        // The index counts from 0, the label from 1: index 2 of 5 reads "3/5".
        STTLabel->text = Format("{0}/{1}", mVIndex + 1, ListData.Count());
        STTLabel->GetObject().GetParent()->SetActive(ListData.Count() > 1);  // with its arrows
    }
    if (NotifyUpgradeVehicle) NotifyUpgradeVehicle->SetActive(User().HasUpgradableVehicle());
    Sheet->ShowModel(*VCfg);
    DisplayInfoVehicle(false);
    DisplayRequireInfo();
}

void VWVehicleContainer::DisplayInfoVehicle(bool showNextStat) {
    // Read before the mark is cleared on the next line, so it is visible for this fill and gone
    // with the following one.
    if (newVehicle) newVehicle->alpha = VData->IsNew ? 1.f : 0.f;
    if (IsActiveAndEnabled()) ClearNewMark(VData);  // replies fill it hidden, too
    if (canUpgrade) canUpgrade->alpha = User().CanUpgradeVehicle(VData) ? 1.f : 0.f;
    Sheet->Show(*VCfg, VData->Level, showNextStat);
    // Only a rise of the same vehicle is celebrated. Turning to another one with a higher level
    // changes shownID and stays quiet.
    if (VData->ID == shownID && VData->Level > shownLevel) Sheet->Celebrate();
    shownID = VData->ID;
    shownLevel = VData->Level;
}

bool VWVehicleContainer::IsAtMaxLevel() const {
    // The top is reached when no requirement exists for the next step, or when the level equals
    // the number of stat entries: with 10 entries, at level 10.
    return !mRequirementInfo || VData->Level >= VCfg->LevelStats.Count();
}

// Judges by mRequirementInfo, which DisplayRequireInfo looked up last. Without a requirement there
// is nothing to name, while a missing workshop does count as a lock.
bool VWVehicleContainer::NameLock() const {
    const Shared<BuildingInfo> workshop = FindVehicleWorkshop();
    if (!mRequirementInfo || (workshop && workshop->Level >= mRequirementInfo->WorkShopLvl)) return false;
    MessagePopup::Create(GetWorkshopNeed(*mRequirementInfo));
    return true;
}

bool VWVehicleContainer::ShowCosts() {
    const List<Shared<PhanThuong>>& costs = mRequirementInfo->ListComponent;
    const List<Ref<RequirementItem>> cells = ShowCells<RequirementItem>(ItemRootRI, costs.Count());
    bool isShort = false;
    // As in the craft rows, |= lets every cell be filled even after a shortage is found.
    for (int i = 0; i < costs.Count(); ++i) isShort |= cells[i]->setData(costs[i]);
    return isShort;
}

void VWVehicleContainer::DisplayRequireInfo() {
    // All groups are switched off first, so each early return below leaves visible only what it
    // turned on itself.
    mNeedUpdateTime = false;
    FinishGroup->SetActive(false);
    ResourceGroup->SetActive(false);
    YesNoUpgrade->SetActive(false);
    NotifyLabel->text = "";
    if (VData->ID.empty()) return;
    // Has to come before IsAtMaxLevel, which reads it.
    mRequirementInfo = GameConfig::GetUpgradeRequirement(VData->Name, VData->Level);
    if (IsAtMaxLevel()) {
        NotifyLabel->text = L("Mess_VehicleUpgradeMaxLevel"_text);
        return;
    }
    const Shared<BuildingInfo> workshop = FindVehicleWorkshop();
    const bool isOpen = workshop && workshop->Level >= mRequirementInfo->WorkShopLvl;
    // A NextLevel above 0 means that an upgrade is running; the wait is then shown instead of the
    // costs.
    if (isOpen && VData->NextLevel > 0) {
        FinishGroup->SetActive(true);
        FinishBtn->SetActive(true);
        YesNoFinish->SetActive(false);
        // Draws the countdown at once rather than at the next beat.
        return UpdateLevelUpTime();
    }
    // With a workshop that is too low the costs can still be read, under grey buttons and the
    // level needed. Without any workshop only that notice remains.
    ResourceGroup->SetActive(bool(workshop));
    if (!isOpen) NotifyLabel->text = GetWorkshopNeed(*mRequirementInfo);
    if (!workshop) return;
    LevelUpBtn->GetObject().SetActive(true);
    LevelUpBtn->isInteractable = bool(mRequirementInfo->ListComponent);
    for (const Ref<Object>& button : {Ref<Object>(&LevelUpBtn->GetObject()), UpgradeYesBtn})
        ShowLocked(button, !isOpen);
    const bool isShort = ShowCosts();
    TimeLevelUpLabel->text =
        GameConfig::FormatDuration(TimeSpan::FromSeconds(mRequirementInfo->Time), ETimeParse::Long);
    if (GemInstantLabel && isShort)
        GemInstantLabel->text =
            std::to_string(GameConfig::GetGemCost(mRequirementInfo->ListComponent, mRequirementInfo->Time));
}

void VWVehicleContainer::UpdateLevelUpTime() {
    const Countdown countdown(VData->FinishTime);
    // Goes false when the time is up, which ends the calls from OnFrame. The last line may then
    // finish the upgrade itself, so merely filling the view can end work whose time has passed.
    mNeedUpdateTime = !countdown.IsOver();
    countdown.ShowPrice(GemFinishLabel, GemIconSprite);
    countdown.ShowTime(TimeFinishLabel);
    countdown.ShowShare(TimeSlider, mRequirementInfo->Time);
    // While a reply is on its way, that is left to the timers of the base.
    if (countdown.IsOver() && !ServerApiClient::Instance()->IsWaiting()) OnYesFinishClick();
}

/// The vehicle in view stays, and so does a question that the player is looking at, if it still makes sense.
void VWVehicleContainer::ShowNews() {
    // Read before the update, because DisplayRequireInfo closes both questions.
    const bool asksToLevelUp = YesNoUpgrade->IsActive(), asksToFinish = YesNoFinish->IsActive();
    // An empty list is left empty, so a panel that was only given a single vehicle does not start
    // turning through all of them.
    if (!ListData.IsEmpty()) InitListData();
    UpdateGUI();
    // A question makes sense again only if the refill has put back the button that it replaces; an
    // upgrade that has begun or ended meanwhile drops it.
    if (asksToLevelUp && LevelUpBtn->GetObject().IsActive()) AskToLevelUp();
    if (asksToFinish && FinishBtn->IsActive()) AskToFinish();
}

void VWVehicleContainer::OnFrame() {
    // News goes first, so that the countdown works on the fresh record.
    if (goods.HasNews()) ShowNews();
    if (mNeedUpdateTime && beat.IsDue()) UpdateLevelUpTime();
}

void VWVehicleContainer::OnInfoBtnClick() {
    if (VData) Sheet->ShowTip(GameConfig::GetDescription(VData->Name), InfoBtn);
}

// --- an upgrade begins

void VWVehicleContainer::OnLevelUpBtnClick() {
    // The question with the next stats opens even when locked, and the reason follows; the yes
    // checks again.
    AskToLevelUp();
    NameLock();
}

void VWVehicleContainer::AskToLevelUp() {
    LevelUpBtn->GetObject().SetActive(false);
    YesNoUpgrade->SetActive(true);
    DisplayInfoVehicle(true);
}

void VWVehicleContainer::OnNoUpgradeClick() {
    YesNoUpgrade->SetActive(false);
    LevelUpBtn->GetObject().SetActive(true);
    DisplayInfoVehicle(false);
}

void VWVehicleContainer::OnYesUpgradeClick() {
    // The workshop's level is checked first, then running work, then the goods. Each refusal
    // returns, so the later checks do not run.
    if (NameLock() || OfferToFinishFirst("B_Vehicle"_building)) return;
    // Looked up anew for the present level, not taken from the last display.
    const Shared<RequirementInfo> step = GameConfig::GetUpgradeRequirement(VData->Name, VData->Level);
    if (step && !PlayerRules::CheckCanAfford(step->ListComponent)) return;
    const auto work = User().UpgradeVehicle(VData->ID, false);
    // After a refusal nothing is logged or sent.
    if (ShowRefusal(work.refusal)) return;
    AnalyticsTracker::LogUpgradeVehicle(work.item->Name, work.item->Level, VCfg->ProfileName);
    ServerApiClient::Instance()->UpgradeVehicle(VData->ID, false);
}

// Changes nothing here and goes straight to the service; the true marks the instant way.
void VWVehicleContainer::InstantUpgradeVehicle() {
    ServerApiClient::Instance()->UpgradeVehicle(VData->ID, true);
}

// --- and ends

void VWVehicleContainer::OnFinishBtnClick() {
    Countdown(VData->FinishTime).Finish([this] { OnYesFinishClick(); }, [this] { AskToFinish(); });
}

void VWVehicleContainer::AskToFinish() {
    FinishBtn->SetActive(false);
    YesNoFinish->SetActive(true);
}

void VWVehicleContainer::OnNoFinishClick() {
    FinishBtn->SetActive(true);
    YesNoFinish->SetActive(false);
}

void VWVehicleContainer::OnYesFinishClick() {
    // Reached by the player's yes and also from UpdateLevelUpTime when the time is up.
    const auto work = User().FinishUpgradeVehicle(VData->ID);
    if (ShowRefusal(work.refusal)) return;
    // Stops the countdown, so that OnFrame does not lead here again for the same upgrade.
    mNeedUpdateTime = false;
    ServerApiClient::Instance()->FinishUpgradeVehicle(VData->ID, false);
}

void VWVehicleContainer::Describe(Class<VWVehicleContainer>& c) {
    FIELD(Sheet).Needed();
    FIELD(NotifyLabel).Needed();
    // Fields without Needed, like this one, may be absent and are tested wherever they are used.
    FIELD(STTLabel);
    FIELD(TimeLevelUpLabel).Needed();
    FIELD(GemInstantLabel);
    FIELD(GemFinishLabel).Needed();
    FIELD(GemIconSprite).Needed();
    FIELD(TimeFinishLabel).Needed();
    FIELD(TimeSlider).Needed();
    FIELD(ItemRootRI).Needed();
    FIELD(LevelUpBtn).Needed();
    FIELD(YesNoUpgrade).Needed();
    FIELD(UpgradeYesBtn).Needed();
    FIELD(FinishBtn).Needed();
    FIELD(YesNoFinish).Needed();
    FIELD(ResourceGroup).Needed();
    FIELD(FinishGroup).Needed();
    FIELD(InfoBtn).Needed();
    FIELD(newVehicle);
    FIELD(canUpgrade);
    FIELD(NotifyUpgradeVehicle);
    FIELD(VData).ReadOnly();
    METHOD(OnLeftVehicleClick);
    METHOD(OnRightVehicleClick);
    METHOD(OnLevelUpBtnClick);
    METHOD(OnNoUpgradeClick);
    METHOD(OnYesUpgradeClick);
    METHOD(InstantUpgradeVehicle);
    METHOD(OnFinishBtnClick);
    METHOD(OnNoFinishClick);
    METHOD(OnYesFinishClick);
    METHOD(OnInfoBtnClick);
}
COMPONENT(VWVehicleContainer);

}  // namespace rovane
