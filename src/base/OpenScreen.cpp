#include "base/OpenScreen.h"

#include "core/Texts.h"
#include "ui/ScreenManager.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

bool OpenScreen(GAME_SCREEN screen) {
    const bool exists = bool(ScreenManager::getScreen(screen));
    if (exists)
        ScreenManager::setScreen(screen);
    else
        ShowComingLater();
    return exists;
}

void ShowComingLater() {
    MessagePopup::Create(L("Mes_InvalidRequest"));
}

}  // namespace rovane
