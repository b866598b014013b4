#pragma once

#include "core/Class.h"
#include "data/config/ShopConfig.h"

namespace rovane {

/// The player's offers, with their end times and what has been bought of them.
struct ShopInfo {
    using Offers = List<Shared<ShopConfig::ShopItemConfig>>;

    std::string GID;
    bool NewDailyOffer = false;  // not looked at yet, like the next two
    bool NewProcessOffer = false;
    bool NewStoreOffer = false;

    DateTime DailyOfferTime;
    Offers ListDailyOffer = Offers::Empty();
    List<std::string> ListDailyDaMua = List<std::string>::Empty();

    std::string ProcessDangBan;  // the progress offer on sale
    DateTime ProcessOfferTime;
    List<std::string> ListProcessDangCo = List<std::string>::Empty();  // those that the player was given
    List<std::string> ListProcessDaMua = List<std::string>::Empty();

    List<Shared<ShopConfig::SpecialOfferConfig>> ListSpecialOffer =
        List<Shared<ShopConfig::SpecialOfferConfig>>::Empty();
    List<std::string> ListSpecialDaMua = List<std::string>::Empty();
    List<Shared<ShopConfig::BannerOfferConfig>> ListBannerOffer =
        List<Shared<ShopConfig::BannerOfferConfig>>::Empty();
    Offers ListGemOffer = Offers::Empty();

    static void Describe(Class<ShopInfo>& c);
};

}  // namespace rovane
