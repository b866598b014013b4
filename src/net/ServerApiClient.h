#pragma once

#include "core/List.h"
#include "core/bytes/AesCipher.h"
#include "data/config/ShopConfig.h"
#include "engine/scene/Object.h"
#include "net/SectionStates.h"
#include "net/ServiceCall.h"

namespace rovane {

class HttpRequest;
struct BattleVehicleData;
struct BulletinMessage;
struct DailyMissionInfo;
struct DoiHinhInfo;
struct HTTPLoginRequest;
struct HTTPRequestBase;
struct HTTPRequestEndBattle;
struct HTTPRequestGoToMission;
struct HTTPResponseBase;
struct HTTPResponseEndBattle;
struct HTTPScanMissionRequest;
struct MapData;
struct MapScavengeData;
struct UserInfo;
template <class Reply>
class Reaction;

/// The one client of the game's web service. Lives from its first use to the end of the run.
///
/// Screens let the player act first, then tell the service:
///
///     if (ShowRefusal(user->UpgradeBuilding(id, false))) return;
///     ServerApiClient::Instance()->UpgradeBuilding(id, false);
///
/// The reply brings the player's sections up to date and refreshes whatever shows them. When the service
/// refuses, its message is shown and its figures hold. A request that gets no answer can be sent again by the
/// player. How a request goes out and a reply comes in stands in ServerApiClient.cpp, each group of requests
/// in requests/.
class ServerApiClient final : public Component {
public:
    static Ref<ServerApiClient> Instance();

    Shared<rovane::UserInfo> UserInfo;  // the session's player, one object for the whole run
    std::string BaseUrl = "http://127.0.0.1:8420/Data.asmx";
    List<BulletinMessage> messages;  // of the last login; the hub shows them once and clears them
    SectionStates states;            // of the player

    // --- Start, login and account: AccountRequests.cpp
    void StartGame();
    void Login(const HTTPLoginRequest& request);
    void GetUserInfo(const List<std::string>& sections, bool showLoading);
    void UpdateTut(const std::string& step);
    void AssignName(const std::string& name);
    void UpdateAccLog();  // both send the whole log
    void UpdateLogInDay();

    // --- Home base, farm and radio tower: BaseRequests.cpp
    void AddBuilding(const std::string& buildingName, const std::string& position);
    void UpdateBuildingPosition(const std::string& buildingID, const std::string& position);
    void UpgradeBuilding(const std::string& buildingID, bool isInstant);
    void FinishBuilding(const std::string& buildingID);
    void PlantCrops(const std::string& vpName);
    void FinishPlantCrops();
    void ArrivedSurFromGate();
    void WatchAdsSurvivor(int numSurThieu);
    void BuyVPTT(const std::string& vpName, int quantity);
    void UseVPTT(const std::string& vpName, int quantity);

    // --- World map, forays and scavenging: WorldMapRequests.cpp
    void ScanMission(const HTTPScanMissionRequest& request, bool isGem);
    void ScanScavenge(int idx, const std::string& chapterName, bool isGem);
    void WatchAdsForay(bool isFood);
    void ResetForay(bool isResetFood);
    void SetConversationMapData(const Shared<MapData>& map);
    void SetNextMap();
    void Scavenge(const MapScavengeData& site, bool instant);
    void NhanThuongScavenge(const MapScavengeData& site, const Shared<PhanThuong>& reward);
    void ScavengeLocation(const std::string& locationName);
    void FinishScavengerLocation();

    // --- Workshops: WorkshopRequests.cpp
    void UpgradeWeapon(const std::string& weaponID, bool isFinishNow);
    void FinishUpgradeWeapon(const std::string& weaponID);
    void CraftWeapon(const std::string& craftCodeName, int level, int baseLevel, bool isInstant);
    void FinishCraftWeapon(const std::string& id, bool showLoading);
    void RecycleWeapon(const List<std::string>& weaponIDs, const List<Shared<PhanThuong>>& blueprints);
    void UnNewWeapon(const std::string& id);
    void CraftVehicle(const std::string& craftCodeName, int level, int baseLevel, bool isInstant);
    void FinishCraftVehicle(const std::string& id, bool showLoading);
    void UpgradeVehicle(const std::string& vehicleID, bool isFinishNow);
    void FinishUpgradeVehicle(const std::string& vehicleID, bool showLoading);
    void UnNewVehicle(const std::string& id);

    // --- Shop, boxes, inventory, mail and missions of the day: RewardRequests.cpp
    void BuyShop(const std::string& codeName, ShopConfig::EShopItemType itemType);
    void WatchAdsRuongDaily();
    void VerifyMoHop(const List<Shared<PhanThuong>>& rewards);  // what the opened boxes showed
    void DemoMoHop() {}                                         // boxes of a demonstration pay nothing
    void SellInventoryItem(const List<Shared<PhanThuong>>& items);
    void UseMail(const List<std::string>& mailIDs, bool setRead, bool showLoading);
    void CompleteDailyMission(const std::string& missionID, const List<Shared<PhanThuong>>& itemsTraded);
    void UpdateIsNewDailyMission(const Shared<DailyMissionInfo>& mission);
    void AddDailyMissionTrade(const List<Shared<DailyMissionInfo>>& missions);
    void RemoveDailyMission(const std::string& missionID);

    // --- Missions, battles and the arena: BattleRequests.cpp
    void SaveDoiHinh(const Shared<DoiHinhInfo>& column);
    void GoToMission(const Shared<HTTPRequestGoToMission>& request);
    void EndBattle(const Shared<HTTPRequestEndBattle>& request, bool showLoading);
    void FindMatchPvP();
    void EndPvPBattle(const List<Shared<BattleVehicleData>>& vehicles, int zone, const std::string& map,
                      bool isWin);
    /// Leads from a finished battle to the screen that follows. None: the answer to its report is of no use.
    void HandleEndBattleResult(const Shared<HTTPResponseEndBattle>& reply);

    bool IsWaiting() const { return !unanswered.IsEmpty(); }  // for a reply that somebody reads
    bool IsWaitingFor(std::string_view request) const;        // by its name
    float GetClockOffset() const;                             // seconds from the device's to the service's

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<ServerApiClient>& c);

private:
    /// As the player who is signed in.
    template <class Request, class Reply>
    Shared<HttpRequest> Send(const RequestKind<Request, Reply>& kind, std::type_identity_t<Request> request,
                             std::type_identity_t<Reaction<Reply>> reaction = {}, Way::Set ways = 0);
    Shared<HttpRequest> Post(const ServiceCall& call, const std::string& json);
    void Dispatch(const Shared<HttpRequest>& request);  // for the first time, or once more
    void Receive(const Shared<HttpRequest>& request);
    Routine Act(ServiceCall call, Shared<HTTPResponseBase> reply);
    bool CheckTransportResult(const HttpRequest& request);
    /// None when nothing may be done with the reply.
    Shared<HTTPResponseBase> ParseResponse(const HttpRequest& request);
    void ForgetOtherAccount(const std::string& newGID);
    void ShowUnreadableReply(const HttpRequest& request);
    void ShowServerError(const HTTPResponseBase& reply);
    void Resend();
    void FollowDay();
    bool CanSignInAnew() const;
    void AskForNews();
    void AskForPlayer();

    AesCipher cipher;
    List<Shared<HttpRequest>> unanswered;  // in the order in which they were sent
    Shared<HttpRequest> question;          // for all that the service knows of the player
    Shared<HttpRequest> login;             // the last one; it ends the tokens of all before it
    DateTime day = DateTime::Latest();     // whose news are here; none before the first login
    DateTime nextQuestion;                 // for a newer one, where the last has brought no answer
    Shared<HttpRequest> lostQuestion;      // that last one
};

}  // namespace rovane
