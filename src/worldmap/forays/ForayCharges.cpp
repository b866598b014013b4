/*
 * Gathers one supply run's count, limit and cooldown from the player's daily activity and the
 * config, then works out the time to the next run. Lighting the lamps and offering new runs work
 * on plain numbers and actions, so they serve either kind of run.
 */
#include "worldmap/forays/ForayCharges.h"

#include <algorithm>

#include "app/platform/VideoAdsManager.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/popups/YesYesNoPopup.h"

namespace rovane {

ForayCharges ForayCharges::OfFood(const DailyActivity& activity) {
    return {activity.MissionScanCount, GameConfig::GetMaxDailyMissionScans(), activity.LastTimeScout,
            Single<GameConfig>().OtherCfg->TimeCoolDownScout};
}

ForayCharges ForayCharges::OfParts(const DailyActivity& activity) {
    return {activity.Farm2Count, GameConfig::GetMaxDailyFarm2Runs(), activity.LastTimeFarm2Scout,
            Single<GameConfig>().OtherCfg->TimeCoolDownFarm2Scout};
}

// The cooldown is in seconds and is added to the moment in since. Started at 12:00:00 with 600, it
// gives 6 minutes at 12:04:00, and from 12:10:00 on max() holds it at zero instead of letting it
// go negative.
TimeSpan ForayCharges::GetRest() const {
    if (left >= most) return {};
    return std::max(TimeSpan(), since + TimeSpan::FromSeconds(coolDown) - ServerNow());
}

std::string ForayCharges::GetRestText() const {
    const TimeSpan rest = GetRest();
    return rest.ticks > 0 ? GameConfig::FormatDuration(rest, ETimeParse::Short) : "";
}

void ShowCharges(std::initializer_list<Ref<Sprite>> lamps, int charges) {
    constexpr Color ThereIsOne{0.36f, 0.77f, 0.42f, 1}, ThereIsNone{0.42f, 0.45f, 0.48f, 1};
    // The count drops by one per lamp after the comparison: with 2 charges the tests are 2, 1 and
    // 0 against 0, so two lamps are lit and the last is grey. Zero or less leaves them all grey.
    for (const Ref<Sprite>& lamp : lamps) lamp->color = charges-- > 0 ? ThereIsOne : ThereIsNone;
}

bool OfferForays(const std::string& question, const Action& pay, const Action& watch) {
    const int price = GameConfig::GetForayResetCost();
    // Both must hold: the day's video count is still under the limit, and a video can be shown
    // now.
    const bool hasVideo = User().GetAdsForayCountToday() < Single<GameConfig>().OtherCfg->MaxAdsForay &&
                          VideoAdsManager::Instance()->CanShowVideo();
    if (hasVideo)
        YesYesNoPopup::Create({.message = question,
                               .yes1Action = pay,
                               .yes2Action = watch,
                               .yes1Str = L("GUI_Go"_text),
                               .yes2Str = L("GUI_WatchAds"_text),
                               .resourceCount = price});
    else
        YesNoPopup::Create({.message = question, .yesAction = pay, .resourceCount = price});
    return hasVideo;
}

}  // namespace rovane
