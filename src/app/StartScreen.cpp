/*
 * Shows the version name and code and sets the loading road going each time the screen becomes
 * active.
 */
#include "app/StartScreen.h"

#include "engine/services/Device.h"
#include "engine/widgets/Label.h"
#include "ui/show/LoadingRoad.h"

namespace rovane {

void StartScreen::OnActive() {
    GameScreen::OnActive();
    lblVersion->text = "v" + Device::GetVersionName();
    lblBuildVer->text = Device::GetVersionCode();
    road->ShowLoading();
}

// OnActive relies on the road and both labels being set.
void StartScreen::Describe(Class<StartScreen>& c) {
    c.Base<GameScreen>();
    FIELD(road).Needed();
    FIELD(sign).Needed();
    FIELD(lblVersion).Needed();
    FIELD(lblBuildVer).Needed();
}
COMPONENT(StartScreen);

}  // namespace rovane
