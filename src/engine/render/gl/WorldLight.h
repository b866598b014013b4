#pragma once

#include "engine/render/gl/WorldPainter.h"

namespace rovane {

/// What the eye calls a colour is no amount of light yet.
Color Linear(Color color, float power = 1);

/// The fog that ends up as this colour: it goes through the same curve as all that is lit.
Color Fog(Color color);

/// A view in the light of the theme, still without a place.
WorldView MakeLight();

}  // namespace rovane
