/*
 * Carries out what the player does on the world map: scouting for side maps and scavenging sites,
 * buying or earning forays, and sending survivors to scavenge. A site's life runs through three
 * handlers: ScanScavenge lays it out, Scavenge sends survivors there or ends their wait for gems,
 * and NhanThuongScavenge hands over one find and removes it. FinishTimeSca tells where it stands:
 * unset while nobody has gone, in the future while they are out, in the past once they are done.
 * Handlers may change the account before they refuse, since the caller reloads it after a refusal.
 */
#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/RewardMessages.h"
#include "service/Account.h"
#include "service/Adverts.h"
#include "service/Campaign.h"
#include "service/Forays.h"
#include "service/Handlers.h"
#include "service/Missions.h"
#include "service/Rewards.h"

// The world map: scouting, forays, scavenging.
namespace rovane::Handlers {

std::string ScanMission(Account& account, const HTTPScanMissionRequest& request, HTTPResponseBase& reply) {
    UserInfo& user = *account.user;
    const Shared<ChapterData> chapter = user.FindChapter(request.chapterName);
    if (!chapter) return "Mes_InvalidRequest"_text;
    if (!user.FindBuilding("B_ScoutingHut"_building)) return "ChuaXayScoutingHut"_text;
    // The player has agreed to a price only when he had no charge left.
    std::string refusal = TakeForay(user, Foray::Food);
    // The result of the payment replaces the first refusal, so a paid scan goes on as if a charge
    // had been there.
    if (!refusal.empty() && request.isGem) refusal = user.PayCost({.gems = GameConfig::GetForayResetCost()});
    if (!refusal.empty()) return refusal;
    const Shared<MapData> map = ScoutSideMap(account, *chapter);
    // The charge or the gems are already taken here; the refusal gives them back.
    if (!map) return "Mes_NothingToScout"_text;
    // On success this field carries the ID of the map found. The caller sets only the error code
    // then and leaves it alone.
    reply.ErrorMsg = map->ID;
    return "";
}

std::string ScanScavenge(Account& account, const HTTPScanMissionRequest& request, HTTPResponseBase&) {
    UserInfo& user = *account.user;
    const OtherConfig& cfg = *Single<GameConfig>().OtherCfg;
    const Shared<ChapterData> chapter = user.FindChapter(request.chapterName);
    if (!chapter) return "Mes_InvalidRequest"_text;
    if (chapter->Idx == 0) return "Mes_CantScavengeThisChapter"_text;
    if (!user.FindBuilding("B_ScavengerHut"_building)) return "Mes_ChuaXayScavengerHut"_text;
    const DateTime next = user.Gamer->LastScavengeScout + TimeSpan::FromMinutes(cfg.ScavengeCoolDown);
    if (next > ServerNow()) return "Mes_InvalidRequest"_text;
    // Set before anything is found, yet a refusal further down takes it back, so a vain search
    // costs no waiting time.
    user.Gamer->LastScavengeScout = ServerNow();

    // Where nobody is on his way, something new is found.
    List<Shared<MapScavengeData>>& sites = user.listChapter->listMapScavenge;
    // Only untouched sites of this chapter go. Those with survivors out, or with finds not yet
    // fetched, stay and keep their places.
    std::erase_if(sites.Items(), [&chapter](const Shared<MapScavengeData>& site) {
        return site->Chapter == chapter->Name && site->FinishTimeSca == DateTime();
    });
    const auto isTaken = [&sites, &chapter](int place) {
        return std::any_of(sites.begin(), sites.end(), [&](const Shared<MapScavengeData>& site) {
            return site->Chapter == chapter->Name && site->PositionIdx == place;
        });
    };
    bool hasFound = false;
    // Fills every free place: of four with one taken, three get a new site. A chapter without
    // places falls through to the refusal at the end.
    for (int place = 0; place < cfg.ListScavengerPos.Find(chapter->Name).Count(); ++place) {
        if (isTaken(place)) continue;
        const auto site = MapScavengeData::RandomInfo(account.gid, chapter->Name);
        if (!site) return "Mes_CantScavengeThisChapter"_text;
        site->ID = account.NewId();
        site->PositionIdx = place;
        sites.Add(site);
        hasFound = true;
    }
    if (hasFound) return "";
    // Every place is taken: the player hears whether there is something to fetch or he must wait.
    return user.CountFinishedScavenges() > 0 ? "GUI_Scavenge_Completed"_text : "GUI_MaxScavenge"_text;
}

std::string WatchAdsForay(Account& account, const HTTPWatchAdsForay& request, HTTPResponseBase&) {
    if (std::string refusal = CountAdvert(*account.user, GameConfig::AdsForay); !refusal.empty())
        return refusal;
    // The advert is counted first, so that a refused one gives no charge.
    AddForay(*account.user, request.IsFood ? Foray::Food : Foray::Parts);
    return "";
}

std::string ResetForay(Account& account, const HTTPResetForay& request, HTTPResponseBase&) {
    UserInfo& user = *account.user;
    if (std::string refusal = user.PayCost({.gems = GameConfig::GetForayResetCost()}); !refusal.empty())
        return refusal;
    RefillForays(user, request.IsResetFood ? Foray::Food : Foray::Parts);
    return "";
}

std::string SetConversationMapData(Account& account, const HTTPRequestSetConversationMap& request,
                                   HTTPResponseBase&) {
    if (!request.mData) return "Mes_InvalidRequest"_text;
    const auto map = FindById(&MapData::ID, request.mData->ID, account.user->listChapter->listMaps);
    // A map that is not found changes nothing and is still answered as a success.
    if (map) map->IsCon = true;
    return "";
}

std::string SetNextMap(Account& account, const HTTPRequestSetConversationMap&, HTTPResponseBase&) {
    UserInfo& user = *account.user;
    if (user.GetLatestMap()) return "Mes_InvalidRequest"_text;  // that one must be won first
    const Shared<ChapterData> chapter = user.GetCurrentChapter();
    const Shared<MapData> first = user.listChapter->GetMainMapByIndex(chapter->Name, 0);
    if (!first || !chapter->isActive) return "Mes_InvalidRequest"_text;
    // Opens the first main map of the current chapter. Status is a text, not a flag.
    first->Status = "true";
    return "";
}

// --- Scavenging

std::string Scavenge(Account& account, const HTTPRequestScavenge& request, HTTPScavengeResponse& reply) {
    UserInfo& user = *account.user;
    const GameConfig& config = Single<GameConfig>();
    const List<Shared<MapScavengeData>>& sites = user.listChapter->listMapScavenge;
    const auto site = FindById(&MapScavengeData::ID, request.MapID, sites);
    if (!site) return "Mes_InvalidRequest"_text;
    reply.MapID = site->ID;
    const bool isOut = site->FinishTimeSca != DateTime();
    const DateTime now = ServerNow();
    if (request.Instant) {
        if (!isOut) return "Mes_InvalidRequest"_text;
        // Already back: there is no wait left to pay for.
        if (site->FinishTimeSca <= now) return "";
        const int price = GameConfig::GetGemCost(Truncate((site->FinishTimeSca - now).TotalSeconds()));
        if (std::string refusal = user.PayCost({.gems = price}); !refusal.empty()) return refusal;
        // A second in the past, so that the finds can be fetched at once.
        site->FinishTimeSca = now - TimeSpan::FromSeconds(1);
        return "";
    }
    // Answering without a refusal, and before the payment, keeps a second sending from costing
    // survivors again.
    if (isOut) return "";  // they have heard it before
    // Sites with finds not yet fetched count as well, in all chapters. With a limit of 3, two out
    // and one waiting to be fetched leave no room for another.
    const auto out = std::count_if(sites.begin(), sites.end(),
                                   [](const auto& each) { return each->FinishTimeSca != DateTime(); });
    if (out >= config.OtherCfg->MaxScavengeDeploy) return "GUI_MaxScavenge"_text;
    // The survivors are only lent: NhanThuongScavenge gives the same number back.
    if (std::string refusal = user.PayCost({.survivors = site->Survivor}); !refusal.empty()) return refusal;
    site->FinishTimeSca = now + TimeSpan::FromSeconds(user.GetScavengeTime());
    site->RemoveTime = DateTime();
    return "";
}

std::string NhanThuongScavenge(Account& account, const HTTPRequestNhanThuongScavenge& request,
                               HTTPPhanThuongResponse& reply) {
    UserInfo& user = *account.user;
    List<Shared<MapScavengeData>>& sites = user.listChapter->listMapScavenge;
    const auto site = FindById(&MapScavengeData::ID, request.MapID, sites);
    if (!site || !request.PtData || site->FinishTimeSca == DateTime() || site->FinishTimeSca > ServerNow())
        return "Mes_InvalidRequest"_text;
    // The request only names the find. What is given out is the site's own entry, so the amount
    // never comes from the game.
    const auto found = FindById(&PhanThuong::Name, request.PtData->Name, site->ListPhanThuong);
    if (!found) return "Mes_InvalidRequest"_text;
    user.ApplyRewards({.survivors = site->Survivor});
    PutInBoxes(account, {found}, "SCAVENGE");
    reply.PhanThuongList.Add(found);
    CountMissions(user, EDailyMissionType::Scavenge, 1);
    // Frees the place for the next scan, and a second claim finds no site any more.
    sites.Remove(site);
    return "";
}

/// Nobody is sent to single places any more; the game knows it, too.
std::string ScavengeLocation(Account& account, const HTTPRequestScavengeLocation& request,
                             HTTPResponseScavengeLocation&) {
    return account.user->ScavengeLocation(request.LocationName);
}

std::string FinishScavengerLocation(Account& account, const HTTPRequestScavengeLocation&,
                                    HTTPPhanThuongResponse&) {
    // Neither the place asked for nor the reply is used here; UserInfo alone decides the answer.
    return account.user->CheckScavengeReward(nullptr);
}

}  // namespace rovane::Handlers
