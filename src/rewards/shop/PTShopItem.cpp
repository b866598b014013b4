/*
 * Holds two views in one cell, a reward and a chest, and each Set switches one on and the other
 * off before filling it.
 */
#include "rewards/shop/PTShopItem.h"

#include "data/PhanThuong.h"
#include "rewards/shop/Chest3DItem.h"
#include "ui/goods/ItemAvatarPopup.h"
#include "ui/goods/PhanThuongItem.h"

namespace rovane {

void PTShopItem::Set(const Shared<PhanThuong>& reward) {
    PTItem->GetObject().SetActive(true);
    C3DItem->GetObject().SetActive(false);
    PTItem->Set(reward, true, false);
}

void PTShopItem::Set(const std::string& chest) {
    PTItem->GetObject().SetActive(false);
    C3DItem->GetObject().SetActive(true);
    C3DItem->Set(chest);
}

std::string PTShopItem::GetCode() const {
    return PTItem->GetCode();
}

void PTShopItem::OnItemAvatarClick() {
    // Read from the reward view, which may not have been filled yet; then a tap does nothing.
    const Shared<PhanThuong>& reward = PTItem->PhanThuongData;
    if (reward) ItemAvatarPopup::Create(GetCode(), int(reward->Count));
}

void PTShopItem::Describe(Class<PTShopItem>& c) {
    FIELD(PTItem).Needed();
    FIELD(C3DItem).Needed();
    METHOD(OnItemAvatarClick);
}
COMPONENT(PTShopItem);

}  // namespace rovane
