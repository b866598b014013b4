#pragma once

#include "base/follow/FollowTimer.h"

namespace rovane {

struct BuildingInfo;

/// Over a building that is being built or upgraded.
class FollowBuildingItem final : public FollowTimer {
public:
    void SetData(const Shared<BuildingInfo>& data, const Ref<Object>& building);
    static void Describe(Class<FollowBuildingItem>& c);

protected:
    DateTime GetEnd() const override;
    void Finish() override;

private:
    Shared<BuildingInfo> mBuildingData;
};

}  // namespace rovane
