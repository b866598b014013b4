/*
 * Covers the screen, asks for every section of the player's data on start, and closes itself after
 * three notices: user data, config and resources. They may come in any order, since each sets its
 * own flag and then runs the same test.
 */
#include "ui/popups/ComeBackLoadingPopup.h"

#include "core/Host.h"
#include "engine/services/Device.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/LoadingRoad.h"

namespace rovane {

void ComeBackLoadingPopup::Create() {
    Open({.isAlwaysOnTop = true});
}

void ComeBackLoadingPopup::OnStart() {
    PopupBase::OnStart();
    lblVersion->text = "v" + Device::GetVersionName();
    lblBuildVer->text = Device::GetVersionCode();
    road->ShowLoading();
    Single<Session>().GetEffects().RequestSections(UserInfo::AllProps());
}

void ComeBackLoadingPopup::OnGetUserInfo() {
    reloadUserInfo = true;
    CloseWhenAllIsHere();
}

void ComeBackLoadingPopup::OnFinishCheckConfig() {
    reCheckConfig = true;
    CloseWhenAllIsHere();
}

void ComeBackLoadingPopup::OnFinishCheckResources() {
    reCheckResources = true;
    CloseWhenAllIsHere();
}

void ComeBackLoadingPopup::CloseWhenAllIsHere() {
    // The last notice to come closes the popup. One that comes twice changes nothing, and while
    // one is outstanding the popup stays, as the back button does nothing.
    if (reloadUserInfo && reCheckConfig && reCheckResources) Close();
}

void ComeBackLoadingPopup::Describe(Class<ComeBackLoadingPopup>& c) {
    c.Base<PopupBase>();
    FIELD(road).Needed();
    FIELD(lblVersion).Needed();
    FIELD(lblBuildVer).Needed();
    METHOD(OnGetUserInfo);
}
COMPONENT(ComeBackLoadingPopup);

}  // namespace rovane
