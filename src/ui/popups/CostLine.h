#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// What saying yes costs, below the question. The popup grows for it.
struct CostLine {
    Ref<Sprite> BGPopupSprite;
    Ref<Sprite> ResourceSprite;
    Ref<Object> ResourceGroup;
    Ref<Label> ResourceLabel;

    void Show(int resourceCount, const std::string& resourceType);  // below 1: no line
};

}  // namespace rovane
