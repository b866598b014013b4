/*
 * Settles a mission that the player left midway. ShowRemainBattle reads the current mission map
 * and either restarts it at once or asks; a No leads to the question about retreating, and a No
 * there back to the first. Both ways out hand the map and battle code to BaseManager and fit the
 * column to the map's limit: Restart then loads the scene, while Retreat counts the dead and
 * reports the end of the battle.
 */
#include "base/UnfinishedBattle.h"

#include "app/BaseManager.h"
#include "battle/control/GameManager.h"
#include "core/CodeName.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/MapCfg.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/MapData.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

static void PrepareBattle(const Shared<MapData>& map) {
    const Ref<BaseManager> app = BaseManager::Instance();
    app->SetBattleMap(map->Chapter, map);
    app->SetBattleCode(User().Gamer->BattleCode);
}

/// After a new start of the game nobody knows who drove, and all vehicles would, also where the map lets only
/// some.
static void KeepToLimit(const MapData& map, bool beginsAnew) {
    const Shared<MapCfg> cfg = map.GetMapCfg();
    const int most = cfg ? cfg->MaxVehiclePlay : 0;
    // A chosen column that fits is kept, as is one on a map without a limit. Otherwise the list is
    // filled anew from the front of the default formation: with a limit of 3 and five vehicles,
    // the first three go.
    if (!beginsAnew && (most == 0 || User().GetFormationVehicleIds().Count() <= most)) return;
    User().ListDoiHinhPlay = List<std::string>::Empty();
    for (const Shared<VehicleDoiHinhInfo>& vehicle : User().GetDefaultFormation())
        if (User().ListDoiHinhPlay.Count() < most) User().ListDoiHinhPlay.Add(vehicle->VehicleID);
}

static void Restart(const Shared<MapData>& map, bool rebuildsColumn) {
    PrepareBattle(map);
    KeepToLimit(*map, rebuildsColumn);
    LoadScenePopup::LoadScene(map->IsFarm2 ? GameConfig::GetFarm2MapName(map->Chapter) : map->CodeName, false,
                              true);
}

static void Retreat(const Shared<MapData>& map) {
    PrepareBattle(map);
    KeepToLimit(*map, false);  // who stayed at home cannot get lost
    const int losses =
        GameManager::CountSoldierLosses(BattleVehicleData::CreateList(User(), LoaiDoiHinh::Default), -1).dead;
    Saved::SetInt("Retreat", 2);

    const Shared<HTTPRequestEndBattle> report = New<HTTPRequestEndBattle>();
    report->Mode = map->GetPlayMode();
    report->MapID = map->ID;
    report->NumSurvivorDie = losses;
    report->ListSetHPVehicle = List<Shared<SetHPVehicleData>>::Empty();
    report->ListPTFarm2 = List<Shared<PhanThuong>>::Empty();
    report->Retreat = 2;
    // The signature is made from the same map ID, losses and mode as the report, so a change to
    // one of these must reach both.
    report->BattleCode = GameConfig::MakeBattleSignature(User().Gamer->BattleCode, User().GID, map->ID, false,
                                                         0, losses, report->Mode);
    ServerApiClient::Instance()->EndBattle(report, true);
}

static void AskToRetreat(const Shared<MapData>& map) {
    YesNoPopup::Create({.message = L("Mes_LostSoldierWhenRetreat"_text),
                        .yesAction = [map] { Retreat(map); },
                        .noAction = [] { ShowRemainBattle(); },
                        .yesStr = L("GUI_YesRetreatBattle"_text),
                        .noStr = L("GUI_NoRetreatBattle"_text)});
}

void ShowRemainBattle() {
    const Shared<MapData> map = User().GetCurrentMissionMap();
    // A negative index means there is nothing to go back to. At 0 the mission restarts without a
    // question, and a column that fits is kept; above 0 the player chooses.
    if (!map || map->ChapIdx < 0) return;
    if (map->ChapIdx == 0) return Restart(map, false);
    YesNoPopup::Create({.message = L("Mes_RestartBattle"_text),
                        .yesAction = [map] { Restart(map, true); },
                        .noAction = [map] { AskToRetreat(map); },
                        .yesStr = L("GUI_YesRestartBattle"_text),
                        .noStr = L("GUI_NoRestartBattle"_text)});
}

}  // namespace rovane
