#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class ToolTipItem;

/// Explains its object to a finger that rests on it.
class SpecialItem final : public Component {
public:
    std::string text;  // a text key, or the words themselves

    void OnTooltip(bool isShown);

    static void Describe(Class<SpecialItem>& c);

private:
    Ref<ToolTipItem> ToolTipObj;  // the screen's
};

}  // namespace rovane
