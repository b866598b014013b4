/*
 * Maps a kind of reward to a sprite name: four kinds have a fixed one, VatPhamTieuThu uses the
 * given name, and the rest get an empty string.
 */
#include "ui/goods/ResourceIcon.h"

#include "core/CodeName.h"

namespace rovane {

std::string GetResourceIcon(LoaiPhanThuong kind, const std::string& itemName) {
    switch (kind) {
        case LoaiPhanThuong::Scrap: return "Item_Scrap"_sprite;
        case LoaiPhanThuong::Food: return "Item_Food"_sprite;
        case LoaiPhanThuong::Survivor: return "Item_Population"_sprite;
        case LoaiPhanThuong::Gem: return "icon_Gem"_sprite;
        case LoaiPhanThuong::VatPhamTieuThu: return itemName;
        default: return "";
    }
}

}  // namespace rovane
