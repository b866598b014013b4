/*
 * Keeps the buttons beside a building while it is being placed. SetFollow ties them to the
 * building, and OnFrame then locks or frees the OK button and hangs the buttons anew, as building
 * and camera may have moved.
 */
#include "base/follow/FollowAddBuildingItem.h"

#include "base/BaseMapScreen.h"
#include "base/buildings/PlaceableBuilding.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/GUIFollow3D.h"
#include "ui/show/StaysInView.h"
#include "workshop/BusyWorkshop.h"

namespace rovane {

void FollowAddBuildingItem::Set(const Action& onOKClick, const Action& onCancelClick) {
    onOK = onOKClick;
    onCancel = onCancelClick;
}

void FollowAddBuildingItem::SetFollow(const Ref<Object>& building) {
    Follow->Cam3D = BaseMapScreen::Instance()->GetCam3D();
    Follow->SetTarget(building);
    // May be empty; PlaceButtons and OnFrame both check for that.
    placed = building->Get<PlaceableBuilding>();
    PlaceButtons();
}

/// Below the building, or above it near the lower border: he drags it by what he sees of it.
void FollowAddBuildingItem::PlaceButtons() {
    const Ref<Collider> body = placed ? placed->GetObject().Get<Collider>() : nullptr;
    if (!body || !Follow->Cam3D || !Follow->Cam2D) return;
    // Takes a place in the world through the screen into this object's own units and keeps the
    // height alone.
    const auto getHeight = [this](Vec3 place) {
        return GetObject().ToLocal(Follow->Cam2D->FromScreen(Follow->Cam3D->ToScreen(place))).y;
    };
    constexpr float Away = 76;
    const Bounds& bounds = body->GetBounds();
    const Vec3 low = bounds.Min(), high = bounds.Max(), middle = placed->GetObject().GetPosition();
    const float own = getHeight(middle);
    // Both offsets count from the building's own height. With that at 10, the lower edge at -30
    // and the upper at 90, they are -30 - 10 - 76 = -116 and 90 - 10 + 76 = 156.
    Buttons->HangAt({0, getHeight({middle.x, low.y, low.z}) - own - Away, 0},
                    {0, getHeight({middle.x, high.y, high.z}) - own + Away, 0});
}

/// Not there, or not now.
void FollowAddBuildingItem::OnFrame() {
    const bool isMisplaced = placed && placed->OverlapStateObj && placed->OverlapStateObj->IsActiveSelf();
    ShowLocked(OkBtn, isMisplaced || !User().GetBuildingsUnderConstruction().IsEmpty());
    PlaceButtons();
}

void FollowAddBuildingItem::Describe(Class<FollowAddBuildingItem>& c) {
    FIELD(Follow).Needed();
    FIELD(Buttons).Needed();
    FIELD(OkBtn).Needed();
    METHOD(OnOKBtnClick);
    METHOD(OnCancelBtnClick);
}
COMPONENT(FollowAddBuildingItem);

}  // namespace rovane
