/*
 * Sends what the player does with buildings, crops and survivors at the home base, and acts on the
 * replies that call for more than an update of the player's sections. The sending methods do not
 * touch UserInfo; they fill a record and send it, and the Way flags settle what a refusal does.
 * The base screen may be gone when a reply comes, so the functions that need it look it up afresh
 * and do without it if there is none.
 */
#include "core/Log.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/GamerData.h"
#include "net/AnalyticsTracker.h"
#include "net/Send.h"
#include "net/requests/CancelNotification.h"
#include "profile/Session.h"
#include "profile/rules/Tutorial.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

// Home base, farm and radio tower.
namespace rovane {

// --- buildings

void ServerApiClient::AddBuilding(const std::string& buildingName, const std::string& position) {
    HTTPRequestAddBuilding request;
    request.BuildingName = buildingName;
    request.Position = position;
    Send(Requests::AddBuilding, request, Replies::AddBuilding, Way::Covered | Way::HearsRefusals);
}

// Hears of refusals as well, because the base must then learn that no building came: it gets
// nullptr and its panel is hidden. After a success GoOnAfter runs even when the base screen is
// gone.
void Replies::AddBuilding(Client& client, const HTTPResponseAddBuilding& reply) {
    const Ref<BaseMapView> base = BaseMapView::Find();
    if (reply.ErrorCode == HTTP_ERROR_CODE::OK) {
        Log::Info("Add building success");
        if (base) base->UpdateAddBuilding(reply.building);
        GoOnAfter(Deed::BuildingPlaced, *client.UserInfo, GetStepAtHand(*client.UserInfo));
    } else if (base) {
        base->UpdateAddBuilding(nullptr);
        base->HideBuildingPanel();
    }
}

void ServerApiClient::UpdateBuildingPosition(const std::string& buildingID, const std::string& position) {
    HTTPRequestUpdateBuildingPoisition request;
    request.BuildingID = buildingID;
    request.Position = position;
    Send(Requests::UpdatePoisitionBuilding, request);
}

void ServerApiClient::UpgradeBuilding(const std::string& buildingID, bool isInstant) {
    // The same record as for a change of position: Position stays unset here, as IsInstant does
    // there.
    HTTPRequestUpdateBuildingPoisition request;
    request.BuildingID = buildingID;
    request.IsInstant = isInstant;
    Send(Requests::UpgradeBuilding, request, {}, Way::Own);
}

void ServerApiClient::FinishBuilding(const std::string& buildingID) {
    Popups::CloseGemPrice();
    HTTPRequestUpgradeBuilding request;
    request.BuildingID = buildingID;
    Send(Requests::FinishBuilding, request, Replies::FinishBuilding, Way::Own);
}

// Runs on success only, since the request goes without HearsRefusals; a refusal leaves the
// notification standing.
void Replies::FinishBuilding(Client&, const HTTPResponseUpgradeBuilding&) {
    CancelNotification(NotificationId::UpgradeBuilding);
}

// --- farm

void ServerApiClient::PlantCrops(const std::string& vpName) {
    HTTPRequestPlantCrops request;
    request.VPName = vpName;
    Send(Requests::PlantCrops, request, {}, Way::Own);
}

void ServerApiClient::FinishPlantCrops() {
    // The empty braces stand for a default record, as this request has nothing to tell.
    Send(Requests::FinishPlantCrops, {}, Replies::FinishPlantCrops, Way::Own);
}

// The base's routine gets its own copy of the reply, since it can run on after this function has
// returned and the reference is no longer good.
void Replies::FinishPlantCrops(Client& client, const HTTPPhanThuongResponse& reply) {
    const UserInfo& user = *client.UserInfo;
    // Adds up food alone: rewards of 30 and 20 food beside 5 of another kind give 50. Without any
    // food, 0 is still logged.
    std::int64_t food = 0;
    for (const Shared<PhanThuong>& reward : reply.PhanThuongList)
        if (reward->Loai == LoaiPhanThuong::Food) food += reward->Count;
    AnalyticsTracker::LogFoodIncome(food);
    // On the client, which no change of screens cuts off.
    if (const Ref<BaseMapView> base = BaseMapView::Find())
        client.Run(base->UpdatePlantCrops(New<HTTPPhanThuongResponse>(reply)));

    // Without a crop's name there is nothing to look up. The first crop of that name ends the
    // search, so growth is logged once at most, and a name missing from the list logs nothing.
    if (!user.CropsData || user.CropsData->VPName.empty()) return;
    for (const Shared<CropScavengeConfig>& crop : Single<GameConfig>().OtherCfg->ListCropConfig)
        if (crop->Name == user.CropsData->VPName)
            return AnalyticsTracker::LogGrowFoodInFarm(crop->Duration / 60);
}

// --- survivors

void ServerApiClient::ArrivedSurFromGate() {
    Send(Requests::ArrivedSurFromGate, {}, {}, Way::OwnSuccess);
}

void ServerApiClient::WatchAdsSurvivor(int numSurThieu) {
    HTTPWatchAdsSurvivor request;
    request.NumSurThieu = numSurThieu;
    Send(Requests::WatchAdsSurvivor, request, {}, Way::Covered);
}

void ServerApiClient::BuyVPTT(const std::string& vpName, int quantity) {
    HTTPRequestBuyVPTT request;
    request.VPName = vpName;
    request.Quantity = quantity;
    Send(Requests::BuyVPTT, request, {}, Way::Covered);
}

// Differs from BuyVPTT in the kind of request alone; both fill the same record.
void ServerApiClient::UseVPTT(const std::string& vpName, int quantity) {
    HTTPRequestBuyVPTT request;
    request.VPName = vpName;
    request.Quantity = quantity;
    Send(Requests::UseVPTT, request, {}, Way::Covered);
}

}  // namespace rovane
