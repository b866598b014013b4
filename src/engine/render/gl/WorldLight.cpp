/*
 * Turns the theme's colours and numbers into the light of a WorldView, with colours raised to
 * linear light before anything is added up.
 */
#include "engine/render/gl/WorldLight.h"

#include <cmath>

#include "engine/render/Theme.h"

namespace rovane {

Color Linear(Color color, float power) {
    return {std::pow(color.r, 2.2f) * power, std::pow(color.g, 2.2f) * power, std::pow(color.b, 2.2f) * power,
            color.a};
}

Color Fog(Color color) {
    // The inverse of y = 1.12 x / (1 + 0.28 x): a share of 1 needs 1 / 0.84, about 1.19.
    const auto back = [](float share) { return share / (1.12f - 0.28f * share); };
    const Color light = Linear(color);
    return {back(light.r), back(light.g), back(light.b), color.a};
}

void UseLight(WorldView& view, const std::string& place) {
    const auto lamp = [&](const std::string& name) {
        return Linear(Theme::GetColor(place + "." + name + ".color"),
                      Theme::GetNumber(place + "." + name + ".power"));
    };
    view.toSun = Theme::GetVec3(place + ".sun.from");
    view.sun = lamp("sun");
    view.sky = lamp("sky");
    view.bounce = lamp("bounce");
    view.fog = Fog(Theme::GetColor(place + ".fog"));
    view.lampPower = Theme::GetNumber(place + ".lamps");
    view.cornerShade = Theme::GetNumber(place + ".cornerShade");
    view.wetness = Theme::GetNumber(place + ".wetness");
    for (std::size_t i = 0; i < view.ground.size(); ++i)
        view.ground[i] = Linear(Theme::GetColor(place + ".ground." + std::to_string(i)));
}

WorldView MakeLight() {
    // The ink is set here and not in UseLight, so a later UseLight for another place leaves it as
    // it is.
    WorldView view;
    UseLight(view, "world");
    view.ink = Theme::GetColor("world.ink");
    view.inkPixels = Theme::GetNumber("world.inkPixels");
    return view;
}

}  // namespace rovane
