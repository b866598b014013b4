#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Widget;

/// A few words over what was tapped; the next touch takes them away. Put a copy of Widgets/ToolTip last in a
/// screen or popup.
class ToolTipItem final : public Component {
public:
    /// A text key, or words that are shown as they are.
    void OnShowToolTip(const std::string& text, Ref<Object> target);
    void OnHideToolTip() { GetObject().SetActive(false); }

    void OnFrame() override;
    static void Describe(Class<ToolTipItem>& c);

private:
    void FitBox();

    Ref<Label> TextLabel;
    Ref<Widget> box;
};

}  // namespace rovane
