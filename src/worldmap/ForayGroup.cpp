/*
 * Shows how many runs of a foray are left and how long until the cooldown ends. FoodForay and
 * PartForay only say where their numbers come from, through GetCharges; the shared SetScanLabel
 * turns these into lamps, badge, highlight and time. It runs whenever the ticker is due, and for
 * PartForay also at the start.
 */
#include "worldmap/ForayGroup.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "worldmap/ChargeLamps.h"
#include "worldmap/Highlight.h"

namespace rovane {

void ForayGroup::SetScanLabel() {
    const Shared<DailyActivity> activity = Single<Session>().user->GetDailyActivity();
    if (!activity) return;  // the service has not sent it yet
    const Charges charges = GetCharges(*activity);
    SetProgressBar(charges.left);
    GetBadge()->SetActive(charges.left == charges.most);
    // The cooldown is in seconds from the last run's time: with 1800, ten minutes after it, twenty
    // remain. At full charges no time is shown, even if some remains.
    const TimeSpan remaining = charges.since + TimeSpan::FromSeconds(charges.coolDown) - ServerNow();
    const bool isResting = remaining.ticks > 0 && charges.left < charges.most;
    TimeLabel->text = isResting ? GameConfig::FormatDuration(remaining, ETimeParse::Short) : "";
}

void ForayGroup::SetProgressBar(int scout) {
    ShowCharges({sprite1, sprite2, sprite3}, scout);
    // Null until OnStart, and after it too if the effect could not be spawned.
    if (particle) particle->SetActive(scout > 0);
}

void ForayGroup::OnStart() {
    // A highlight already bound to the field is kept, so no second one is spawned.
    if (!particle) particle = ShowHighlight(&GetObject());
}

void ForayGroup::OnFrame() {
    if (updateGUIInterval.IsDue()) SetScanLabel();
}

void ForayGroup::Describe(Class<ForayGroup>& c) {
    FIELD(TimeLabel).Needed();
    FIELD(sprite1).Needed();
    FIELD(sprite2).Needed();
    FIELD(sprite3).Needed();
    FIELD(particle);
    METHOD(Enable);
}

ForayGroup::Charges FoodForay::GetCharges(const DailyActivity& activity) const {
    return {activity.MissionScanCount, GameConfig::GetMaxDailyMissionScans(), activity.LastTimeScout,
            Single<GameConfig>().OtherCfg->TimeCoolDownScout};
}

void FoodForay::Describe(Class<FoodForay>& c) {
    c.Base<ForayGroup>();
    FIELD(NotiFoodForay).Needed();
    FIELD(GemGrp);
}
COMPONENT(FoodForay);

ForayGroup::Charges PartForay::GetCharges(const DailyActivity& activity) const {
    return {activity.Farm2Count, GameConfig::GetMaxDailyFarm2Runs(), activity.LastTimeFarm2Scout,
            Single<GameConfig>().OtherCfg->TimeCoolDownFarm2Scout};
}

void PartForay::OnStart() {
    ForayGroup::OnStart();
    // Comes after the base start, which spawns the highlight that this switches on or off by the
    // charges left.
    SetScanLabel();
}

void PartForay::Describe(Class<PartForay>& c) {
    c.Base<ForayGroup>();
    FIELD(NotiPartForay).Needed();
}
COMPONENT(PartForay);

}  // namespace rovane
