/*
 * Turns to a screen if the manager has it, else tells the player; the result says which.
 */
#include "base/OpenScreen.h"

#include "ui/ScreenManager.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

bool OpenScreen(GAME_SCREEN screen) {
    const bool exists = bool(ScreenManager::getScreen(screen));
    if (exists)
        ScreenManager::setScreen(screen);
    else
        SayNotYet();
    return exists;
}

}  // namespace rovane
