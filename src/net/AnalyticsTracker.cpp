/*
 * Turns what happens in the game into named events and player properties for Analytics, and passes
 * a few on to SocialNetwork. Callers supply what belongs to the event itself; figures about the
 * player's progress are read from User() at the moment of sending, so they show the state after
 * whatever the caller has already changed. Small helpers append those figures in a fixed order.
 * The component also reports the program's opening and, at a quit, the length of the first
 * session.
 */
#include "net/AnalyticsTracker.h"

#include "core/Format.h"
#include "core/Numbers.h"
#include "core/Saved.h"
#include "core/Time.h"
#include "data/player/MapData.h"
#include "engine/services/Analytics.h"
#include "net/SocialNetwork.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/PlayerRules.h"

// Names and the order of parameters are those that the makers' reports are built on, odd spellings included.
namespace rovane {

using Parameters = std::vector<Analytics::Parameter>;

// Appends at the end, so the order of the calls is the order in which parameters are sent.
static void Add(Parameters& list, const Parameters& more) {
    list.insert(list.end(), more.begin(), more.end());
}

// A list of one, so that it can be added to others or serve as an event's whole parameters, as in
// LogLevelUp.
static Parameters DayOld() {
    return {{"DayOld", User().GetDaysSinceRegister()}};
}

// Read from the player now, whereas SetCampaignMax sends the property with the number its caller
// gives.
static Parameters CampaignMax() {
    return {{"CampaignMax", User().GetCurrentMapNumber()}};
}

/// What most events about the economy end with.
static void LogWithProgress(const std::string& name, Parameters parameters) {
    // The list is taken by value and can be extended here without touching the caller's. An event
    // with one parameter of its own goes out with three: its own, then DayOld, then CampaignMax.
    Add(parameters, DayOld());
    Add(parameters, CampaignMax());
    Analytics::Event(name, parameters);
}

// Shared by battle outcomes and building upgrades, which both need these three side by side in
// this order.
static Parameters Grind() {
    return {{"Grind24h", User().CountForaysLastDay()},
            {"Grind72h", User().CountForaysLast3Days()},
            {"GrindWeek", User().CountForayHistory()}};
}

// --- what describes the player

static void SetNumber(const char* property, int value) {
    // Properties are sent as text: level 12 becomes "12".
    Analytics::SetUserProperty(property, std::to_string(value));
}

void AnalyticsTracker::SetUserId(const std::string& gid) {
    Analytics::SetUserId(gid);
}

// This setter and those after it up to SetDayOld pass the caller's number on unchanged. They
// compute nothing, so a property stays as it was last sent until somebody calls again.
void AnalyticsTracker::SetUserLevel(int level) {
    SetNumber("Level", level);
}

void AnalyticsTracker::SetHQLevel(int level) {
    SetNumber("HQLevel", level);
}

void AnalyticsTracker::SetGrindTotal(int forays) {
    SetNumber("GrindTotal", forays);
}

void AnalyticsTracker::SetGrindAvg(int foraysPerDay) {
    SetNumber("GrindAvg", foraysPerDay);
}

// The same name is also an event parameter from Grind(), where the number is counted at that
// moment; the two can differ if this property was not renewed.
void AnalyticsTracker::SetGrind24h(int forays) {
    SetNumber("Grind24h", forays);
}

void AnalyticsTracker::SetGrind72h(int forays) {
    SetNumber("Grind72h", forays);
}

void AnalyticsTracker::SetGrindWeek(int forays) {
    SetNumber("GrindWeek", forays);
}

void AnalyticsTracker::SetCampaignMax(int mapNumber) {
    SetNumber("CampaignMax", mapNumber);
}

void AnalyticsTracker::SetCrews(int capacity) {
    SetNumber("Crews", capacity);
}

void AnalyticsTracker::SetLevelSum(int score) {
    SetNumber("LevelSum", score);
}

void AnalyticsTracker::SetDayOld(int days) {
    SetNumber("DayOld", days);
}

// --- account and tutorial

void AnalyticsTracker::LogEvent(const std::string& name) {
    Analytics::Event(name);
}

void AnalyticsTracker::LogLogin() {
    Analytics::Event("login");
}

void AnalyticsTracker::LogTutorialStep(const std::string& stepId, const std::string& stepDescription) {
    Analytics::Event("TUTORIAL_STEP", {{"StepID", stepId}, {"StepDes", stepDescription}});
}

// Both services are told, under names that differ in case.
void AnalyticsTracker::LogTutorialCompleted() {
    Analytics::Event("TUTORIAL_COMPLETED");
    SocialNetwork::Event("tutorial_completed", 0);
}

void AnalyticsTracker::LogSkipTut(const std::string& step) {
    Analytics::Event("SKIP_TUT", {{"Step", step}});
}

void AnalyticsTracker::LogC1L0Step(int step) {
    Analytics::Event("C1L0_STEP", {{"Step", step}});
}

void AnalyticsTracker::LogLevelUp(int level) {
    // The level is part of the event's name: reaching level 5 sends LEVEL_UP_5, with the player's
    // days as the sole parameter.
    Analytics::Event("LEVEL_UP_" + std::to_string(level), DayOld());
}

void AnalyticsTracker::LogVoteApp(int stars, const std::string& feedback) {
    Analytics::Event("VOTE_APP", {{"Star", stars}, {"FeedBack", feedback}});
}

// --- missions

void AnalyticsTracker::LogStartMainQuest(const MapData& map) {
    // Any Diff other than 0 and 1 counts as Insane. NameMainQuest splits the same way and has to
    // change along with this.
    const char* const mode = map.Diff == 0 ? "Normal" : map.Diff == 1 ? "Hard" : "Insane";
    Analytics::Event("START_MAINQUEST", {{"Chapter", map.ChapIdx}, {"Mission", map.Index}, {"Mode", mode}});
}

void AnalyticsTracker::LogStartSideQuest(const MapData& map) {
    // A side quest is told by its code name, where a main quest sends its index and mode.
    Analytics::Event("START_SIDEQUEST", {{"Chapter", map.ChapIdx}, {"SideQuest", map.CodeName}});
}

/// A battle's outcome with all that may have decided it.
static void LogOutcome(const char* event, const MapData& map, const std::string& mission, int survivorsDied,
                       int retreats, int missionTime) {
    // Worked out when the event is sent, so it describes the column as it stands after the battle,
    // not as it was at the start.
    const StatsCalculator::PowerInfo power = StatsCalculator::GetColumnPower(User());
    Parameters parameters = {{"Chapter", map.ChapIdx},
                             {"Mission", mission},
                             {"SurvivorDie", survivorsDied},
                             {"Retreat", retreats},
                             {"MissionTime", missionTime}};
    Add(parameters, DayOld());
    Add(parameters, Grind());
    Add(parameters, {{"GrindTotal", User().GetTotalForay()},
                     {"Crews", User().GetSurvivorCapacity()},
                     {"LevelSum", User().GetFormationRarityScore()},
                     {"OffencePower", Truncate(power.AtkPower)},
                     {"DefencePower", Truncate(power.DefPower)}});
    // A main map's outcome lacks this parameter; for the others it tells how far the player has
    // come in the campaign.
    if (!map.IsMain) Add(parameters, CampaignMax());
    // A rarity of which the player owns nothing is left out, so the number of parameters varies
    // from player to player. The rarity itself is the parameter's name.
    for (const auto& [kind, count] : User().CountOwnedByRarity())
        if (count > 0) parameters.emplace_back(kind, count);
    Analytics::Event(event, parameters);
}

// Puts the difficulty into the name, as the outcome events have no parameter for the mode: a code
// "C1" becomes "C1N" at 0, "C1H" at 1 and "C1I" above.
static std::string NameMainQuest(const MapData& map) {
    return map.CodeName + (map.Diff == 0 ? "N" : map.Diff == 1 ? "H" : "I");
}

void AnalyticsTracker::LogWinMainQuest(const MapData& map, int survivorsDied, int retreats, int missionTime) {
    LogOutcome("WIN_MAINQUEST", map, NameMainQuest(map), survivorsDied, retreats, missionTime);
    // Sends a second event named after the map, for the lowest difficulty alone. Nothing here
    // checks for an earlier win, so repeated wins are sent again.
    if (map.Diff == 0) Analytics::Event("WIN_MAINQUEST_" + map.CodeName);
}

// Unlike a win, a loss sends a single event whatever the difficulty.
void AnalyticsTracker::LogLoseMainQuest(const MapData& map, int survivorsDied, int retreats,
                                        int missionTime) {
    LogOutcome("LOSE_MAINQUEST", map, NameMainQuest(map), survivorsDied, retreats, missionTime);
}

void AnalyticsTracker::LogWinSideQuest(const MapData& map, int survivorsDied, int retreats, int missionTime) {
    // The plain code name, without a letter for the difficulty, which separates side quests from
    // main ones in the Mission parameter.
    LogOutcome("WIN_SIDEQUEST", map, map.CodeName, survivorsDied, retreats, missionTime);
}

void AnalyticsTracker::LogLoseSideQuest(const MapData& map, int survivorsDied, int retreats,
                                        int missionTime) {
    LogOutcome("LOSE_SIDEQUEST", map, map.CodeName, survivorsDied, retreats, missionTime);
}

void AnalyticsTracker::LogPlayForay(const MapData& map) {
    // Whatever is not a farm map is reported as a foray for parts. The chapter is sent as the map
    // holds it, with nothing added.
    Analytics::Event("PLAY_FORAY", {{"Chapter", map.ChapIdx}, {"Type", map.IsFarm ? "Food" : "Part"}});
}

static void LogForayReward(const char* event, int chapterIndex, int attackPower, int defencePower,
                           std::int64_t quantity) {
    // The index counts from zero and is sent from one: index 0 is reported as chapter 1.
    Parameters parameters = {{"Chapter", chapterIndex + 1},
                             {"AtkPower", attackPower},
                             {"DefPower", defencePower},
                             {"Quantity", quantity}};
    // The battle has left these.
    for (const char* figure : {"FoodFromZombie", "SurvivorDie", "Retreat", "MissionTime"})
        parameters.emplace_back(figure, Saved::GetInt(figure));
    // Ten parameters in the end: four from the caller, four read from the saved values, then
    // DayOld and CampaignMax. The saved ones are whatever is stored at this moment, so the call
    // belongs before another battle replaces them.
    LogWithProgress(event, parameters);
}

// Differs from the foray for parts in the event's name alone; a new parameter belongs in
// LogForayReward so that both get it.
void AnalyticsTracker::LogRewardFoodForay(int chapterIndex, int attackPower, int defencePower,
                                          std::int64_t quantity) {
    LogForayReward("REWARD_FOOD_FORAY", chapterIndex, attackPower, defencePower, quantity);
}

void AnalyticsTracker::LogRewardPartForay(int chapterIndex, int attackPower, int defencePower,
                                          std::int64_t quantity) {
    LogForayReward("REWARD_PART_FORAY", chapterIndex, attackPower, defencePower, quantity);
}

// --- what comes in and goes out

void AnalyticsTracker::LogGoldOutcome(int gems, const std::string& spentOn) {
    // The amount goes out twice, once as Gold and once under a name that holds the purpose: 50
    // spent on "X" gives Gold = 50 and Gold_X = 50.
    LogWithProgress("GOLD_OUTCOME", {{"Gold", gems}, {"SpendOn", spentOn}, {"Gold_" + spentOn, gems}});
    // Built anew for the second service, which gets the amount as the event's value and has no
    // parameter named after the purpose.
    Parameters parameters = {{"Gold", gems}, {"SpendOn", spentOn}};
    Add(parameters, DayOld());
    Add(parameters, CampaignMax());
    SocialNetwork::Event("spent_credits", gems, parameters);
}

void AnalyticsTracker::LogGoldIncome(std::int64_t gems, const std::string& source) {
    // Follows the same double naming as spending, but adds no progress and goes to Analytics
    // alone.
    Analytics::Event("GOLD_INCOME", {{"Gold", gems}, {"Source", source}, {"Gold_" + source, gems}});
}

void AnalyticsTracker::LogFoodIncome(std::int64_t food) {
    Analytics::Event("FOOD_INCOME", {{"Food", food}});
}

void AnalyticsTracker::LogFoodOutcomeBuilding(std::int64_t food) {
    // Food spent has three events of the same shape, one for each use, and calls the amount
    // Quantity; food earned calls it Food and carries no progress.
    LogWithProgress("FOOD_OUTCOME_BUILDING", {{"Quantity", food}});
}

void AnalyticsTracker::LogFoodOutcomeWeapon(std::int64_t food) {
    LogWithProgress("FOOD_OUTCOME_WEAPON", {{"Quantity", food}});
}

void AnalyticsTracker::LogFoodOutcomeVehicle(std::int64_t food) {
    LogWithProgress("FOOD_OUTCOME_VEHICLE", {{"Quantity", food}});
}

void AnalyticsTracker::LogPartIncome(const std::string& partName, std::int64_t quantity) {
    Analytics::Event("PART_INCOME", {{"Type", partName}, {"Quantity", quantity}});
}

// --- base and workshops

void AnalyticsTracker::LogUpgradeBuilding(const std::string& buildingName, int level) {
    // Put together by hand because the foray figures have to follow DayOld and CampaignMax, while
    // LogWithProgress would place those two last. The event carries nine parameters.
    Parameters parameters = {{"BuildingName", buildingName}, {"CurrentLevel", level}};
    Add(parameters, DayOld());
    Add(parameters, CampaignMax());
    Add(parameters, {{"GrindTotal", User().GetTotalForay()}});
    Add(parameters, Grind());
    Add(parameters, {{"GrindAvg", User().GetForaysPerDay()}});
    Analytics::Event("UPGRADE_BUILDING", parameters);
}

void AnalyticsTracker::LogUpgradeVehicle(const std::string& vehicleName, int level,
                                         const std::string& vehicleType) {
    // Sends no progress figures, unlike the upgrade of a building; the same holds for weapons
    // below.
    Analytics::Event("UPGRADE_VEHICLE",
                     {{"VehicleName", vehicleName}, {"CurrentLevel", level}, {"VehicleType", vehicleType}});
}

void AnalyticsTracker::LogUpgradeWeapon(const std::string& weaponName, int level,
                                        const std::string& weaponType) {
    Analytics::Event("UPGRADE_WEAPON",
                     {{"WeaponName", weaponName}, {"CurrentLevel", level}, {"WeaponType", weaponType}});
}

void AnalyticsTracker::LogCraftVehicle(const std::string& itemName, int level) {
    Analytics::Event("CRAFT_VEHICLE", {{"ItemName", itemName}, {"Level", level}});
}

void AnalyticsTracker::LogCraftWeapon(const std::string& itemName, int level, int baseLevel) {
    Analytics::Event("CRAFT_WEAPON", {{"ItemName", itemName}, {"Level", level}, {"BaseLevel", baseLevel}});
}

void AnalyticsTracker::LogFastCraft(int gems, double seconds) {
    // Gems go out as UsedGold here and in FAST_UPGRADE, but as Gold in the other events that
    // report them.
    Analytics::Event("FAST_CRAFT", {{"UsedGold", gems}, {"SkipTime", seconds}});
}

void AnalyticsTracker::LogFastUpgrade(int gems, double seconds) {
    Analytics::Event("FAST_UPGRADE", {{"UsedGold", gems}, {"SkipTime", seconds}});
}

void AnalyticsTracker::LogCallSurvival(int survivors, int gems) {
    // The parameter's spelling is one of those the reports depend on; correcting it would split
    // the figures between two names.
    Analytics::Event("CALL_SURVIVAL", {{"Surivors", survivors}, {"Gold", gems}});
}

void AnalyticsTracker::LogGrowFoodInFarm(int minutes) {
    Analytics::Event("GROW_FOOD_INFARM", {{"TimeFrame", minutes}});
}

void AnalyticsTracker::LogCollectFoodInFarm(int minutes, std::int64_t quantity) {
    // Carries the same TimeFrame as the event for growing, and adds the yield and the player's
    // progress, which that one lacks.
    LogWithProgress("COLLECT_FOOD_INFARM", {{"TimeFrame", minutes}, {"Quantity", quantity}});
}

void AnalyticsTracker::LogCollectScavengerReward(std::int64_t quantity) {
    LogWithProgress("COLLECT_SCAVENGER_REWARD", {{"Quantity", quantity}});
}

// --- shop and missions of the day

void AnalyticsTracker::LogBuyItemInShop(const std::string& item, int gems, const std::string& shopType) {
    // A purchase carries progress, a mere look at an item does not. The kind of shop is ShopType
    // here, while LogViewItemInShop sends its type as Type.
    LogWithProgress("BUY_ITEM_IN_SHOP", {{"Gold", gems}, {"Item", item}, {"ShopType", shopType}});
}

void AnalyticsTracker::LogViewItemInShop(const std::string& item, const std::string& type) {
    Analytics::Event("VIEW_ITEM_IN_SHOP", {{"Item", item}, {"Type", type}});
}

void AnalyticsTracker::LogViewTabInShop(int tab) {
    Analytics::Event("VIEW_TAB_IN_SHOP", {{"TabID", tab}});
}

void AnalyticsTracker::LogBannerClick(const std::string& banner) {
    Analytics::Event("BANNER_CLICK", {{"Banner", banner}});
}

void AnalyticsTracker::LogViewDailyMission(const std::string& mission) {
    Analytics::Event("VIEW_DAILY_MISSION", {{"Mission", mission}});
}

// --- the program's own life

void AnalyticsTracker::OnCreate() {
    Analytics::Event("app_open");
}

void AnalyticsTracker::OnQuit() {
    // A stored value other than zero means that an earlier quit has reported already. If the first
    // session lasted 312.5 seconds, that number is kept and later quits return here, so the
    // property keeps describing the first session.
    if (Saved::GetFloat("first_session_time") != 0) return;
    const float seconds = float(Time::Real());
    Saved::SetFloat("first_session_time", seconds);
    Analytics::SetUserProperty("FirstSessionTime", Format("{0:F}", seconds));
}

COMPONENT(AnalyticsTracker);

}  // namespace rovane
