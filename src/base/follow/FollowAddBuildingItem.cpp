#include "base/follow/FollowAddBuildingItem.h"

#include "base/BaseMapScreen.h"
#include "base/buildings/PlaceableBuilding.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/GUIFollow3D.h"
#include "workshop/BusyWorkshop.h"

namespace rovane {

void FollowAddBuildingItem::Set(const Action& onOKClick, const Action& onCancelClick) {
    onOK = onOKClick;
    onCancel = onCancelClick;
}

void FollowAddBuildingItem::SetFollow(const Ref<Object>& building) {
    Follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    Follow->SetTarget(building);
    placed = building->Get<PlaceableBuilding>();
}

/// Not there, or not now.
void FollowAddBuildingItem::OnFrame() {
    const bool isMisplaced = placed && placed->OverlapStateObj && placed->OverlapStateObj->IsActiveSelf();
    ShowLocked(OkBtn, isMisplaced || !User().GetBuildingsUnderConstruction().IsEmpty());
}

void FollowAddBuildingItem::Describe(Class<FollowAddBuildingItem>& c) {
    FIELD(Follow).Needed();
    FIELD(OkBtn).Needed();
    METHOD(OnOKBtnClick);
    METHOD(OnCancelBtnClick);
}
COMPONENT(FollowAddBuildingItem);

}  // namespace rovane
