#include "data/PhanThuong.h"

namespace rovane {

void PhanThuong::Describe(Class<PhanThuong>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(Name);
    FIELD(Count);
    FIELD(Level);
    FIELD(BaseLevel);
    FIELD(Loai);
    FIELD(Tyle);
}

void PhanThuongRecycle::Describe(Class<PhanThuongRecycle>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(Name);
    FIELD(CountMin);
    FIELD(CountMax);
    FIELD(Loai);
}

void HopData::Describe(Class<HopData>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(ListPt);
    FIELD(isBonus);
}

void PhanThuongHopData::Describe(Class<PhanThuongHopData>& c) {
    FIELD(HopName);
    FIELD(ListPhanThuong);
}

void PhanThuongScout::Describe(Class<PhanThuongScout>& c) {
    FIELD(PT1);
    FIELD(PT2);
    FIELD(PT3);
    FIELD(PT4);
    FIELD(PT5);
}

}  // namespace rovane
