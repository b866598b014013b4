#pragma once

#include <vector>

#include "engine/resources/Asset.h"

namespace rovane {

class Component;

/// The objects of a scene or template text as dormant trees, with all fields set. Throws Json::Error with one
/// line for each mistake; then nothing is left of them.
std::vector<Ref<Object>> ReadObjects(const AssetFile& file);

/// Sets fields of a component as the "set" of a file would. Throws Json::Error.
void SetFields(Component& component, std::string_view json);

}  // namespace rovane
