#pragma once

#include "data/Enums.h"
#include "profile/messages/HTTPMessage.h"

// Missions, battles and the arena.
namespace rovane {

struct BattleVehicleData;
struct DailyMissionInfo;
struct DoiHinhInfo;
struct HopData;
struct MapData;
struct NewPvPBattleData;
struct PhanThuong;
struct SetHPVehicleData;
struct VehicleData;
struct VehicleDoiHinhInfo;

/// Scouts a chapter for missions or for scavenging sites.
struct HTTPScanMissionRequest : HTTPRequestBase {
    int idx = 0;
    std::string chapterName;
    bool isGem = false;

    static void Describe(Class<HTTPScanMissionRequest>& c);
};

/// A side map or a mission has been looked at; with neither: on to the next map.
struct HTTPRequestSetConversationMap : HTTPRequestBase {
    Shared<MapData> mData;
    Shared<DailyMissionInfo> missionInfo;

    static void Describe(Class<HTTPRequestSetConversationMap>& c);
};

struct HTTPRequestSaveDoiHinh : HTTPRequestBase {
    Shared<DoiHinhInfo> DHInfo;

    static void Describe(Class<HTTPRequestSaveDoiHinh>& c);
};

struct HTTPRequestGoToMission : HTTPRequestBase {
    bool FarmBonus = false;  // never set
    Shared<rovane::MapData> MapData;
    List<Shared<rovane::PhanThuong>> PhanThuong;  // the loot of a parts foray
    List<Shared<VehicleDoiHinhInfo>> DoiHinhData;
    List<std::string> ListVehicleEnter;  // ids

    static void Describe(Class<HTTPRequestGoToMission>& c);
};

/// Read by nothing: the battle code comes with the player's figures.
struct HTTPResponseGoToMission : HTTPResponseBase {
    Shared<VehicleData> vehicleData;
    std::string BattleCode;

    static void Describe(Class<HTTPResponseGoToMission>& c);
};

struct HTTPRequestEndBattle : HTTPRequestBase {
    List<Shared<SetHPVehicleData>> ListSetHPVehicle;
    std::string MapID;
    bool IsWin = false;
    int NumZombieKill = 0;
    int LevelZombieKill = 0;
    int NumSurvivorDie = 0;
    int Retreat = 0;      // 1: the player retreated, 2: an earlier run left the battle unfinished
    int MissionTime = 0;  // seconds
    EPlayMode Mode = EPlayMode::Default;
    int NumWave = 0;
    rovane::FarmState FarmState = rovane::FarmState::FarmNormal;
    List<Shared<PhanThuong>> ListPTFarm2;
    std::string BattleCode;  // the report's signature

    static void Describe(Class<HTTPRequestEndBattle>& c);
};

struct HTTPResponseEndBattle : HTTPResponseBase {
    EPlayMode Mode = EPlayMode::Default;
    bool IsWin = false;
    EnumStatusEndGame StatusEndGame = EnumStatusEndGame(0);  // read by nothing, like the next two
    std::string MapID;
    List<Shared<HopData>> ListPT;
    bool UnLockChapter = false;
    bool Rankup = false;
    int RankBonus = 0;  // arena points won, or lost

    static void Describe(Class<HTTPResponseEndBattle>& c);
};

struct HTTPRequestEndPvPBattle : HTTPRequestBase {
    bool IsWin = false;
    int Zone = 0;  // zones taken on the first lane
    List<Shared<BattleVehicleData>> DoiHinh;
    std::string Map;

    static void Describe(Class<HTTPRequestEndPvPBattle>& c);
};

struct HTTPFindMatchPvPResponse : HTTPResponseBase {
    std::string MapName;
    List<Shared<NewPvPBattleData>> ListOps;
    std::string EnemyName;  // read by nothing
    int EnemyRank = 0;      // read by nothing

    static void Describe(Class<HTTPFindMatchPvPResponse>& c);
};

}  // namespace rovane
