#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// What buttons and toggles share: under the finger their object sinks, with all that stands on it, and one
/// that cannot be used is grey and deaf. What they look like is a Sprite's matter.
class Control : public Component {
public:
    bool isInteractable = true;
    Color defaultColor;          // a tint of the object while it can be used
    Event<Ref<Object>> onClick;  // a tap by the player, never a change by code; hands over the object

    bool IsPressed() const { return isPressed; }
    /// How far the object has gone down, 0 to 1; a little below 0 as it springs back.
    float GetSink() const;
    /// The style of its box in place of the one that the Sprite names; empty: none.
    virtual std::string_view GetBoxStyle() const { return {}; }

    void OnCreate() override;
    void OnDisable() override;
    void OnPress(bool isPressed);

    static void Describe(Class<Control>& c);

protected:
    void Click();

private:
    bool isPressed = false;
    float changed = -1;  // real time of the last press or release
};

}  // namespace rovane
