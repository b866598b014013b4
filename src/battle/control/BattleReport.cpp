/*
 * Turns a settled battle into saved figures, a request to the service and a result for the player.
 * SendEndBattleReport counts the losses once and hands the same numbers to Report and ShowResult,
 * so that both agree. It relies on Settle having filled the column's records and battleResult
 * beforehand. Battles started by a developer skip the service but still show their result.
 */
#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "battle/BattleScreen.h"
#include "battle/control/ArenaRace.h"
#include "battle/control/GameManager.h"
#include "battle/scripting/loot/Farm2Manager.h"
#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/MapData.h"
#include "data/player/VehicleData.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/OKPopup.h"

// What the service and the player learn of a battle that is over.
namespace rovane {

void GameManager::SendEndBattleReport() {
    const Ref<BaseManager> app = BaseManager::Instance();
    SoldierLosses losses = CountSoldierLosses(ListVehicleData, battleResult);
    const bool isTrial = app->IsBattleScene();  // started by a developer: nobody gains or loses by it
    // False as well when the scene brought its own vehicles instead of the player's; their losses
    // then go by other rules in Report.
    const bool hasColumn = !ListVehicleData.IsEmpty() && (isTrial || !DontUseGamerData);
    // Has to be decided before the arena clears the losses below, or a rout there would no longer
    // be told from other defeats. A more exact reason, such as TIME_OUT, is kept.
    if (hasColumn && losses.dead >= losses.total && loseType == LoseType::LOSE)
        loseType = LoseType::WIPED_OUT;
    if (isNewPvPMode) losses.dead = 0;  // from the arena everybody comes home
    // Analytics reads these with the reply.
    Saved::SetInt("MissionTime", Truncate(elapsedTime));
    Saved::SetInt("Retreat", battleResult == -1 ? 1 : 0);
    // One unit of food per level and kill: level 3 with 12 kills saves 36.
    Saved::SetInt("FoodFromZombie", ZombieLevel * zombieKills);
    Saved::SetInt("SurvivorDie", losses.dead);

    if (!isTrial) Report(losses, hasColumn);
    ShowResult(losses);
    app->SetLastCasualties(losses.dead);
    app->SetLastLoseType(loseType);
}

// Chooses what the service is told. An arena battle with a column has a call of its own, with the
// zones reached; the rest share one request, to which columns add vehicles and waves.
void GameManager::Report(const SoldierLosses& losses, bool hasColumn) {
    const Ref<BaseManager> app = BaseManager::Instance();
    // A small battle beside the base has no map of its own.
    const Shared<MapData> map = isOverBase ? New<MapData>() : app->GetBattle()->mapData;
    if (!map) return;
    const bool isWon = battleResult == 1;
    if (hasColumn && isNewPvPMode)
        return ServerApiClient::Instance()->EndPvPBattle(
            ListVehicleData, GetObject().Get<ArenaRace>()->GetZones(), map->CodeName, isWon);
    // On a farm or main map the player's own data was meant to be used; without a column there is
    // nothing to settle, so nothing is sent.
    if (!hasColumn && !DontUseGamerData && (map->IsFarm || map->IsMain)) return;

    const Shared<HTTPRequestEndBattle> request = New<HTTPRequestEndBattle>();
    request->ListSetHPVehicle = List<Shared<SetHPVehicleData>>::Empty();
    if (hasColumn && map->IsMain)
        for (const Shared<BattleVehicleData>& vehicle : ListVehicleData) {
            const Shared<SetHPVehicleData> condition = New<SetHPVehicleData>();
            condition->VehicleID = vehicle->ID;
            condition->VehicleName = vehicle->VehicleName;
            condition->HPValue = 100;
            request->ListSetHPVehicle.Add(condition);
        }
    request->MapID = map->ID;
    request->IsWin = isWon;
    request->NumZombieKill = zombieKills;
    request->LevelZombieKill = ZombieLevel;
    request->NumSurvivorDie = losses.dead;
    request->Retreat = battleResult == -1 ? 1 : 0;
    request->MissionTime = Truncate(elapsedTime);
    request->Mode = app->GetPlayMode();
    if (hasColumn && IsFarmWaveMode) request->NumWave = wavesReached;
    // Farm2 counts its waves in its own manager, so this replaces any NumWave set above.
    if (const Ref<Farm2Manager>& run = Farm2Manager::instance;
        hasColumn && run && request->Mode == EPlayMode::Farm2) {
        request->NumWave = run->CountWave;
        request->ListPTFarm2 = run->ListPTLoot;
    }
    // Computed from fields of the request, so it comes after they are filled in; a later change to
    // one of them would no longer match the signature.
    request->BattleCode =
        GameConfig::MakeBattleSignature(app->GetBattleCode(), User().GID, request->MapID, isWon,
                                        request->NumZombieKill, request->NumSurvivorDie, request->Mode);
    ServerApiClient::Instance()->EndBattle(request, false);
}

void GameManager::ShowResult(const SoldierLosses& losses) {
    const bool isWon = battleResult == 1;
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        return screen->ShowResult(isWon, losses.dead, loseType);
    // Without a battle screen a popup stands in: its text follows the result or the reason for the
    // defeat, and confirming it loads the same scene again.
    OKPopup::Create(L(isWon ? "GUI_Victory"_text : "GUI_" + NameOf(loseType)),
                    {this, [] { LoadScenePopup::LoadScene(Scenes::GetActive(), true, true); }});
}

}  // namespace rovane
