/*
 * Declares the calls by which the game's code reports what the player does and the figures that
 * describe him. A Set call carries one such figure, a Log call an event with its parameters. They
 * are static, so a caller needs neither a component nor a scene lookup; OnCreate and OnQuit alone
 * work on an instance. GameEffects hands a part of these calls on from the Effects interface.
 */
#pragma once

#include "engine/scene/Object.h"

namespace rovane {

// Named without its definition, as the calls take it by reference; a source that reads its members
// must include the full type.
struct MapData;

/// Reports to the game's makers what the player does, with his standing where it tells something. The
/// component stands on the application object for what concerns the program's own life; the rest can be
/// called from anywhere.
class AnalyticsTracker final : public Component {
public:
    // --- What describes the player
    static void SetUserId(const std::string& gid);
    static void SetUserLevel(int level);
    static void SetHQLevel(int level);
    static void SetGrindTotal(int forays);
    // A rate per day, where SetGrindTotal takes a count: both are plain ints, so a mix-up would
    // compile.
    static void SetGrindAvg(int foraysPerDay);
    static void SetGrind24h(int forays);
    static void SetGrind72h(int forays);
    static void SetGrindWeek(int forays);
    static void SetCampaignMax(int mapNumber);
    static void SetCrews(int capacity);
    static void SetLevelSum(int score);
    static void SetDayOld(int days);

    // --- Account and tutorial
    static void LogEvent(const std::string& name);  // without parameters
    static void LogLogin();
    static void LogTutorialStep(const std::string& stepId, const std::string& stepDescription);
    static void LogTutorialCompleted();
    static void LogSkipTut(const std::string& step);
    static void LogC1L0Step(int step);
    static void LogLevelUp(int level);
    static void LogVoteApp(int stars, const std::string& feedback);

    // --- Missions
    static void LogStartMainQuest(const MapData& map);
    // Three ints stand in a row, so swapped arguments compile unnoticed. The order is the same in
    // the win and lose calls of both kinds of quest.
    static void LogWinMainQuest(const MapData& map, int survivorsDied, int retreats, int missionTime);
    static void LogLoseMainQuest(const MapData& map, int survivorsDied, int retreats, int missionTime);
    static void LogStartSideQuest(const MapData& map);
    static void LogWinSideQuest(const MapData& map, int survivorsDied, int retreats, int missionTime);
    static void LogLoseSideQuest(const MapData& map, int survivorsDied, int retreats, int missionTime);
    static void LogPlayForay(const MapData& map);
    static void LogRewardFoodForay(int chapterIndex, int attackPower, int defencePower,
                                   std::int64_t quantity);
    static void LogRewardPartForay(int chapterIndex, int attackPower, int defencePower,
                                   std::int64_t quantity);

    // --- What comes in and goes out
    static void LogGoldOutcome(int gems, const std::string& spentOn);
    static void LogGoldIncome(std::int64_t gems, const std::string& source);
    static void LogFoodIncome(std::int64_t food);
    static void LogFoodOutcomeBuilding(std::int64_t food);
    static void LogFoodOutcomeWeapon(std::int64_t food);
    static void LogFoodOutcomeVehicle(std::int64_t food);
    static void LogPartIncome(const std::string& partName, std::int64_t quantity);

    // --- Base and workshops; a level is the one before the upgrade
    static void LogUpgradeBuilding(const std::string& buildingName, int level);
    // An upgrade from 3 to 4 is reported with 3, so a caller that has already raised the level
    // must pass the old one.
    static void LogUpgradeVehicle(const std::string& vehicleName, int level, const std::string& vehicleType);
    static void LogUpgradeWeapon(const std::string& weaponName, int level, const std::string& weaponType);
    static void LogCraftVehicle(const std::string& itemName, int level);
    static void LogCraftWeapon(const std::string& itemName, int level, int baseLevel);
    // Gems come first here but second in LogCallSurvival. Swapped arguments would still convert:
    // 12.5 seconds would arrive as 12 gems.
    static void LogFastCraft(int gems, double seconds);
    static void LogFastUpgrade(int gems, double seconds);
    static void LogCallSurvival(int survivors, int gems);
    static void LogGrowFoodInFarm(int minutes);
    static void LogCollectFoodInFarm(int minutes, std::int64_t quantity);
    static void LogCollectScavengerReward(std::int64_t quantity);

    // --- Shop and missions of the day
    static void LogBuyItemInShop(const std::string& item, int gems, const std::string& shopType);
    static void LogViewItemInShop(const std::string& item, const std::string& type);
    static void LogViewTabInShop(int tab);
    static void LogBannerClick(const std::string& banner);
    static void LogViewDailyMission(const std::string& mission);

    void OnCreate() override;
    void OnQuit() override;
    // Empty, as the component has no fields to register.
    static void Describe(Class<AnalyticsTracker>&) {}
};

}  // namespace rovane
