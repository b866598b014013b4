/*
 * Copies and combines the requirements of actions, and describes their fields and those of
 * resource bundles.
 */
#include "data/RequirementInfo.h"

#include <algorithm>

#include "data/GameConfig.h"
#include "data/PhanThuong.h"

namespace rovane {

Shared<RequirementInfo> RequirementInfo::Clone() const {
    Shared<RequirementInfo> copy = New<RequirementInfo>(*this);
    // The member-wise copy still points at the same rewards, so they are cloned here; otherwise
    // changing a cost in the copy would change the original.
    copy->ListComponent = ListComponent ? CloneRewards(ListComponent) : List<Shared<PhanThuong>>::Empty();
    return copy;
}

void RequirementInfo::Merge(const RequirementInfo& other) {
    // Times are not summed: 60 and 90 seconds give 90.
    Time = std::max(Time, other.Time);
    WorkShopLvl = std::max(WorkShopLvl, other.WorkShopLvl);
    List<Shared<PhanThuong>> both = ListComponent.Copy();
    both.AddAll(other.ListComponent);
    ListComponent = GameConfig::MergeRewards(both);  // makes copies
}

void RequirementInfo::Describe(Class<RequirementInfo>& c) {
    FIELD(Time);
    FIELD(WorkShopLvl);
    FIELD(ListComponent);
}

void ResourcesValue::Describe(Class<ResourcesValue>& c) {
    FIELD(Scraps);
    FIELD(Food);
    FIELD(Fuel);
    FIELD(Survivor);
    FIELD(Gem);
    FIELD(Time);
}

}  // namespace rovane
