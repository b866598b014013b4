#pragma once

#include "engine/widgets/Control.h"

namespace rovane {

/// On or off by a tap. Of a group above 0 one is on at most, hidden ones included, and a tap leaves it on.
/// `onChange` hears every change; a tab that opens something when tapped binds `onClick`.
class Toggle final : public Control {
public:
    bool isOn = false;  // for templates, and to be read; changed by Set
    int group = 0;
    bool canBeNone = false;        // a tap may switch off the one of its group that is on
    std::string onStyle = "main";  // of its box while it is on; empty: the box stays as it is
    Ref<Object> shows;             // seen while it is on: a tick, or the page of a tab
    Event<bool> onChange;          // hands over isOn; fires once when the toggle first appears

    void Set(bool on, bool silently = false);
    std::string_view GetBoxStyle() const override;

    void OnCreate() override;
    void OnStart() override;
    void OnClick();

    static void Describe(Class<Toggle>& c);

private:
    void Change(bool on, bool silently);
    bool isStarted = false;
};

}  // namespace rovane
