#pragma once

#include "ui/lists/ListCell.h"

namespace rovane {

/// A cell with a part that folds away.
class ExpandableListItem final : public ListCell {
public:
    using UpdateDataHandler = FillCell;

    Ref<Object> ScaleObj;  // folds
    void OnToggleChanged(bool isOn);

    static void Describe(Class<ExpandableListItem>& c);
};

}  // namespace rovane
