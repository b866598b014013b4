/*
 * Shows how many people live in the base and how many wait, with a live picture of the gate, and
 * decides what a tap on it does. OnEnable and the ticker pass the session's user to UpdateInfo,
 * which fills the numbers and, through SetWaitingSurvivor, also renews the picture. A tap lets
 * people in, opens the radio or raises one of two bubbles.
 */
#include "base/gadgets/GadgetSurvivor.h"

#include "base/radio/RadioPopup.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/widgets/Label.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/PopupBase.h"

namespace rovane {

void GadgetSurvivor::OnCreate() {
    Instance = this;
    // The bubbles stay active and are shown and hidden by alpha alone.
    grpFull->GetObject().SetActive(true);
    grpArriveTime->GetObject().SetActive(true);
}

void GadgetSurvivor::OnEnable() {
    // A bubble may still have been fading when the gadget was last disabled.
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
    // Above 0 the bubble is still visible, also while it fades, so its time has to go on running.
    if (grpArriveTime->alpha > 0) ShowArrivalTime(*gInfo);
}

void GadgetSurvivor::ShowArrivalTime(const UserInfo& user) {
    const TimeSpan left = user.GetNextSurvivorArrivalTime() - ServerNow();
    lblArriveTime->text = L("GUI_MoreSurvivorInTime"_text, left.Minutes(), left.Seconds());
}

void GadgetSurvivor::SetSurvivor(int survivor, int maxSurvivor) {
    lblNumSurvivor->text = L("GUI_NumSurvivor"_text, survivor, maxSurvivor);
}

void GadgetSurvivor::SetWaitingSurvivor(int numWait) {
    // Asked again at each refresh, because a popup may have covered or uncovered the picture
    // since.
    ShowSurvivor3D();
    GatePicture::ShowFurther(lblNumWaiting, numWait);
}

// --- the live picture

void GadgetSurvivor::ShowSurvivor3D() {
    // UpdateInfo can also reach a disabled gadget; without the first check it would switch the
    // camera on again after OnDisable.
    if (IsActiveAndEnabled()) gate.Show(grpSurvivors, GatePicture::IsCovered(nullptr));
}

void GadgetSurvivor::HideSurvivor3D() {
    gate.Hide();
}

// --- taps

bool GadgetSurvivor::Covers(const Widget& widget) {
    return Instance && Instance->IsActiveAndEnabled() && Instance->SurvivorBtn->Overlaps(widget);
}

/// The last level has no larger ones.
static bool HasLargerTents() {
    const Shared<BuildingInfo> tents = User().FindBuilding("B_Tent"_building);
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find("B_Tent"_building);
    // Without tents or their config the answer is yes.
    return !tents || !cfg || !cfg->IsHighest(tents->Level);
}

void GadgetSurvivor::OnSurvivorClick() {
    UserInfo& user = User();
    if (!user.Gamer) return;
    const int waiting = user.GetWaitingSurvivorCount(true);
    const bool isFull = user.Gamer->Survivor >= user.GetMaxSurvivor();
    // With 20 of 20 beds taken and room for 5 at the gate, 5 waiting bring up this bubble, 3 the
    // arrival time, and 0 the radio.
    if (isFull && waiting >= user.GetSurvivorWaitCapacity()) return ShowBubble(grpFull);
    if (waiting < 1) {
        RadioPopup::Create(0);
        return;
    }
    if (!isFull) {
        // The server hears of it only if the profile accepts; a refusal also skips the bubble.
        if (ShowRefusal(user.CollectWaitingSurvivors())) return;
        ServerApiClient::Instance()->ArrivedSurFromGate();
    }
    ShowBubble(grpArriveTime);
}

void GadgetSurvivor::ShowBubble(const Ref<Widget>& bubble) {
    // Ends both bubbles first, so that one at most is visible and no old fade works on the alpha
    // set next.
    OnCloseBubbleClick();
    bubble->alpha = 1;
    // Both texts are filled whichever bubble is shown; the other one stays transparent.
    lblFull->key = HasLargerTents() ? "Mes_FullSurvivor"_text : "Mes_NoBedFree"_text;
    ShowArrivalTime(User());
    // The bubble stands for three seconds and then fades within half a second.
    TweenAlpha::Begin(&bubble->GetObject(), 0.5f, 0)->delay = 3;
}

void GadgetSurvivor::OnCloseBubbleClick() {
    for (const Ref<Widget>& bubble : {grpFull, grpArriveTime}) {
        // A fade that is still waiting out its delay would otherwise change the alpha later.
        if (const Ref<TweenAlpha> fading = bubble->GetObject().Get<TweenAlpha>()) fading->SetEnabled(false);
        bubble->alpha = 0;
    }
}

void GadgetSurvivor::Describe(Class<GadgetSurvivor>& c) {
    c.Base<Gadget>();
    FIELD(lblNumSurvivor).Needed();
    FIELD(lblFull).Needed();
    FIELD(lblNumWaiting).Needed();
    FIELD(lblArriveTime).Needed();
    FIELD(SurvivorBtn).Needed();
    FIELD(grpFull).Needed();
    FIELD(grpArriveTime).Needed();
    FIELD(grpSurvivors).Needed();
    METHOD(OnSurvivorClick);
    METHOD(OnCloseBubbleClick);
}
COMPONENT(GadgetSurvivor);

}  // namespace rovane
