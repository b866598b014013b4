#pragma once

#include <string>

#include "engine/render/gl/WorldPainter.h"

namespace rovane {

/// What the eye calls a colour is no amount of light yet.
Color Linear(Color color, float power = 1);

/// The fog that ends up as this colour: it goes through the same curve as all that is lit.
Color Fog(Color color);

/// Sun, sky, fog and ground as the theme has them at this place: "world", "world.light.night".
void UseLight(WorldView& view, const std::string& place);

/// A view in the light of the theme, still without a place.
WorldView MakeLight();

}  // namespace rovane
