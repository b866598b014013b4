/*
 * Shows one message with a button and brings back those that were replaced before their answer.
 * Create gathers them from the open instance, Show hands them to the new one, and OnBackBtnClick
 * shows the latest of those still awaited.
 */
#include "ui/popups/OKPopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/widgets/Label.h"

namespace rovane {

void OKPopup::Create(const std::string& mess, const Action& btn_click, const std::string& okLabel,
                     bool onTop) {
    // Gathered before Show, whose Open closes the old popup. If B has replaced A and A is asked
    // again, the list A, B shrinks to B.
    std::vector<Message> unanswered;
    if (instance) {
        unanswered = instance->unanswered;
        if (!instance->isAnswered) unanswered.push_back(instance->shown);
        std::erase_if(unanswered, [&](const Message& each) { return each.text == mess; });  // asked anew
    }
    Show({mess, okLabel, btn_click, onTop}, std::move(unanswered));
}

void OKPopup::Show(const Message& message, std::vector<Message> unanswered) {
    const Ref<OKPopup> popup = Open({.isAlwaysOnTop = message.isOnTop, .keepsCloneName = true});
    if (!popup) return;
    popup->MessageLabel->text = message.text;
    popup->OkLabel->text = L(message.okLabel.empty() ? "GUI_OkBtn"_text : message.okLabel);
    popup->shown = message;
    popup->unanswered = std::move(unanswered);
}

void OKPopup::OnBackBtnClick() {
    // Set before the action runs: if that calls Create, this message must not be queued again.
    isAnswered = true;
    shown.onOk.Run();
    Close();
    std::erase_if(unanswered, [](const Message& each) { return !each.onOk.IsAwaited(); });
    if (instance || unanswered.empty()) return;  // the next one has taken them over
    const Message next = unanswered.back();
    unanswered.pop_back();
    Show(next, unanswered);
}

void OKPopup::Describe(Class<OKPopup>& c) {
    c.Base<PopupBase>();
    FIELD(MessageLabel).Needed();
    FIELD(OkLabel).Needed();
}
COMPONENT(OKPopup);

}  // namespace rovane
