#pragma once

#include <string>

#include "data/config/ShopConfig.h"

namespace rovane {

class Account;
struct UserInfo;

/// Puts new offers on sale where the old ones have ended. Each device knows which it has shown.
void RenewOffers(Account& account);

/// An offer that this player can buy now; none: it has ended, is bought already, or never was one. The list
/// keeps the names of those that can be bought once; none: any number of times.
struct FoundOffer {
    Shared<ShopConfig::ShopItemConfig> offer;
    List<std::string>* bought = nullptr;
};
FoundOffer FindOffer(UserInfo& user, const std::string& code, ShopConfig::EShopItemType type);

}  // namespace rovane
