#pragma once

#include <optional>

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct DailyMissionCfg;
struct PhanThuong;
struct PhanThuongScout;

/// A mission of the board: of the day, or tied to a map and kept until it is done.
struct DailyMissionInfo {
    std::string ID;
    std::string MissionName;  // its key in the table of daily missions, else in that of map missions
    EDailyMissionType MissionType = EDailyMissionType::CallSurvivor;
    int CountProcess = 0;
    bool isNew = false;
    DateTime TimeProcess;  // when a mission that waits is over
    List<Shared<PhanThuong>> ListItemProcess = List<Shared<PhanThuong>>::Empty();      // handed in so far
    List<Shared<PhanThuong>> ListItemTraderStack = List<Shared<PhanThuong>>::Empty();  // a trader's goods
    std::string Pos;  // "(x, y, z)" on the world map
    bool IsComplete = false;
    bool IsDailyReset = true;

    // New missions at random places; those of one call have different places as long as there are any.
    static Shared<DailyMissionInfo> NewMission(const DailyMissionCfg& row, const std::string& position);
    static List<Shared<DailyMissionInfo>> GenMainMapMission(const std::string& mapName,
                                                            const List<Shared<DailyMissionInfo>>& current);
    static List<Shared<DailyMissionInfo>> GenSideMapMission(const std::string& mapName,
                                                            const List<Shared<DailyMissionInfo>>& current);
    /// One of each kind; none of the kind that he could not do.
    static List<Shared<DailyMissionInfo>> GenDailyMission(int chapterIndex, int stillOpen,
                                                          std::optional<EDailyMissionType> without = {});
    static void RandomPos(const List<Shared<DailyMissionInfo>>& missions);

    /// Its row in the table of daily missions, else in that of map missions; none: there is no such mission.
    Shared<DailyMissionCfg> FindCfg() const;
    /// Its goal is reached, and its reward waits. A trade has none: it is made at once.
    bool IsDone() const;
    /// The same without those that wait.
    bool CanComplete() const;
    /// There is as much of each thing as is wanted.
    bool HasAllItems() const;
    static bool IsEnough(const PhanThuong& item, const PhanThuong& needed);

    static void Describe(Class<DailyMissionInfo>& c);
};

/// What the player may still scout today.
struct DailyActivity {
    DailyActivity() = default;
    explicit DailyActivity(const std::string& gid) : GID(gid) {}

    std::string GID;
    int MissionScanCount = 0;  // food forays
    int Farm2Count = 0;        // parts forays
    DateTime LastTimeScout;    // from which the counters grow again
    DateTime LastTimeFarm2Scout;
    int ScoutMax = 0;  // the service's own
    Shared<PhanThuongScout> PhanThuong;

    static void Describe(Class<DailyActivity>& c);
};

}  // namespace rovane
