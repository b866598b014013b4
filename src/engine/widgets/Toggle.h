#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// On or off by a tap. Of a group above 0 one is on at most, hidden ones included, and a tap leaves it on.
class Toggle final : public Component {
public:
    bool isOn = false;  // set it by Set: this field is for templates and for reading
    int group = 0;
    bool canBeNone = false;  // a tap may switch the group's last one off
    bool isInteractable = true;
    Event<bool> onChange;          // hands over isOn; fires once when the toggle first appears
    Ref<Object> mark;              // shown while it is on
    std::string onStyle = "main";  // the box's style while it is on; empty: the box stays as it is

    void Set(bool on, bool silently = false);

    void OnCreate() override;
    void OnStart() override;
    void OnClick();

    static void Describe(Class<Toggle>& c);
};

}  // namespace rovane
