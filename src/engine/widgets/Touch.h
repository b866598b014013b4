#pragma once

#include "core/Ref.h"
#include "core/Vec.h"

namespace rovane {

class Object;

/// A finger that works the widgets, from its press to its release.
struct Touch {
    int finger = 0;
    Ref<Object> current;    // under the finger
    Ref<Object> pressed;    // gets OnPress(false) and OnClick
    Ref<Object> dragged;    // gets OnDrag and OnDragEnd
    Ref<Object> last;       // under the finger before
    Vec2 position{0, 0};    // pixels from the bottom left
    Vec2 totalDelta{0, 0};  // canvas units since the press
};

}  // namespace rovane
