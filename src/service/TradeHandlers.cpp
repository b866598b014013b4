/*
 * Lets the player buy, sell, claim and hand in things, working on the account's copy of him. Where
 * something is paid, the handler checks first, then takes the price, and only then gives the
 * goods, so a refusal on the way leaves nothing half done. The returned string is the refusal,
 * empty on success. Goods are credited at once or go through PutInBoxes, and VerifyMoHop credits
 * the boxed ones later, when the player has seen them.
 */
#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Json.h"
#include "data/AtLevel.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/DailyMissionCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"
#include "service/Account.h"
#include "service/Adverts.h"
#include "service/Handlers.h"
#include "service/Missions.h"
#include "service/Offers.h"
#include "service/Rewards.h"

// Shop, boxes, inventory, mail and the board of missions.
namespace rovane::Handlers {

// Gives a chest's name the form of a reward, one piece of it, so that it can lie in a list for
// PutInBoxes.
static Shared<PhanThuong> ToReward(const std::string& chest) {
    return PhanThuong::Make(LoaiPhanThuong::Chest, 1, chest);
}

std::string BuyShop(Account& account, const HTTPRequestBuyShop& request, HTTPResponseBuyShop& reply) {
    UserInfo& user = *account.user;
    if (request.ItemType == ShopConfig::EShopItemType::Gem) return "Mes_NoMoneyTaken"_text;
    const FoundOffer found = FindOffer(user, request.CodeName, request.ItemType);
    if (!found.offer) return "Mes_InvalidRequest"_text;
    // Nothing has changed before this line, so a player who cannot pay keeps both his gems and the
    // offer.
    if (std::string refusal = user.PayCost({.gems = found.offer->GemNeed}); !refusal.empty()) return refusal;
    // Without such a list the purchase leaves no record here.
    if (found.bought) found.bought->Add(request.CodeName);
    RenewOffers(account);  // its banner goes
    const RewardList goods = CloneRewards(found.offer->ListPT);
    // Without chests the goods are credited now and shown in the reply. With chests nothing is
    // credited yet, not even the loose goods: they wait in the boxes.
    if (found.offer->ListRuongOffer.IsEmpty()) {
        Pay(account, goods);
        reply.PhanThuongList = goods;
        return "";
    }
    RewardList packed = RewardList::Empty();
    for (const std::string& chest : found.offer->ListRuongOffer) packed.Add(ToReward(chest));
    // PutInBoxes makes one box for each chest and lays the rest in the last: two chests and three
    // goods make two boxes, the second with the goods in it as well.
    packed.AddAll(goods);
    PutInBoxes(account, packed, "SHOP");
    return "";
}

std::string WatchAdsRuongDaily(Account& account, const HTTPRequestBase&, HTTPResponseBase&) {
    UserInfo& user = *account.user;
    const List<std::string>& chests = Single<GameConfig>().ShopCfg->ListRuongAdsDaily;
    const Shared<BuildingInfo> headquarters = user.FindBuilding("B_Headquarters"_building);
    if (!headquarters || chests.IsEmpty()) return "Mes_InvalidRequest"_text;
    // Counted only after the other checks, so a request that cannot be met uses up no advert.
    if (std::string refusal = CountAdvert(user, GameConfig::AdsRuongDaily); !refusal.empty()) return refusal;
    // Levels count from 1 and the list from 0: headquarters of level 1 ask for entry 0.
    PutInBoxes(account, {ToReward(AtLevel(chests, headquarters->Level - 1))}, "ADS_SHOP");
    return "";
}

std::string VerifyMoHop(Account& account, const HttpVerifyMoHopRequest& request,
                        HTTPPhanThuongResponse& reply) {
    // The request only says what was seen; the reply holds what OpenBoxes really credited.
    reply.PhanThuongList = OpenBoxes(account, request.ListPhanThuong);
    return "";
}

std::string SellInventoryItem(Account& account, const HTTPRequestSellInventoryItem& request,
                              HTTPPhanThuongResponse& reply) {
    UserInfo& user = *account.user;
    std::int64_t food = 0;
    // Must precede the loop, which follows each entry without asking whether it is there and
    // multiplies out prices by its count.
    if (!AreSensible(request.ListInventoryItem)) return "Mes_InvalidRequest"_text;
    for (const Shared<PhanThuong>& each : request.ListInventoryItem) {
        // The loop only adds up, so one entry of a wrong kind refuses the whole sale before
        // anything is taken.
        if (each->Loai != LoaiPhanThuong::VatPhamTieuThu) return "Mes_InvalidRequest"_text;
        food += GameConfig::GetSellPrice(each->Name, each->Count, user.GetCurrentChapter()->Idx);
    }
    if (std::string refusal = user.PayCost(request.ListInventoryItem); !refusal.empty()) return refusal;
    // The difference tells what was really stored: with 950 food, room for 1000 and a sale worth
    // 100, the reply names 50. When the stores are full it names no food at all.
    const std::int64_t before = user.Gamer->Food;
    user.ApplyRewards({.food = food});
    const std::int64_t stored = user.Gamer->Food - before;  // what finds no room is not his
    if (stored > 0) reply.PhanThuongList.Add(PhanThuong::Make(LoaiPhanThuong::Food, stored));
    return "";
}

// --- Mail

std::string UseMail(Account& account, const HTTPUseMailRequest& request, HTTPPhanThuongMoHopResponse& reply) {
    for (const std::string& id : request.ListID) {
        const auto mail = FindById(&MailData::ID, id, account.user->ListMail);
        // Unknown mail is passed over without refusing the rest. A mail already received is too,
        // so an ID that is listed twice pays once.
        if (!mail || mail->Status == MAIL_STATUS::Received) continue;
        // A gift that was merely marked as read can still be claimed later, since only Received
        // closes it.
        const bool isClaimed = !request.SetRead && mail->Type == MAIL_TYPE::QuaTang;
        mail->Status = isClaimed ? MAIL_STATUS::Received : MAIL_STATUS::Read;
        if (!isClaimed) continue;
        const auto gift = Json::Read<MailQuaTangContent>(mail->Content);
        reply.HopPhanThuongList.AddAll(PutInBoxes(account, gift.ListPT, "MAIL"));
    }
    return "";
}

// --- The board

/// What he hands in must be what is wanted; weapons and vehicles are those that he names.
static std::string HandIn(UserInfo& user, const RewardList& wanted, const RewardList& offered) {
    // A clone, because the loop writes the IDs of the player's own things into the entries.
    RewardList price = CloneRewards(wanted);
    List<std::string> weapons = List<std::string>::Empty();
    for (int i = 0; i < price.Count(); ++i) {
        PhanThuong& each = *price[i];
        if (each.Loai != LoaiPhanThuong::Weapon && each.Loai != LoaiPhanThuong::Vehicle) continue;
        // Entries are matched by position, and only for weapons and vehicles. If 100 food and then
        // a weapon are wanted, the weapon's ID comes from the second entry offered, and the first
        // is not looked at: the food is charged as wanted.
        if (i >= offered.Count()) return "Mes_NotEnoughItem"_text;
        each.ID = offered[i]->ID;
        const auto weapon = FindById(&WeaponData::WeaponID, each.ID, user.ListWeapon);
        const auto vehicle = FindById(&VehicleData::ID, each.ID, user.ListVehicle);
        // A higher level will do: where level 3 is wanted, one of level 5 is accepted.
        const bool isFit = each.Loai == LoaiPhanThuong::Weapon
                               ? weapon && weapon->WeaponName == each.Name && weapon->Level >= each.Level
                               : vehicle && vehicle->Name == each.Name && vehicle->Level >= each.Level;
        if (!isFit) return "Mes_NotEnoughItem"_text;
        if (weapon) weapons.Add(each.ID);
    }
    // Asked about all the weapons together, before PayCost takes anything.
    const std::string refusal = user.CheckGiveWeapons(weapons);
    return refusal.empty() ? user.PayCost(price) : refusal;
}

std::string CompleteDailyMission(Account& account, const HTTPRequestCompleteDailyMission& request,
                                 HTTPResponseBase&) {
    UserInfo& user = *account.user;
    const auto mission = FindById(&DailyMissionInfo::ID, request.MissionID, user.ListDailyMission);
    const Shared<DailyMissionCfg> cfg = mission ? mission->FindCfg() : nullptr;
    // A missing mission has no `cfg` either, so this one test covers both before `mission` is
    // used.
    if (!cfg || mission->IsComplete) return "Mes_DailyMissionNotExist"_text;
    RewardList rewards = cfg->ListPhanThuong;
    std::string refusal;
    // A Trader mission takes wants and rewards from the tables, a TraderStack mission carries both
    // itself. In these two, handing in is the proof; the other kinds must already be done.
    switch (mission->MissionType) {
        case EDailyMissionType::Trader:
            refusal = HandIn(user, cfg->ListItemNeed, request.ListItemTrade);
            break;
        case EDailyMissionType::TraderStack:
            refusal = HandIn(user, mission->ListItemProcess, request.ListItemTrade);
            rewards = mission->ListItemTraderStack;
            break;
        default:
            if (!mission->IsDone()) refusal = "Mes_InvalidRequest"_text;
    }
    if (!refusal.empty()) return refusal;
    // Set only once the price is paid. A second request for this mission then ends at the check
    // above.
    mission->IsComplete = true;
    mission->isNew = false;
    PutInBoxes(account, rewards, "DAILY_MISSION");
    return "";
}

std::string UpdateIsNewDailyMission(Account& account, const HTTPRequestSetConversationMap& request,
                                    HTTPResponseBase&) {
    // Of the mission that the game sends, only the ID is used; one that is no longer on the board
    // is no error.
    if (!request.missionInfo) return "Mes_InvalidRequest"_text;
    const auto mission =
        FindById(&DailyMissionInfo::ID, request.missionInfo->ID, account.user->ListDailyMission);
    if (mission) mission->isNew = false;
    return "";
}

std::string AddDailyMissionTrade(Account&, const HHTPRequestAddDailyMission&, HTTPResponseBase&) {
    return "Mes_InvalidRequest"_text;  // the service alone puts missions on the board
}

std::string RemoveDailyMission(Account& account, const HHTPRequestDeleteDailyMission& request,
                               HTTPResponseBase&) {
    List<Shared<DailyMissionInfo>>& board = account.user->ListDailyMission;
    // Nothing is paid or checked for completion: a mission may leave the board in any state.
    board.Remove(FindById(&DailyMissionInfo::ID, request.MissionID, board));
    return "";
}

}  // namespace rovane::Handlers
