/*
 * Remembers whether a sort button is chosen and shows it by switching its background object on or
 * off.
 */
#include "ui/lists/SortButton.h"

#include "engine/widgets/Sprite.h"

namespace rovane {

void SortButton::SetSelected(bool selected) {
    isSelected = selected;
    bkg->GetObject().SetActive(selected);
}

void SortButton::Describe(Class<SortButton>& c) {
    FIELD(bkg).Needed();
}
COMPONENT(SortButton);

}  // namespace rovane
