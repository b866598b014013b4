/*
 * Works out what the player should want next from the weapons, blueprints and vehicles in his user
 * data. One ranking of weapons, cut to the seats of a column, feeds the rest: the blueprint search
 * measures against its last entry, and the limit check and the wish text walk through it. Nothing
 * here changes the user data, so the answers follow its current state.
 */
#include <algorithm>
#include <functional>
#include <tuple>

#include "Player.h"
#include "core/Format.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BuildingInfo.h"

// What he has, and what he would like to have.
using namespace rovane;

constexpr int Seats = 20;  // of the largest column that fits together
constexpr int LevelsAboveBlueprint = 3;
constexpr const char* Lure = "PIPE_BOMB_RARE1";  // kills nobody

static int GetRarity(const std::string& weapon) {
    return int(Single<GameConfig>().m_weaponCfg[weapon]->Rarity);
}

// The upgrade table caps the result: with 10 levels, a blueprint of 5 gives 8, but one of 9 gives
// 10, not 12.
static int GetLimitFrom(int blueprint) {
    return std::min(Single<GameConfig>().GetUpgradeLevelCount("SWORD"), blueprint + LevelsAboveBlueprint);
}

int Player::GetLimit(const Weapon& weapon) const {
    return GetLimitFrom(weapon->BaseLevel);
}

std::vector<Player::Weapon> Player::GetBestWeapons() const {
    std::vector<Weapon> best;
    for (const Weapon& weapon : user.ListWeapon)
        if (weapon->Level > 0 && weapon->WeaponName != Lure) best.push_back(weapon);
    const auto worth = [this](const Weapon& weapon) {
        return std::tuple(GetLimit(weapon), GetRarity(weapon->WeaponName), weapon->Level);
    };
    // Sorts best first, by limit, then rarity, then level; FindBetterBlueprint relies on the worst
    // weapon being last.
    std::ranges::stable_sort(best, std::greater(), worth);
    if (best.size() > Seats) best.resize(Seats);
    return best;
}

Shared<BlueprintData> Player::FindBetterBlueprint() const {
    const auto worth = [](const BlueprintData& blueprint) {
        return std::pair(blueprint.BaseLevel, GetRarity(blueprint.Name));
    };
    Shared<BlueprintData> best;
    // Has must come before worth, because GetRarity dereferences the config entry. On a tie the
    // earlier blueprint stays.
    for (const Shared<BlueprintData>& each : user.ListBlueprint)
        if (each->Quantity > 0 && each->Name != Lure && Single<GameConfig>().m_weaponCfg.Has(each->Name) &&
            (!best || worth(*each) > worth(*best)))
            best = each;
    const std::vector<Weapon> own = GetBestWeapons();
    // With a seat still free, any usable blueprint will do; this also keeps back() off an empty
    // list.
    if (!best || own.size() < Seats) return best;
    const int limit = GetLimitFrom(best->BaseLevel);
    const Weapon& worst = own.back();
    // Level is left out and a tie is not better: limit 8 and rarity 3 against the same pair gives
    // null.
    const bool isBetter =
        std::pair(limit, GetRarity(best->Name)) > std::pair(GetLimit(worst), GetRarity(worst->WeaponName));
    return isBetter ? best : nullptr;
}

// True as well when he has no weapons that count.
bool Player::IsAtLimit() const {
    return std::ranges::all_of(GetBestWeapons(),
                               [this](const Weapon& each) { return each->Level == GetLimit(each); });
}

// The first wish that applies wins, so a new blueprint is named only once no chosen weapon is
// below its limit.
std::string Player::GetWish() const {
    if (const Goal goal = FindGoal(); goal.map) return Format("{0} at level {1}", goal.name, goal.level);
    const std::vector<Weapon> weapons = GetBestWeapons();
    const auto unfinished = std::ranges::count_if(
        weapons, [this](const Weapon& weapon) { return weapon->Level < GetLimit(weapon); });
    if (unfinished > 0) return Format("{0} weapons to their limit", int(unfinished));
    if (const auto blueprint = FindBetterBlueprint()) return "a better " + blueprint->Name;
    for (const Vehicle& vehicle : user.ListVehicle)
        if (vehicle->Level < Single<GameConfig>().GetUpgradeLevelCount(vehicle->Name))
            return "a better " + vehicle->Name;
    return "nothing";
}

// An item that isn't found counts as 0, so callers need no null check.
int Player::Count(const char* item) const {
    const Shared<VPTTData> found = user.FindItem(item);
    return found ? found->Quantity : 0;
}

int Player::GetLevel(const char* building) const {
    const Shared<BuildingInfo> found = user.FindBuilding(building);
    return found ? found->Level : 0;
}
