#include "Chapters.h"

#include <algorithm>
#include <cmath>

#include "Curves.h"
#include "Rewards.h"
#include "Tables.h"
#include "data/config/ChapterCfg.h"

namespace rovane::tables {

namespace {

/// One map; its scene has the same name.
struct Row {
    const char* name;
    int zombies;            // level
    int vehicles;           // most that may come along
    int soldiers;           // that the recommended power counts on
    Rewards prizes = {};    // for the first victory, beside what every victory pays
    float recommended = 0;  // weapon level, when it is not the zombies'
    // Levels that the zombies have on top, on each difficulty: how good the crews are that come with weapons
    // of the recommended level differs by what they have found until then.
    int stronger[Difficulties] = {};
};

const List<List<Row>> mainMaps = {
    {{"C1L0", 1, 1, 2},
     {"C1L1", 1, 1, 2, {Weapon("HUNTING_RIFLE_COMMON1")}},
     {"C1L2", 1, 1, 3, {Weapon("BLUNT_COMMON1")}},
     {"C1L3", 1, 1, 4, {Weapon("DAGGER_COMMON1"), Blueprint("HANDGUN_BASIC1", 1)}},
     {"C1L4", 2, 1, 4, {Blueprint("HUNTING_RIFLE_COMMON1", 1), Blueprint("ATV_B1", 2), Food(250)}, 1},
     {"C1L5",
      3,
      2,
      6,
      {Blueprint("BOW_UNCOMMON1", 4), Blueprint("SHIELD_UNCOMMON1", 4), Blueprint("DAGGER_COMMON1", 4),
       Blueprint("PickUp_B1", 4)},
      3,
      {1}}},
    {{"C2L1", 4, 3, 10, {Blueprint("SHOTGUN_UNCOMMON1", 4), Blueprint("BLUNT_COMMON1", 4)}, 4, {0, 5, 5}},
     {"C2L2",
      5,
      3,
      10,
      {Blueprint("SPEAR_RARE1", 4), Blueprint("SMG_RARE1", 4), Blueprint("SUV_B1", 6)},
      5,
      {1, 5, 5}},
     {"C2L3",
      6,
      3,
      10,
      {Blueprint("MOLOTOV_RARE1", 8), Blueprint("SWORD_EPIC1", 8), Blueprint("HUNTING_RIFLE_COMMON1", 8)},
      6,
      {3, 3, 3}}},
    {{"C3L1",
      8,
      2,
      10,
      {Blueprint("SMG_RARE1", 8), Blueprint("SWORD_EPIC1", 8), Blueprint("Bus_B1", 8)},
      7,
      {0, 1, 1}},
     {"C3L2", 9, 3, 14, {Blueprint("SPEAR_RARE1", 8), Blueprint("NAILER_LEGEND1", 8)}, 8, {1, 3, 4}},
     {"C3L3",
      10,
      4,
      17,
      {Blueprint("NAILER_LEGEND1", 8), Blueprint("SHOTGUN_UNCOMMON1", 8), Chest("Chest_Safe")},
      8,
      {1, 3, 4}}},
};

// These stand in every chapter; their zombies are that much above the level of the list below.
const Row sideMaps[] = {{"S_School", 0, 2, 6}, {"S_Clinic", 1, 1, 4}};
const int sideZombies[] = {2, 4, 8};

// What grows there, and what the fields bring on top, one after the other.
const List<std::string> crops[] = {
    {"Carrot", "Tomato"}, {"Carrot", "Tomato", "Strawberry"}, {"Carrot", "Tomato", "Strawberry", "Banana"}};
const List<std::string> farmBonus[] = {{"VP_CaRot", "VP_CaChua"},
                                       {"VP_CaRot", "VP_CaChua", "VP_DauTay"},
                                       {"VP_CaRot", "VP_CaChua", "VP_DauTay", "VP_Chuoi"}};
constexpr float HoursOfBonus = 4;

constexpr int ScavengeMinutes = 15;  // times the chapter

Rewards VictoryPays(int zombies) {
    const int parts = 4 + zombies;
    return {Food(Tidy(120 * std::pow(1.3, zombies - 1))),
            Experience(20 + 10 * zombies),
            Item(Handles, parts),
            Item(Springs, parts),
            Item(Bolts, parts / 2),
            Gems(5)};
}

/// 60 % of the food, half the experience, no gem; the blueprint comes from the table "PhanThuongBonus".
Rewards SideVictoryPays(int zombies) {
    const Rewards all = VictoryPays(zombies);
    all[0]->Count = Tidy(0.6 * double(all[0]->Count));
    all[1]->Count /= 2;
    return {all[0], all[1], all[2], all[3], all[4]};
}

Shared<MapCfg> MakeMap(const Row& row, int index, int zombies) {
    const Shared<MapCfg> map = New<MapCfg>();
    map->Index = index;
    map->Name = row.name;
    const float recommended = row.recommended > 0 ? row.recommended : float(zombies);
    map->BattleConfig = {zombies + row.stronger[0], recommended};
    map->MaxVehiclePlay = row.vehicles;
    map->OffenseRecommend = Grown(22 * float(row.soldiers), map->BattleConfig.ZombieLevel);
    map->DefenseRecommend = Grown(24 * float(row.soldiers), map->BattleConfig.ZombieLevel);
    return map;
}

/// More of what is there, or one more thing.
void Join(Rewards& rewards, const Reward& more) {
    for (const Reward& each : rewards)
        if (each->Loai == more->Loai && each->Name == more->Name) {
            each->Count += more->Count;
            return;
        }
    rewards.Add(more);
}

Shared<MapCfg> MakeMainMap(const Row& row, int index) {
    const Shared<MapCfg> map = MakeMap(row, index, row.zombies);
    const auto harder = [&](int difficulty) {
        const int levels = difficulty * LevelsHarder;
        return BattleCfg{row.zombies + levels + row.stronger[difficulty],
                         map->BattleConfig.RecommendPL + CardLevelsHarder[difficulty]};
    };
    map->BattleMediumConfig = harder(1);
    map->BattleHardConfig = harder(2);
    for (int difficulty = 0; difficulty < Difficulties; ++difficulty) {
        const int harder = difficulty * LevelsHarder;
        Rewards rewards = CloneRewards(row.prizes);  // first: the map shows the first reward at its mark
        for (const Reward& prize : rewards)
            if (prize->BaseLevel > 0) prize->Level = prize->BaseLevel += harder;
        for (const Reward& pay : VictoryPays(row.zombies + harder)) Join(rewards, pay);
        map->VictoryReward.Add(New<PhanThuongMainMissionClass>(difficulty, rewards));
    }
    return map;
}

/// For food and parts. Whoever drives home in time need not be a match for the chapter's zombies: those who
/// have just come there get their better weapons by it, and are not to be warned off.
void AskForLess(MapCfg& foray) {
    constexpr float levels = 2;
    float& recommended = foray.BattleConfig.RecommendPL;
    recommended = std::max(recommended - levels, 1.0f);
}

/// A map of its own table, one a chapter.
template <class Change>
std::string MakeForays(const char* name, int vehicles, Change change) {
    Dict<Shared<MapCfg>> table;
    for (const Chapter& chapter : chapters) {
        const Shared<MapCfg> map = MakeMap({name, 0, vehicles, chapter.column}, 0, chapter.zombies);
        change(*map);
        table.Set(chapter.key, map);
    }
    return WriteReadable(table);
}

}  // namespace

void MakeChapters(Texts& texts) {
    Dict<Shared<ChapterCfg>> table;
    Dict<Shared<ScavengeCfg>> scavenging;
    for (int i = 0; i < int(std::size(chapters)); ++i) {
        const Shared<ChapterCfg> chapter = New<ChapterCfg>();
        for (const Row& row : mainMaps[i]) chapter->MainMap.Add(MakeMainMap(row, chapter->MainMap.Count()));
        for (const Row& row : sideMaps) {
            const int zombies = sideZombies[i] + row.zombies;
            const Shared<MapCfg> map = MakeMap(row, chapter->SideMap.Count(), zombies);
            map->IsSide = true;
            map->VictoryReward = {New<PhanThuongMainMissionClass>(0, SideVictoryPays(zombies))};
            chapter->SideMap.Add(map);
        }
        chapter->ListCropsUnlock = crops[i];
        chapter->ListPhanThuongFarmBonus = farmBonus[i];
        chapter->TimeFarmBonus = HoursOfBonus;
        table.Set(chapters[i].key, chapter);

        const Shared<ScavengeCfg> site = New<ScavengeCfg>();
        site->MinSurvivor = 2;
        site->MaxSurvivor = 5;  // this one is never drawn, like RewardMaxCount
        site->Time = 60 * ScavengeMinutes * (i + 1);
        site->ListVatPham = {Handles, Springs, Bolts};
        site->ListVatPham.AddAll(farmBonus[i]);
        site->RewardPerMap = 3;
        site->RewardMinCount = 4 + chapters[i].zombies;
        site->RewardMaxCount = site->RewardMinCount + 1;
        scavenging.Set(chapters[i].key, site);
    }
    texts.Set("Map", WriteReadable(table));
    texts.Set("ScapScavenge", WriteReadable(scavenging));
    texts.Set("FarmWaves", MakeForays("FoodRun", 2, [](MapCfg& map) {
                  map.IsFarmWave = true;
                  AskForLess(map);
              }));
    texts.Set("FarmPUBG", MakeForays("PvpTest", 3, [](MapCfg& map) { map.IsPvPRovane = true; }));
}

Dict<Shared<MapCfg>> MakePartRuns() {
    Dict<Shared<MapCfg>> runs;
    for (const Chapter& chapter : chapters) {
        if (&chapter == chapters) continue;
        const Shared<MapCfg> map = MakeMap({"PartRun", 0, 2, chapter.column}, 0, chapter.zombies);
        AskForLess(*map);
        runs.Set(chapter.key, map);
    }
    return runs;
}

}  // namespace rovane::tables
