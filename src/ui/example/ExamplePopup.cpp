/*
 * Shows one item by picture, name and description, and lets the player spend one of it. Create
 * fills the popup and keeps the item's code, from which OnUseBtnClick later builds the cost.
 */
#include "ui/example/ExamplePopup.h"

#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

Ref<ExamplePopup> ExamplePopup::Create(const Shared<VPTTData>& item) {
    const Ref<ExamplePopup> popup = Open();
    // Open may give no popup; the caller then gets null and nothing is filled.
    if (!popup) return nullptr;
    popup->code = item->Name;
    popup->NameLabel->text = GameConfig::GetDisplayName(item->Name);
    popup->DescriptionLabel->text = GameConfig::GetDescription(item->Name);
    popup->ItemSprite->spriteName = item->Name;
    return popup;
}

void ExamplePopup::OnUseBtnClick() {
    // The player's own action first; the service would hear of it next.
    const auto cost = PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 1, code);
    // When ShowRefusal returns true the popup stays open; otherwise the cost went through and it
    // closes.
    if (ShowRefusal(User().PayCost({cost}))) return;
    Close();
}

void ExamplePopup::Describe(Class<ExamplePopup>& c) {
    c.Base<PopupBase>();
    FIELD(NameLabel).Needed();
    FIELD(DescriptionLabel).Needed();
    FIELD(ItemSprite).Needed();
    METHOD(OnUseBtnClick);
}
COMPONENT(ExamplePopup);

}  // namespace rovane
