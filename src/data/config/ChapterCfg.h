#pragma once

#include "core/Class.h"
#include "data/config/MapCfg.h"

namespace rovane {

/// What scavenging brings in a chapter. Upper bounds are excluded.
struct ScavengeCfg {
    std::string DisplayName;  // read by nothing
    int MinSurvivor = 0;
    int MaxSurvivor = 0;
    int Time = 0;                   // seconds, before the hut's reduction
    List<std::string> ListVatPham;  // item codes
    int RewardPerMap = 0;
    int RewardMinCount = 0;
    int RewardMaxCount = 0;

    static void Describe(Class<ScavengeCfg>& c);
};

/// One chapter of the world map.
struct ChapterCfg {
    std::string Name;  // read by nothing, and not the chapter's key
    List<Shared<MapCfg>> MainMap = List<Shared<MapCfg>>::Empty();
    List<Shared<MapCfg>> SideMap = List<Shared<MapCfg>>::Empty();
    Shared<MapCfg> FarmMap;  // linked from its own table, like PvPMap and ScavengerCfg
    Shared<MapCfg> PvPMap;
    List<std::string> ListCropsUnlock = List<std::string>::Empty();
    List<std::string> ListScavengeUnlock = List<std::string>::Empty();
    int ReqScoutingHutLevel = 0;                                             // read by nothing
    List<std::string> ListPhanThuongFarmBonus = List<std::string>::Empty();  // item codes, one a period
    float TimeFarmBonus = 0;                                                 // hours of a period
    Shared<ScavengeCfg> ScavengerCfg;
    int MaxSideQuest = 0;       // read by nothing
    std::string BackgroundUrl;  // read by nothing

    static void Describe(Class<ChapterCfg>& c);
};

}  // namespace rovane
