#pragma once

#include "engine/scene/Object.h"

namespace rovane {
class Widget;
}

/// Where things are on the screen, for what points at them: widgets of other layers and objects of the world.
namespace rovane::ScreenPlace {

/// Moves a widget over the middle of a target, or to the border beyond which that lies: whoever has turned
/// the view away can still tap there. Its own depth becomes 0.
void PutOver(Object& widget, const Object& target);
/// Moves an object until all of a widget that it carries is on the screen.
void KeepInside(Object& object, const Widget& widget);

}  // namespace rovane::ScreenPlace
