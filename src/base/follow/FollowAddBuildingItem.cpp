#include "base/follow/FollowAddBuildingItem.h"

#include "base/BaseMapScreen.h"
#include "ui/show/GUIFollow3D.h"

namespace rovane {

void FollowAddBuildingItem::Set(const Action& onOKClick, const Action& onCancelClick) {
    onOK = onOKClick;
    onCancel = onCancelClick;
}

void FollowAddBuildingItem::SetFollow(const Ref<Object>& building) {
    Follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    Follow->SetTarget(building);
}

void FollowAddBuildingItem::Describe(Class<FollowAddBuildingItem>& c) {
    FIELD(Follow).Needed();
    METHOD(OnOKBtnClick);
    METHOD(OnCancelBtnClick);
}
COMPONENT(FollowAddBuildingItem);

}  // namespace rovane
