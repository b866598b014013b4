#pragma once

#include "core/Ref.h"
#include "core/Shared.h"

namespace rovane {

class Object;
class Texture;

enum class GizmoIconColor { None = -1, Gray, Blue, Teal, Green, Yellow, Orange, Red, Purple };
enum class GizmoIconShape {
    None = -1,
    CircleGray,
    CircleBlue,
    CircleTeal,
    CircleGreen,
    CircleYellow,
    CircleOrange,
    CircleRed,
    CirclePurple,
    DiamondGray,
    DiamondBlue,
    DiamondTeal,
    DiamondGreen,
    DiamondYellow,
    DiamondOrange,
    DiamondRed,
    DiamondPurple
};

/// Markers for the view of a scene editor. The game has none, so they change nothing.
namespace GizmoIcons {

inline void SetIcon(const Ref<Object>&, GizmoIconColor) {}
inline void SetIcon(const Ref<Object>&, GizmoIconShape) {}
inline void SetIcon(const Ref<Object>&, const Shared<Texture>&) {}
inline void ClearIcon(const Ref<Object>&) {}

}  // namespace GizmoIcons

}  // namespace rovane
