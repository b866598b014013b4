/*
 * Folds part of a cell by setting its height scale to 0 or 1; the object itself stays active.
 */
#include "ui/lists/ExpandableListItem.h"

namespace rovane {

void ExpandableListItem::OnToggleChanged(bool isOn) {
    ScaleObj->SetLocalScale({1, isOn ? 1 : 0, 1});
}

void ExpandableListItem::Describe(Class<ExpandableListItem>& c) {
    c.Base<ListCell>();
    FIELD(ScaleObj).Needed();
    METHOD(OnToggleChanged);
}
COMPONENT(ExpandableListItem);

}  // namespace rovane
