/*
 * Fills the language list from the known languages, then applies and saves what the player picks
 * in it.
 */
#include "player/LanguageChoice.h"

#include "app/BaseManager.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/widgets/PopupList.h"

namespace rovane {

std::string LanguageChoice::Fill(PopupList& list, const std::string& language) {
    list.Clear();
    for (const std::string& each : Texts::GetLanguages()) list.Add(L("Localization_" + each), each);
    const List<std::string>& configured = Single<GameConfig>().OtherCfg->Languages;
    // An unknown language falls back to the first configured one; with none configured it is kept,
    // and configured[0] isn't read.
    const bool isThere = list.data.Contains(language) || configured.IsEmpty();
    const std::string chosen = isThere ? language : configured[0];
    list.Select(chosen, true);
    return chosen;
}

void LanguageChoice::OnStart() {
    Fill(*GetObject().Get<PopupList>(), Texts::GetLanguage());
}

void LanguageChoice::OnChange() {
    BaseManager& app = *BaseManager::Instance();
    app.SetLanguage(GetObject().Get<PopupList>()->GetValue());
    app.SaveSettings(app.GetSettings());
    // Filled again, so that the labels come in the new language.
    OnStart();
}

void LanguageChoice::Describe(Class<LanguageChoice>& c) {
    METHOD(OnChange);
}
COMPONENT(LanguageChoice);

}  // namespace rovane
