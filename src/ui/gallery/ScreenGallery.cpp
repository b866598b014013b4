/*
 * Brings up the screens by themselves and offers methods that open a screen, a popup or a scene on
 * demand. OnStart keeps an order: texts, then the player's data, then the ScreenManager's folder
 * and Init, and last the first screen, which may need all of them.
 */
#include "ui/gallery/ScreenGallery.h"

#include "core/Texts.h"
#include "engine/resources/TextAsset.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

/// From wherever it is: built in or in an open pack.
static std::string LoadText(const std::string& path) {
    // An asset that is not found gives an empty text, which LoadTexts passes over.
    const Shared<TextAsset> asset = AssetFile().Load<TextAsset>(path);
    return asset ? asset->text : "";
}

static void LoadTexts() {
    // Texts that are already there stay as they are; nothing is merged twice.
    if (!Texts::GetLanguages().IsEmpty()) return;
    // Six tables are tried, from "Localization/Localization_Start" to
    // "Localization_Vietnamese/Localization_InGameMessage".
    for (const char* language : {"Localization/", "Localization_Vietnamese/"})
        for (const char* table : {"Start", "GUI", "InGameMessage"})
            if (const std::string text = LoadText(std::string(language) + "Localization_" + table);
                !text.empty())
                Texts::Merge(text);
}

void ScreenGallery::OnStart() {
    LoadTexts();
    // With no player set, the session's user is left untouched.
    if (player) User().MergeFromServer(player, false);
    ScreenManager& screens = ScreenManager::instance();
    screens.folder = folder;
    screens.Init();
    screens.SetScreen(first, false);
}

void ScreenGallery::ShowScreen(GAME_SCREEN screen) {
    ScreenManager::setScreen(screen);
}

void ScreenGallery::ShowMessage(std::string key) {
    // The popups take finished text, so the key is looked up here.
    MessagePopup::Create(L(key));
}

void ScreenGallery::ShowQuestion(std::string key, int gems) {
    YesNoPopup::Create({.message = L(key), .resourceCount = gems});
}

void ScreenGallery::ShowNotice(std::string key) {
    OKPopup::Create(L(key));
}

void ScreenGallery::LoadScene(std::string name) {
    LoadScenePopup::LoadScene(name, true, true);
}

void ScreenGallery::Describe(Class<ScreenGallery>& c) {
    FIELD(folder);
    FIELD(first);
    FIELD(player);
    METHOD(ShowScreen);
    METHOD(ShowMessage);
    METHOD(ShowQuestion);
    METHOD(ShowNotice);
    METHOD(LoadScene);
}
COMPONENT(ScreenGallery);

}  // namespace rovane
