#include "ui/popups/OKPopup.h"

#include "core/Texts.h"
#include "engine/widgets/Label.h"

namespace rovane {

void OKPopup::Create(const std::string& mess, const Action& btn_click, const std::string& okLabel,
                     bool onTop) {
    const Ref<OKPopup> popup = Open({.isAlwaysOnTop = onTop, .keepsCloneName = true});
    if (!popup) return;
    popup->MessageLabel->text = mess;
    popup->OkLabel->text = L(okLabel.empty() ? "GUI_OkBtn" : okLabel);
    popup->callback_ok = btn_click;
}

void OKPopup::OnBackBtnClick() {
    callback_ok.Run();
    Close();
}

void OKPopup::Describe(Class<OKPopup>& c) {
    c.Base<PopupBase>();
    FIELD(MessageLabel).Needed();
    FIELD(OkLabel).Needed();
}
COMPONENT(OKPopup);

}  // namespace rovane
