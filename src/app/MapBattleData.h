#pragma once

#include "data/Enums.h"
#include "data/config/MapCfg.h"

namespace rovane {

struct BattleVehicleData;
struct HTTPFindMatchPvPResponse;
struct MapData;

/// The coming or running battle: what it, its report and the way home go by. Each way into one makes it anew
/// for `BaseManager::DriveTo`; what is left out there is not there, whatever the battle before had.
struct MapBattleData {
    std::string currChapter = {};
    Shared<MapData> mapData = {};                  // none in the first battle, at the fence and on trial
    List<Shared<PhanThuong>> listPhanThuong = {};  // what lies there, on a parts foray
    EPlayMode playMode = EPlayMode::Default;
    BattleCfg curBattleCfg = {};
    std::string battleCode = {};                       // the service's, for the report's signature
    Shared<HTTPFindMatchPvPResponse> pvpMatch = {};    // of an arena with opponents
    List<Shared<BattleVehicleData>> trialColumn = {};  // in place of the scene's: see TrialStart

    static void Describe(Class<MapBattleData>& c);
};

}  // namespace rovane
