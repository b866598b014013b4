#pragma once

#include "core/Class.h"

namespace rovane {

struct PhanThuong;

/// What an action needs.
struct RequirementInfo {
    int Time = 0;  // seconds of work
    int WorkShopLvl = 0;
    List<Shared<PhanThuong>> ListComponent;

    /// A deep copy; its list is never none.
    Shared<RequirementInfo> Clone() const;
    /// Both together: the longer time, the higher workshop, all costs.
    void Merge(const RequirementInfo& other);

    static void Describe(Class<RequirementInfo>& c);
};

/// A bundle of base resources; a building's upgrade cost.
struct ResourcesValue {
    int Scraps = 0;
    int Food = 0;
    int Fuel = 0;
    int Survivor = 0;
    int Gem = 0;
    int Time = 0;  // seconds of work

    static void Describe(Class<ResourcesValue>& c);
};

}  // namespace rovane
