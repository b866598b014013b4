#pragma once

#include "engine/widgets/Grid.h"

namespace rovane {

/// A grid of reward cells that glide to their places.
class GridPhanThuong final : public Grid {
public:
    float mSmoothy = 4;

    void Reposition() override;

    static void Describe(Class<GridPhanThuong>& c);
};

}  // namespace rovane
