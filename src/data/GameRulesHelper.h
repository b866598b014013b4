#pragma once

#include "core/Class.h"

namespace rovane {

struct BlueprintData;
struct BuildingInfo;
struct HopData;
struct PhanThuong;
struct RequirementInfo;
struct WeaponData;

/// Every random roll of the rules. Whole numbers never reach their upper bound.
struct GameRulesHelper {
    static int GetRandom(int min, int max);
    static int GetRandom(int max);
    /// An entry, or the initial value when there is none.
    template <class T>
    static T GetRandom(const List<T>& list) {
        return list.IsEmpty() ? T() : list[GetRandom(list.Count())];
    }
    static float GetRandomFloat(float min, float max);        // both included
    static double RandomGaussian(int mean, float deviation);  // called by nothing
    /// As many different numbers below n as there are, up to `count`.
    static List<int> GetRandomDistinctIndices(int n, int count);
    /// By their `Tyle`; none when nothing can be picked.
    static Shared<PhanThuong> PickWeightedReward(const List<Shared<PhanThuong>>& rewards);
    static Shared<HopData> RollBonusBox(const std::string& key);
    /// Raises the counts in place by what the scouting hut gives, and returns the same list.
    static List<Shared<PhanThuong>> ApplyScoutingBonus(const List<Shared<BuildingInfo>>& buildings,
                                                       const List<Shared<PhanThuong>>& rewards);
    static bool IsScoutingHut(const BuildingInfo& building);
};

/// One entry of the list of what can be crafted: a weapon that is being made, or a blueprint.
struct CraftItemData {
    Shared<rovane::WeaponData> WeaponData;  // none: nobody works on it yet
    Shared<BlueprintData> BluePrintData;
    Shared<rovane::RequirementInfo> RequirementInfo;
};

}  // namespace rovane
