#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

/// The look of a building changes with every second level: "B_Farm_2" for 3 and 4.
std::string GetBuildingModelName(const std::string& name, int level);

/// A new model of that level, or of the nearest lower one that there is.
Ref<Object> LoadBuildingModel(const std::string& name, int level);

/// Puts the model of that level in the place of `model`, below the same object; below `root` when there was
/// none. The old one stays when it is the same look or when there is no other.
void ShowBuildingModel(Ref<Object>& model, const Ref<Object>& root, const std::string& name, int level);

/// The piece of land that buildings and vehicles stand on in their screens, below `root` and on its layer.
/// Made only when `ground` is none.
void ShowGround(Ref<Object>& ground, const Ref<Object>& root, Vec3 place, float scale = 1);

}  // namespace rovane
