#include "base/follow/EffectAddResourceItem.h"

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

static std::string GetPicture(LoaiPhanThuong kind, const std::string& itemName) {
    switch (kind) {
        case LoaiPhanThuong::Scrap: return "Item_Scrap";
        case LoaiPhanThuong::Food: return "Item_Food";
        case LoaiPhanThuong::Survivor: return "Item_Population";
        case LoaiPhanThuong::Gem: return "icon_Gem";
        case LoaiPhanThuong::VatPhamTieuThu: return itemName;
        default: return "";
    }
}

void EffectAddResourceItem::Set(int value, LoaiPhanThuong kind, const std::string& itemName) {
    ValueLabel->text = "+" + std::to_string(value);
    IconSprite->spriteName = GetPicture(kind, itemName);
}

void EffectAddResourceItem::Describe(Class<EffectAddResourceItem>& c) {
    FIELD(ValueLabel).Needed();
    FIELD(IconSprite).Needed();
}
COMPONENT(EffectAddResourceItem);

}  // namespace rovane
