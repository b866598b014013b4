#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Grid;
class GUIFollow3D;

/// Badges over a building: it can be upgraded, something can be crafted there.
class FollowNotifyBuildingItem final : public Component {
public:
    void Set(bool canUpgrade, bool canCraft);
    void SetFollow(const Ref<Object>& building, float x, float y, float z);

    static void Describe(Class<FollowNotifyBuildingItem>& c);

private:
    Ref<Object> UpgradeObj, CraftObj;
    Ref<Grid> ItemRoot;
    Ref<GUIFollow3D> Follow;
};

}  // namespace rovane
