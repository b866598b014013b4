#include "ui/popups/PopupManager.h"

#include <algorithm>

#include "core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Adverts.h"
#include "engine/tweens/Tween.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/TapSound.h"
#include "ui/Gadget.h"
#include "ui/ScreenManager.h"
#include "ui/popups/PopupBase.h"
#include "ui/popups/Veil.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

Ref<PopupManager> PopupManager::Instance() {
    static Ref<PopupManager> found;
    if (!found)
        if (const Ref<Object> object = Scenes::FindTagged("PopupManager"))
            found = object->Get<PopupManager>();
    return found;
}

void PopupManager::OnCreate() {
    DestroyAllPopups();
    if (CamPopup) return;
    if (const Ref<Object> camera = Scenes::Find("CameraPopup")) CamPopup = camera->Get<Camera>();
}

// --- opening

/// The survivor gadget while it can be seen.
static Ref<Gadget> GetSurvivorGadget() {
    const Ref<Gadget> gadget = ScreenManager::instance().gadgetSurvivor;
    return gadget && gadget->IsActiveAndEnabled() ? gadget : nullptr;
}

/// `counts` says which panels, by their names, a new popup must lie above.
template <class F>
static int RaiseDepth(int depth, const Object& root, F counts) {
    for (const Ref<Panel>& panel : root.GetAllInChildren<Panel>(true))
        if (counts(panel->GetObject().name)) depth = std::max(depth, panel->depth);
    return depth;
}

int PopupManager::GetBaseDepth(const std::string& name, bool alwaysOnTop) {
    const auto isOnTop = [&](const std::string& each) { return alwaysOnTopNames.Contains(each); };
    const auto isTop = [&](const std::string& each) { return topPopupNames.Contains(each); };
    if (alwaysOnTop && isTop(name))
        return RaiseDepth(topPopupBaseDepth, *OnTopPopupParent,
                          [&](const std::string& each) { return isTop(each) && !isOnTop(each); });
    if (alwaysOnTop) {
        if (!isOnTop(name)) alwaysOnTopNames.Add(name);
        return RaiseDepth(alwaysOnTopBaseDepth, *OnTopPopupParent,
                          [&](const std::string& each) { return isOnTop(each) && !isTop(each); });
    }
    return RaiseDepth(1, GetObject(),
                      [&](const std::string& each) { return !isOnTop(each) && !isTop(each); });
}

void PopupManager::AddPopup(Ref<Object> popup, Vec3 position, bool setsLayer, bool alwaysOnTop) {
    for (int i = _listCurrentPopup.Count() - 1; i >= 0; --i)
        if (!_listCurrentPopup[i]) _listCurrentPopup.RemoveAt(i);

    if (!alwaysOnTop && !popup->name.starts_with("BuildingOnClick"))
        if (const Ref<Gadget> gadget = GetSurvivorGadget()) gadget->HideSurvivor3D();
    const int depth = GetBaseDepth(popup->name, alwaysOnTop);

    popup->SetParent(alwaysOnTop ? OnTopPopupParent : Ref<Object>(&GetObject()), false);
    popup->SetLocalScale(Vec3(1));
    popup->SetLocalPosition({position.x, position.y, 0});
    Tween::ResetBelow(popup);  // it may be drawn before its opening goes on
    int inner = depth + 2;
    for (const Ref<Panel>& panel : popup->GetAllInChildren<Panel>(true))
        panel->depth = panel->GetObject().GetParent() == Ref<Object>(&GetObject()) ? depth + 1 : inner++;
    Veil::ShowFrontOne();

    if (!alwaysOnTop)
        if (const Ref<PopupBase> front = FindFront()) front->OnNewPopup(popup->name);
    if (const Ref<PopupBase> added = popup->Get<PopupBase>()) _listCurrentPopup.Add(added);
    if (setsLayer) popup->SetLayer(alwaysOnTop ? LayerIds::OnTopPopup : LayerIds::GUIPopup, true);
}

// --- whose turn it is

bool PopupManager::IsOnTop(const Ref<PopupBase>& popup) const {
    return popup->GetObject().GetParent() == OnTopPopupParent;
}

/// The ordinary one that the player looks at: neither what lies above it for a while nor what still waits for
/// its turn.
Ref<PopupBase> PopupManager::FindFront() const {
    for (int i = _listCurrentPopup.Count() - 1; i >= 0; --i) {
        const Ref<PopupBase> each = _listCurrentPopup[i];
        if (each && each->GetObject().IsActive() && !each->GivesWay() && !IsOnTop(each)) return each;
    }
    return nullptr;
}

bool PopupManager::IsFree(const Ref<PopupBase>& above) const {
    const ScreenManager& screens = ScreenManager::instance();
    const Ref<GameScreen> screen = ScreenManager::Find<GameScreen>(screens.CurrentScreen());
    if (!above && screen && screen->IsTelling()) return false;
    bool isBelow = bool(above);
    for (const Ref<PopupBase>& each : _listCurrentPopup) {
        if (each == above) isBelow = false;
        if (!each || each == above || each->GivesWay() || !each->GetObject().IsActive()) continue;
        if (!isBelow || (IsOnTop(each) && !IsOnTop(above))) return false;
    }
    return true;
}

void PopupManager::OnLateFrame() {
    const List<Ref<PopupBase>> popups = _listCurrentPopup.Copy();
    for (int i = popups.Count() - 1; i >= 0; --i) {
        if (!popups[i]) continue;
        const Ref<Object> popup = &popups[i]->GetObject();
        const bool wasShown = popup->IsActive();
        popups[i]->AwaitTurn();
        if (!wasShown || popup->IsActive()) continue;
        // What it was opened over has made room for it.
        if (const Ref<PopupBase> front = FindFront()) front->OnDestroyFrontPopup();
    }
}

// --- closing

/// The phone's back key is for every popup that is open, or else for the screen. It is heard here alone:
/// nobody can miss it, and nobody hears the press that has led to him.
void PopupManager::OnFrame() {
    const bool isDue = std::exchange(isBackPressed, Input::IsBackDown());  // a tap before it comes first
    if (!isDue || Adverts::IsShown()) return;  // an advert lies over everything, and stays
    // Notices take one press. The next one is for the screen, though another notice may have come since.
    const bool areNotices = HasOpenPopup() && IsFree();
    const bool isForScreen = !HasOpenPopup() || (areNotices && Time::Real() < noticesPassUntil);
    noticesPassUntil = areNotices && !isForScreen ? Time::Real() + 3 : 0;

    const List<Ref<PopupBase>> open = _listCurrentPopup.Copy();
    for (const Ref<PopupBase>& popup : open)
        if (popup && popup->IsActiveAndEnabled()) popup->OnAndroidBackBtnTouch();
    const Ref<GameScreen> screen = ScreenManager::Find<GameScreen>(ScreenManager::instance().CurrentScreen());
    if (isForScreen && !HasOpenPopup() && screen && screen->IsActiveAndEnabled())
        screen->OnAndroidBackBtnTouch();
    else if (!std::ranges::equal(open, _listCurrentPopup))
        TapSound::Play();  // the key stands for a button, also where several popups close
}

void PopupManager::RemovePopup(const Ref<PopupBase>& popup) {
    if (!_listCurrentPopup.IsEmpty()) {
        _listCurrentPopup.Remove(popup);
        const std::string name = popup ? popup->GetObject().name : "";
        const bool isOrdinary =
            !name.empty() && !alwaysOnTopNames.Contains(name) && !topPopupNames.Contains(name);
        if (isOrdinary)
            if (const Ref<PopupBase> front = FindFront()) front->OnDestroyFrontPopup();
    }
    if (const Ref<Gadget> gadget = GetSurvivorGadget()) gadget->ShowSurvivor3D();
}

static bool IsGadget(const Object& object) {
    return object.name.find("Gadget") != std::string::npos;
}
static bool IsLoadingFigure(const Object& object) {
    return object.name.starts_with("Loading3DGrp");
}

bool PopupManager::HasOpenPopup() const {
    const auto isOpen = [](const Ref<Object>& child) { return child && child->IsActive(); };
    for (const Ref<Object>& child : GetObject().Children())
        if (isOpen(child) && !IsGadget(*child)) return true;
    if (OnTopPopupParent)
        for (const Ref<Object>& child : OnTopPopupParent->Children())
            if (isOpen(child) && !IsLoadingFigure(*child)) return true;
    return false;
}

void PopupManager::DestroyAllPopups() {
    const auto end = [](const Ref<Object>& popup) {
        popup->SetActive(false);
        Destroy(popup, 1);  // code that has just opened or filled it may still hold it
    };
    for (const Ref<Object>& child : GetObject().Children())
        if (child && !IsGadget(*child)) end(child);
    if (OnTopPopupParent)
        for (const Ref<Object>& child : OnTopPopupParent->Children())
            if (child && !IsLoadingFigure(*child)) end(child);
    _listCurrentPopup = List<Ref<PopupBase>>::Empty();
}

void PopupManager::CloseAllPopups() {
    // They may close each other, or open the next one, which stays registered, as do those that still wait.
    List<Ref<PopupBase>> popups = List<Ref<PopupBase>>::Empty();
    for (const Ref<PopupBase>& popup : _listCurrentPopup)
        if (popup && popup->GetObject().IsActive()) popups.Add(popup);
    for (int i = popups.Count() - 1; i >= 0; --i)
        if (popups[i] && _listCurrentPopup.Contains(popups[i])) popups[i]->OnBackBtnClick();
    for (const Ref<PopupBase>& popup : popups) _listCurrentPopup.Remove(popup);
}

void PopupManager::BackTopPopup() {
    if (_listCurrentPopup.IsEmpty()) return;
    if (const Ref<PopupBase> front = _listCurrentPopup.Last()) front->OnBackBtnClick();
}

void PopupManager::AddOnTopPopupName(const std::string& name) {
    if (!topPopupNames.Contains(name)) topPopupNames.Add(name);
}

// --- for scripted runs

List<std::string> PopupManager::GetDepths() const {
    List<std::string> depths = List<std::string>::Empty();
    for (const Ref<PopupBase>& popup : _listCurrentPopup) {
        if (!popup) continue;
        const Ref<Panel> panel = popup->GetObject().GetInChildren<Panel>(true);
        depths.Add(popup->GetObject().name + " " + std::to_string(panel ? panel->depth : 0));
    }
    return depths;
}

void PopupManager::Describe(Class<PopupManager>& c) {
    FIELD(alwaysOnTopBaseDepth);
    FIELD(topPopupBaseDepth);
    FIELD(OnTopPopupParent).Needed();
    FIELD(CamPopup);
    METHOD(HasOpenPopup);
    METHOD(DestroyAllPopups);
    METHOD(CloseAllPopups);
    METHOD(BackTopPopup);
    METHOD(AddOnTopPopupName);
    METHOD(GetDepths);
}
COMPONENT(PopupManager);

}  // namespace rovane
