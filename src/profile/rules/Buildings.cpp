/*
 * Checks whether a building can be put up or raised, starts the timed work and completes it. The
 * checks and UpgradeBuilding answer with the key of a refusal, or an empty string when all is
 * well. UpgradeBuilding takes the food and sets EndBuildingTime; FinishBuilding later raises the
 * level, clears that time and hands back the gems and experience. The time is the shared state:
 * while one building in ListBuilding has it set, no other work starts.
 */
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"

// Buildings go up and grow one at a time. A timer stays set after its end until the work is completed.
namespace rovane {

static constexpr const char* oneAtATime = "Mes_ChiCoTheNangCapHoacXayDung1CongTrinh1Luc"_text;

// A default DateTime means no work. The clock is not read, so work that has run out still blocks
// the next until FinishBuilding clears it.
static bool IsAtWork(const BuildingInfo& building) {
    return building.EndBuildingTime != DateTime();
}

List<Shared<BuildingInfo>> UserInfo::GetBuildingsUnderConstruction() const {
    auto found = List<Shared<BuildingInfo>>::Empty();
    for (const Shared<BuildingInfo>& each : ListBuilding)
        if (IsAtWork(*each)) found.Add(each);
    return found;
}

// A building counts as soon as it is in the list, whatever its level, so one still going up takes
// a place. Only farm fields get their limit from the farm's value; other kinds keep the default of
// KindCount.
UserInfo::KindCount UserInfo::CountBuildings(const std::string& name) const {
    KindCount count;
    for (const Shared<BuildingInfo>& each : ListBuilding) count.owned += each->Name == name;
    if (name == "B_FarmField"_building) count.allowed = int(GetBuildingValue("B_Farm"_building));
    return count;
}

// Gives the headquarters level that is lacking, or 0 when nothing is. With needs of {1, 3}, level
// 1 looks at the 3: headquarters at 2 give 3, at 3 they give 0. The level must not be negative, as
// only the upper end is checked.
int UserInfo::GetMissingHeadquarters(const BuildingCfg& cfg, int level) const {
    const Shared<BuildingInfo> headquarters = FindBuilding("B_Headquarters"_building);
    if (!headquarters || level >= cfg.ListHeadQuatersReq.Count()) return 0;
    const int needed = cfg.ListHeadQuatersReq[level];
    return headquarters->Level < needed ? needed : 0;
}

// Only checks, and changes nothing. The first hindrance found is the one reported, so the order
// decides what the player reads. Level 0 stands for the step from nothing to the first level.
std::string UserInfo::CheckConstructBuilding(const std::string& name) const {
    const GameConfig& config = Single<GameConfig>();
    if (ListBuilding.IsEmpty()) return "ChuaGetBuilding"_text;
    if (!GetBuildingsUnderConstruction().IsEmpty()) return oneAtATime;
    const Shared<BuildingCfg> cfg = config.m_buildingCfg.Find(name);
    if (!cfg) return "BuildingNotExist"_text;
    if (GetMissingHeadquarters(*cfg, 0) > 0) return "UpgradeHeadquaterToUnlock"_text;
    const bool isField = name == "B_FarmField"_building;
    // Asked before the counting, because the number of fields allowed comes from the farm.
    if (isField && !FindBuilding("B_Farm"_building)) return "NeedBuildFarmFirst"_text;
    if (CountBuildings(name).IsFull()) return isField ? "MaxFarmFieldCanBuild"_text : "BuildingExist"_text;
    return cfg->GetUpgradeCostByLevel(0) ? "" : "BuildingNotExist"_text;
}

/// Whether the headquarters have the level that the building's next step asks for; for the headquarters
/// themselves that is the player's. None: it asks for no level.
static std::optional<bool> HasLevelFor(const BuildingInfo& building, const BuildingCfg& cfg,
                                       const UserInfo& user) {
    const Shared<BuildingInfo> headquarters = user.FindBuilding("B_Headquarters"_building);
    const bool isHeadquarters = building.Name == "B_Headquarters"_building;
    const List<int>& needs = isHeadquarters ? cfg.ListUserLvlReq : cfg.ListHeadQuatersReq;
    // The current level is the index of the next step: at level 2, needs[2] is what the step to 3
    // asks for. A list that ends earlier asks for nothing.
    if (!headquarters || building.Level < 0 || building.Level >= needs.Count()) return {};
    return (isHeadquarters ? user.Gamer->Level : headquarters->Level) >= needs[building.Level];
}

std::string UserInfo::UpgradeBuilding(const std::string& id, bool isInstant) {
    const Shared<BuildingInfo> building = FindById(&BuildingInfo::ID, id, ListBuilding);
    if (!building || !Gamer) return "BuildingNotExist"_text;
    if (IsAtWork(*building)) return "BuildingIsUpgrading"_text;
    if (!isInstant && !GetBuildingsUnderConstruction().IsEmpty()) return oneAtATime;
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(building->Name);
    if (!cfg) return "BuildingNotExist"_text;
    if (cfg->IsHighest(building->Level)) return "BuildingMaxLevel"_text;
    if (!HasLevelFor(*building, *cfg, *this).value_or(true))
        return building->Name == "B_Headquarters"_building ? "UserUpLevelToUnlock"_text
                                                           : "UpgradeHeadquaterToUnlock"_text;
    const Shared<ResourcesValue> cost = cfg->GetUpgradeCostByLevel(building->Level);
    if (!cost) return "BuildingCanNotUpgrade"_text;
    if (isInstant) return "Mes_NotEnoughResource"_text;
    // Paying comes after all other checks, so a refusal above costs nothing, and a refusal by
    // PayCost leaves level and timer as they were.
    if (std::string refusal = PayCost({.food = cost->Food}); !refusal.empty()) return refusal;

    Effects& effects = Single<Session>().GetEffects();
    if (cost->Food > 0) effects.LogFoodOutcomeBuilding(cost->Food);
    // With a time, the level stays until FinishBuilding. Without one it rises at once and no timer
    // is set, so there is nothing left to finish.
    if (cost->Time > 0)
        building->EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(cost->Time);
    else
        ++building->Level;
    effects.RefreshTopBar(true);
    return "";
}

// Not the same test as in UpgradeBuilding: food must exceed the cost, so 100 against 100 is false,
// and a step without a level on record counts as no. Running work is not looked at.
bool UserInfo::CanUpgradeBuilding(const Shared<BuildingInfo>& building) const {
    if (!building || !Gamer) return false;
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(building->Name);
    const Shared<ResourcesValue> cost = cfg ? cfg->GetUpgradeCostByLevel(building->Level) : nullptr;
    return cost && Gamer->Food > cost->Food && HasLevelFor(*building, *cfg, *this).value_or(false);
}

UserInfo::Work<BuildingInfo> UserInfo::FinishBuilding(const Shared<BuildingInfo>& building) {
    const GameConfig& config = Single<GameConfig>();
    Work<BuildingInfo> work{"", building};
    const auto refuse = [&work](const char* key) {
        work.refusal = key;
        return work;
    };
    if (!building || !Gamer) return refuse("BuildingNotExist"_text);
    // No work is no refusal: a second call for the same building returns here and cannot raise the
    // level twice.
    if (!IsAtWork(*building)) return work;
    const Shared<BuildingCfg> cfg = config.m_buildingCfg.Find(building->Name);
    if (!cfg) return refuse("BuildingNotExist"_text);
    if (!cfg->GetUpgradeCostByLevel(building->Level)) return refuse("BuildingCanNotUpgrade"_text);
    // With 30 seconds to go, the price is that of 30 seconds. If the end was 5 seconds ago, left
    // is -5 and no gems are asked.
    const double left = (building->EndBuildingTime - ServerNow()).TotalSeconds();
    if (left > 0) work.gems = GameConfig::GetGemCost(Truncate(left));
    if (Gamer->Gem < work.gems) return refuse("NotEnoughGem"_text);

    ++building->Level;
    building->EndBuildingTime = DateTime();
    Effects& effects = Single<Session>().GetEffects();
    // Read before GoOnAfter, so that GoOnAfterUpgrade below gets the same step, whatever the first
    // call does.
    const std::string step = GetStepAtHand(*this);
    GoOnAfter(Deed::BuildingStands, *this, step);
    effects.CelebrateBuilding(building->ID);
    // The level has already been raised, so 1 means newly built. An upgrade from 2 asks for the
    // experience of level 3.
    if (building->Level == 1) {
        work.exp = config.GetCraftExp(building->Name, 1);
        effects.ShowNotice("Mes_FinishConstructBuilding"_text, building->Name);
    } else {
        work.exp = config.GetUpgradeExp(building->Name, building->Level);
        GoOnAfterUpgrade(*this, step);
        effects.ShowNotice("Mes_FinishUpgradeBuilding"_text, building->Name);
    }
    return work;
}

}  // namespace rovane
