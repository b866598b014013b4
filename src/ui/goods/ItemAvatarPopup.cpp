/*
 * Shows an item's name, description, count and icon in a popup that Create opens and fills in one
 * go.
 */
#include "ui/goods/ItemAvatarPopup.h"

#include "data/GameConfig.h"
#include "engine/widgets/Label.h"
#include "ui/goods/ItemAvatar.h"

namespace rovane {

void ItemAvatarPopup::Create(const std::string& name, int count) {
    const Ref<ItemAvatarPopup> popup = Open();
    // If no popup opens, the request is dropped quietly.
    if (!popup) return;
    popup->NameLabel->text = GameConfig::GetDisplayName(name);
    popup->MoTaLabel->text = GameConfig::GetDescription(name);
    popup->CountLabel->text = std::to_string(count);
    popup->CountLabel->GetObject().SetActive(count > 0);  // many icons show no count
    // The popup has its own count label, so -1 and 0 keep level and count off the icon.
    popup->IAvatar->Set(name, -1, 0);
}

void ItemAvatarPopup::Describe(Class<ItemAvatarPopup>& c) {
    c.Base<PopupBase>();
    FIELD(NameLabel).Needed();
    FIELD(MoTaLabel).Needed();
    FIELD(CountLabel).Needed();
    FIELD(IAvatar).Needed();
}
COMPONENT(ItemAvatarPopup);

}  // namespace rovane
