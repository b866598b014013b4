/*
 * Shows the signed-in player's name, level, food and gems, and asks for a name if there is none
 * when the screen becomes active. OnFrame copies the values from the session's profile anew each
 * time, so a change there shows without any call to this screen.
 */
#include "base/FirstHub.h"

#include "core/Host.h"
#include "core/Texts.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/NameAssignmentPopup.h"
#include "ui/popups/SettingPopup.h"

namespace rovane {

void FirstHub::OnActive() {
    GameScreen::OnActive();
    const Shared<GamerData>& gamer = Single<Session>().user->Gamer;
    if (gamer && gamer->DisplayName.empty()) NameAssignmentPopup::Create();
}

void FirstHub::OnFrame() {
    GameScreen::OnFrame();
    const Shared<GamerData>& gamer = Single<Session>().user->Gamer;
    // Until the player's data is there, the labels keep what they had.
    if (!gamer) return;
    lblName->text = gamer->DisplayName.empty() ? L("GUI_EmptyPlayerName") : gamer->DisplayName;
    lblLevel->text = std::to_string(gamer->Level);
    lblFood->text = std::to_string(gamer->Food);
    lblGem->text = std::to_string(gamer->Gem);
}

void FirstHub::OnSettingBtnClick() {
    SettingPopup::Create();
}

void FirstHub::Describe(Class<FirstHub>& c) {
    c.Base<GameScreen>();
    FIELD(lblName).Needed();
    FIELD(lblLevel).Needed();
    FIELD(lblFood).Needed();
    FIELD(lblGem).Needed();
    METHOD(OnSettingBtnClick);
}
COMPONENT(FirstHub);

}  // namespace rovane
