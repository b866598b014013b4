#pragma once

#include <string>

#include "core/List.h"

namespace rovane {

struct ShopInfo;

/// What the service calls new is so until somebody has looked at it on this device, in this start or another.
bool IsDailyOfferNew(const ShopInfo& shop);
bool IsProgressOfferNew(const ShopInfo& shop);
/// The names of the special offers.
List<std::string> GetUnseenOffers(const ShopInfo& shop);

void MarkDailyOfferSeen(ShopInfo& shop);
/// The progress offer and the special ones stand side by side.
void MarkOffersSeen(ShopInfo& shop);

}  // namespace rovane
