/*
 * Hands a reward to the cell inside, with its count and without the bonus mark, and writes a name
 * beside it. The reward must not be null: its kind is read without a test.
 */
#include "ui/goods/PhanThuongItemBySlot.h"

#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "ui/goods/PhanThuongItem.h"

namespace rovane {

void PhanThuongItemBySlot::Set(const Shared<PhanThuong>& pt) {
    PhanThuongData = pt;
    PTItem->Set(pt, true, false);
    lbName->text = pt->Loai == LoaiPhanThuong::VatPhamTieuThu ? GameConfig::GetDisplayName(pt->Name)
                                                              : std::string(NameOf(pt->Loai));
}

void PhanThuongItemBySlot::Describe(Class<PhanThuongItemBySlot>& c) {
    FIELD(PTItem).Needed();
    FIELD(lbName).Needed();
    FIELD(PhanThuongData).ReadOnly();
}
COMPONENT(PhanThuongItemBySlot);

}  // namespace rovane
