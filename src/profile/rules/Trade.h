/*
 * Carries an item through its work by three fields: Level is what it has, NextLevel what it is
 * becoming, FinishTime when that is due. CheckUpgrade decides whether work may begin and
 * StartUpgrade pays and sets the goal. FinishUpgrade then finds the item and lets Complete raise
 * its level, for gems if it is early. The templates reach lists, fields, texts and config through
 * the member pointers in Trade<R>. HasCraftable and HasUpgradable only look, for the badges.
 */
#pragma once

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"

// Weapons and vehicles are crafted from blueprints and upgraded level by level. Both take time, which gems
// shorten, and go by the same rules: these. Trade<R> has what tells the two apart.
namespace rovane {

// Left without a body, so that using these rules with a type that has no specialization below
// doesn't compile.
template <class R>
struct Trade;

// The pointers to members are applied with `.*`: `item.*Trade<R>::id` is the WeaponID here and the
// ID of a vehicle below. Both specializations must offer the same names, or the templates fail for
// one of them.
template <>
struct Trade<WeaponData> {
    static constexpr const char* workshop = "B_WeaponWorkshop"_building;
    static constexpr const char* workshopTooLow = "NotEnoughWeaponBuilding"_text;
    static constexpr const char* onlyOneUpgrade = "Mess_KhongTheUpgradeNhieuVuKhiCungLuc"_text;
    static constexpr const char* isLastLevel = "Mes_WeaponMaxLevel"_text;
    static constexpr auto id = &WeaponData::WeaponID;
    static constexpr auto code = &WeaponData::WeaponName;
    static constexpr auto owned = &UserInfo::ListWeapon;
    static constexpr auto kinds = &GameConfig::m_weaponCfg;
    // Called without an object, unlike logFood, which needs the session's Effects. It gives the
    // requirement for leaving the level passed in.
    static constexpr auto findUpgrade = &GameConfig::GetWeaponUpgradeRequirement;
    static constexpr auto logFood = &Effects::LogFoodOutcomeWeapon;
    static constexpr Deed made = Deed::WeaponMade, better = Deed::WeaponBetter;
    static bool IsAtLimit(const WeaponData& weapon) { return weapon.IsAtLimit(); }  // of its blueprint
};

template <>
struct Trade<VehicleData> {
    static constexpr const char* workshop = "B_Vehicle"_building;
    static constexpr const char* workshopTooLow = "NotEnoughVehicleBuilding"_text;
    static constexpr const char* onlyOneUpgrade = "Mess_KhongTheUpgradeNhieuXeCungLuc"_text;
    static constexpr const char* isLastLevel = "Mess_VehicleUpgradeMaxLevel"_text;
    static constexpr auto id = &VehicleData::ID;
    static constexpr auto code = &VehicleData::Name;
    static constexpr auto owned = &UserInfo::ListVehicle;
    static constexpr auto kinds = &GameConfig::m_vehicleCfg;
    static constexpr auto findUpgrade = &GameConfig::GetUpgradeRequirement;
    static constexpr auto logFood = &Effects::LogFoodOutcomeVehicle;
    static constexpr Deed made = Deed::VehicleMade, better = Deed::VehicleBetter;
    // Vehicles have no limit from a blueprint; for them a missing requirement is what ends the
    // upgrades.
    static bool IsAtLimit(const VehicleData&) { return false; }
};

template <class R>
bool IsOwned(const R& item) {
    return item.Level >= 1 && !(item.*Trade<R>::id).empty();
}
// Holds on after FinishTime has passed, until Complete clears the fields. Work that is due but not
// collected therefore still blocks new work.
template <class R>
bool IsCrafting(const R& item) {
    return item.Level == 0 && item.NextLevel > 0 && item.FinishTime != DateTime();
}
// An item at Level 2 with NextLevel 3 and a time set is upgrading; Level 0 belongs to IsCrafting,
// so the two never hold at once.
template <class R>
bool IsUpgrading(const R& item) {
    return item.Level >= 1 && item.Level < item.NextLevel && item.FinishTime != DateTime();
}

// The list is new but shares its items with the player's own, so a change to one shows in both.
template <class R>
List<Shared<R>> FindAll(const UserInfo& user, bool (*test)(const R&)) {
    List<Shared<R>> found = List<Shared<R>>::Empty();
    for (const Shared<R>& each : user.*Trade<R>::owned)
        if (test(*each)) found.Add(each);
    return found;
}
template <class R>
bool HasAny(const UserInfo& user, bool (*test)(const R&)) {
    const List<Shared<R>>& all = user.*Trade<R>::owned;
    return std::any_of(all.begin(), all.end(), [test](const Shared<R>& each) { return test(*each); });
}

/// Most work asks for a level of its workshop.
template <class R>
bool HasWorkshop(const UserInfo& user, int level) {
    // Work that asks for no level goes on even without the building.
    if (level < 1) return true;
    const Shared<BuildingInfo> workshop = user.FindBuilding(Trade<R>::workshop);
    return workshop && workshop->Level >= level;
}

// An empty refusal means that the upgrade may start. `isInstant` leaves out the tests for work in
// progress. The cost is not tested here; StartUpgrade finds that out when it pays.
template <class R>
UserInfo::WorkCheck CheckUpgrade(const UserInfo& user, const Shared<R>& item, bool isInstant) {
    using T = Trade<R>;
    if (!item || ((*item).*T::id).empty()) return {"Mes_InvalidRequest"_text};
    if (!isInstant) {
        if (HasAny(user, IsUpgrading<R>)) return {T::onlyOneUpgrade};
        if (HasAny(user, IsCrafting<R>)) return {"Mess_KhongTheCraftUpgradeCungLuc"_text};
        // The tests above look for running work by its fields; this one also turns away an item
        // with a goal or a future time that they don't recognize.
        if (item->FinishTime > ServerNow() || item->NextLevel >= 1) return {"Mes_InvalidRequest"_text};
    }
    const std::string& code = (*item).*T::code;
    const Shared<RequirementInfo> requirement = T::findUpgrade(code, item->Level);
    if (!requirement) return {T::isLastLevel};
    const auto kind = (Single<GameConfig>().*T::kinds).Find(code);
    if (!kind) return {"Mes_InvalidRequest"_text};
    // With 5 entries in LevelStats, level 5 is the last.
    if (item->Level >= kind->LevelStats.Count()) return {T::isLastLevel};
    const bool hasWorkshop = HasWorkshop<R>(user, requirement->WorkShopLvl);
    // When only the workshop is too low, the requirement goes along with the refusal. It is a
    // clone, not the config's own object.
    return {hasWorkshop ? "" : T::workshopTooLow, requirement->Clone()};
}

/// Pays for the next level; the answer is the refusal.
template <class R>
std::string StartUpgrade(UserInfo& user, R& item, const RequirementInfo& requirement) {
    // Pays before it touches the item, so a refusal leaves the item as it was. It checks nothing
    // else, so CheckUpgrade must come first.
    if (!requirement.ListComponent.IsEmpty()) {
        if (std::string refusal = user.PayCost(requirement.ListComponent); !refusal.empty()) return refusal;
        const std::int64_t food = UserInfo::SumResourceCosts(requirement.ListComponent).food;
        if (food > 0) (Single<Session>().GetEffects().*Trade<R>::logFood)(food);
    }
    // Level stays as it is until Complete; the gap between the two marks the work as running.
    item.NextLevel = item.Level + 1;
    item.FinishTime = ServerNow() + TimeSpan::FromSeconds(requirement.Time);
    return "";
}

/// Brings a craft or an upgrade to its end; the time that is left costs gems.
template <class R>
UserInfo::Work<R> Complete(UserInfo& user, const Shared<R>& item, bool isCraft, const char* notice) {
    const GameConfig& config = Single<GameConfig>();
    Effects& effects = Single<Session>().GetEffects();
    const std::string& code = (*item).*Trade<R>::code;
    UserInfo::Work<R> work{"", item};
    // Zero or less when the work is due, and then no gems are asked for.
    const double left = (item->FinishTime - ServerNow()).TotalSeconds();
    if (left > 0) work.gems = GameConfig::GetGemCost(Truncate(left));
    if (work.gems > 0) {
        // Paid before the level changes: a refusal returns with the work still running.
        work.refusal = user.PayCost({.gems = work.gems});
        if (!work.refusal.empty()) return work;
        effects.LogGoldOutcome(work.gems, "Time");
        isCraft ? effects.LogFastCraft(work.gems, left) : effects.LogFastUpgrade(work.gems, left);
    }
    // A second call finds no gap between the levels and gives no experience again.
    if (item->Level < item->NextLevel) {
        item->Level = item->NextLevel;
        item->NextLevel = 0;
        item->FinishTime = DateTime();
        // Counted by the level just reached, so it must follow the change of Level.
        work.exp = isCraft ? config.GetCraftExp(code, item->Level) : config.GetUpgradeExp(code, item->Level);
        user.ApplyRewards({.exp = work.exp});
    }
    if (work.gems > 0) effects.RefreshTopBar(true);
    effects.ShowNotice(notice, code);
    // Comes after the new level is set, because the rules of the tutorial look at the player's
    // items and their levels.
    GoOnAfter(isCraft ? Trade<R>::made : Trade<R>::better, user, effects.GetOpenTutorial());
    effects.RunBaseMapChecks();  // the guide may have waited for it
    return work;
}

// Asks again for the workshop that the upgrade needs. Level has not moved since the start, so the
// requirement found here is the one for the same step.
template <class R>
UserInfo::Work<R> FinishUpgrade(UserInfo& user, const std::string& id, const char* notice) {
    using T = Trade<R>;
    const Shared<R> item = FindById(T::id, id, user.*T::owned);
    if (!item) return {"Mes_InvalidRequest"_text};
    // An empty refusal with the item: a repeated request does no harm and gets no gain.
    if (item->NextLevel < 1) return {"", item};  // nothing runs
    const Shared<RequirementInfo> requirement = T::findUpgrade((*item).*T::code, item->Level);
    if (!requirement) return {"Mes_InvalidRequest"_text, item};
    if (!HasWorkshop<R>(user, requirement->WorkShopLvl)) return {T::workshopTooLow, item};
    return Complete(user, item, false, notice);
}

/// For the badge: whether some blueprint could be paid for. What else may stand in the way does not count.
template <class R>
bool HasCraftable(const UserInfo& user) {
    const GameConfig& config = Single<GameConfig>();
    if (!user.FindBuilding(Trade<R>::workshop) || !config.m_buildingCfg.Has(Trade<R>::workshop)) return false;
    return std::ranges::any_of(user.ListBlueprint, [&](const Shared<BlueprintData>& plan) {
        // The list of blueprints is not parted by kind, so `kinds` picks those that belong to this
        // workshop.
        return (config.*Trade<R>::kinds).Has(plan->Name) && user.CanAfford(*plan);
    });
}

/// For the badge: whether the next level of something owned could be paid for.
template <class R>
bool HasUpgradable(const UserInfo& user) {
    using T = Trade<R>;
    // A busy workshop keeps the badge dark, just as CheckUpgrade refuses a timed upgrade then.
    if (HasAny(user, IsUpgrading<R>) || HasAny(user, IsCrafting<R>) || !user.FindBuilding(T::workshop))
        return false;
    for (const Shared<R>& item : user.*T::owned) {
        if (T::IsAtLimit(*item)) continue;
        // Null when no further level is configured, which takes the item out of the count.
        const Shared<RequirementInfo> requirement = T::findUpgrade((*item).*T::code, item->Level);
        if (requirement && HasWorkshop<R>(user, requirement->WorkShopLvl) && requirement->ListComponent &&
            user.CanAfford(requirement->ListComponent))
            return true;
    }
    return false;
}

}  // namespace rovane
