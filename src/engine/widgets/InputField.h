#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// A text that the player types, shown by a Label.
class InputField final : public Component {
public:
    std::string value;
    std::string placeholder;     // shown while there is no value
    std::string placeholderKey;  // the same, as a text key
    int limit = 0;               // letters; 0: any number
    bool isMultiLine = false;    // the return key begins a line instead of submitting
    bool selectsAll = false;     // when it gets the focus: what is typed then takes the place of all
    Ref<Label> label;            // the one on its own object unless set
    Event<std::string> onChange;
    Event<std::string> onSubmit;

    void Set(const std::string& value);  // as if typed
    void Select();                       // the keyboard writes here from now on
    void SelectAll();                    // and what is typed next takes the place of all
    void Deselect();
    bool IsSelected() const;
    static Ref<InputField> GetSelected();

    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;
    void OnClick();

    static void Describe(Class<InputField>& c);

private:
    void Replace(const std::string& text);  // what is marked, or nothing, by this
    void Compose(const std::string& text);
    void MoveTo(int place, bool isSelecting);
    void Submit();

    Color color;     // the label's own, which a placeholder has not
    int caret = 0;   // bytes
    int marked = 0;  // text is marked from the caret to here
    int first = 0;   // the first byte in sight
    bool isComposing = false;
};

}  // namespace rovane
