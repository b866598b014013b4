/*
 * Shows the player's season record and counts the season down. The record comes in through
 * SetData, called from outside, while the countdown runs by itself: OnFrame asks the ticker and
 * calls UpdateTime when it is due. OnCreate has to run before the first UpdateTime, which may
 * overwrite the title's key.
 */
#include "rewards/arena/ArenaRightContainer.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/RankPVPCfg.h"
#include "data/player/PVPSeasonData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/arena/PVPItem.h"

namespace rovane {

void ArenaRightContainer::OnCreate() {
    // UpdateTime replaces this key once the season is over, so the first one is kept to put back
    // when another season runs.
    titleKey = ProgressBarTitle->key;
}

void ArenaRightContainer::SetData(const PVPSeasonData& record, const RankPVPCfg& rank) {
    StreakObj->SetActive(record.WinStreak > 0);
    StreakLabel->text = std::to_string(record.WinStreak);
    NextWinLabel->GetObject().SetActive(record.WinStreak > 0);  // its flame, too
    NextWinLabel->text = L("GUI_ArenaNextWin"_text, record.WinStreak, rank.GetWinPoints(record.WinStreak));
    pvp_item->Set(rank.RankName, "");
    RankPointLabel->text = Format("{0}/{1}", record.RankPoint, rank.PointToNextRank);
    // The casts keep the fraction: 30 of 120 points gives 0.25, where whole numbers would give 0.
    RankProgressBar->Set(float(record.RankPoint) / float(rank.PointToNextRank));
    WinLabel->text = std::to_string(record.Win);
    LossesLabel->text = std::to_string(record.Losses);
    const int races = record.Win + record.Losses;  // none once a new season has begun
    // The percentage is rounded down: 2 wins and 1 loss give 200 / 3, shown as 66%. The test also
    // prevents a division by zero.
    WinRateLabel->text = races > 0 ? Format("{0}%", record.Win * 100 / races) : L("GUI_NA"_text);
}

void ArenaRightContainer::UpdateTime() {
    const ServerConfig season = User().ServerCfg ? *User().ServerCfg : ServerConfig();
    const TimeSpan left = season.TimeEndPVPSeason - ServerNow();
    const bool isOn = left.ticks > 0;
    const double length = (season.TimeEndPVPSeason - season.TimeStartPVPSeason).TotalSeconds();
    ProgressBarTitle->key = isOn ? titleKey : "GUI_PVPFinish"_text;
    TimeArenaLabel->text = isOn ? GameConfig::FormatDuration(left, ETimeParse::Short) : "";
    // The bar shows the time gone by: with 25 of 100 seconds left it stands at 0.75. After the end
    // it falls back to 0.
    TimeProgressBar->Set(isOn ? float((length - left.TotalSeconds()) / length) : 0);
    FightBtn->isInteractable = isOn;
}

void ArenaRightContainer::OnFrame() {
    if (clock.IsDue()) UpdateTime();
}

void ArenaRightContainer::Describe(Class<ArenaRightContainer>& c) {
    FIELD(StreakObj).Needed();
    FIELD(StreakLabel).Needed();
    FIELD(NextWinLabel).Needed();
    FIELD(pvp_item).Needed();
    FIELD(RankPointLabel).Needed();
    FIELD(RankProgressBar).Needed();
    FIELD(WinLabel).Needed();
    FIELD(LossesLabel).Needed();
    FIELD(WinRateLabel).Needed();
    FIELD(ProgressBarTitle).Needed();
    FIELD(TimeArenaLabel).Needed();
    FIELD(TimeProgressBar).Needed();
    FIELD(FightBtn).Needed();
}
COMPONENT(ArenaRightContainer);

}  // namespace rovane
