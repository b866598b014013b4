/*
 * Copies mSmoothy into the grid's smoothing each time before Reposition lays out the cells.
 */
#include "rewards/GridPhanThuong.h"

namespace rovane {

void GridPhanThuong::Reposition() {
    smoothing = mSmoothy;
    Grid::Reposition();
}

void GridPhanThuong::Describe(Class<GridPhanThuong>& c) {
    c.Base<Grid>();
    FIELD(mSmoothy);
}
COMPONENT(GridPhanThuong);

}  // namespace rovane
