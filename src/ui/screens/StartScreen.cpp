/*
 * Shows the version and either a turning loading indicator or a message, one in place of the
 * other. Becoming active starts the indicator; ShowMessage and ShowLoading switch between the two.
 */
#include "ui/screens/StartScreen.h"

#include "engine/services/Device.h"
#include "engine/widgets/Label.h"

namespace rovane {

void StartScreen::OnActive() {
    GameScreen::OnActive();
    lblVersion->text = "v" + Device::GetVersionName();
    lblBuildVer->text = Device::GetVersionCode();
    ShowLoading();
}

void StartScreen::ShowLoading() {
    lblMessage->GetObject().SetActive(false);
    turning.Stop();
    turning = Run(TurnFrames());
}

void StartScreen::ShowMessage(const std::string& text) {
    // The routine has to stop before the frames are hidden, or its next step would light one
    // again.
    turning.Stop();
    ShowFrame(-1);
    lblMessage->GetObject().SetActive(true);
    lblMessage->text = text;
}

Routine StartScreen::TurnFrames() {
    // An empty list ends the loop at its first check, before the remainder by Count() could divide
    // by zero.
    for (int shown = 0; !lblLoading.IsEmpty(); shown = (shown + 1) % lblLoading.Count()) {
        ShowFrame(shown);
        co_await RealSeconds(0.3f);
    }
}

void StartScreen::ShowFrame(int shown) {
    for (int i = 0; i < lblLoading.Count(); ++i) lblLoading[i]->alpha = i == shown ? 1 : 0;
}

void StartScreen::Describe(Class<StartScreen>& c) {
    c.Base<GameScreen>();
    FIELD(lblLoading);
    FIELD(lblVersion).Needed();
    FIELD(lblBuildVer).Needed();
    FIELD(lblMessage).Needed();
}
COMPONENT(StartScreen);

}  // namespace rovane
