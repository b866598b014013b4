/*
 * Opens a popup on top with a message and a button text, and keeps the caller's action until
 * `OnBackBtnClick` runs it and closes the popup. A ShowBan request is answered with the same
 * popup, whose action then quits the app.
 */
#include "ui/popups/BanPopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/services/Device.h"
#include "engine/widgets/Label.h"
#include "ui/views/Popups.h"

namespace rovane {

void BanPopup::Create(const std::string& mess, const Action& btn_click, const std::string& okLabel) {
    const Ref<BanPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return;
    popup->MessageLabel->text = mess;
    // Only the button's key is translated here; `mess` is shown as it comes.
    popup->OkLabel->text = L(okLabel.empty() ? "GUI_OkBtn"_text : okLabel);
    popup->callback_ok = btn_click;
}

void BanPopup::OnBackBtnClick() {
    callback_ok.Run();
    Close();
}

void BanPopup::Describe(Class<BanPopup>& c) {
    c.Base<PopupBase>();
    FIELD(MessageLabel).Needed();
    FIELD(OkLabel).Needed();
}
COMPONENT(BanPopup);

static void QuitAfter(const std::string& message) {
    BanPopup::Create(message, [] { Device::Quit(); });
}
ANSWERS(ShowBan, &QuitAfter);

}  // namespace rovane
