#pragma once

#include <string_view>

#include "engine/render/BoxStyle.h"

/// The tokens of the look, from content/look/theme.json. A name is the way to the value: "button.main.text",
/// "rarity.2.top", "radius.button"; plain colours need no "color." before them. A token that does not exist
/// is logged once as an error, and shows as magenta or 0.
namespace rovane::Theme {

bool Has(std::string_view token);  // any kind of value
bool HasColor(std::string_view token);
Color GetColor(std::string_view token);  // of a gradient its first one

float GetNumber(std::string_view token);  // "gap", "motion.popupIn.time"
Vec2 GetVec2(std::string_view token);     // "pad.button"
Vec3 GetVec3(std::string_view token);     // "world.sun.from"
std::string_view GetText(std::string_view token);

float GetLeastLetters();  // smaller ones nobody reads on a phone

/// "panel", "card", "well", "pill", "sign", "main" to "off" (buttons), "rarity.0" to "rarity.4", "item" and
/// the other plates, "bar.food": see "box" in the theme.
bool HasBox(std::string_view token);
const BoxStyle& GetBox(std::string_view token);

}  // namespace rovane::Theme
