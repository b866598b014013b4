/*
 * Asks a yes-or-no question and runs the caller's action for the answer. Create fills the labels
 * and stores both actions in the new popup; each click handler runs its action and then closes,
 * and the back key counts as no.
 */
#include "ui/popups/LoginSocialFailPopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/widgets/Label.h"

namespace rovane {

void LoginSocialFailPopup::Create(const std::string& message, const Action& yesAction, const Action& noAction,
                                  const std::string& yesLabel, const std::string& noLabel) {
    const Ref<LoginSocialFailPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return;
    popup->messageLabel->text = message;
    popup->lblYes->text = yesLabel.empty() ? L("GUI_Yes"_text) : yesLabel;
    popup->lblNo->text = noLabel.empty() ? L("GUI_No"_text) : noLabel;
    popup->yesAction = yesAction;
    popup->noAction = noAction;
}

// The action may open the next such popup.
void LoginSocialFailPopup::OnYesClick() {
    yesAction.Run();
    // If the action has opened another one, Open has already closed this popup: the call then
    // changes nothing, and `instance` keeps the new one.
    Close();
}

void LoginSocialFailPopup::OnNoClick() {
    noAction.Run();
    Close();
}

void LoginSocialFailPopup::Describe(Class<LoginSocialFailPopup>& c) {
    c.Base<PopupBase>();
    FIELD(messageLabel).Needed();
    FIELD(lblYes).Needed();
    FIELD(lblNo).Needed();
    METHOD(OnYesClick);
    METHOD(OnNoClick);
}
COMPONENT(LoginSocialFailPopup);

}  // namespace rovane
