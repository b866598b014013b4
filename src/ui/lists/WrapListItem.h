#pragma once

#include "ui/lists/ListCell.h"

namespace rovane {

/// What every cell of a WrapList carries.
class WrapListItem final : public ListCell {
public:
    using UpdateDataCallback = FillCell;

    static void Describe(Class<WrapListItem>& c);
};

}  // namespace rovane
