#pragma once

#include "core/Maths.h"
#include "core/Ref.h"

namespace rovane {

class Object;

/// A part of the screen that belongs to an object. `rect.y` is its top edge: it reaches down by its height.
struct RectItem {
    Rect rect;  // pixels
    Ref<Object> objLock;

    bool Contains(Vec2 point) const {  // without its edges
        return rect.x < point.x && point.x < rect.x + rect.width && rect.y - rect.height < point.y &&
               point.y < rect.y;
    }
};

}  // namespace rovane
