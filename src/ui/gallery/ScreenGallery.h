#pragma once

#include "engine/scene/Object.h"
#include "ui/GAME_SCREEN.h"

namespace rovane {

struct UserInfo;

/// Shows screens and popups without signing in, in place of the application object: it loads the texts,
/// fills in the player, and shows the first screen.
class ScreenGallery final : public Component {
public:
    std::string folder = "GUI/Screens/";  // of the screens' templates
    GAME_SCREEN first = GAME_SCREEN::StartScreen;
    Shared<UserInfo> player;  // what he owns; none: nothing

    void ShowScreen(GAME_SCREEN screen);
    void ShowMessage(std::string key);
    void ShowQuestion(std::string key, int gems);
    void ShowNotice(std::string key);
    void LoadScene(std::string name);  // behind the loading screen

    void OnStart() override;
    static void Describe(Class<ScreenGallery>& c);
};

}  // namespace rovane
