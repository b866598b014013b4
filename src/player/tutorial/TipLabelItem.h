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

    static void Describe(Class<TipLabelItem>& c);

private:
    List<Ref<Label>> labels;
    List<Ref<Object>> grpHands;
};

}  // namespace rovane
