/*
 * Keeps the player's board of missions: counts progress on it, adds missions for a map, and renews
 * the daily ones. New missions from either source go through Add, which gives them their IDs and
 * puts them on the board. RenewMissions first sends what was earned, then clears the board and
 * fills it again, in that order, because the rewards are read from the missions it removes.
 */
#include "service/Missions.h"

#include <algorithm>
#include <optional>

#include "core/CodeName.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/DailyMissionCfg.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "service/Account.h"
#include "service/Rewards.h"

namespace rovane {

// Progress stops at what is needed: 8 of 10 and 5 more make 10. Missions that are complete or have
// no configuration are left alone.
void CountMissions(UserInfo& user, EDailyMissionType type, int count) {
    for (const Shared<DailyMissionInfo>& mission : user.ListDailyMission) {
        const Shared<DailyMissionCfg> cfg = mission->FindCfg();
        if (mission->MissionType == type && !mission->IsComplete && cfg)
            mission->CountProcess = std::min(mission->CountProcess + count, cfg->CountNeed);
    }
}

// Both Loai and Name must match. The same find counts for every open mission that wants it, and
// two stacks of 2 and 3 add 5. Nothing caps the count here.
void CountFound(UserInfo& user, const List<Shared<PhanThuong>>& found) {
    for (const Shared<DailyMissionInfo>& mission : user.ListDailyMission) {
        if (mission->MissionType != EDailyMissionType::FindResource || mission->IsComplete) continue;
        for (const Shared<PhanThuong>& wanted : mission->ListItemProcess)
            for (const Shared<PhanThuong>& each : found)
                if (each->Loai == wanted->Loai && each->Name == wanted->Name) wanted->Count += each->Count;
    }
}

std::string LetInSurvivors(UserInfo& user) {
    // The difference is what counts: from 10 survivors to 13 is 3, whatever the refusal says.
    const int before = user.Gamer->Survivor;
    std::string refusal = user.CollectWaitingSurvivors();
    CountMissions(user, EDailyMissionType::CallSurvivor, user.Gamer->Survivor - before);
    return refusal;
}

static void Add(Account& account, const List<Shared<DailyMissionInfo>>& missions) {
    const GameConfig& config = Single<GameConfig>();
    for (const Shared<DailyMissionInfo>& mission : missions) {
        mission->ID = account.NewId();
        if (mission->MissionType == EDailyMissionType::TraderStack) {
            const Shared<DailyMissionCfg> cfg = config.DicDailyMissionCfg.Find(mission->MissionName);
            // The lists hold shared entries. The mission gets copies, so that changes to its own
            // never reach the configuration.
            mission->ListItemProcess = CloneRewards(cfg->ListItemNeed);
            mission->ListItemTraderStack = CloneRewards(cfg->ListPhanThuong);
        }
        account.user->ListDailyMission.Add(mission);
    }
}

void AddMapMissions(Account& account, const std::string& map, bool isMain) {
    const List<Shared<DailyMissionInfo>>& board = account.user->ListDailyMission;
    List<Shared<DailyMissionInfo>> missions = isMain ? DailyMissionInfo::GenMainMapMission(map, board)
                                                     : DailyMissionInfo::GenSideMapMission(map, board);
    // A mission still open on the board is not given twice, while a completed one does not stand
    // in the way. The new ones are compared with the board only, not with each other.
    std::erase_if(missions.Items(), [&board](const Shared<DailyMissionInfo>& mission) {
        return std::any_of(board.begin(), board.end(), [&mission](const Shared<DailyMissionInfo>& each) {
            return each->MissionName == mission->MissionName && !each->IsComplete;
        });
    });
    Add(account, missions);
}

/// Whoever only waits for something has done his part once he knows of it. What he has never looked at he
/// does not miss, and no letter need tell him of it.
static bool IsEarned(const DailyMissionInfo& mission) {
    return mission.IsDone() && !(mission.MissionType == EDailyMissionType::Wait && mission.isNew);
}

/// Not once all are at their last level, and no blueprint is left for another.
static bool CanRaiseVehicles(const UserInfo& user) {
    const GameConfig& config = Single<GameConfig>();
    // The higher of the two levels counts: a vehicle at 3 with NextLevel 4 is judged by 4, so one
    // already on its way to its last level is no reason for the mission.
    for (const Shared<VehicleData>& each : user.ListVehicle)
        if (GameConfig::GetUpgradeRequirement(each->Name, std::max(each->Level, each->NextLevel)))
            return true;
    return std::ranges::any_of(user.ListBlueprint, [&config](const Shared<BlueprintData>& each) {
        return each->Quantity > 0 && config.m_vehicleCfg.Has(each->Name);
    });
}

void RenewMissions(Account& account) {
    List<Shared<DailyMissionInfo>>& board = account.user->ListDailyMission;
    RewardList earned = RewardList::Empty();
    // Only daily missions are paid by letter. The others stay on the board until they are
    // complete.
    for (const Shared<DailyMissionInfo>& mission : board)
        if (mission->IsDailyReset && mission->FindCfg() && IsEarned(*mission))
            earned.AddAll(mission->FindCfg()->ListPhanThuong);
    if (!earned.IsEmpty()) SendPresent(account, "Mail_JobsFrom"_text, "Mail_Jobs"_text, earned);
    std::erase_if(board.Items(), [](const Shared<DailyMissionInfo>& mission) {
        return mission->IsDailyReset || mission->IsComplete;
    });
    const Shared<ChapterData> chapter = account.user->GetCurrentChapter();
    std::optional<EDailyMissionType> without;
    // Keeps out a mission that could not be fulfilled.
    if (!CanRaiseVehicles(*account.user)) without = EDailyMissionType::UpgradeVehicle;
    Add(account, DailyMissionInfo::GenDailyMission(chapter ? chapter->Idx : 0, 0, without));
    // Comes last, so that it sees the missions that stayed and the new ones together.
    DailyMissionInfo::RandomPos(board);
}

}  // namespace rovane
