#include "base/gadgets/GadgetSurvivor.h"

#include "base/BaseMapControler.h"
#include "base/OpenScreen.h"
#include "base/PlaceableBuilding.h"
#include "base/SurvivorGateBuilding.h"
#include "core/Clock.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "engine/render/Camera.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenWidth.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/View3D.h"
#include "net/ServerApiClient.h"
#include "net/views/Popups.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/PopupBase.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

constexpr int InPicture = 5;  // people

void GadgetSurvivor::OnCreate() {
    Instance = this;
    grpFull->GetObject().SetActive(true);
    grpArriveTime->GetObject().SetActive(true);
}

void GadgetSurvivor::OnEnable() {
    OnCloseBubbleClick();
    UpdateInfo(Single<Session>().user, false);
}

void GadgetSurvivor::OnDisable() {
    HideSurvivor3D();
}

void GadgetSurvivor::OnFrame() {
    if (refresh.IsDue()) UpdateInfo(Single<Session>().user, false);
}

void GadgetSurvivor::UpdateInfo(const Shared<UserInfo>& gInfo, bool) {
    if (!gInfo) return;
    if (gInfo->Gamer) SetSurvivor(gInfo->Gamer->Survivor, gInfo->GetMaxSurvivor());
    SetWaitingSurvivor(gInfo->GetWaitingSurvivorCount(true));
    if (grpArriveTime->alpha > 0) ShowArrivalTime(*gInfo);
}

void GadgetSurvivor::ShowArrivalTime(const UserInfo& user) {
    const TimeSpan left = user.GetNextSurvivorArrivalTime() - ServerNow();
    lblArriveTime->text = L("GUI_MoreSurvivorInTime", left.Minutes(), left.Seconds());
}

void GadgetSurvivor::SetSurvivor(int survivor, int maxSurvivor) {
    lblNumSurvivor->text = L("GUI_NumSurvivor", survivor, maxSurvivor);
}

void GadgetSurvivor::SetWaitingSurvivor(int numWait) {
    ShowSurvivor3D();
    lblNumWaiting->alpha = numWait > InPicture ? 1 : 0;
    if (numWait > InPicture) lblNumWaiting->text = Format("+{0}", numWait - InPicture);
}

// --- the live picture

/// A picture in a widget would lie above what covers it.
static bool IsCovered() {
    const Ref<PopupManager> popups = PopupManager::Instance();
    if (!popups) return false;
    for (const Ref<PopupBase>& popup : popups->GetOpen()) {
        if (!popup || !popup->IsActiveAndEnabled()) continue;
        const Object& object = popup->GetObject();
        if (object.GetParent() != popups->OnTopPopupParent && !object.name.starts_with("BuildingOnClick"))
            return true;
    }
    return false;
}

void GadgetSurvivor::UpdateViewportCam() {
    const Ref<BaseMapControler> map = BaseMapControler::Instance();
    if (!map) return;
    for (const Ref<PlaceableBuilding>& each : map->ListPlaceableBuilding) {
        if (!each || !each->BuildingData->Name.starts_with("B_SurvivorGate")) continue;
        const Ref<SurvivorGateBuilding> gate = each->GetObject().Get<SurvivorGateBuilding>();
        if (gate && gate->survivorCam) mViewportCam = gate->survivorCam->GetObject().Get<View3D>();
        return;
    }
}

void GadgetSurvivor::ShowSurvivor3D() {
    if (!mViewportCam) UpdateViewportCam();
    if (!mViewportCam || !IsActiveAndEnabled()) return;
    constexpr float width = 348;
    Object& camera = mViewportCam->GetObject();
    mViewportCam->frame = grpSurvivors;
    if (!camera.IsActiveSelf()) {
        grpSurvivors->width = 0;
        TweenWidth::Begin(&grpSurvivors->GetObject(), 0.5f, width);
    }
    camera.SetActive(!IsCovered());
}

void GadgetSurvivor::HideSurvivor3D() {
    if (mViewportCam) mViewportCam->GetObject().SetActive(false);
}

// --- taps

void GadgetSurvivor::OnSurvivorClick() {
    UserInfo& user = *Single<Session>().user;
    if (!user.Gamer) return;
    const int waiting = user.GetWaitingSurvivorCount(true);
    const bool isFull = user.Gamer->Survivor >= user.GetMaxSurvivor();
    if (isFull && waiting >= user.GetSurvivorWaitCapacity()) return ShowBubble(grpFull);
    if (waiting < 1) {
        if (!Popups::ShowRadio(0)) ShowBubble(grpArriveTime);
        return;
    }
    if (!isFull) {
        if (ShowRefusal(user.CollectWaitingSurvivors())) return;
        ServerApiClient::Instance()->ArrivedSurFromGate();
    }
    ShowBubble(grpArriveTime);
}

void GadgetSurvivor::ShowBubble(const Ref<Widget>& bubble) {
    OnCloseBubbleClick();
    bubble->alpha = 1;
    ShowArrivalTime(*Single<Session>().user);
    TweenAlpha::Begin(&bubble->GetObject(), 0.5f, 0)->delay = 3;
}

void GadgetSurvivor::OnCloseBubbleClick() {
    for (const Ref<Widget>& bubble : {grpFull, grpArriveTime}) {
        if (const Ref<TweenAlpha> fading = bubble->GetObject().Get<TweenAlpha>()) fading->SetEnabled(false);
        bubble->alpha = 0;
    }
}

void GadgetSurvivor::Describe(Class<GadgetSurvivor>& c) {
    c.Base<Gadget>();
    FIELD(lblNumSurvivor).Needed();
    FIELD(lblNumWaiting).Needed();
    FIELD(lblArriveTime).Needed();
    FIELD(grpFull).Needed();
    FIELD(grpArriveTime).Needed();
    FIELD(grpSurvivors).Needed();
    METHOD(OnSurvivorClick);
    METHOD(OnCloseBubbleClick);
}
COMPONENT(GadgetSurvivor);

}  // namespace rovane
