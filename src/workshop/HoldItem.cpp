/*
 * Fills a grid with one cell for each special, picture and description.
 */
#include "workshop/HoldItem.h"

#include "data/GameConfig.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/lists/Cells.h"

namespace rovane {

void ShowSpecials(const Ref<Object>& grid, const List<ESpecialWeapon>& specials) {
    const List<Ref<HoldItem>> cells = ShowCells<HoldItem>(grid, specials.Count());
    for (int i = 0; i < specials.Count(); ++i) {
        // One code name serves as both the end of the sprite name and the key of the description,
        // so the two must agree.
        const std::string name(NameOf(specials[i]));
        cells[i]->IconSprite->spriteName = "icon_" + name;
        cells[i]->Text->text = GameConfig::GetDescription(name);
    }
}

void HoldItem::Describe(Class<HoldItem>& c) {
    FIELD(IconSprite).Needed();
    FIELD(Text).Needed();
}
COMPONENT(HoldItem);

}  // namespace rovane
