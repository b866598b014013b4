#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Makes its object's widgets sink under the finger and fires `onClick`. What it looks like is a Sprite's
/// matter.
class Button final : public Component {
public:
    Event<Ref<Object>> onClick;  // hands over the object
    bool isInteractable = true;  // false: grey, and deaf
    Color defaultColor;          // a tint while it can be used
    std::string sound = "click";

    void OnCreate() override;
    void OnDisable() override;
    void OnPress(bool isPressed);
    void OnClick();
    bool IsPressed() const { return isPressed; }

    static void Describe(Class<Button>& c);

private:
    bool isPressed = false;
};

}  // namespace rovane
