#include <benchmark/benchmark.h>

#include "core/Host.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CraftCfg.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/RankPVPCfg.h"
#include "data/config/RuongConfig.h"
#include "data/config/ShopConfig.h"
#include "data/config/TutorialData.h"
#include "data/config/VPTTConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/config/ZombieCfg.h"

using namespace rovane;

namespace {

template <class T, class Make>
List<T> Several(int count, Make make) {
    List<T> list = List<T>::Empty();
    for (int i = 0; i < count; ++i) list.Add(make(i));
    return list;
}

template <class R>
List<Shared<R>> Several(int count) {
    return Several<Shared<R>>(count, [](int) { return New<R>(); });
}

/// A keyed table with `count` entries, as text.
template <class R, class Make>
std::string Table(const std::string& prefix, int count, Make make) {
    Dict<Shared<R>> table = Dict<Shared<R>>::Empty();
    for (int i = 0; i < count; ++i) table.Set(prefix + std::to_string(i), make(i));
    return Json::Write(table);
}

List<Shared<PhanThuong>> Rewards(int count) {
    return Several<Shared<PhanThuong>>(
        count, [](int i) { return PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 100 + i, "VP_0"); });
}

Shared<RequirementInfo> Requirement(int level) {
    return New<RequirementInfo>(20 * level, level / 3, Rewards(3));
}

/// The tables of the whole game, `times` as long, with every member written out.
Dict<std::string> MakeTables(int times) {
    const int levels = 16, weapons = 16 * times, vehicles = 9 * times, chapters = 3 * times;
    Dict<std::string> texts;

    texts.Set("WeaponStats", Table<WeaponStatCfg>("Set", 12 * times, [&](int) {
                  return New<WeaponStatCfg>(New<AllStats>(), Several<LevelStats>(levels));
              }));
    texts.Set("WeaponEffects", Table<WeaponEffectConfig>("Effect", 6 * times, [](int) {
                  Shared<WeaponEffectConfig> effect = New<WeaponEffectConfig>();
                  effect->Effect = New<EffectConfig>();
                  effect->Rand = New<RandomConfig>();
                  return effect;
              }));
    texts.Set("Weapon", Table<WeaponCfg>("BLUNT_", weapons, [&](int i) {
                  Shared<WeaponCfg> weapon = New<WeaponCfg>();
                  weapon->StatConfigName = "Set" + std::to_string(i % (12 * times));
                  weapon->EffectName = "Effect" + std::to_string(i % (6 * times));
                  weapon->Visual2DName = weapon->Visual3DName = "TyreIron";
                  return weapon;
              }));
    texts.Set("Vehicle", Table<VehicleCfg>("Van_", vehicles, [&](int) {
                  Shared<VehicleCfg> vehicle = New<VehicleCfg>();
                  vehicle->LevelStats = Several<VehicleLevelStats>(levels);
                  vehicle->ListDongThuocTinh = Several<DongThuocTinhCfg>(2);
                  return vehicle;
              }));
    const auto upgrade = [&](int) {
        return New<UpgradeCfg>("", CraftType::Weapon,
                               Several<Shared<RequirementInfo>>(levels - 2, Requirement));
    };
    texts.Set("UpgradeInfo", Table<UpgradeCfg>("Van_", vehicles + 2 * times, upgrade));
    texts.Set("CraftInfo", Table<CraftCfg>("BLUNT_", weapons + vehicles, [&](int) {
                  Shared<CraftCfg> craft = New<CraftCfg>();
                  for (int level = 1; level < levels; ++level)
                      craft->CraftInfoCfg.Set(std::to_string(level), Requirement(level));
                  return craft;
              }));
    Dict<std::int64_t> experience;
    for (int i = 0; i < (weapons + vehicles) * levels; ++i) experience.Set("BLUNT_" + std::to_string(i), i);
    texts.Set("UserLevel", Json::Write(experience));

    // Their keys are the twelve kinds of enemy, so these grow in length.
    Dict<Shared<ZombieCfg>> zombies;
    for (ZombieType type : ValuesOf<ZombieType>()) {
        Shared<ZombieCfg> zombie = New<ZombieCfg>();
        zombie->LevelStats = Several<ZombieLevelStats>(17 * times);
        zombies.Set(NameOf(type), zombie);
    }
    texts.Set("Zombie", Json::Write(zombies));

    const auto map = [](int i) {
        Shared<MapCfg> made = New<MapCfg>();
        made->Index = i;
        made->VictoryReward = Several<Shared<PhanThuongMainMissionClass>>(
            3, [](int diff) { return New<PhanThuongMainMissionClass>(diff, Rewards(7)); });
        return made;
    };
    texts.Set("Map", Table<ChapterCfg>("Chapter", chapters, [&](int) {
                  Shared<ChapterCfg> chapter = New<ChapterCfg>();
                  chapter->MainMap = Several<Shared<MapCfg>>(5, map);
                  chapter->SideMap = Several<Shared<MapCfg>>(2, map);
                  return chapter;
              }));
    texts.Set("FarmWaves", Table<MapCfg>("Chapter", chapters, map));
    texts.Set("FarmPUBG", Table<MapCfg>("Chapter", chapters, map));
    texts.Set("ScapScavenge",
              Table<ScavengeCfg>("Chapter", chapters, [](int) { return New<ScavengeCfg>(); }));

    texts.Set("Building", Table<BuildingCfg>("B_", 11 * times, [](int) {
                  Shared<BuildingCfg> building = New<BuildingCfg>();
                  building->ValueByLevel = Several<std::int64_t>(5, [](int i) { return 10 * i; });
                  building->UpgradeCostByLevel = Several<ResourcesValue>(5);
                  return building;
              }));
    texts.Set("VPTT", Table<VPTTConfig>("VP_", 12 * times, [](int) { return New<VPTTConfig>(); }));
    const auto mission = [](int) {
        Shared<DailyMissionCfg> made = New<DailyMissionCfg>();
        made->ListPhanThuong = Rewards(3);
        return made;
    };
    texts.Set("DailyMission", Table<DailyMissionCfg>("DM_", 11 * times, mission));
    texts.Set("MapMission", Table<DailyMissionCfg>("MM_", 2 * times, mission));
    texts.Set("Ruong", Table<RuongConfig>("Chest_", 3 * times, [](int) {
                  Shared<RuongConfig> chest = New<RuongConfig>();
                  chest->ListPTChon = Several<RuongConfig::RuongItemConfig>(3);
                  for (const auto& group : chest->ListPTChon)
                      for (const auto& reward : Rewards(8))
                          group->ListBasePT.Add(New<RuongConfig::BasePTConfig>(reward, 1, 0));
                  return chest;
              }));
    texts.Set("Conversation", Table<ListTalkingData>("Talk_", 30 * times, [](int) {
                  return New<ListTalkingData>("", Several<TalkingData>(4));
              }));
    texts.Set("PVPSeason", Json::Write(Several<Shared<RankPVPCfg>>(8 * times, [](int) {
                  Shared<RankPVPCfg> rank = New<RankPVPCfg>();
                  rank->PhanThuongRank = rank->PhanThuongMua = Rewards(2);
                  return rank;
              })));

    Shared<ShopConfig> shop = New<ShopConfig>();
    shop->ListPackageDaily = shop->ListPackageStore = Several<ShopConfig::PackageConfig>(1);
    shop->ListPackageDaily[0]->ListShopItem = Several<ShopConfig::ShopItemConfig>(6 * times);
    texts.Set("Shop", Json::Write(*shop));
    TutorialCfgJson tutorial;
    for (int i = 0; i < 70 * times; ++i)
        tutorial.Tutorials.Set("Tutorial_" + std::to_string(i), New<TutorialData>());
    texts.Set("Tutorial", Json::Write(tutorial));
    OtherConfig other;
    for (int i = 0; i < chapters; ++i)
        other.ListMainMapPos.Set("Chapter" + std::to_string(i),
                                 Several<std::string>(20, [](int) { return "(120.5, -40, 0)"; }));
    texts.Set("Other", Json::Write(other));
    return texts;
}

/// Budget: 200 ms at fifty times the length.
void LoadAllTables(benchmark::State& state) {
    Host host;
    const HostScope scope(host);
    const Dict<std::string> texts = MakeTables(int(state.range(0)));
    std::size_t bytes = 0;
    for (const auto& [name, text] : texts) bytes += text.size();
    for (auto _ : state) Single<GameConfig>().LoadAll(texts);
    state.SetBytesProcessed(std::int64_t(bytes) * state.iterations());
    state.counters["MB"] = double(bytes) / 1e6;
}
BENCHMARK(LoadAllTables)->Arg(1)->Arg(50)->Unit(benchmark::kMillisecond);

}  // namespace
