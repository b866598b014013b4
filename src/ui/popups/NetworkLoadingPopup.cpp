#include "ui/popups/NetworkLoadingPopup.h"

#include "engine/widgets/Ui.h"
#include "ui/ScreenManager.h"
#include "ui/popups/Loading3DGrp.h"

namespace rovane {

void NetworkLoadingPopup::Create() {
    Open({.isAlwaysOnTop = true});
    Ui::SpendTap();  // the answer may be quicker than the second tap
}

/// The start screen has a road of its own, with words to it.
void NetworkLoadingPopup::OnEnable() {
    const bool isAtStart = ScreenManager::instance().CurrentScreen() == GAME_SCREEN::StartScreen;
    for (const Ref<Object>& part : GetObject().Children()) part->SetActive(!isAtStart);
    if (!isAtStart) Loading3DGrp::Create();
}

void NetworkLoadingPopup::OnDisable() {
    Loading3DGrp::Release();
}

void NetworkLoadingPopup::Describe(Class<NetworkLoadingPopup>& c) {
    c.Base<PopupBase>();
}
COMPONENT(NetworkLoadingPopup);

}  // namespace rovane
