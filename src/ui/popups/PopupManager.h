#pragma once

#include <string>

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Camera;
class PopupBase;

/// Holds all popups: those of screens below its own object, the ones that are always on top below another.
/// Draws each new one above what is open, and tells the one in front.
///
/// What the player has asked for opens at once. Whatever else wants to speak to him asks `IsFree`: lessons, a
/// new level, what waits at home, the alarm's battle. A battle stands still until it is.
class PopupManager final : public Component {
public:
    // The lowest depths of panels: of popups that are always on top, and of those in `topPopupNames`.
    int alwaysOnTopBaseDepth = 200;
    int topPopupBaseDepth = 300;
    Ref<Object> OnTopPopupParent;
    Ref<Camera> CamPopup;  // 3D views inside popups look through it

    static Ref<PopupManager> Instance();  // none before the first scene

    /// Places a new popup or gadget bar and gives depths to its panels.
    void AddPopup(Ref<Object> popup, Vec3 position, bool setsLayer, bool alwaysOnTop);
    void RemovePopup(const Ref<PopupBase>& popup);  // it is closing
    /// Nothing is open that the player has to answer first; with `above` nothing that lies above that popup.
    bool IsFree(const Ref<PopupBase>& above = nullptr) const;
    bool HasOpenPopup() const;
    /// Hides and ends them all, without asking them.
    void DestroyAllPopups();
    void CloseAllPopups();  // as if the player went back in each of them
    void BackTopPopup();    // the same in the front one
    /// Popups of this name go above all others that are always on top.
    void AddOnTopPopupName(const std::string& name);

    const List<Ref<PopupBase>>& GetOpen() const { return _listCurrentPopup; }  // the last one is in front
    List<std::string> GetDepths() const;  // "OKPopup(Clone) 202", for scripted runs

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    static void Describe(Class<PopupManager>& c);

private:
    /// What its panels must lie above.
    int GetBaseDepth(const std::string& name, bool alwaysOnTop);
    bool IsOnTop(const Ref<PopupBase>& popup) const;
    Ref<PopupBase> FindFront() const;

    List<Ref<PopupBase>> _listCurrentPopup;
    List<std::string> alwaysOnTopNames;  // names that were ever used for one
    List<std::string> topPopupNames;
    bool isBackPressed = false;  // in the last frame
    float noticesPassUntil = 0;  // they let the back key through to the screen
};

}  // namespace rovane
