/*
 * Offers two ways to agree and one to refuse, and runs the action of the clicked button before it
 * closes. SetInfo copies texts, actions and cost from the question, so the popup does not need it
 * afterwards.
 */
#include "ui/popups/YesYesNoPopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/widgets/Label.h"

namespace rovane {

void YesYesNoPopup::Create(const Question& question) {
    // When no popup can be opened the question is dropped: none of its actions runs, and the
    // caller is not told.
    if (const Ref<YesYesNoPopup> popup = Open({.isAlwaysOnTop = true})) popup->SetInfo(question);
}

void YesYesNoPopup::SetInfo(const Question& question) {
    Yes1Action = question.yes1Action;
    Yes2Action = question.yes2Action;
    NoAction = question.noAction;
    messageLabel->text = question.message;
    lblYes1->text = question.yes1Str.empty() ? L("GUI_Yes"_text) : question.yes1Str;
    // Its default text has another key than that of the first yes button.
    lblYes2->text = question.yes2Str.empty() ? L("GUI_OkBtn"_text) : question.yes2Str;
    lblNo->text = question.noStr.empty() ? L("GUI_No"_text) : question.noStr;
    ShowCost(question.resourceCount, question.resourceType);
}

void YesYesNoPopup::OnYes1Click() {
    Yes1Action.Run();
    Close();
}
void YesYesNoPopup::OnYes2Click() {
    Yes2Action.Run();
    Close();
}
// The back button ends here too, so it also runs NoAction.
void YesYesNoPopup::OnNoClick() {
    NoAction.Run();
    Close();
}

void YesYesNoPopup::Describe(Class<YesYesNoPopup>& c) {
    c.Base<PopupBase>();
    c.Base<CostLine>();
    FIELD(messageLabel).Needed();
    FIELD(lblYes1).Needed();
    FIELD(lblYes2).Needed();
    FIELD(lblNo).Needed();
    METHOD(OnYes1Click);
    METHOD(OnYes2Click);
    METHOD(OnNoClick);
}
COMPONENT(YesYesNoPopup);

}  // namespace rovane
