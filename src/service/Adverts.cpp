/*
 * Counts the adverts watched today in the player's daily log, where the entry of a kind carries
 * its number so far.
 */
#include "service/Adverts.h"

#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/GamerData.h"
#include "profile/UserInfo.h"

namespace rovane {

std::string CountAdvert(UserInfo& user, const std::string& kind) {
    const OtherConfig& cfg = *Single<GameConfig>().OtherCfg;
    // A kind that is neither of the first two falls under the daily chest limit.
    const int most = kind == GameConfig::AdsForay      ? cfg.MaxAdsForay
                     : kind == GameConfig::AdsSurvivor ? cfg.MaxAdsSurvivor
                                                       : cfg.MaxAdsRuongDaily;
    const int count = user.GetDailyLogCount(kind + "_");
    if (count >= most) return "Mes_InvalidRequest"_text;
    std::string& log = user.Gamer->LogInDay;
    // The third advert turns "AdsForay_2;" into "AdsForay_3". The semicolon keeps "_1" from
    // matching the start of "_12".
    const std::string before = Format("{0}_{1};", kind, count);
    if (const std::size_t place = log.find(before); place != log.npos) log.erase(place, before.size());
    user.Gamer->AddLogInDayEntry(Format("{0}_{1}", kind, count + 1));
    return "";
}

}  // namespace rovane
