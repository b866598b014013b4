/*
 * Shows or hides the cost line of a popup and moves the background's bottom edge to suit.
 */
#include "ui/popups/CostLine.h"

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

void CostLine::ShowCost(int resourceCount, const std::string& resourceType) {
    const bool hasCost = resourceCount >= 1;
    ResourceGroup->SetActive(hasCost);
    // Set in both cases, so a popup that is filled again gets its other height back: a count of 1
    // gives -255, 0 gives -230.
    BGPopupSprite->anchor.bottom.offset = hasCost ? -255 : -230;
    if (!hasCost) return;
    ResourceLabel->text = std::to_string(resourceCount);
    ResourceSprite->spriteName = resourceType;
}

void CostLine::Describe(Class<CostLine>& c) {
    FIELD(BGPopupSprite).Needed();
    FIELD(ResourceSprite).Needed();
    FIELD(ResourceGroup).Needed();
    FIELD(ResourceLabel).Needed();
}

}  // namespace rovane
