/*
 * Asks the server to begin and end missions and arena fights, logs missions for analytics and
 * leads the player to the right screen afterwards. BaseManager holds the current battle and knows
 * whether the next scene has loaded. Both kinds of ending copy the reply and offer it to a popup
 * first; a reply that it declines goes on to HandleEndBattleResult, which decides where the player
 * goes. If the scene isn't ready by then, the loading popup finishes the trip.
 */
#include "app/MapBattleData.h"
#include "core/Clock.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/MapData.h"
#include "net/AnalyticsTracker.h"
#include "net/Send.h"
#include "net/requests/CancelNotification.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/tools/ColumnStage.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

// Missions, battles and the arena.
namespace rovane {

void ServerApiClient::SaveDoiHinh(const Shared<DoiHinhInfo>& column) {
    HTTPRequestSaveDoiHinh request;
    request.DHInfo = column;
    Send(Requests::SaveDoiHinh, request);
}

// --- a mission begins

static void LogForay(UserInfo& user, const MapData& map) {
    // GoToMission calls this for IsFarm and IsFarm2 maps alone, so a map that isn't IsFarm is a
    // parts foray here.
    CancelNotification(map.IsFarm ? NotificationId::FoodForay : NotificationId::PartForay);
    AnalyticsTracker::LogPlayForay(map);
    List<DateTime> history = user.LoadForayHistory();
    history.Add(ServerNow());
    user.SaveForayHistory(history);
    AnalyticsTracker::SetGrind24h(user.CountForaysLastDay());
    AnalyticsTracker::SetGrind72h(user.CountForaysLast3Days());
    AnalyticsTracker::SetGrindWeek(user.CountForayHistory());
}

void ServerApiClient::GoToMission(const Shared<HTTPRequestGoToMission>& mission) {
    if (!mission) return;
    // A copy, because the rewards may be replaced below while the caller's request stays as it
    // was.
    HTTPRequestGoToMission request = *mission;
    const Shared<const MapBattleData> battle = BaseManager::Instance()->GetBattle();
    if (battle->mapData && battle->mapData->IsFarm2) {
        request.PhanThuong = battle->listPhanThuong;
        if (UserInfo->GetDailyActivity()->Farm2Count < 1)
            AnalyticsTracker::LogGoldOutcome(GameConfig::GetForayResetCost(), "PartForay");
    }
    // IsMain is tested first: a map with both IsMain and IsFarm set is logged as a main quest and
    // doesn't touch the foray history.
    if (const Shared<MapData>& map = request.MapData) {
        if (map->IsMain)
            AnalyticsTracker::LogStartMainQuest(*map);
        else if (map->IsFarm || map->IsFarm2)
            LogForay(*UserInfo, *map);
        else
            AnalyticsTracker::LogStartSideQuest(*map);
    }
    Send(Requests::GoToMission, request, Replies::GoToMission, Way::Covered);
}

void Replies::GoToMission(Client& client, const HTTPResponseGoToMission&) {
    BaseManager::Instance()->SetBattleCode(client.UserInfo->Gamer->BattleCode);
    if (ScreenManager::instance().CurrentScreen() != GAME_SCREEN::CustomizeDoiHinhScreen) return;
    if (const Ref<ColumnStage> column = ScreenManager::Find<ColumnStage>(GAME_SCREEN::CustomizeDoiHinhScreen))
        column->SetWeaponDataCompleted();
}

// --- a battle ends

static Shared<HTTPResponseEndBattle> Keep(const HTTPResponseEndBattle* reply) {
    // The handlers get a bare pointer, while the popup takes a shared one. Null stays null, which
    // HandleEndBattleResult can take.
    return reply ? New<HTTPResponseEndBattle>(*reply) : nullptr;
}

static void TakeBattleResult(ServerApiClient& client, const HTTPResponseEndBattle* reply) {
    const Shared<HTTPResponseEndBattle> result = Keep(reply);
    if (!Popups::KeepBattleResult(result)) client.HandleEndBattleResult(result);
}

void ServerApiClient::EndBattle(const Shared<HTTPRequestEndBattle>& report, bool showLoading) {
    if (!report) return;
    HTTPRequestEndBattle request = *report;
    if (const Shared<MapData>& map = BaseManager::Instance()->GetBattle()->mapData) {
        if (map->IsFarm2) request.Mode = EPlayMode::Farm2;
        // Picks one of four functions with the same parameters: a lost side quest, for example,
        // takes LogLoseSideQuest. A foray that isn't a main map gets one too, but the check below
        // keeps it from being called.
        const auto log =
            map->IsMain
                ? (request.IsWin ? &AnalyticsTracker::LogWinMainQuest : &AnalyticsTracker::LogLoseMainQuest)
                : (request.IsWin ? &AnalyticsTracker::LogWinSideQuest : &AnalyticsTracker::LogLoseSideQuest);
        if (map->IsMain || (!map->IsFarm && !map->IsFarm2))
            log(*map, request.NumSurvivorDie, request.Retreat, request.MissionTime);
    }
    Send(Requests::EndBattle, request, TakeBattleResult, Way::Covering(showLoading) | Way::HearsRefusals);
}

/// Home, as soon as the scene on its way stands.
static void FinishSceneLoad() {
    const Ref<LoadScenePopup> loading = LoadScenePopup::instance;
    if (!loading) return;
    // With the scene ready the switch happens at once; otherwise the popup is shown and left to
    // switch and destroy itself when loading ends.
    if (BaseManager::Instance()->IsSceneLoadDone()) {
        loading->Close();
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
    } else {
        loading->GetObject().SetActive(true);
        loading->AutoDestroyWhenDone = true;
        loading->AutoSetScreenWhenDone(GAME_SCREEN::BaseMapScreen);
    }
}

/// The arena follows, not the base: what waits for the player there would come up on the way.
static void FinishArenaLoad(bool isWin) {
    const Ref<LoadScenePopup> loading = LoadScenePopup::instance;
    if (!loading) return;
    // Only the popup goes here, since HandleEndBattleResult sets the arena screen right after this
    // call.
    if (BaseManager::Instance()->IsSceneLoadDone()) return loading->Close();
    loading->GetObject().SetActive(true);
    loading->AutoDestroyWhenDone = true;
    if (isWin) loading->AutoSetScreenWhenDone(GAME_SCREEN::BaseMapScreen);
}

// Takes null and failed replies as well. The order of the checks matters: small battles come
// before the error check, so even a lost report brings the player back to a base that is there,
// and only a good reply gets to change the unlocked chapter.
void ServerApiClient::HandleEndBattleResult(const Shared<HTTPResponseEndBattle>& reply) {
    const Ref<BaseManager> app = BaseManager::Instance();
    // Emptied before the first return, so no path leaves the rewards of an earlier battle in it.
    app->ListPTEndBattle = List<Shared<PhanThuong>>::Empty();
    const Ref<BaseMapView> base = BaseMapView::Find();
    // A small battle lies beside the base, and no scene has to be loaded.
    const bool isMini =
        app->GetPlayMode() == EPlayMode::MiniMission || (reply && reply->Mode == EPlayMode::MiniMission);
    if (base && isMini) return base->BackToBaseMap();
    // Whatever has gone wrong with the report, the player must not stay in a battle that is over.
    if (!reply || reply->ErrorCode != HTTP_ERROR_CODE::OK) return FinishSceneLoad();

    app->unlockChapter = reply->UnLockChapter;
    const EPlayMode mode = reply->Mode;
    if (mode == EPlayMode::NewPvP) {
        FinishArenaLoad(reply->IsWin);
        ScreenManager::setScreen(GAME_SCREEN::ArenaScreen);
        return Popups::ShowNewRank(*reply);
    }
    // An ordinary lost mission has endsAtHome false, yet a loading popup still takes it home.
    // Without that popup, a base that is on screen only checks itself again, and with neither
    // nothing happens.
    const bool endsAtHome = reply->IsWin || mode == EPlayMode::FarmWave || mode == EPlayMode::FarmPUBG;
    if (endsAtHome || LoadScenePopup::instance)
        FinishSceneLoad();
    else if (base && BaseMapView::IsCurrent())
        base->CheckOnActiveScreen();
}

// --- arena

void ServerApiClient::FindMatchPvP() {
    Send(Requests::FindMatchPvP, {}, Replies::FindMatchPvP);
}

/// It may come late, when he is on his way to somewhere else.
void Replies::FindMatchPvP(Client&, const HTTPFindMatchPvPResponse& reply) {
    Popups::FoundOpponent(New<HTTPFindMatchPvPResponse>(reply));
}

// Unlike TakeBattleResult it stops at null, after the popup has been offered it. A reply with an
// error code still goes on: the arena screen is set, then HandleEndBattleResult may lead home
// through FinishSceneLoad.
static void TakeArenaResult(ServerApiClient& client, const HTTPResponseEndBattle* reply) {
    const Shared<HTTPResponseEndBattle> result = Keep(reply);
    if (Popups::KeepBattleResult(result) || !result) return;
    ScreenManager::setScreen(GAME_SCREEN::ArenaScreen);
    client.HandleEndBattleResult(result);
}

void ServerApiClient::EndPvPBattle(const List<Shared<BattleVehicleData>>& vehicles, int zone,
                                   const std::string& map, bool isWin) {
    HTTPRequestEndPvPBattle request;
    request.IsWin = isWin;
    request.Zone = zone;
    request.DoiHinh = vehicles;
    request.Map = map;
    Send(Requests::EndPvPBattle, request, TakeArenaResult, Way::Covered | Way::HearsRefusals);
}

}  // namespace rovane
