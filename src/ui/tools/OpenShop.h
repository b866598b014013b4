#pragma once

#include <optional>

#include "data/config/ShopConfig.h"

namespace rovane {

/// Shows the shop, for rooms that don't know its class. Without a tab it shows the one that was open last.
void OpenShop(std::optional<ShopConfig::EShopItemType> tab = {});

}  // namespace rovane
