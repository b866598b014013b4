#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

/// How a popup comes in.
struct PopupEntry {
    /// Over everything else, the popups of screens too: messages, questions, loading screens.
    bool isAlwaysOnTop = false;
    /// It keeps the name that the engine gives a copy, "OKPopup(Clone)". Data may look for names.
    bool keepsCloneName = false;
    bool takesLayer = true;
};

/// A window over the screen. Most are open once at a time: derive from SinglePopup. Its template stands in
/// GUI/Popup/ under the class's name, with the class on its root.
class PopupBase : public Component {
public:
    bool ResetOnBegin = true;  // its opening motions begin anew in every copy

    void OnCreate() override;
    void OnStart() override;  // an override calls the base, which holds the map still
    virtual void OnAndroidBackBtnTouch();
    virtual void OnNewPopup(const std::string& /*newPopup*/) {}  // another one opens in front of it
    virtual void OnDestroyFrontPopup() {}  // that has closed; this one is in front again
    virtual void OnBackBtnClick() = 0;     // closes it, says no, or is ignored
    /// For notices and lessons: whoever else has something to say comes first, and a battle goes on below.
    virtual bool GivesWay() const { return false; }
    /// In every frame, also while it is hidden. What comes by itself, without the player's wish, is to be
    /// seen only while `PopupManager::IsFree` says so.
    virtual void AwaitTurn() {}
    /// While it is open no popup hears the back key.
    virtual bool HoldsBackKey() const { return false; }

    /// Ends this popup. It is hidden at once; code of its own that is running may go on.
    virtual void Close();

    /// A copy of GUI/Popup/NAME, open; none when there is no such template.
    static Ref<Object> GeneralCreate(const std::string& popupStrName, bool isAlwaysOntop);
    /// Only takes it off the list of open popups, and frees the map. See Close.
    static void DestroyPopup(const Ref<PopupBase>& popup);

    static void Describe(Class<PopupBase>& c);

protected:
    /// A new popup of class T, open and still to be filled; none when there is no template of its name.
    template <class T>
    static Ref<T> Open(PopupEntry entry = {}) {
        return static_cast<T*>(Open(ComponentClassOf<T>(), entry).Get());
    }

private:
    static Ref<PopupBase> Open(const ComponentClass& popupClass, PopupEntry entry);
};

}  // namespace rovane
