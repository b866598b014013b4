#include <cmath>

#include "Chapters.h"
#include "Rewards.h"
#include "Tables.h"
#include "core/Format.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/RuongConfig.h"

namespace rovane::tables {

namespace {

using enum EDailyMissionType;

struct Row {
    EDailyMissionType type;
    int count;  // or seconds, for one that waits
    Rewards pays;
    Rewards asks = {};
    List<int> chapters = {};  // indices; everywhere when it names none
};

// What they pay before it grows: see GrowTo.
const Row daily[] = {
    {CallSurvivor, 5, {Item("VP_Loa1", 1), Gems(4)}},
    {Combat_KillZombie, 60, {Item(Springs, 6), Gems(4)}},
    {Farm, 3, {Chest("Chest_Comfort"), Gems(4)}},
    {FindResource, 0, {Chest("Chest_Comfort"), Gems(4)}, {Item(Handles, 8), Item(Springs, 8)}},
    {RepairVehicle, 1, {Item(Bolts, 4)}, {}, {-1}},  // in no chapter: nobody repairs vehicles
    {Scavenge, 1, {Item(Bolts, 6), Gems(4)}, {}, {1, 2}},
    {Trader, 0, {Item("VP_Loa1", 1), Gems(4)}, {Item("VP_CaRot", 1), Item("VP_CaChua", 1)}},
    {UpgradeVehicle, 1, {Item(Bolts, 4), Gems(4)}},
    {UpgradeWeapon, 2, {Item(Handles, 6), Gems(4)}},
    {Wait, 1800, {Survivors(3), Food(60)}},
    {TraderStack,
     0,
     {Chest("Chest_Works"), Item("VP_Loa2", 1), Gems(5)},
     {Item("VP_DauTay", 2), Item("VP_Chuoi", 2), Item(Bolts, 12)},
     {2}},
};

/// A job of the day is worth a battle or two of its chapter. Gems grow slowest: they buy the same everywhere.
Rewards GrowTo(int chapter, const Rewards& pays) {
    constexpr int times[] = {1, 2, 5};
    constexpr const char* boxes[] = {"Chest_Comfort", "Chest_Iron", "Chest_Works"};
    Rewards grown = CloneRewards(pays);
    for (const Reward& each : grown) {
        if (each->Loai == LoaiPhanThuong::Food || each->Name.ends_with("_Part"))
            each->Count *= times[chapter];
        if (each->Loai == LoaiPhanThuong::Chest) each->Name = boxes[chapter];
        if (each->Loai == LoaiPhanThuong::Gem) each->Count += 2 * chapter;
    }
    return grown;
}

/// What a victory leaves to do on the map.
struct MapRow {
    const char* name;
    Row mission;
    List<std::string> afterMain, afterSide;
};

const MapRow onMaps[] = {
    {"MM_School", {FindResource, 0, {Survivors(4), Gems(2)}, {Item(Handles, 12)}}, {}, {"S_School"}},
    {"MM_Bridge", {Wait, 3600, {Item(Bolts, 10), Food(200)}}, {"C1L5"}, {}},
};

Shared<DailyMissionCfg> Make(const Row& row) {
    const Shared<DailyMissionCfg> mission = New<DailyMissionCfg>();
    mission->Type = row.type;
    (row.type == Wait ? mission->TimeNeed : mission->CountNeed) = row.count;
    mission->ListChapterAppear = row.chapters;
    mission->ListItemNeed = row.asks;
    mission->ListPhanThuong = row.pays;
    return mission;
}

// How often a side map gives a blueprint of that rarity, in ten thousand.
constexpr int blueprintShares[] = {4800, 4000, 1000, 150, 50};

List<Shared<PhanThuongBonusCfg>> MakeBlueprints(int level, int part = 1) {
    List<Shared<PhanThuongBonusCfg>> rows;
    const Dict<RarityType> weapons = GetWeapons();
    for (const auto& weapon : weapons) {
        int sharers = 0;
        for (const auto& other : weapons) sharers += other.value == weapon.value;
        const int share = blueprintShares[int(weapon.value)] / sharers / part;
        rows.Add(New<PhanThuongBonusCfg>(weapon.key, share, level, level));
    }
    return rows;
}

}  // namespace

void MakeMissions(Texts& texts) {
    Dict<Shared<DailyMissionCfg>> ofTheDay, ofMaps;
    for (const Row& row : daily) {
        std::string name = "DM_" + NameOf(row.type);
        ofTheDay.Set(name, Make(row));  // for those that are in no chapter
        for (int chapter = 0; chapter < int(std::size(chapters)); ++chapter) {
            if (!row.chapters.IsEmpty() && !row.chapters.Contains(chapter)) continue;
            const Shared<DailyMissionCfg> mission = Make(row);
            mission->ListChapterAppear = {chapter};
            mission->ListPhanThuong = GrowTo(chapter, row.pays);
            ofTheDay.Set(name, mission);
            name = Format("DM_{0}{1}", NameOf(row.type), chapter + 2);  // in the next one
        }
    }
    for (const MapRow& row : onMaps) {
        const Shared<DailyMissionCfg> mission = Make(row.mission);
        mission->ShowInfoByCodeName = true;
        mission->ListMainMapAppear = row.afterMain;
        mission->ListSideMapAppear = row.afterSide;
        ofMaps.Set(row.name, mission);
    }
    texts.Set("DailyMission", WriteReadable(ofTheDay));
    texts.Set("MapMission", WriteReadable(ofMaps));

    Dict<List<Shared<PhanThuongBonusCfg>>> blueprints;
    for (const Chapter& chapter : chapters) blueprints.Set(chapter.key, MakeBlueprints(chapter.zombies));
    // Now and then a better one: whoever plays the last chapter hard replaces there what he has lost.
    const Chapter& last = *std::rbegin(chapters);
    for (int difficulty = 1; difficulty < Difficulties; ++difficulty)
        blueprints[last.key].AddAll(MakeBlueprints(last.zombies + difficulty * LevelsHarder, 8));
    texts.Set("PhanThuongBonus", WriteReadable(blueprints));
}

}  // namespace rovane::tables
