/*
 * Shows one item of the player's as a picture, a count and a name. Set must run before a tap can
 * count, since OnClick hands the kept item on to ExamplePopup.
 */
#include "ui/example/ExampleCell.h"

#include "data/GameConfig.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/example/ExamplePopup.h"

namespace rovane {

void ExampleCell::Set(const Shared<VPTTData>& shown) {
    // Kept for OnClick, which has no other way to know what the cell shows.
    item = shown;
    ItemSprite->spriteName = item->Name;
    CountLabel->text = std::to_string(item->Quantity);
    NameLabel->text = GameConfig::GetDisplayName(item->Name);
}

void ExampleCell::OnClick() {
    ExamplePopup::Create(item);
}

void ExampleCell::Describe(Class<ExampleCell>& c) {
    FIELD(ItemSprite).Needed();
    FIELD(CountLabel).Needed();
    FIELD(NameLabel).Needed();
    METHOD(OnClick);
}
COMPONENT(ExampleCell);

}  // namespace rovane
