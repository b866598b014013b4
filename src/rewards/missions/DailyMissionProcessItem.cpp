/*
 * Fills the cell of one thing a mission wants. Set stores the entry and draws it; SetFound redraws
 * the stored entry with a count, so it needs a Set before it.
 */
#include "rewards/missions/DailyMissionProcessItem.h"

#include <algorithm>

#include "core/Format.h"
#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "ui/goods/PhanThuongItem.h"

namespace rovane {

void DailyMissionProcessItem::Set(int index, const Shared<PhanThuong>& entry, bool isComplete,
                                  bool canSelect) {
    Index = index;
    PT = entry;
    GetObject().name = entry->Name;
    CompleteObj->SetActive(isComplete);
    // One kind, VatPhamTieuThu, never gets AddObj, even when canSelect is true.
    AddObj->SetActive(canSelect && entry->Loai != LoaiPhanThuong::VatPhamTieuThu);
    PTItem->Set(entry, true, false);
    FoundLabel->text.clear();
}

void DailyMissionProcessItem::SetFound(std::int64_t count) {
    PTItem->Set(PT, false, false);
    // The count is capped at what is wanted: 7 found of 5 reads 5/5.
    FoundLabel->text = Format("{0}/{1}", std::min(count, PT->Count), PT->Count);
}

void DailyMissionProcessItem::SetTap(const Action& tap) {
    // Set leaves the tap alone, so it outlives a refill of the cell.
    onTap = tap;
    TapObj->SetActive(true);
}

void DailyMissionProcessItem::Describe(Class<DailyMissionProcessItem>& c) {
    FIELD(CompleteObj).Needed();
    FIELD(AddObj).Needed();
    FIELD(TapObj).Needed();
    FIELD(PTItem).Needed();
    FIELD(FoundLabel).Needed();
    METHOD(OnClick);
}
COMPONENT(DailyMissionProcessItem);

}  // namespace rovane
