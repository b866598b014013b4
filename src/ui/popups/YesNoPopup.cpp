/*
 * Puts a question with two answers on top and runs the action of the chosen one. SetInfo copies
 * the question into the popup; from then on OnFrame watches the yes action and keeps the cost in
 * step with the time left. The back button counts as no.
 */
#include "ui/popups/YesNoPopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/widgets/Label.h"
#include "ui/tools/Countdown.h"

namespace rovane {

Ref<YesNoPopup> YesNoPopup::Create(const Question& question) {
    const Ref<YesNoPopup> popup = Open<YesNoPopup>({.isAlwaysOnTop = true});
    if (popup) popup->SetInfo(question);
    return popup;
}

void YesNoPopup::SetInfo(const Question& question) {
    yesAction = question.yesAction;
    noAction = question.noAction;
    end = question.end;
    messageLabel->text = question.message;
    lblYes->text = question.yesStr.empty() ? L("GUI_Yes"_text) : question.yesStr;
    lblNo->text = question.noStr.empty() ? L("GUI_No"_text) : question.noStr;
    ShowCost(question.resourceCount, question.resourceType);
}

void YesNoPopup::OnYesClick() {
    yesAction.Run();
    Close();
}
void YesNoPopup::OnNoClick() {
    noAction.Run();
    Close();
}

/// What it asks about has come to an end by itself: "Finish it at once?"
void YesNoPopup::OnFrame() {
    // Leaves without running either action.
    if (yesAction.IsLost()) return Close();
    // With a default end the cost from SetInfo stays. Otherwise the gems for the remaining time
    // replace it, whatever resourceType was.
    if (end != DateTime()) ShowCost(Countdown(end).gems, "icon_Gem"_sprite);
}

void YesNoPopup::Describe(Class<YesNoPopup>& c) {
    c.Base<PopupBase>();
    c.Base<CostLine>();
    FIELD(messageLabel).Needed();
    FIELD(lblYes).Needed();
    FIELD(lblNo).Needed();
    METHOD(OnYesClick);
    METHOD(OnNoClick);
}
COMPONENT(YesNoPopup);

}  // namespace rovane
