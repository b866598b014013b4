#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// How far aside words must step that somebody in a crowd says, in canvas units, so that they hide nobody: to
/// the nearer border of those who stand around him. `width` is that of the words.
Vec2 FindRoomBeside(const Ref<Object>& speaker, float width);

}  // namespace rovane
