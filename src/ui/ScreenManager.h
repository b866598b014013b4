#pragma once

#include <map>

#include "core/Host.h"
#include "core/List.h"
#include "engine/helpers/RectItem.h"
#include "ui/GameScreen.h"

namespace rovane {

class Gadget;

/// Shows one full screen at a time, knows the way back, and shows the gadget bars over the screens.
///
///     ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
///     if (const Ref<MapScreen> map = ScreenManager::Find<MapScreen>()) map->SetDefaultZoom();
class ScreenManager {
public:
    static ScreenManager& instance() { return Single<ScreenManager>(); }

    // --- For everybody.

    /// Shows a screen; the present one becomes the way back, but going to where "back" leads is going back.
    /// `hardfork`: the present screen is shown anew, too.
    static void setScreen(GAME_SCREEN screen, bool hardfork = false) {
        instance().SetScreen(screen, hardfork);
    }
    static void goBack() { instance().GoBack(); }
    /// Loads it if need be; none without a template. `Find` never loads.
    static Ref<GameScreen> getScreen(GAME_SCREEN screen) { return instance().GetScreen(screen, true); }
    static Ref<GameScreen> GetCurrentScreen() { return getScreen(instance().CurrentScreen()); }
    /// The screen of this class if it has been loaded, hidden or not, else none.
    template <class T>
    static Ref<T> Find() {
        static const std::optional<GAME_SCREEN> screen = FromName<GAME_SCREEN>(NameOfType<T>());
        const Ref<GameScreen> found = screen ? instance().GetScreen(*screen, false) : nullptr;
        return found ? found->GetObject().Get<T>() : nullptr;
    }
    /// The same for rooms below that of the screen, by a class from which it derives. `isForceLoad`: loads
    /// it.
    template <class T>
    static Ref<T> Find(GAME_SCREEN screen, bool isForceLoad = false) {
        const Ref<GameScreen> found = instance().GetScreen(screen, isForceLoad);
        return found ? found->GetObject().Get<T>() : nullptr;
    }
    /// Takes `scr` off the way back if it comes next there.
    static void PopLastScreen(GAME_SCREEN scr);  // called by nothing

    /// The bars that can lie over a screen.
    enum GadgetBits { TopBar = 1, Survivor = 2, UserLevel = 4, AllGadgets = 7, NoGadgets = 0 };
    /// Shows these and hides the others. A screen says it in OnActive; what only covers them for a while
    /// does not save the mask, or calls BackLastGadgetsMask at its end.
    static void ShowGadgets(int gadgetsMask, bool saveMask = true);
    static void BackLastGadgetsMask();

    // --- The manager itself.

    void Init();  // at start-up: forgets everything and loads the start screen, without showing it
    Ref<GameScreen> LoadScreen(GAME_SCREEN screenName);
    Ref<GameScreen> GetScreen(GAME_SCREEN screen, bool isForceLoad);
    void SetScreen(GAME_SCREEN screen, bool hardfork);
    void GoBack();
    GAME_SCREEN CurrentScreen() const { return _currentScreen; }
    void SetCurrentScreen(GAME_SCREEN screen) { _currentScreen = screen; }  // switches nothing
    GAME_SCREEN LastScreen() const;  // where "back" leads; LoginScreen when nowhere
    GAME_SCREEN GetScreenComeBack() const { return LastScreen(); }
    void Reset() { SCREENS = {}; }
    void ClearBackStack() { mScreenStack = List<GAME_SCREEN>(); }
    void Clear();                      // back to the login screen; all others end
    List<std::string> GetWay() const;  // names: the screen shown, then where "back" leads

    List<RectItem> ListRect;  // where a drag is not for the map
    Ref<Object> ScreenContainer;
    Ref<Gadget> gadgetPanelTop;
    Ref<Gadget> gadgetSurvivor;
    Ref<Gadget> gadgetUserLevel;
    /// Where the screens' templates stand; a gallery has screens of its own.
    std::string folder = "GUI/Screens/";

    static void Describe(Class<ScreenManager>& c);

private:
    bool setScreenInternal(GAME_SCREEN screen);
    void MakeGadgets();

    List<GAME_SCREEN> mScreenStack;  // the last one is where "back" leads
    std::map<GAME_SCREEN, Ref<GameScreen>> SCREENS;
    GAME_SCREEN _currentScreen = GAME_SCREEN::LoginScreen;
    Ref<GameScreen> shown;
    bool isArriving = false;  // its OnActive is running; `_currentScreen` is still the one before
    int mGadgetsMask = 0;
};

}  // namespace rovane
