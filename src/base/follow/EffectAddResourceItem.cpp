/*
 * Writes a gain and picks its picture by kind and name.
 */
#include "base/follow/EffectAddResourceItem.h"

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/goods/ResourceIcon.h"

namespace rovane {

void EffectAddResourceItem::Set(int value, LoaiPhanThuong kind, const std::string& itemName) {
    // The plus is fixed text in front of the number, so the value is expected to be a gain: 12
    // gives "+12".
    ValueLabel->text = "+" + std::to_string(value);
    IconSprite->spriteName = GetResourceIcon(kind, itemName);
}

void EffectAddResourceItem::Describe(Class<EffectAddResourceItem>& c) {
    FIELD(ValueLabel).Needed();
    FIELD(IconSprite).Needed();
}
COMPONENT(EffectAddResourceItem);

}  // namespace rovane
