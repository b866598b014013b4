/*
 * Shows the terms of service line by line and records that they were accepted. Create sets the
 * popup up for reading or for a decision, then starts ShowText, which fills the list over many
 * frames. Going back stores the mark, runs the caller's action and closes; disagreeing only shows
 * a message and leaves the popup open.
 */
#include "ui/popups/TOSPopup.h"

#include <sstream>

#include "core/CodeName.h"
#include "core/Saved.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"
#include "engine/widgets/TextList.h"
#include "engine/widgets/Toggle.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

void TOSPopup::Create(bool readOnly, const Action& onAccepted) {
    const Ref<TOSPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return;
    popup->onAccepted = onAccepted;
    popup->togleCheck->Set(readOnly, true);
    popup->togleCheck->isInteractable = !readOnly;
    popup->languages->SetActive(!readOnly);
    popup->Run(popup->ShowText());
}

/// In the player's language, where it has them.
static Shared<TextAsset> LoadTerms() {
    // For a language X the first path is Localization_X/TermOfService, and the fallback is
    // Localization/TermOfService.
    const std::string name = "/TermOfService";
    const Shared<TextAsset> own = Resources::Load<TextAsset>("Localization_" + Texts::GetLanguage() + name);
    return own ? own : Resources::Load<TextAsset>("Localization" + name);
}

/// One line a frame: a long text at once would hold the game up.
Routine TOSPopup::ShowText() {
    const Shared<TextAsset> terms = LoadTerms();
    if (!terms) co_return;
    const std::string language = Texts::GetLanguage();
    std::istringstream text(terms->text);
    co_await NextFrame();
    // The language is compared before each line: once it has changed this run ends, so its lines
    // do not mix with those of the run that OnLanguageChange starts.
    for (std::string line; language == Texts::GetLanguage() && std::getline(text, line);) {
        const std::string_view words = Trim(line);
        // A blank line is skipped without costing a frame.
        if (words.empty()) continue;
        lblTextList->Add(std::string(words));
        co_await NextFrame();
    }
}

void TOSPopup::OnBackBtnClick() {
    Saved::SetInt("ReadTOS", 1);
    onAccepted.Run();
    Close();
}

void TOSPopup::OnDisagreeBtnClick() {
    MessagePopup::Create(L("Mes_YouNeedToAgreeTOS"_text));
}

void TOSPopup::OnLanguageChange() {
    lblTextList->Clear();
    Run(ShowText());
}

void TOSPopup::Describe(Class<TOSPopup>& c) {
    c.Base<PopupBase>();
    FIELD(togleCheck).Needed();
    FIELD(lblTextList).Needed();
    FIELD(languages).Needed();
    METHOD(OnDisagreeBtnClick);
    METHOD(OnLanguageChange);
}
COMPONENT(TOSPopup);

}  // namespace rovane
