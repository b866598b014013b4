#pragma once

#include <string>

#include "profile/messages/AccountMessages.h"
#include "profile/messages/BaseMessages.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"

namespace rovane {

class Account;
class Conversation;

/// What each endpoint does. All answer the key of their refusal, or an empty text.
namespace Handlers {

// --- Start, login and the small records of an account
std::string StartGame(Conversation&, const HTTPStartGameRequest&, HTTPStartGameResponse&);
std::string Login(Conversation&, const HTTPLoginRequest&, HTTPLoginResponse&);
std::string GetUserInfo(Account&, const HTTPRequestGetUserInfo&, HTTPResponseBase&);
std::string UpdateTut(Account&, const HTTPUpdateTutRequest&, HTTPResponseBase&);
std::string AssignName(Account&, const HTTPAssignNameRequest&, HTTPResponseBase&);
std::string UpdateAccLog(Account&, const HTTPUpdateTutRequest&, HTTPResponseBase&);
std::string UpdateLogInDay(Account&, const HTTPUpdateTutRequest&, HTTPResponseBase&);

// --- The home base: buildings, farm, people
std::string AddBuilding(Account&, const HTTPRequestAddBuilding&, HTTPResponseAddBuilding&);
std::string UpdatePoisitionBuilding(Account&, const HTTPRequestUpdateBuildingPoisition&, HTTPResponseBase&);
std::string UpgradeBuilding(Account&, const HTTPRequestUpdateBuildingPoisition&,
                            HTTPResponseUpgradeBuilding&);
std::string FinishBuilding(Account&, const HTTPRequestUpgradeBuilding&, HTTPResponseUpgradeBuilding&);
std::string PlantCrops(Account&, const HTTPRequestPlantCrops&, HTTPResponseBase&);
std::string FinishPlantCrops(Account&, const HTTPRequestPlantCrops&, HTTPPhanThuongResponse&);
std::string ArrivedSurFromGate(Account&, const HTTPRequestBase&, HTTPResponseBase&);
std::string WatchAdsSurvivor(Account&, const HTTPWatchAdsSurvivor&, HTTPResponseBase&);
std::string BuyVPTT(Account&, const HTTPRequestBuyVPTT&, HTTPPhanThuongResponse&);
std::string UseVPTT(Account&, const HTTPRequestBuyVPTT&, HTTPPhanThuongResponse&);

// --- The world map: scouting, forays, scavenging
std::string ScanMission(Account&, const HTTPScanMissionRequest&, HTTPResponseBase&);
std::string ScanScavenge(Account&, const HTTPScanMissionRequest&, HTTPResponseBase&);
std::string WatchAdsForay(Account&, const HTTPWatchAdsForay&, HTTPResponseBase&);
std::string ResetForay(Account&, const HTTPResetForay&, HTTPResponseBase&);
std::string SetConversationMapData(Account&, const HTTPRequestSetConversationMap&, HTTPResponseBase&);
std::string SetNextMap(Account&, const HTTPRequestSetConversationMap&, HTTPResponseBase&);
std::string Scavenge(Account&, const HTTPRequestScavenge&, HTTPScavengeResponse&);
std::string NhanThuongScavenge(Account&, const HTTPRequestNhanThuongScavenge&, HTTPPhanThuongResponse&);
std::string ScavengeLocation(Account&, const HTTPRequestScavengeLocation&, HTTPResponseScavengeLocation&);
std::string FinishScavengerLocation(Account&, const HTTPRequestScavengeLocation&, HTTPPhanThuongResponse&);

// --- The workshops
std::string UpgradeWeapon(Account&, const HTTPRequestUpgradeWeapon&, HTTPResponseUpgradeWeapon&);
std::string FinishUpgradeWeapon(Account&, const HTTPRequestFinishWeapon&, HTTPResponseUpgradeWeapon&);
std::string CraftWeapon(Account&, const HTTPRequestCraftVehicle&, HTTPResponseCraftWeapon&);
std::string FinishCraftWeapon(Account&, const HTTPRequestFinishCraft&, HTTPResponseCraftWeapon&);
std::string RecycleWeapon(Account&, const HTTPRequestRecycle&, HTTPResponseBase&);
std::string UnNewWeapon(Account&, const HTTPRequestUnNewItem&, HTTPResponseBase&);
std::string CraftVehicle(Account&, const HTTPRequestCraftVehicle&, HTTPResponseCraftVehicle&);
std::string FinishCraftVehicle(Account&, const HTTPRequestFinishCraft&, HTTPResponseCraftVehicle&);
std::string UpgradeVehicle(Account&, const HTTPRequestUpdateVehicleInfo&, HTTPResponseUpdateVehicleInfo&);
std::string FinishUpgradeVehicle(Account&, const HTTPRequestUpdateVehicleInfo&,
                                 HTTPResponseUpdateVehicleInfo&);
std::string UnNewVehicle(Account&, const HTTPRequestUnNewItem&, HTTPResponseBase&);

// --- Shop, boxes, inventory, mail and the board of missions
std::string BuyShop(Account&, const HTTPRequestBuyShop&, HTTPResponseBuyShop&);
std::string WatchAdsRuongDaily(Account&, const HTTPRequestBase&, HTTPResponseBase&);
std::string VerifyMoHop(Account&, const HttpVerifyMoHopRequest&, HTTPPhanThuongResponse&);
std::string SellInventoryItem(Account&, const HTTPRequestSellInventoryItem&, HTTPPhanThuongResponse&);
std::string UseMail(Account&, const HTTPUseMailRequest&, HTTPPhanThuongMoHopResponse&);
std::string CompleteDailyMission(Account&, const HTTPRequestCompleteDailyMission&, HTTPResponseBase&);
std::string UpdateIsNewDailyMission(Account&, const HTTPRequestSetConversationMap&, HTTPResponseBase&);
std::string AddDailyMissionTrade(Account&, const HHTPRequestAddDailyMission&, HTTPResponseBase&);
std::string RemoveDailyMission(Account&, const HHTPRequestDeleteDailyMission&, HTTPResponseBase&);

// --- From the column to the end of a battle
std::string SaveDoiHinh(Account&, const HTTPRequestSaveDoiHinh&, HTTPResponseBase&);
std::string GoToMission(Account&, const HTTPRequestGoToMission&, HTTPResponseGoToMission&);
std::string EndBattle(Account&, const HTTPRequestEndBattle&, HTTPResponseEndBattle&);

// --- The arena
std::string FindMatchPvP(Account&, const HTTPRequestBase&, HTTPFindMatchPvPResponse&);
std::string EndPvPBattle(Account&, const HTTPRequestEndPvPBattle&, HTTPResponseEndBattle&);

}  // namespace Handlers

}  // namespace rovane
