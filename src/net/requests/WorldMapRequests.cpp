/*
 * Sends what the player does on the world map: scouting, resetting forays and sending out
 * scavengers. Most of these requests name no reply handler; scavenging does, since its popup has
 * to follow the state of the site. The reply to Scavenge closes or opens that popup by the site's
 * finish time, and NhanThuongScavenge then collects the reward and opens won boxes.
 */
#include "core/Clock.h"
#include "data/FindById.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapScavengeData.h"
#include "net/AnalyticsTracker.h"
#include "net/Send.h"
#include "net/requests/CancelNotification.h"
#include "net/requests/OpenBoxes.h"
#include "ui/views/Popups.h"

// World map, forays and scavenging.
namespace rovane {

// --- scouting

void ServerApiClient::ScanMission(const HTTPScanMissionRequest& scan, bool isGem) {
    // The isGem argument wins over the one inside the given scan, which stays unchanged.
    HTTPScanMissionRequest request = scan;
    request.isGem = isGem;
    Send(Requests::ScanMission, request, {}, Way::Covered);
}

void ServerApiClient::ScanScavenge(int idx, const std::string& chapterName, bool isGem) {
    HTTPScanMissionRequest request;
    request.idx = idx;
    request.chapterName = chapterName;
    request.isGem = isGem;
    Send(Requests::ScanScavenge, request, {}, Way::Covered);
}

void ServerApiClient::SetConversationMapData(const Shared<MapData>& map) {
    HTTPRequestSetConversationMap request;
    request.mData = map;
    Send(Requests::SetConversationMapData, request);
}

void ServerApiClient::SetNextMap() {
    Send(Requests::SetNextMap, {}, {}, Way::Covered);
}

// --- forays

void ServerApiClient::WatchAdsForay(bool isFood) {
    HTTPWatchAdsForay request;
    request.IsFood = isFood;
    Send(Requests::WatchAdsForay, request, {}, Way::Covered);
}

void ServerApiClient::ResetForay(bool isResetFood) {
    // Cancelled at once, not on the reply as in the workshop.
    CancelNotification(isResetFood ? NotificationId::FoodForay : NotificationId::PartForay);
    HTTPResetForay request;
    request.IsResetFood = isResetFood;
    Send(Requests::ResetForay, request, {}, Way::Covered);
}

// --- scavenging

void ServerApiClient::Scavenge(const MapScavengeData& site, bool instant) {
    // Only runs that take time are logged as deployments.
    if (!instant) AnalyticsTracker::LogEvent("DEPLOY_SCAVENGER");
    HTTPRequestScavenge request;
    request.MapID = site.ID;
    request.Instant = instant;
    Send(Requests::Scavenge, request, Replies::Scavenge, Way::Covered | Way::Own);
}

void Replies::Scavenge(Client& client, const HTTPScavengeResponse& reply) {
    const UserInfo& user = *client.UserInfo;
    // Without a chapter list there is no site, and the popup is left as it is.
    const Shared<MapScavengeData> site =
        user.listChapter ? FindById(&MapScavengeData::ID, reply.MapID, user.listChapter->listMapScavenge)
                         : nullptr;
    // A later finish time means they are still out. With a finish at 12:00, a reply handled at
    // 11:50 closes the popup, while one at 12:00 sharp opens it, as the comparison is strict.
    if (site && site->FinishTimeSca > ServerNow())
        Popups::CloseScavenging();
    else if (site)
        Popups::OpenScavenging(site);  // they are back: it shows what they have found
}

void ServerApiClient::NhanThuongScavenge(const MapScavengeData& site, const Shared<PhanThuong>& reward) {
    HTTPRequestNhanThuongScavenge request;
    request.MapID = site.ID;
    request.PtData = reward;
    Send(Requests::NhanThuongScavenge, request, Replies::NhanThuongScavenge, Way::Covered | Way::Own);
}

void Replies::NhanThuongScavenge(Client&, const HTTPPhanThuongResponse& reply) {
    // Keeps First from an empty list; of several rewards only the first one's count is logged.
    if (!reply.PhanThuongList.IsEmpty())
        AnalyticsTracker::LogCollectScavengerReward(reply.PhanThuongList.First()->Count);
    // The scavenging popup goes before the boxes come. OpenChests replaces the default OpenBoxes,
    // so boxes without a choice open at once.
    Popups::CloseScavenging();
    OpenWonBoxes(Popups::OpenChests);
}

void ServerApiClient::ScavengeLocation(const std::string& locationName) {
    HTTPRequestScavengeLocation request;
    request.LocationName = locationName;
    Send(Requests::ScavengeLocation, request, {}, Way::Own);
}

void ServerApiClient::FinishScavengerLocation() {
    Send(Requests::FinishScavengerLocation, {}, {}, Way::Own);
}

}  // namespace rovane
