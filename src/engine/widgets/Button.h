#pragma once

#include "engine/widgets/Control.h"

namespace rovane {

/// Its `onClick` fires when the object is tapped.
class Button final : public Control {
public:
    void OnClick() { Click(); }

    static void Describe(Class<Button>& c);
};

}  // namespace rovane
