#include <cmath>
#include <filesystem>
#include <set>

#include "Chapters.h"
#include "Curves.h"
#include "Rewards.h"
#include "Tables.h"
#include "core/FileTools.h"
#include "core/Format.h"
#include "core/Json.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/MapCfg.h"
#include "data/config/OtherConfig.h"

// What stands in no other table: limits, clocks, the world map's places, the growth of player and crops.
namespace rovane::tables {

namespace {

/// On the world map, from its middle, in units of the screen.
struct Spot {
    int x, y;
};

// The map draws marks of missions this much to the lower left: half the size of the open mission's mark.
constexpr int MarkOffset = 80;

struct Places {
    List<Spot> main, side, scavengers;
    Spot food, parts;
};

const Places places[] = {
    {{{-570, -200}, {-430, 70}, {-190, -10}, {30, 90}, {260, -20}, {510, -110}},
     {{450, 190}, {-100, -180}, {-160, -420}, {-160, 260}},
     {{250, 360}, {120, -390}, {-330, -250}},
     {80, -80},
     {330, -250}},
    {{{-400, -100}, {40, 140}, {430, -130}},
     {{20, 420}, {650, -30}, {590, 150}, {230, 420}},
     {{80, -200}, {-260, 260}, {550, 385}},
     {-160, -240},
     {320, 185}},
    {{{-440, -110}, {0, -120}, {460, 110}},
     {{-180, -290}, {-120, 160}, {740, -20}, {-100, 340}},
     {{550, -270}, {140, 190}, {-360, 260}},
     {380, 430},
     {310, -110}},
};
// Free in every chapter.
const List<Spot> dailyMissions = {{-740, 90}, {820, 250}, {820, -255}, {-800, -75}, {820, 440}, {-800, -265}};

struct Crop {
    const char* name;
    int minutes, food;
};
const Crop crops[] = {{"Carrot", 1, 15}, {"Tomato", 5, 55}, {"Strawberry", 30, 130}, {"Banana", 240, 220}};

/// Battle sounds that share a limit: so many at once, each counted for so long. Each sound's file names its
/// group.
struct SoundGroup {
    const char* name;
    float seconds;
    int most;
};
const SoundGroup soundGroups[] = {
    {"Shot", 0.12f, 3},  {"Swing", 0.2f, 3},    {"Impact", 0.2f, 2},      {"Approach", 1.6f, 2},
    {"Danger", 1.2f, 2},  // heard above the groans
    {"Claw", 0.4f, 2},   {"Warning", 0.4f, 2},  {"ZombieDeath", 0.3f, 3}, {"Heavy", 0.8f, 2},
    {"Hurt", 1.5f, 1},   {"GangHurt", 1.5f, 1}, {"Loss", 1, 2},           {"GangLoss", 0.5f, 2},
    {"Blast", 0.25f, 3}, {"Vehicle", 0.5f, 2},  {"Signal", 1, 2},         {"Works", 0.25f, 2},
    {"Crew", 0.6f, 1},   {"Horde", 1.5f, 2},    {"Guarded", 0.7f, 1},     {"Blowout", 1.2f, 1},
    {"People", 0.8f, 1},
};

constexpr int PlayerLevels = 30;
std::int64_t ExperienceToLeave(int level) {
    return 30 * level + 15 * level * level;
}

List<std::string> Write(const List<Spot>& spots, int offset) {
    List<std::string> texts;
    for (const Spot& spot : spots) texts.Add(Format("({0}, {1}, 0)", spot.x + offset, spot.y + offset));
    return texts;
}

void MakeWorldMap(OtherConfig& other) {
    for (int i = 0; i < int(std::size(chapters)); ++i) {
        const Places& chapter = places[i];
        const std::string key = chapters[i].key;
        other.ListMainMapPos.Set(key, Write(chapter.main, MarkOffset));
        other.ListSideMapPos.Set(key, Write(chapter.side, MarkOffset));
        other.ListScavengerPos.Set(key, Write(chapter.scavengers, 0));
        other.ListForayPos.Set(key, {Write({chapter.food}, MarkOffset)[0], Write({chapter.parts}, 0)[0]});
    }
    other.ListDailyMissionPos = Write(dailyMissions, 0);
    other.MapFarm2ByChapter = MakePartRuns();
    other.PvPMaps = {"BadPVP_1", "BadPVP_2", "BadPVP_3", "BadPVP_4"};  // each for two ranks
    // The local service draws them from the scenes.
    other.MiniMapUrl = "/pictures/MiniMap/";

    other.MaxScavengeDeploy = 3;
    other.ScavengeCoolDown = 20;
    other.TimeRemoveScavenger = 4 * 3600;
    other.TimeCoolDownScout = 900;
    other.TimeCoolDownFarm2Scout = 1200;
    other.TimeFarmMission = other.TimeRemoveScavenger;  // a site's bar fills over this
    other.CostForayReset = 20;
    other.MaxAdsForay = 3;
    other.NumDailyMissionInDay = 3;
}

/// What the service pays for runs outside the main road.
void MakeForays(OtherConfig& other) {
    for (const Chapter& chapter : chapters) {
        const int food = int(std::lround(10 * std::pow(1.2, chapter.zombies - 1)));
        other.PTFarmCount.Set(chapter.key, {New<PTFarmCountCfg>("Food", food, food)});  // times waves squared
        List<Shared<PTFarmCountCfg>> goods;  // of the five areas of the scrapyard
        const int count = 8 + 2 * chapter.zombies;
        for (const char* item : {Handles, Springs, Bolts, Handles, Springs})
            goods.Add(New<PTFarmCountCfg>(item, count, count));
        other.PTFarm2Count.Set(chapter.key, goods);
    }
    other.HeSoFoodKillZombie = 1;  // food for a kill, times the zombies' level
}

/// A minute each, at the fence.
void MakeMiniBattles(OtherConfig& other) {
    using Config = OtherConfig::MiniBattleConfig;
    other.MiniBattleCfg = New<Config>();
    other.MiniBattleCfg->MaxBattleInDay = 8;
    other.MiniBattleCfg->MinSecondAdd = 600;
    other.MiniBattleCfg->MaxSecondAdd = 1200;
    for (int i = 0; i < int(std::size(chapters)); ++i) {
        const int zombies = chapters[i].zombies;
        const Shared<Config::ChapterMiniMissionData> chapter = New<Config::ChapterMiniMissionData>(i);
        for (const char* map : {"Mini_Fence", "Mini_Gate", "Mini_Brakes"})
            chapter->ListMiniMission.Add(New<Config::MiniMissionData>(
                map, Rewards{Food(Tidy(40 * std::pow(1.2, zombies - 1))), Item(Springs, 2 + zombies / 2)}));
        other.MiniBattleCfg->MiniMission.Add(chapter);
    }
}

void MakeBattle(OtherConfig& other) {
    other.RateScaleByZombieLevel = Growth;
    other.CommonRatio = 1;
    other.UnCommonRatio = 1.1f;
    other.RareRatio = 1.2f;
    other.EpicRatio = 1.5f;
    other.LegendRatio = 2;

    const Shared<OtherConfig::GeneralAICfg> ai = other.GeneralAI = New<OtherConfig::GeneralAICfg>();
    ai->WanderCycleMinTime = 4;
    ai->WanderCycleMaxTime = 9;
    ai->WanderRadius = 3;
    ai->WanderSpeed = 0.5f;
    ai->WanderMoveChance = 0.6f;
    ai->BlockDamageChange = 30;
    ai->MinHeightToCheck = 2;
    ai->ZombieBoomDamageWall = 6;
    ai->VelocityManitudeStuckCheck = 0.2f;
    ai->CheckStuckCountPerSecond = 20;  // of about thirty looks
    ai->ZombieTankThrowRange = 14;
    ai->ZombieTankThrowStun = 4;
    ai->ZomebieTankThrowDamage = 40;
    ai->ZombieTankThrowAOE = 2.5f;
    ai->ZombieTankThrowSpeed = 14;

    other.PipeBombCfg.ExplosionDelay = 6;
    // Bullets that spray hit the big ones first. The first size that a body reaches counts.
    other.SMGOtherCfg = {2.5f, 2, 2.5f, 3, {{1.2f, 90}, {0.5f, 70}, {0, 55}}};

    // Shouts and numbers stand over the fight: from the farthest view, too, they leave it free.
    other.DefaultBattleTextSize = 30;
    // Styles of damage numbers: plain, heavy, fire, quick. Sizes in percent of the above.
    const auto style = [](float seconds, float size, Vec3 color) {
        return OtherConfig::DmgHudCfg{seconds, size, New<Vec3Cap>(color.x, color.y, color.z)};
    };
    other.DmgHudConfig = {style(0.9f, 95, {1, 0.96f, 0.88f}), style(1.1f, 135, {1, 0.78f, 0.18f}),
                          style(0.9f, 105, {1, 0.52f, 0.2f}), style(0.6f, 80, {1, 0.96f, 0.88f})};
}

void MakeSounds(OtherConfig& other) {
    for (const SoundGroup& group : soundGroups)
        other.SoundFXConfig.Set(group.name, {group.seconds, group.most});
    std::set<std::filesystem::path> sounds;  // in order
    for (const auto& file : std::filesystem::directory_iterator("content/sounds/SFX")) sounds.insert(file);
    for (const std::filesystem::path& sound : sounds) {
        const Json::Document score(ReadFile(sound.string()).value_or(""));
        if (const Json::Node group = score.Root()["group"])
            other.SoundFXGrp.Set(sound.stem().string(), std::string(group.Text()));
    }
}

void MakeBase(OtherConfig& other) {
    other.BuildingArea = "(-27, 3, 27, -36)";
    other.DicBuildingGroup.Set("All", {"B_Tent", "B_FoodStorage", "B_RadioTower", "B_Farm", "B_FarmField",
                                       "B_Vehicle", "B_WeaponWorkshop", "B_ScoutingHut", "B_ScavengerHut"});
    other.DicBuildingGroup.Set("Fields", {"B_Farm", "B_FarmField", "B_FoodStorage"});
    other.DicBuildingGroup.Set("Works", {"B_Vehicle", "B_WeaponWorkshop", "B_ScavengerHut"});
    for (const Crop& crop : crops)
        other.ListCropConfig.Add(New<CropScavengeConfig>(crop.name, crop.name, 60 * crop.minutes, crop.food));
    other.LoopBonusToShow = 2;

    other.RadioCfg = New<OtherConfig::RadioConfig>();
    other.RadioCfg->GemCall = 30;  // the smallest megaphone
    other.RadioCfg->TyLeSurvivorWait = 0.5f;
    for (int i = 1; i <= 19; ++i) other.RadioCfg->ListRadioName.Add(Format("PopularName_{0}", i));
    for (int i = 1; i <= 10; ++i) other.RadioCfg->ListRadioContent.Add(Format("Radio_Call_{0}", i));
    for (int i = 1; i <= 6; ++i) other.RadioCfg->ListRadioAnswer.Add(Format("Radio_Answer_{0}", i));
    other.MaxAdsSurvivor = 3;
    for (int level = 1; level <= PlayerLevels; ++level) other.MaxExp.Add(ExperienceToLeave(level));
}

void MakeItems(OtherConfig& other) {
    for (const auto& weapon : GetWeapons()) {
        const std::string firstWord = weapon.key.substr(0, weapon.key.find('_'));
        other.RecycleWeaponCfg.Set(firstWord,
                                   New<PTFarmCountCfg>(IsGun(weapon.key) ? Springs : Handles, 2, 4));
    }
    other.ListGiaPartTrungBinhTheoChap = {4, 7, 12};  // in food
    other.SellingCostPerVPTT = 40;
    other.ListModelNameChest3D = {"Chest_Comfort", "Chest_Iron", "Chest_Safe"};
    other.StackVPInventory = 99;
    other.MaxAdsRuongDaily = 3;
    // What an account begins with, beside its buildings.
    other.ListPTNewUser = {Food(200),
                           Gems(50),
                           Survivors(6),
                           Item(Handles, 6),
                           Item(Springs, 6),
                           Item(Bolts, 6),
                           Vehicle("Sedan_B1"),
                           Weapon("BLUNT_BASIC1"),
                           Weapon("BLUNT_BASIC1"),
                           Weapon("HANDGUN_BASIC1")};
}

}  // namespace

void MakeOther(Texts& texts) {
    OtherConfig other;
    other.Languages = {"English", "Vietnamese"};
    other.TipConfig.Set("Chapter1", {"Tip_1", "Tip_2", "Tip_3", "Tip_6", "Tip_13", "Tip_14", "Tip_15"});
    other.TipConfig.Set("Chapter2", {"Tip_1", "Tip_3", "Tip_4", "Tip_5", "Tip_7", "Tip_8", "Tip_9"});
    other.TipConfig.Set("Chapter3", {"Tip_5", "Tip_8", "Tip_9", "Tip_10", "Tip_11", "Tip_12"});
    MakeBattle(other);
    MakeSounds(other);
    MakeWorldMap(other);
    MakeForays(other);
    MakeMiniBattles(other);
    MakeBase(other);
    MakeItems(other);
    texts.Set("Other", WriteReadable(other));
}

}  // namespace rovane::tables
