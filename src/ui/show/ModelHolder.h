#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

/// How a model stands under its holder.
struct ModelPlace {
    std::string fallback = {};  // another model of that folder when there is none of the wanted name
    float scale = 1;
    Vec3 angles{0, 0, 0};
};

/// Shows the template `folder` + `name` below `root`, alone and on its layer. It is made anew only when
/// another one stands there. None, and an empty holder, when there is no such template.
Ref<Object> ShowModel(const Ref<Object>& root, const std::string& folder, const std::string& name,
                      const ModelPlace& place = {});

}  // namespace rovane
