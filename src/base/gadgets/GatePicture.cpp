/*
 * Puts the picture of the gate's camera into a widget's frame and switches that camera on and off.
 * Show finds the camera on first use and keeps it; callers ask IsCovered first and repeat Show to
 * follow popups that open and close.
 */
#include "base/gadgets/GatePicture.h"

#include "base/BaseMapControler.h"
#include "base/buildings/PlaceableBuilding.h"
#include "base/buildings/SurvivorGateBuilding.h"
#include "core/Format.h"
#include "data/player/BuildingInfo.h"
#include "engine/render/Camera.h"
#include "engine/tweens/TweenWidth.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/View3D.h"
#include "ui/popups/PopupBase.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

void GatePicture::UpdateViewportCam() {
    const Ref<BaseMapControler> map = BaseMapControler::Instance();
    if (!map) return;
    for (const Ref<PlaceableBuilding>& each : map->ListPlaceableBuilding) {
        if (!each || !each->BuildingData->Name.starts_with("B_SurvivorGate")) continue;
        const Ref<SurvivorGateBuilding> gate = each->GetObject().Get<SurvivorGateBuilding>();
        if (gate && gate->survivorCam) mViewportCam = gate->survivorCam->GetObject().Get<View3D>();
        // The search ends at the first gate, even one without a camera. Nothing is then stored,
        // and the next Show searches again.
        return;
    }
}

void GatePicture::Show(const Ref<Widget>& frame, bool isCovered) {
    if (!mViewportCam) UpdateViewportCam();
    if (!mViewportCam) return;
    constexpr float width = 348;
    Object& camera = mViewportCam->GetObject();
    // Set on each call, since another user of the camera may have put its own frame here.
    mViewportCam->frame = frame;
    // Only a camera that was off makes the frame open from width 0; repeated calls would otherwise
    // restart the movement each time.
    if (!isCovered && !camera.IsActiveSelf()) {
        frame->width = 0;
        TweenWidth::Begin(&frame->GetObject(), 0.5f, width);
    }
    camera.SetActive(!isCovered);
}

bool GatePicture::IsCovered(const Ref<PopupBase>& owner) {
    const Ref<PopupManager> popups = PopupManager::Instance();
    if (!popups) return false;
    const List<Ref<PopupBase>>& open = popups->GetOpen();
    // Runs from the front towards the owner: with A, B and C open and B as owner, only C is looked
    // at.
    for (int i = open.Count() - 1; i >= 0 && open[i] != owner; --i) {
        if (!open[i] || !open[i]->IsActiveAndEnabled()) continue;
        const Object& object = open[i]->GetObject();
        if (object.GetParent() != popups->OnTopPopupParent && !object.name.starts_with("BuildingOnClick"))
            return true;
    }
    return false;
}

void GatePicture::Hide() {
    if (mViewportCam) mViewportCam->GetObject().SetActive(false);
}

void GatePicture::ShowFurther(const Ref<Label>& label, int waiting) {
    constexpr int inPicture = 5;
    // With 8 waiting the label says +3; with 5 or fewer it is transparent and keeps its old text.
    label->alpha = waiting > inPicture ? 1 : 0;
    if (waiting > inPicture) label->text = Format("+{0}", waiting - inPicture);
}

}  // namespace rovane
