#pragma once

#include "core/DateTime.h"
#include "data/config/ShopConfig.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class ShopItem;

/// One offer, larger. It makes room for what opens over it.
class ShopItemPopup final : public SinglePopup<ShopItemPopup> {
public:
    static void Create(const Shared<ShopConfig::ShopItemConfig>& offer, ShopConfig::EShopItemType kind,
                       DateTime end);

    void OnBackBtnClick() override { Close(); }
    void OnNewPopup(const std::string& newPopup) override;
    void OnDestroyFrontPopup() override;

    static void Describe(Class<ShopItemPopup>& c);

private:
    Ref<ShopItem> SItem;
    Ref<Object> GUIObj;
};

}  // namespace rovane
