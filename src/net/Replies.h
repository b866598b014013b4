#pragma once

#include "profile/messages/AccountMessages.h"
#include "profile/messages/BaseMessages.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"

namespace rovane {

class ServerApiClient;

/// What the service's replies set off. Each stands beside its request in requests/.
namespace Replies {

using Client = ServerApiClient;

// --- Start, login and account
void StartGame(Client&, const HTTPStartGameResponse&);
void ForgetOtherAccount(Client&, const HTTPResponseBase&);
void Login(Client&, const HTTPLoginResponse&);
void GetUserInfo(Client&, const HTTPResponseBase&);
void AssignName(Client&, const HTTPResponseBase&);

// --- Home base, farm and radio tower
void AddBuilding(Client&, const HTTPResponseAddBuilding&);
void UpgradeBuilding(Client&, const HTTPResponseUpgradeBuilding&);
void FinishBuilding(Client&, const HTTPResponseUpgradeBuilding&);
void PlantCrops(Client&, const HTTPResponseBase&);
void FinishPlantCrops(Client&, const HTTPPhanThuongResponse&);
void ArrivedSurFromGate(Client&, const HTTPResponseBase&);
void WatchAdsSurvivor(Client&, const HTTPResponseBase&);
void CallSurvivors(Client&, const HTTPPhanThuongResponse&);

// --- World map, forays and scavenging
void ScanMission(Client&, const HTTPResponseBase&);
void ChangeMap(Client&, const HTTPResponseBase&);
void RefillForay(Client&, const HTTPResponseBase&);
void Scavenge(Client&, const HTTPScavengeResponse&);
void NhanThuongScavenge(Client&, const HTTPPhanThuongResponse&);
void TakeOver(Client&, const HTTPPhanThuongResponse&);

// --- Workshops
void UpgradeWeapon(Client&, const HTTPResponseUpgradeWeapon&);
void FinishUpgradeWeapon(Client&, const HTTPResponseUpgradeWeapon&);
void CraftWeapon(Client&, const HTTPResponseCraftWeapon&);
void FinishCraftWeapon(Client&, const HTTPResponseCraftWeapon&);
void RecycleWeapon(Client&, const HTTPResponseBase&);
void CraftVehicle(Client&, const HTTPResponseCraftVehicle&);
void FinishCraftVehicle(Client&, const HTTPResponseCraftVehicle&);
void FinishUpgradeVehicle(Client&, const HTTPResponseUpdateVehicleInfo&);

// --- Shop, boxes, inventory, mail and missions of the day
void BuyShop(Client&, const HTTPResponseBuyShop&);
void WatchAdsRuongDaily(Client&, const HTTPResponseBase&);
void VerifyMoHop(Client&, const HTTPPhanThuongResponse&);
void SellInventoryItem(Client&, const HTTPPhanThuongResponse&);
void UseMail(Client&, const HTTPPhanThuongMoHopResponse&);
void CompleteDailyMission(Client&, const HTTPResponseBase&);
void AddDailyMissionTrade(Client&, const HTTPResponseBase&);
void RemoveDailyMission(Client&, const HTTPResponseBase&);

// --- Missions, battles and the arena; none: there is no reply
void GoToMission(Client&, const HTTPResponseGoToMission&);
void EndBattle(Client&, const HTTPResponseEndBattle*);
void FindMatchPvP(Client&, const HTTPFindMatchPvPResponse&);
void EndPvPBattle(Client&, const HTTPResponseEndBattle*);

}  // namespace Replies

}  // namespace rovane
