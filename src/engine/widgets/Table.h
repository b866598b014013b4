#pragma once

#include "engine/widgets/Grid.h"

namespace rovane {

/// A grid whose rows and columns are as large as the widgets in them; `cellWidth` and `cellHeight` are the
/// least.
class Table final : public Grid {
public:
    Vec2 gap{16, 16};

    Table() : Grid() { cellWidth = cellHeight = 0; }
    void Reposition() override;

    static void Describe(Class<Table>& c);
};

}  // namespace rovane
