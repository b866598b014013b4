#pragma once

#include "engine/widgets/DragItem.h"
#include "ui/views/Popups.h"

namespace rovane {

/// While a hint of the tutorial lies over the list, which cannot scroll then, a drag may begin in any
/// direction.
template <class Start>
void DragFreely(DragItem& item, Start start) {
    const DragItem::Restriction usual = item.restriction;
    if (!Popups::GetTutorialStep().empty()) item.restriction = DragItem::Restriction::None;
    start();
    item.restriction = usual;
}

}  // namespace rovane
