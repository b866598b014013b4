#pragma once

#include "ui/lists/ListEntry.h"

namespace rovane {

/// A cell with a part that folds away.
class ExpandableListItem final : public Component {
public:
    using UpdateDataHandler = FillCell;

    Ref<Object> ScaleObj;            // folds
    UpdateDataHandler OnUpdateData;  // fills the cell; its list calls it

    int GetIndex() const { return index; }  // of the entry shown; -1: none
    void SetIndex(int shown) { index = shown; }
    void OnToggleChanged(bool isOn);

    static void Describe(Class<ExpandableListItem>& c);

private:
    int index = -1;
};

}  // namespace rovane
