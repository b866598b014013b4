/*
 * Builds, copies and classifies rewards, and names the fields of the reward types for their class
 * descriptions. Copying runs through Clone, which duplicates an item and drops its ID;
 * CloneRewards applies that to a list, and the box constructors use both, so a box shares no items
 * with its source.
 */
#include "data/PhanThuong.h"

namespace rovane {

// Level, BaseLevel and Tyle keep their defaults of 1, 0 and 1; callers that need others set them
// afterwards, as RollBonusBox does.
Shared<PhanThuong> PhanThuong::Make(LoaiPhanThuong kind, std::int64_t count, const std::string& name) {
    Shared<PhanThuong> made = New<PhanThuong>();
    made->Loai = kind;
    made->Count = count;
    made->Name = name;
    return made;
}

Shared<PhanThuong> PhanThuong::Clone() const {
    Shared<PhanThuong> copy = New<PhanThuong>(*this);
    copy->ID.clear();
    return copy;
}

// Scrap and blueprints are among the kinds refused here. The test of PhanThuongRecycle differs: it
// accepts Scrap but not Exp.
bool PhanThuong::IsValid() const {
    return Loai == LoaiPhanThuong::Food || Loai == LoaiPhanThuong::Survivor ||
           Loai == LoaiPhanThuong::VatPhamTieuThu || Loai == LoaiPhanThuong::Weapon ||
           Loai == LoaiPhanThuong::Exp;
}

List<Shared<PhanThuong>> CloneRewards(const List<Shared<PhanThuong>>& rewards) {
    List<Shared<PhanThuong>> copies = rewards.Copy();
    // The list is copied first, so replacing its entries leaves the caller's list as it was.
    // Entries must not be null.
    for (Shared<PhanThuong>& each : copies) each = each->Clone();
    return copies;
}

Shared<PhanThuongRecycle> PhanThuongRecycle::Clone() const {
    Shared<PhanThuongRecycle> copy = New<PhanThuongRecycle>(*this);
    copy->ID.clear();
    return copy;
}

Shared<PhanThuong> PhanThuongRecycle::GetPhanThuongData() const {
    // A range of 3 to 7 gives a count of 3.
    return PhanThuong::Make(Loai, CountMin, Name);
}

bool PhanThuongRecycle::IsValid() const {
    return Loai == LoaiPhanThuong::Scrap || Loai == LoaiPhanThuong::Food ||
           Loai == LoaiPhanThuong::Survivor || Loai == LoaiPhanThuong::VatPhamTieuThu ||
           Loai == LoaiPhanThuong::Weapon;
}

HopData::HopData(const PhanThuong& reward) : ListPt({reward.Clone()}) {}

// Delegating to the default constructor gives ListPt an empty list to add to.
HopData::HopData(const List<Shared<PhanThuong>>& rewards) : HopData() {
    ListPt.AddAll(CloneRewards(rewards));
}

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
