/*
 * Fills one cell of the bag with a stack, or shows it as an empty place, and passes a tap on the
 * icon to the cell's own object as "OnClick". The look is worked out once from the stack, its
 * chosen flag and the state of the sale, so the cell must be filled again when one of them
 * changes.
 */
#include "rewards/inventory/InventoryItem.h"

#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "ui/goods/ItemAvatar.h"

namespace rovane {

void InventoryItem::OnCreate() {
    avatar->OnEventClick = [this](const Ref<ItemAvatar>&) {
        GetObject().Send("OnClick");
    };  // the list decides
}

void InventoryItem::SetInfo(const Shared<InvItemData>& shown, bool isOnSale) {
    data = shown;
    avatar->GetObject().SetActive(bool(data));
    EmptySprite->SetActive(!data);
    // The flag counts only during a sale; the price then takes the place of the name.
    const bool isChosen = data && isOnSale && data->IsSelected;
    grpSelected->alpha = grpCostSell->alpha = isChosen ? 1.f : 0.f;
    lblName->alpha = data && !isChosen ? 1.f : 0.f;
    if (!data) return;

    avatar->Set(data->PT->Name, -1, data->PT->Count);
    BGSprite->alpha = isChosen ? 0.f : 1.f;
    lblName->text = GameConfig::GetDisplayName(data->PT->Name);
    lblSellingCost->text = std::to_string(data->SellingCost);
}

void InventoryItem::Describe(Class<InventoryItem>& c) {
    FIELD(avatar).Needed();
    FIELD(BGSprite).Needed();
    FIELD(lblName).Needed();
    FIELD(grpCostSell).Needed();
    FIELD(lblSellingCost).Needed();
    FIELD(grpSelected).Needed();
    FIELD(EmptySprite).Needed();
}
COMPONENT(InventoryItem);

}  // namespace rovane
