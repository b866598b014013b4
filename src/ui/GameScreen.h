#pragma once

#include "engine/scene/Object.h"
#include "ui/GAME_SCREEN.h"

namespace rovane {

/// A full screen. To write one: a class named like its GAME_SCREEN member, and a template of that name in
/// GUI/Screens/ with the class on its root. It is loaded when first wanted, stays loaded when another one is
/// shown, and is found with `ScreenManager::Find<MapScreen>()`.
class GameScreen : public Component {
public:
    virtual void OnActive();               // it is shown; an override calls the base first
    virtual void OnDeactive() {}           // right before it is hidden
    virtual void firstTimeInit() {}        // once, in the first OnActive
    virtual void RemoveAllRectCollider();  // called by nothing
    virtual void OnComeBack();             // what "back" does here: to the screen before, unless overridden
    /// Closes what lies open on the screen itself, such as a menu. False: nothing does, "back" leaves it.
    virtual bool ClosePanel() { return false; }
    virtual void OnAndroidBackBtnTouch();  // while no popup is open

    /// It plays something that is to be seen to its end: who has something to say waits.
    virtual bool IsTelling() const { return false; }
    /// Popups hold the map still while they are open. For the screen that has one.
    virtual void LockMapCamera(bool /*isLocked*/) {}

    static void Describe(Class<GameScreen>& c);

private:
    bool isFirstTimeInitialized = false;
};

}  // namespace rovane
