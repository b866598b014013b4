/*
 * Keeps an on/off state, alone or within a group, and shows or hides an object with it. A tap goes
 * through OnClick() to Set(), which clears the group, and Change() then stores the state and tells
 * listeners.
 */
#include "engine/widgets/Toggle.h"

#include "engine/scene/Scenes.h"

namespace rovane {

void Toggle::Set(bool on, bool silently) {
    // The others go off first, so their listeners hear false before this one's hear true.
    if (on && group > 0)
        for (const Ref<Toggle>& other : Scenes::FindAll<Toggle>(true))
            if (other.Get() != this && other->group == group && other->isOn) other->Change(false, silently);
    Change(on, silently);
}

void Toggle::Change(bool on, bool silently) {
    const bool isNews = on != isOn;
    isOn = on;
    if (shows) shows->SetActive(on);
    // Silent until OnStart(), which fires the state once in any case.
    if (isNews && !silently && isStarted) onChange.Fire(isOn);
}

std::string_view Toggle::GetBoxStyle() const {
    return isOn ? std::string_view(onStyle) : std::string_view();
}

void Toggle::OnCreate() {
    Control::OnCreate();
    if (shows) shows->SetActive(isOn);
}

void Toggle::OnStart() {
    isStarted = true;
    onChange.Fire(isOn);
}

void Toggle::OnClick() {
    if (!isInteractable) return;
    if (!isOn || group <= 0 || canBeNone) Set(!isOn);
    Click();
}

void Toggle::Describe(Class<Toggle>& c) {
    c.Base<Control>();
    FIELD(isOn);
    FIELD(group);
    FIELD(canBeNone);
    FIELD(onStyle);
    FIELD(shows);
    FIELD(onChange);
    METHOD(OnClick);
}
COMPONENT(Toggle);

}  // namespace rovane
