#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// What saying yes costs, below the question: a part of popups that ask.
class CostLine {
public:
    static void Describe(Class<CostLine>& c);

protected:
    /// Below 1: no line, and a lower popup.
    void ShowCost(int resourceCount, const std::string& resourceType);

private:
    Ref<Sprite> BGPopupSprite;
    Ref<Sprite> ResourceSprite;
    Ref<Object> ResourceGroup;
    Ref<Label> ResourceLabel;
};

}  // namespace rovane
