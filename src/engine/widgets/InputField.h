#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// A text that the player types. Shown by `label`, which is the Label of its own object unless set.
class InputField final : public Component {
public:
    std::string value;
    std::string placeholder;     // shown while there is no value
    std::string placeholderKey;  // the same, as a text key
    int limit = 0;               // letters; 0: any number
    bool isMultiLine = false;    // the return key begins a line instead of submitting
    Ref<Label> label;
    Event<std::string> onChange;
    Event<std::string> onSubmit;

    void Select();     // the keyboard writes here from now on
    void SelectAll();  // and what is typed next replaces the value
    void Deselect();
    bool IsSelected() const;
    static Ref<InputField> GetSelected();

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnClick();

    static void Describe(Class<InputField>& c);
};

}  // namespace rovane
