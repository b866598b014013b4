/*
 * Feeds the shared timer with one building: where to stand, how long the work takes, when it ends
 * and how to finish it. SetData must come first, as GetEnd and Finish use the stored building
 * unchecked.
 */
#include "base/follow/FollowBuildingItem.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "workshop/BuildingWork.h"

namespace rovane {

void FollowBuildingItem::SetData(const Shared<BuildingInfo>& data, const Ref<Object>& building) {
    // Noted before the assignment below, so that SetLong runs on the first binding only.
    const bool wasBound = bool(mBuildingData);
    mBuildingData = data;
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(data->Name);
    const Shared<ResourcesValue> cost = cfg ? cfg->GetUpgradeCostByLevel(data->Level) : nullptr;
    // The length is the upgrade time for the present level, or -1 where no config or cost is
    // found.
    Begin(building, data->Name, {0, 3, -3.5f}, cost ? cost->Time : -1);
    if (!wasBound) SetLong();  // its card lies above the buttons
}

DateTime FollowBuildingItem::GetEnd() const {
    return mBuildingData->EndBuildingTime;
}

void FollowBuildingItem::Finish() {
    FinishWork(mBuildingData);
}

void FollowBuildingItem::Describe(Class<FollowBuildingItem>& c) {
    c.Base<FollowTimer>();
}
COMPONENT(FollowBuildingItem);

}  // namespace rovane
