#pragma once

#include "engine/render/Model.h"

namespace rovane {

/// The looks that one group of people draws from: a template under Meshes/, read and never shown.
class VisualUnitGroup final : public Component {
public:
    List<Ref<Model>> ListMeshes = List<Ref<Model>>::Empty();

    static void Describe(Class<VisualUnitGroup>& c);
};

}  // namespace rovane
