#include "ui/popups/NetworkLoadingPopup.h"

#include "ui/popups/Loading3DGrp.h"

namespace rovane {

void NetworkLoadingPopup::Create() {
    Open({.isAlwaysOnTop = true});
}

void NetworkLoadingPopup::OnEnable() {
    Loading3DGrp::Create();
}

void NetworkLoadingPopup::OnDisable() {
    Loading3DGrp::Release();
}

void NetworkLoadingPopup::Describe(Class<NetworkLoadingPopup>& c) {
    c.Base<PopupBase>();
}
COMPONENT(NetworkLoadingPopup);

}  // namespace rovane
