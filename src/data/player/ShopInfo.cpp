/*
 * Describes the fields of the player's shop. Daily and progress offers each have one end time for
 * the whole group; the special, banner and gem lists have none beside them.
 */
#include "data/player/ShopInfo.h"

#include "data/config/ShopConfig.h"

namespace rovane {

void ShopInfo::Describe(Class<ShopInfo>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(NewDailyOffer);
    FIELD(NewProcessOffer);
    FIELD(NewStoreOffer);
    FIELD(DailyOfferTime);
    FIELD(ListDailyOffer);
    FIELD(ListDailyDaMua);
    FIELD(ProcessDangBan).NullWhenEmpty();
    FIELD(ProcessOfferTime);
    FIELD(ListProcessDangCo);
    FIELD(ListProcessDaMua);
    FIELD(ListSpecialOffer);
    FIELD(ListSpecialDaMua);
    FIELD(ListBannerOffer);
    FIELD(ListGemOffer);
}

}  // namespace rovane
