/*
 * Makes missions from table rows and judges later whether they are done. The generators for maps
 * and for the day pick rows, draw a place for each and hand both to NewMission, which may refuse a
 * row. A finished record keeps just the row's name, kind and progress, so the checks look the row
 * up again through FindCfg to learn what is wanted. IsDone is the outer check: it settles waiting
 * missions by the clock and passes the others to CanComplete, which counts or compares items.
 */
#include "data/player/DailyMissionInfo.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"

namespace rovane {

namespace {

/// Hands out the places of the world map's missions at random, each once.
class Positions {
public:
    void Take(const std::string& position) { free.Remove(position); }
    std::string Draw(const std::string& whenNoneIsLeft) {
        if (free.IsEmpty()) return whenNoneIsLeft;
        const int index = GameRulesHelper::GetRandom(free.Count());
        const std::string position = free[index];
        free.RemoveAt(index);
        return position;
    }

private:
    // A copy, since Take and Draw remove entries from it; the table's own list must stay whole for
    // the next call.
    List<std::string> free = Single<GameConfig>().OtherCfg->ListDailyMissionPos.Copy();
};

const std::string Nowhere = "(0, 0, 0)";

/// One for every row that yields one, beside those that the player has.
List<Shared<DailyMissionInfo>> GenMapMissions(const List<Shared<DailyMissionCfg>>& rows,
                                              const List<Shared<DailyMissionInfo>>& current) {
    const List<std::string>& places = Single<GameConfig>().OtherCfg->ListDailyMissionPos;
    Positions positions;
    // Places of missions that the player still has are taken out first, so that a new one does not
    // land on them while others are free.
    for (const Shared<DailyMissionInfo>& mission : current) positions.Take(mission->Pos);

    List<Shared<DailyMissionInfo>> made = List<Shared<DailyMissionInfo>>::Empty();
    for (const Shared<DailyMissionCfg>& row : rows) {
        // Once no place is free, further missions share the first place of the list; Nowhere
        // serves just when the list itself is empty. The place is drawn before the row is tried,
        // so a row that yields no mission uses one up, too.
        const std::string position = positions.Draw(places.IsEmpty() ? Nowhere : places.First());
        const Shared<DailyMissionInfo> mission = DailyMissionInfo::NewMission(*row, position);
        if (!mission) continue;
        // NewMission leaves this at true, as the missions of the day have it; those tied to a map
        // are set apart here.
        mission->IsDailyReset = false;
        made.Add(mission);
    }
    return made;
}

}  // namespace

Shared<DailyMissionInfo> DailyMissionInfo::NewMission(const DailyMissionCfg& row,
                                                      const std::string& position) {
    Shared<DailyMissionInfo> mission = New<DailyMissionInfo>();
    mission->MissionName = row.Name;
    mission->MissionType = row.Type;
    mission->isNew = true;
    mission->Pos = position;
    // The end is fixed at creation by the server's clock: a TimeNeed of 3600 is over one hour
    // later, which IsDone tests.
    if (row.Type == EDailyMissionType::Wait)
        mission->TimeProcess = ServerNow() + TimeSpan::FromSeconds(row.TimeNeed);
    if (row.Type == EDailyMissionType::FindResource) {
        // Without wanted items the mission could not be finished, as HasAllItems rejects an empty
        // list, so none is made. Callers must expect null.
        if (row.ListItemNeed.IsEmpty()) return nullptr;
        // Progress has one entry for each wanted item, in the same order, because HasAllItems
        // compares them by index. They have to be clones: the counts are set to 0 next, and the
        // row must keep its own.
        mission->ListItemProcess = CloneRewards(row.ListItemNeed);
        for (const Shared<PhanThuong>& item : mission->ListItemProcess) item->Count = 0;
    }
    return mission;
}

List<Shared<DailyMissionInfo>> DailyMissionInfo::GenMainMapMission(
    const std::string& mapName, const List<Shared<DailyMissionInfo>>& current) {
    return GenMapMissions(Single<GameConfig>().GetMainMapMissions(mapName), current);
}

List<Shared<DailyMissionInfo>> DailyMissionInfo::GenSideMapMission(
    const std::string& mapName, const List<Shared<DailyMissionInfo>>& current) {
    return GenMapMissions(Single<GameConfig>().GetSideMapMissions(mapName), current);
}

List<Shared<DailyMissionInfo>> DailyMissionInfo::GenDailyMission(int chapterIndex, int stillOpen,
                                                                 std::optional<EDailyMissionType> without) {
    const GameConfig& config = Single<GameConfig>();
    List<Shared<DailyMissionCfg>> rows = config.GetDailyMissionsForChapter(chapterIndex);
    // An empty `without` equals no kind, so all rows stay.
    std::erase_if(rows.Items(), [&](const Shared<DailyMissionCfg>& row) { return row->Type == without; });
    Positions positions;
    List<Shared<DailyMissionInfo>> made = List<Shared<DailyMissionInfo>>::Empty();
    // Missions still open count towards the day's number: with 5 a day and 2 open, at most 3 are
    // made. The loop ends early when no kind is left.
    for (int i = stillOpen; i < config.OtherCfg->NumDailyMissionInDay && !rows.IsEmpty(); ++i) {
        const std::string position = positions.Draw(Nowhere);
        const Shared<DailyMissionInfo> mission = NewMission(*GameRulesHelper::GetRandom(rows), position);
        // A row that yields no mission stays in the list but has used up this turn, so fewer
        // missions may come out.
        if (!mission) continue;
        made.Add(mission);
        // One of each kind a day.
        std::erase_if(rows.Items(),
                      [&](const Shared<DailyMissionCfg>& row) { return row->Type == mission->MissionType; });
    }
    return made;
}

void DailyMissionInfo::RandomPos(const List<Shared<DailyMissionInfo>>& missions) {
    Positions positions;
    // Old places are not considered. With more missions than places, the ones left over get
    // Nowhere.
    for (const Shared<DailyMissionInfo>& mission : missions) mission->Pos = positions.Draw(Nowhere);
}

bool DailyMissionInfo::IsEnough(const PhanThuong& item, const PhanThuong& needed) {
    // Three groups: the first kinds pass whatever is wanted, the next must match by name as well,
    // and the last go by kind and count alone. So 5 Scrap meet a need of 5, and 4 do not.
    switch (item.Loai) {
        case LoaiPhanThuong::Time:
        case LoaiPhanThuong::Exp:
        case LoaiPhanThuong::Chest: return true;
        case LoaiPhanThuong::VatPhamTieuThu:
        case LoaiPhanThuong::Weapon:
        case LoaiPhanThuong::Vehicle:
        case LoaiPhanThuong::BluePrints:
            if (item.Name != needed.Name) return false;
            break;
        case LoaiPhanThuong::Scrap:
        case LoaiPhanThuong::Food:
        case LoaiPhanThuong::Survivor:
        case LoaiPhanThuong::Gem: break;
    }
    return item.Loai == needed.Loai && item.Count >= needed.Count;
}

Shared<DailyMissionCfg> DailyMissionInfo::FindCfg() const {
    const GameConfig& config = Single<GameConfig>();
    const Shared<DailyMissionCfg> row = config.DicDailyMissionCfg.Find(MissionName);
    return row ? row : config.DicMapMissionCfg.Find(MissionName);
}

bool DailyMissionInfo::HasAllItems() const {
    const Shared<DailyMissionCfg> row = FindCfg();
    // The comparison of the counts also keeps the index below within ListItemNeed.
    if (!row || ListItemProcess.IsEmpty() || ListItemProcess.Count() > row->ListItemNeed.Count())
        return false;
    for (int i = 0; i < ListItemProcess.Count(); ++i)
        if (!IsEnough(*ListItemProcess[i], *row->ListItemNeed[i])) return false;
    return true;
}

bool DailyMissionInfo::IsDone() const {
    // A waiting mission needs no table row, just its end time; CanComplete answers false for that
    // kind.
    if (MissionType != EDailyMissionType::Wait) return CanComplete();
    return !IsComplete && TimeProcess <= ServerNow();
}

bool DailyMissionInfo::CanComplete() const {
    // A completed mission is treated like one without a row, so that the one test below turns both
    // away and no reward falls due twice.
    const Shared<DailyMissionCfg> row = IsComplete ? nullptr : FindCfg();
    if (!row) return false;

    switch (MissionType) {
        case EDailyMissionType::CallSurvivor:
        case EDailyMissionType::Combat_KillZombie:
        case EDailyMissionType::Farm:
        case EDailyMissionType::RepairVehicle:
        case EDailyMissionType::Scavenge:
        case EDailyMissionType::UpgradeVehicle:
        case EDailyMissionType::UpgradeWeapon: return CountProcess >= row->CountNeed;
        case EDailyMissionType::FindResource: return HasAllItems();
        case EDailyMissionType::Trader:
        case EDailyMissionType::Wait:
        case EDailyMissionType::TraderStack: return false;
    }
    // Reached just when MissionType holds a value that none of the cases names.
    return false;
}

void DailyMissionInfo::Describe(Class<DailyMissionInfo>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(MissionName).NullWhenEmpty();
    FIELD(MissionType);
    FIELD(CountProcess);
    FIELD(isNew);
    FIELD(TimeProcess);
    FIELD(ListItemProcess);
    FIELD(ListItemTraderStack);
    FIELD(Pos).NullWhenEmpty();
    FIELD(IsComplete);
    FIELD(IsDailyReset);
}

void DailyActivity::Describe(Class<DailyActivity>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(MissionScanCount).Range(0, 1000);
    FIELD(Farm2Count).Range(0, 1000);
    FIELD(LastTimeScout);
    FIELD(LastTimeFarm2Scout);
    FIELD(ScoutMax);
    FIELD(PhanThuong);
}

}  // namespace rovane
