/*
 * Holds views of string literals, which live as long as the program, so a copied view stays valid;
 * being inline constants, they can be included by many source files and still be one object each.
 */
#pragma once

#include <string_view>

/// Names of objects and layers that several screens look for.
namespace rovane::SceneObjectNames {

inline constexpr std::string_view PopupManager = "PopupManager";
inline constexpr std::string_view ScreenContainer = "ScreenContainer";
inline constexpr std::string_view EffectContainer = "EffectContainer";
inline constexpr std::string_view MainCamera = "MainCamera";
inline constexpr std::string_view defaultLayer = "Default";
inline constexpr std::string_view playerLayer = "Player";
inline constexpr std::string_view triggerLayer = "Trigger";
inline constexpr std::string_view roomLayer = "Room";
inline constexpr std::string_view WallTemp = "WallTemp";
inline constexpr std::string_view WeaponDragContainer = "WeaponDragContainer";

}  // namespace rovane::SceneObjectNames
