/*
 * Turns a named place on a rectangle into shares of its size; y grows upwards, so Top has 1.
 */
#include "engine/widgets/Pivot.h"

namespace rovane {

Vec2 ShareOf(Pivot pivot) {
    switch (pivot) {
        case Pivot::Center: return {0.5f, 0.5f};
        case Pivot::Left: return {0, 0.5f};
        case Pivot::Right: return {1, 0.5f};
        case Pivot::Top: return {0.5f, 1};
        case Pivot::Bottom: return {0.5f, 0};
        case Pivot::TopLeft: return {0, 1};
        case Pivot::TopRight: return {1, 1};
        case Pivot::BottomLeft: return {0, 0};
        case Pivot::BottomRight: return {1, 0};
    }
    // Reached only by a value outside the list, which counts as Center.
    return {0.5f, 0.5f};
}

}  // namespace rovane
