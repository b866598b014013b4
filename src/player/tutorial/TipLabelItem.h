#pragma once

#include <string>

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// A hint that floats over a control, with a hand and a label on one side of it.
class TipLabelItem final : public Component {
public:
    /// By the control's path; nothing when there is no such object. `side` counts from 1.
    void Show(const std::string& GUIObj, int side, const std::string& text);

    void OnLateFrame() override { Follow(); }
    static void Describe(Class<TipLabelItem>& c);

private:
    void Follow();  // the base's camera may still be on its way

    List<Ref<Label>> labels;
    List<Ref<Object>> grpHands;
    List<Ref<Object>> pointers;  // the hand itself, on each of them
    Ref<Object> target;
    Ref<Object> shown;  // one of the hands, with its label
    Ref<Object> pointer;
    Vec3 place{0};       // of it beside the target
    Vec3 wayOfWords{0};  // from there onto the screen
};

}  // namespace rovane
