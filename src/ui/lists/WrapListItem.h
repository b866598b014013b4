#pragma once

#include "ui/lists/ListEntry.h"

namespace rovane {

/// What every cell of a WrapList carries.
class WrapListItem final : public Component {
public:
    using UpdateDataCallback = FillCell;
    UpdateDataCallback OnUpdateData;  // the list sets it

    int GetIndex() const { return index; }  // of the entry shown; -1: none yet
    void SetIndex(int shown) { index = shown; }

    static void Describe(Class<WrapListItem>& c);

private:
    int index = -1;
};

}  // namespace rovane
