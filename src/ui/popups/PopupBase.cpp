/*
 * Builds popups from their templates, registers them with the manager and takes them down again.
 * GeneralCreate and Open both go through Place, which copies the template and lets the manager lay
 * it out; Open also checks the component on the root. OnStart locks the map camera, and
 * DestroyPopup, which Close calls, unlocks it.
 */
#include "ui/popups/PopupBase.h"

#include "core/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/tweens/Tween.h"
#include "ui/ScreenManager.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

static void LockMapCamera(bool isLocked) {
    if (const Ref<GameScreen> map = ScreenManager::instance().GetScreen(GAME_SCREEN::MapScreen, false))
        map->LockMapCamera(isLocked);
}

/// A copy of its template, placed among the popups.
static Ref<Object> Place(const std::string& name, PopupEntry entry) {
    const Ref<PopupManager> popups = PopupManager::Instance();
    const Ref<Object> original = Resources::Load<Object>("GUI/Popup/" + name);
    if (!popups || !original) return nullptr;
    const Ref<Object> object = Instantiate(original);
    // Must come before AddPopup, which chooses depths by this name and passes it to the popup
    // behind.
    if (!entry.keepsCloneName) object->name = name;
    popups->AddPopup(object, Vec3(0), entry.takesLayer, entry.isAlwaysOnTop);
    return object;
}

Ref<Object> PopupBase::GeneralCreate(const std::string& popupStrName, bool isAlwaysOntop) {
    return Place(popupStrName, {.isAlwaysOnTop = isAlwaysOntop});
}

Ref<PopupBase> PopupBase::Open(const ComponentClass& popupClass, PopupEntry entry) {
    const std::string name(popupClass.Name());
    const Ref<Object> object = Place(name, entry);
    if (!object) return nullptr;
    const Ref<PopupBase> popup = object->Get<PopupBase>();
    // The class must match exactly, so a derived one is refused too; the copy is then taken off
    // the manager's list and destroyed.
    if (popup && &popup->GetClass() == &popupClass) return popup;
    Log::Error("GUI/Popup/" + name + " has no " + name + " on its root");
    PopupManager::Instance()->RemovePopup(popup);
    Destroy(object);
    return nullptr;
}

void PopupBase::DestroyPopup(const Ref<PopupBase>& popup) {
    if (const Ref<PopupManager> popups = PopupManager::Instance()) popups->RemovePopup(popup);
    LockMapCamera(false);
}

void PopupBase::Close() {
    const Ref<Object> object = &GetObject();
    if (object->IsDying()) return;  // its own action has replaced it
    // Goes first, while the object still has its name and parent, so the manager can tell the
    // popup behind that it is in front again.
    DestroyPopup(this);
    object->SetActive(false);
    Destroy(object);
}

void PopupBase::OnCreate() {
    if (ResetOnBegin) Tween::ResetBelow(&GetObject());
}

void PopupBase::OnStart() {
    LockMapCamera(true);
}

void PopupBase::OnAndroidBackBtnTouch() {
    // A single popup that holds the key is enough to stop this one, even if it is this one itself.
    for (const Ref<PopupBase>& popup : Scenes::FindAll<PopupBase>())
        if (popup->HoldsBackKey()) return;
    OnBackBtnClick();
}

void PopupBase::Describe(Class<PopupBase>& c) {
    FIELD(ResetOnBegin);
    METHOD(OnBackBtnClick);
}

}  // namespace rovane
