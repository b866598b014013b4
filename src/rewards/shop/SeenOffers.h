#pragma once

#include <string>

#include "core/List.h"

namespace rovane {

struct ShopInfo;

/// The names of the special offers that nobody has looked at on this device.
List<std::string> GetUnseenOffers(const ShopInfo& shop);
void MarkOffersSeen(const ShopInfo& shop);

}  // namespace rovane
