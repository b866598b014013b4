/*
 * Loads full screens from templates, shows one at a time and keeps the way back as a stack.
 * SetScreen and GoBack decide what happens to the stack; setScreenInternal does the switch and
 * never touches it. A screen may lead on to another from within its OnActive, and `isArriving`
 * tells the outer switch that this has happened. The gadget bars are made when first wanted and
 * follow a bit mask, the last saved one of which can be brought back.
 */
#include "ui/ScreenManager.h"

#include "core/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/services/Analytics.h"
#include "profile/Session.h"
#include "ui/Gadget.h"
#include "ui/popups/PopupManager.h"
#include "ui/views/BaseMapView.h"

namespace rovane {

// --- screens

void ScreenManager::Init() {
    if (!ScreenContainer) ScreenContainer = Scenes::FindTagged("ScreenContainer");
    if (ScreenContainer)
        for (const Ref<GameScreen>& screen : ScreenContainer->GetAllInChildren<GameScreen>(true))
            Destroy(Ref<Object>(&screen->GetObject()));
    Reset();
    ClearBackStack();
    // Set directly, without a switch. As IsWayBack refuses LoginScreen, the first SetScreen after
    // this puts nothing on the stack.
    _currentScreen = GAME_SCREEN::LoginScreen;  // as at the very start: no way leads back from here
    LoadScreen(GAME_SCREEN::StartScreen);
}

Ref<GameScreen> ScreenManager::LoadScreen(GAME_SCREEN screenName) {
    const Ref<Object> original = Resources::Load<Object>(folder + NameOf(screenName));
    if (!original) return nullptr;
    if (!ScreenContainer) ScreenContainer = Scenes::FindTagged("ScreenContainer");
    const Ref<Object> object = Instantiate(original);
    object->name = original->name;
    object->SetParent(ScreenContainer, false);
    object->SetLocalScale(Vec3(1));
    const Ref<GameScreen> screen = object->Get<GameScreen>();
    if (!screen) {
        Log::Error(folder + NameOf(screenName) + " has no GameScreen on its root");
        // The object already hangs in the container by now, so it has to go again. SCREENS is
        // written only below, so a failed load leaves no screen there.
        Destroy(object);
        return nullptr;
    }
    SCREENS[screenName] = screen;
    object->SetActive(false);
    return screen;
}

Ref<GameScreen> ScreenManager::GetScreen(GAME_SCREEN screen, bool isForceLoad) {
    // Looking up a screen that was never loaded adds an empty entry to the map, which means the
    // same as none.
    const Ref<GameScreen> loaded = SCREENS[screen];
    return loaded || !isForceLoad ? loaded : LoadScreen(screen);
}

/// The others fill the picture: the depot behind them need not be drawn.
static bool ShowsDepot(GAME_SCREEN screen) {
    return screen == GAME_SCREEN::BaseMapScreen ||
           screen == GAME_SCREEN::PlayScreen ||  // an alarm at the fence
           screen == GAME_SCREEN::LoginScreen || screen == GAME_SCREEN::StartScreen;
}

bool ScreenManager::setScreenInternal(GAME_SCREEN screen) {
    // Loaded before the present screen is hidden: if there is no template, that one simply stays.
    const Ref<GameScreen> next = GetScreen(screen, true);
    if (!next) return false;
    if (const Ref<GameScreen> before = shown) {
        Guarded(*before, "OnDeactive", [&] { before->OnDeactive(); });
        before->GetObject().SetActive(false);
    }
    shown = next;
    next->GetObject().SetActive(true);
    // Done before OnActive, so that a screen opened from there decides about the depot after this
    // one. Find loads nothing: without a depot there is no camera to hide.
    if (const auto depot = Find<BaseMapView>(GAME_SCREEN::BaseMapScreen))
        depot->SetMapCameraHidden(!ShowsDepot(screen));
    isArriving = true;
    Guarded(*next, "OnActive", [&] { next->OnActive(); });
    // Say MapScreen opens ShopScreen, whose OnActive opens MailScreen. The inner switch clears the
    // flag and makes MailScreen current; the outer one must stop here, or it would write
    // ShopScreen over it.
    if (!isArriving) return true;  // it has led on to another screen at once
    isArriving = false;
    _currentScreen = screen;
    if (screen == GAME_SCREEN::ShopScreen) Analytics::Event("OPEN_SHOP");
    return true;
}

/// Nobody wants to come back to these: a finished login, battle or preparation for one.
static bool IsWayBack(GAME_SCREEN screen) {
    // From MapScreen through CustomizeDoiHinhScreen and PlayScreen to MainScreen, only MapScreen
    // is put on the stack, so "back" leads from MainScreen straight to the map.
    return screen != GAME_SCREEN::LoginScreen && screen != GAME_SCREEN::PlayScreen &&
           screen != GAME_SCREEN::CustomizeDoiHinhScreen;
}

void ScreenManager::SetScreen(GAME_SCREEN screen, bool hardfork) {
    const GAME_SCREEN before = _currentScreen;
    const bool wasArriving = isArriving;
    // During an arrival `_currentScreen` is still the screen before, so a wish to return to it is
    // a real switch and must not be dropped here.
    if (screen == before && !wasArriving) {
        if (hardfork) setScreenInternal(screen);
        return;
    }
    // From MapScreen to ShopScreen and to MapScreen again: the stack gets shorter instead of
    // growing with each round.
    if (!mScreenStack.IsEmpty() && mScreenStack.Last() == screen) return GoBack();
    // Tried before the stack changes, so a screen that cannot be loaded leaves the way back as it
    // was.
    if (!GetScreen(screen, true)) return;
    // A screen that is only arriving is not remembered, and the one before it was added by the
    // outer call already.
    if (!wasArriving && IsWayBack(before)) mScreenStack.Add(before);
    setScreenInternal(screen);
}

void ScreenManager::GoBack() {
    if (mScreenStack.IsEmpty()) {
        // With nowhere to go back to, StartScreen is the end of the way; there, "back" does
        // nothing.
        if (_currentScreen != GAME_SCREEN::StartScreen) setScreenInternal(GAME_SCREEN::StartScreen);
        return;
    }
    const GAME_SCREEN last = mScreenStack.Last();
    if (!GetScreen(last, true)) return;
    // Taken off before the switch, because the OnActive of that screen may call SetScreen and must
    // find the stack without it. The screen being left is not added: there is no way forward.
    mScreenStack.RemoveAt(mScreenStack.Count() - 1);
    setScreenInternal(last);
}

GAME_SCREEN ScreenManager::LastScreen() const {
    // LoginScreen is never put on the stack, so as an answer it can only mean an empty one.
    return mScreenStack.IsEmpty() ? GAME_SCREEN::LoginScreen : mScreenStack.Last();
}

void ScreenManager::PopLastScreen(GAME_SCREEN scr) {
    List<GAME_SCREEN>& stack = instance().mScreenStack;
    if (!stack.IsEmpty() && stack.Last() == scr) stack.RemoveAt(stack.Count() - 1);
}

void ScreenManager::Clear() {
    // The login screen comes first, so that the screen shown until now is hidden in the usual way
    // before it is destroyed.
    if (_currentScreen != GAME_SCREEN::LoginScreen) setScreenInternal(GAME_SCREEN::LoginScreen);
    const Ref<GameScreen> login = GetScreen(GAME_SCREEN::LoginScreen, false);
    for (auto& [name, screen] : SCREENS) {
        if (!screen || screen == login) continue;
        Destroy(Ref<Object>(&screen->GetObject()));
        // The entry stays but is empty, so the next GetScreen that may load makes the screen anew.
        screen = nullptr;
    }
    ClearBackStack();
}

// --- gadget bars

static Ref<Gadget> MakeGadget(const std::string& name) {
    const Ref<PopupManager> popups = PopupManager::Instance();
    const Ref<Object> original = Resources::Load<Object>("GUI/Gadget/" + name);
    // Without a PopupManager there is no bar yet; MakeGadgets tries again at the next ShowGadgets.
    if (!popups || !original) return nullptr;
    const Ref<Object> object = Instantiate(original);
    popups->AddPopup(object, Vec3(0), true, false);
    return object->Get<Gadget>();
}

void ScreenManager::MakeGadgets() {
    // A top bar that already lies in the container is used before one is made from the template.
    if (!gadgetPanelTop && ScreenContainer)
        for (const Ref<Gadget>& gadget : ScreenContainer->GetAllInChildren<Gadget>())
            if (gadget->GetClass().Name() == "GadgetPanelTop") gadgetPanelTop = gadget;
    if (!gadgetPanelTop) gadgetPanelTop = MakeGadget("GadgetPanelTop");
    if (!gadgetSurvivor) gadgetSurvivor = MakeGadget("GadgetSurvivor");
    if (!gadgetUserLevel) gadgetUserLevel = MakeGadget("GadgetUserLevel");
}

void ScreenManager::ShowGadgets(int gadgetsMask, bool saveMask) {
    ScreenManager& manager = instance();
    if (saveMask) manager.mGadgetsMask = gadgetsMask;
    manager.MakeGadgets();
    // A negative mask has its high bits set, and -1 would show all bars; anything below 1
    // therefore means none. A mask of 5 is TopBar and UserLevel, and hides Survivor.
    const int shown = gadgetsMask < 1 ? 0 : gadgetsMask;
    const std::pair<int, Ref<Gadget>> bars[] = {{TopBar, manager.gadgetPanelTop},
                                                {Survivor, manager.gadgetSurvivor},
                                                {UserLevel, manager.gadgetUserLevel}};
    for (const auto& [bit, gadget] : bars)
        if (gadget) gadget->GetObject().SetActive(shown & bit);
    // Only after all bars have been switched, and only for those now shown: a hidden bar gets its
    // figures when it is next shown.
    for (const auto& [bit, gadget] : bars)
        if (gadget && (shown & bit)) gadget->UpdateInfo(Single<Session>().user, false);
}

void ScreenManager::BackLastGadgetsMask() {
    // Saving the same mask again changes nothing, so this can be called any number of times.
    ShowGadgets(instance().mGadgetsMask, true);
}

// --- for scripted runs

List<std::string> ScreenManager::GetWay() const {
    List<std::string> names{NameOf(_currentScreen)};
    // From the end, as the last entry is the nearest: with MapScreen and ShopScreen on the stack
    // and MailScreen shown, the names are MailScreen, ShopScreen, MapScreen.
    for (int i = mScreenStack.Count() - 1; i >= 0; --i) names.Add(NameOf(mScreenStack[i]));
    return names;
}

void ScreenManager::Describe(Class<ScreenManager>& c) {
    METHOD(SetScreen);
    METHOD(GoBack);
    METHOD(Clear);
    METHOD(CurrentScreen);
    METHOD(LastScreen);
    METHOD(GetWay);
    FIELD(folder);
}

}  // namespace rovane
