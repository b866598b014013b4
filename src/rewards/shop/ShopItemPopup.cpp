/*
 * Shows one offer in a popup by handing it to an ordinary ShopItem card.
 */
#include "rewards/shop/ShopItemPopup.h"

#include "rewards/shop/ChestView.h"
#include "rewards/shop/ShopItem.h"

namespace rovane {

void ShopItemPopup::Create(const Shared<ShopConfig::ShopItemConfig>& offer, ShopConfig::EShopItemType kind,
                           DateTime end) {
    constexpr int height = 540;
    const Ref<ShopItemPopup> popup = Open();
    if (!popup) return;
    popup->SItem->Set(offer, kind, end, height);
    // Asked after Set, because it is Set that may hide the card.
    if (!popup->SItem->IsActiveAndEnabled()) popup->Close();  // the store has filled up meanwhile
}

void ShopItemPopup::OnNewPopup(const std::string& newPopup) {
    // Only the contents are hidden, so that OnDestroyFrontPopup can bring back the same card
    // without setting it again.
    if (!IsPassing(newPopup)) GUIObj->SetActive(false);
}

void ShopItemPopup::OnDestroyFrontPopup() {
    GUIObj->SetActive(true);
}

void ShopItemPopup::Describe(Class<ShopItemPopup>& c) {
    c.Base<PopupBase>();
    FIELD(SItem).Needed();
    FIELD(GUIObj).Needed();
}
COMPONENT(ShopItemPopup);

}  // namespace rovane
