/*
 * Switches to the shop first, then sends its object the tab by method name, if one was given.
 */
#include "ui/tools/OpenShop.h"

#include "ui/ScreenManager.h"

namespace rovane {

void OpenShop(std::optional<ShopConfig::EShopItemType> tab) {
    ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
    const Ref<GameScreen> shop = ScreenManager::instance().GetScreen(GAME_SCREEN::ShopScreen, false);
    if (shop && tab) shop->GetObject().Send("SetTab", *tab, true);
}

}  // namespace rovane
