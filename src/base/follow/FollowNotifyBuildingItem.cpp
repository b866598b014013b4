/*
 * Shows over a building whether it can be upgraded and whether it can craft. Set chooses the
 * signs, and SetFollow ties them to the building at a given offset.
 */
#include "base/follow/FollowNotifyBuildingItem.h"

#include "base/BaseMapScreen.h"
#include "engine/widgets/Grid.h"
#include "ui/show/GUIFollow3D.h"

namespace rovane {

void FollowNotifyBuildingItem::Set(bool canUpgrade, bool canCraft) {
    UpgradeObj->SetActive(canUpgrade);
    CraftObj->SetActive(canCraft);
    // Comes after both switches, so that the grid is laid out for the signs now showing.
    ItemRoot->Reposition();
}

void FollowNotifyBuildingItem::SetFollow(const Ref<Object>& building, float x, float y, float z) {
    Follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    Follow->SetTarget(building, {x, y, z});
}

void FollowNotifyBuildingItem::Describe(Class<FollowNotifyBuildingItem>& c) {
    FIELD(UpgradeObj).Needed();
    FIELD(CraftObj).Needed();
    FIELD(ItemRoot).Needed();
    FIELD(Follow).Needed();
}
COMPONENT(FollowNotifyBuildingItem);

}  // namespace rovane
