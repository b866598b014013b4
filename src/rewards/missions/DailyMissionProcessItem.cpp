#include "rewards/missions/DailyMissionProcessItem.h"

#include "data/PhanThuong.h"
#include "ui/goods/PhanThuongItem.h"

namespace rovane {

void DailyMissionProcessItem::Set(int index, const Shared<PhanThuong>& entry, bool isComplete,
                                  bool canSelect) {
    Index = index;
    PT = entry;
    GetObject().name = entry->Name;
    CompleteObj->SetActive(isComplete);
    AddObj->SetActive(canSelect && entry->Loai != LoaiPhanThuong::VatPhamTieuThu);
    PTItem->Set(entry, true, false);
}

void DailyMissionProcessItem::SetTap(const Action& tap) {
    onTap = tap;
    TapObj->SetActive(true);
}

void DailyMissionProcessItem::Describe(Class<DailyMissionProcessItem>& c) {
    FIELD(CompleteObj).Needed();
    FIELD(AddObj).Needed();
    FIELD(TapObj).Needed();
    FIELD(PTItem).Needed();
    METHOD(OnClick);
}
COMPONENT(DailyMissionProcessItem);

}  // namespace rovane
