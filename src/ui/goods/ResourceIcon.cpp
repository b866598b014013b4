#include "ui/goods/ResourceIcon.h"

namespace rovane {

std::string GetResourceIcon(LoaiPhanThuong kind, const std::string& itemName) {
    switch (kind) {
        case LoaiPhanThuong::Scrap: return "Item_Scrap";
        case LoaiPhanThuong::Food: return "Item_Food";
        case LoaiPhanThuong::Survivor: return "Item_Population";
        case LoaiPhanThuong::Gem: return "icon_Gem";
        case LoaiPhanThuong::VatPhamTieuThu: return itemName;
        default: return "";
    }
}

}  // namespace rovane
