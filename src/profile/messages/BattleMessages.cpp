/*
 * Registers the fields of the messages that lead through a battle: scouting, saving the column,
 * setting out, reporting the end and finding an opponent in the arena. Requests and responses each
 * take in their own base class first. Members that are Shared may be none, and in some messages
 * that carries meaning.
 */
#include "profile/messages/BattleMessages.h"

#include "data/PhanThuong.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/MapData.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/VehicleData.h"
#include "profile/UserInfo.h"

namespace rovane {

void HTTPScanMissionRequest::Describe(Class<HTTPScanMissionRequest>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(idx);
    FIELD(chapterName).NullWhenEmpty();
    FIELD(isGem);
}

void HTTPRequestSetConversationMap::Describe(Class<HTTPRequestSetConversationMap>& c) {
    c.Base<HTTPRequestBase>();
    // Both this and missionInfo none is a valid request: it moves on to the next map.
    FIELD(mData);
    FIELD(missionInfo);
}

void HTTPRequestSaveDoiHinh::Describe(Class<HTTPRequestSaveDoiHinh>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(DHInfo);
}

void HTTPRequestGoToMission::Describe(Class<HTTPRequestGoToMission>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(FarmBonus);
    // Inside the struct this member hides the type of the same name, which is why the header
    // writes rovane::MapData; PhanThuong is the same case.
    FIELD(MapData);
    FIELD(PhanThuong);
    FIELD(DoiHinhData);
    // Ids only; the crews travel in DoiHinhData.
    FIELD(ListVehicleEnter);
}

void HTTPResponseGoToMission::Describe(Class<HTTPResponseGoToMission>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(vehicleData);
    FIELD(BattleCode).NullWhenEmpty();
}

void HTTPRequestEndBattle::Describe(Class<HTTPRequestEndBattle>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(ListSetHPVehicle);
    FIELD(MapID).NullWhenEmpty();
    FIELD(IsWin);
    FIELD(NumZombieKill);
    FIELD(LevelZombieKill);
    FIELD(NumSurvivorDie);
    // A number and not a flag, since it tells two kinds of retreat apart; 0 means neither.
    FIELD(Retreat);
    FIELD(MissionTime);
    FIELD(Mode);
    FIELD(NumWave);
    FIELD(FarmState);
    FIELD(ListPTFarm2);
    FIELD(BattleCode).NullWhenEmpty();
}

void HTTPResponseEndBattle::Describe(Class<HTTPResponseEndBattle>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(Mode);
    FIELD(IsWin);
    FIELD(StatusEndGame);
    FIELD(MapID).NullWhenEmpty();
    FIELD(ListPT);
    FIELD(UnLockChapter);
    FIELD(Rankup);
    // Signed: a lost arena battle can bring it below 0.
    FIELD(RankBonus);
}

void HTTPRequestEndPvPBattle::Describe(Class<HTTPRequestEndPvPBattle>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(IsWin);
    FIELD(Zone);
    // Holds vehicles as they are in battle, unlike UserInfo::DoiHinh, which holds whole columns.
    FIELD(DoiHinh);
    FIELD(Map).NullWhenEmpty();
}

void HTTPFindMatchPvPResponse::Describe(Class<HTTPFindMatchPvPResponse>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(MapName).NullWhenEmpty();
    FIELD(ListOps);
    FIELD(EnemyName).NullWhenEmpty();
    FIELD(EnemyRank);
}

}  // namespace rovane
