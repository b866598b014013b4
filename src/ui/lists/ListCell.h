#pragma once

#include "ui/lists/ListEntry.h"

namespace rovane {

/// What the cells of recycling lists have in common.
class ListCell : public Component {
public:
    FillCell OnUpdateData;  // the list sets it

    int GetIndex() const { return index; }  // of the entry shown; -1: none yet
    void SetIndex(int shown) { index = shown; }

    static void Describe(Class<ListCell>& c);

private:
    int index = -1;
};

}  // namespace rovane
