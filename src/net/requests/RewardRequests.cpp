/*
 * Sends the requests for purchases, opened boxes, sold items, mail and daily missions, and shows
 * what their replies bring. After purchases, watched ads and daily missions, won boxes are found
 * in the player's CurrentChestList, from where OpenWonBoxes opens them. VerifyMoHop reports the
 * rewards of opened boxes; its reply is logged, then merged into UserInfo, and then the base
 * checks itself, in that order.
 */
#include "core/Numbers.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "net/AnalyticsTracker.h"
#include "net/Send.h"
#include "net/requests/OpenBoxes.h"
#include "profile/rules/PlayerRules.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

// Shop, boxes, inventory, mail and missions of the day.
namespace rovane {

// --- shop

void ServerApiClient::BuyShop(const std::string& codeName, ShopConfig::EShopItemType itemType) {
    HTTPRequestBuyShop request;
    request.CodeName = codeName;
    request.ItemType = itemType;
    Send(Requests::BuyShop, request, Replies::BuyShop, Way::Covered | Way::HearsRefusals);
}

// Waiting boxes come first, and even a refused purchase opens them, because OpenWonBoxes runs
// before the error code counts. The reply's own rewards are shown only when no box was waiting:
// with one box and three rewards, just the box popup is called.
void Replies::BuyShop(Client&, const HTTPResponseBuyShop& reply) {
    const bool isBought = reply.ErrorCode == HTTP_ERROR_CODE::OK;
    if (!OpenWonBoxes() && isBought && !reply.PhanThuongList.IsEmpty())
        Popups::ShowRewards(reply.PhanThuongList, "");
}

void ServerApiClient::WatchAdsRuongDaily() {
    Send(Requests::WatchAdsRuongDaily, {}, Replies::WatchAdsRuongDaily, Way::Covered | Way::HearsRefusals);
}

void Replies::WatchAdsRuongDaily(Client&, const HTTPResponseBase& reply) {
    // A refused request leaves waiting boxes closed, unlike in BuyShop.
    if (reply.ErrorCode == HTTP_ERROR_CODE::OK) OpenWonBoxes();
}

// --- opened boxes

void ServerApiClient::VerifyMoHop(const List<Shared<PhanThuong>>& rewards) {
    HttpVerifyMoHopRequest request;
    request.ListPhanThuong = rewards;
    Send(Requests::VerifyMoHop, request, Replies::VerifyMoHop, Way::Covered | Way::Own | Way::Compares);
}

/// Where the boxes came from, as the makers' reports name it.
static std::string GetIncomeSource(const std::string& chestSource) {
    // Anything outside this list, the empty string included, is reported as Mission. FOOD_FORAY
    // therefore counts as Mission here, while LogOpenedBoxes still compares the raw name.
    for (const char* known :
         {"MAIL", "SHOP", "ADS_SHOP", "NEW_ACC", "TEST", "PVP_BATTLE", "DAILY_MISSION", "RECYCLE_WEAPON"})
        if (chestSource == known) return chestSource;
    return "Mission";
}

// Gems and food are summed over all entries and logged once each, so food of 40 and 60 gives one
// event with 100. Parts get one event per entry of the merged list, and their sum serves the foray
// event at the end.
static void LogOpenedBoxes(UserInfo& user, const List<Shared<PhanThuong>>& rewards) {
    const std::string source = user.Gamer ? user.Gamer->ChestSrc : "";
    std::int64_t gems = 0, food = 0, parts = 0;
    for (const Shared<PhanThuong>& reward : rewards) {
        if (reward->Loai == LoaiPhanThuong::Gem) gems += reward->Count;
        if (reward->Loai == LoaiPhanThuong::Food) food += reward->Count;
    }
    if (gems > 0) AnalyticsTracker::LogGoldIncome(gems, GetIncomeSource(source));
    if (food > 0) AnalyticsTracker::LogFoodIncome(food);
    for (const Shared<PhanThuong>& reward : GameConfig::MergeRewards(rewards)) {
        // Both type and suffix must fit, in exact case: a name ending in _part is left out.
        if (reward->Loai != LoaiPhanThuong::VatPhamTieuThu || !reward->Name.ends_with("_Part")) continue;
        AnalyticsTracker::LogPartIncome(reward->Name, reward->Count);
        parts += reward->Count;
    }

    // Other sources end here; a foray gets a further event that sets its yield beside the column's
    // power.
    if (source != "FOOD_FORAY" && source != "PART_FORAY") return;
    const Shared<ChapterData> chapter = user.GetCurrentChapter();
    const int index = chapter ? chapter->Idx : 0;
    const StatsCalculator::PowerInfo power = StatsCalculator::GetColumnPower(user);
    const int attack = Truncate(power.AtkPower), defence = Truncate(power.DefPower);
    if (source == "FOOD_FORAY")
        AnalyticsTracker::LogRewardFoodForay(index, attack, defence, food);
    else
        AnalyticsTracker::LogRewardPartForay(index, attack, defence, parts);
}

void Replies::VerifyMoHop(Client& client, const HTTPPhanThuongResponse& reply) {
    LogOpenedBoxes(*client.UserInfo, reply.PhanThuongList);  // before the source of the next ones comes
    client.UserInfo->MergeFromServer(reply.uInfo, false);
    // After the merge, so that the base checks the new data.
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->CheckOnActiveScreen();
}

// --- inventory and mail

void ServerApiClient::SellInventoryItem(const List<Shared<PhanThuong>>& items) {
    HTTPRequestSellInventoryItem request;
    request.ListInventoryItem = items;
    Send(Requests::SellInventoryItem, request, Replies::SellInventoryItem);
}

void Replies::SellInventoryItem(Client&, const HTTPPhanThuongResponse& reply) {
    if (!reply.PhanThuongList.IsEmpty()) Popups::ShowRewards(reply.PhanThuongList, "");
}

void ServerApiClient::UseMail(const List<std::string>& mailIDs, bool setRead, bool showLoading) {
    HTTPUseMailRequest request;
    request.ListID = mailIDs;
    request.SetRead = setRead;
    Send(Requests::UseMail, request, Replies::UseMail, Way::Covering(showLoading) | Way::HearsRefusals);
}

// A refusal without a mail list fetches the mail again, so that the mark doesn't stay; a list in
// the reply makes that extra request needless. On success the boxes come from the reply itself,
// not from CurrentChestList.
void Replies::UseMail(Client& client, const HTTPPhanThuongMoHopResponse& reply) {
    if (reply.ErrorCode != HTTP_ERROR_CODE::OK) {
        // The screen has marked the present as taken.
        if (!reply.uInfo || !reply.uInfo->ListMail) client.GetUserInfo({"mail"}, false);
    } else if (!reply.HopPhanThuongList.IsEmpty()) {
        Popups::OpenChests(reply.HopPhanThuongList);
    }
}

// --- missions of the day

void ServerApiClient::CompleteDailyMission(const std::string& missionID,
                                           const List<Shared<PhanThuong>>& itemsTraded) {
    HTTPRequestCompleteDailyMission request;
    request.MissionID = missionID;
    request.ListItemTrade = itemsTraded;
    Send(Requests::CompleteDailyMission, request, Replies::CompleteDailyMission, Way::Covered | Way::Own);
}

// The error code isn't looked at here, so the event is logged for each reply that is delivered.
void Replies::CompleteDailyMission(Client&, const HTTPResponseBase&) {
    AnalyticsTracker::LogEvent("COLLECT_DAILY_MISSION_REWARD");
    OpenWonBoxes();
}

void ServerApiClient::UpdateIsNewDailyMission(const Shared<DailyMissionInfo>& mission) {
    // The same request type carries a map in SetConversationMapData; here missionInfo is filled
    // and mData is left alone.
    HTTPRequestSetConversationMap request;
    request.missionInfo = mission;
    Send(Requests::UpdateIsNewDailyMission, request);
}

void ServerApiClient::AddDailyMissionTrade(const List<Shared<DailyMissionInfo>>& missions) {
    HHTPRequestAddDailyMission request;
    request.ListMission = missions;
    Send(Requests::AddDailyMissionTrade, request);
}

void ServerApiClient::RemoveDailyMission(const std::string& missionID) {
    HHTPRequestDeleteDailyMission request;
    request.MissionID = missionID;
    Send(Requests::RemoveDailyMission, request, {}, Way::Covered);
}

}  // namespace rovane
