#pragma once

#include "engine/widgets/Grid.h"

namespace rovane {

/// A grid whose rows and columns are as large as what stands in them, with `cellWidth` and `cellHeight` as
/// the least.
class Table final : public Grid {
public:
    Vec2 padding{8, 8};

    Table();
    void Reposition() override;

    static void Describe(Class<Table>& c);
};

}  // namespace rovane
