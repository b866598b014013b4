/*
 * Shows which bonus a chapter's farm gives in the present period, how long that lasts, and what
 * the following periods bring. SetCurrent fills the popup for one moment of server time and stores
 * the end of the period. From then on OnFrame refreshes the countdown, and once the end is reached
 * it calls SetCurrent again, which moves the list on by one period.
 */
#include "base/farm/FarmSchedulePopup.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/lists/Cells.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(OpenFarmSchedule, &FarmSchedulePopup::Create);

void FarmSchedulePopup::Create(const std::string& chapterName) {
    if (const Ref<FarmSchedulePopup> popup = Open()) popup->SetCurrent(chapterName, ServerNow());
}

static void ShowBonus(const Ref<PhanThuongItem>& item, const Ref<Label>& name,
                      const Shared<PhanThuong>& bonus) {
    item->Set(bonus, false, false);
    name->text = GameConfig::GetDisplayName(bonus->Name);
}

void FarmSchedulePopup::SetCurrent(const std::string& chapName, DateTime now) {
    chapterName = chapName;
    const Shared<ChapterCfg> cfg = Single<GameConfig>().m_Chapter.Find(chapName);
    const Shared<PhanThuong> bonus =
        cfg ? GameConfig::GetFarmBonusReward(chapName, now.TimeOfDay()) : nullptr;
    // The stored end stays untouched here, so on a fresh popup it is still DateTime() and OnFrame
    // does nothing.
    if (!bonus) return;  // this chapter's farm brings food alone

    // The period ends one period length after its start, counted from midnight of the server's
    // date. With 6 hours and a start at 18:00 the sum is 24:00, so the end falls on 0:00 of the
    // next day.
    const int present = GameConfig::GetFarmBonusPeriods(chapName, now.TimeOfDay());
    // A date and not a time of day: the last period ends at midnight.
    timeToNextPT = now.Date() + GameConfig::GetFarmBonusTimeSpan(chapName, present) +
                   TimeSpan::FromHours(cfg->TimeFarmBonus);
    UpdateTimeLeft();
    // The mark only changes the heading; the item is shown whether or not it has been fetched.
    const bool isFetched =
        User().Gamer->HasLogInDayEntry(GameConfig::GetFarmBonusMark(chapName, now.TimeOfDay()));
    lblCurrent->text = isFetched ? L("GUI_FarmBonusFetched"_text) : L("GUI_FarmBonusNow"_text);
    ShowBonus(currentItem, lblCurrentItemName, bonus);

    // A configured value of 0 or less still gives one round. The present period has its place at
    // the top and needs no row: 4 bonuses in 2 rounds are 8 periods and 7 rows.
    const int loops = std::max(1, Single<GameConfig>().OtherCfg->LoopBonusToShow);
    const int periods = cfg->ListPhanThuongFarmBonus.Count() * loops;
    const List<Ref<FarmScheduleItem>> rows = ShowCells<FarmScheduleItem>(scrollView, periods - 1);
    for (int i = 0; i < rows.Count(); ++i) {
        // The start only picks the bonus; the hour on the label is worked out from the end of the
        // present period. If that is 12:00 and a period lasts 6 hours, rows 0, 1 and 2 begin at
        // 12:00, 18:00 and 0:00 before the change to local time.
        const TimeSpan start = GameConfig::GetFarmBonusTimeSpan(chapName, present + i + 1);
        // The periods are the service's, but he looks at his own clock.
        const TimeSpan shown =
            ToLocal(timeToNextPT + TimeSpan::FromHours(i * double(cfg->TimeFarmBonus))).TimeOfDay();
        rows[i]->lblTime->text = Format("{0:00}:{1:00}", shown.Hours(), shown.Minutes());
        ShowBonus(rows[i]->item, rows[i]->lblName, GameConfig::GetFarmBonusReward(chapName, start));
    }
}

void FarmSchedulePopup::UpdateTimeLeft() {
    // Hours are folded into the minutes: 2 h 5 min 9 s gives 125 and 9.
    const TimeSpan left = timeToNextPT - ServerNow();
    lblCurrentLeftTime->text =
        L("GUI_FarmBonusLeft"_text, left.Hours() * 60 + left.Minutes(), left.Seconds());
}

void FarmSchedulePopup::OnFrame() {
    if (timeToNextPT == DateTime() || !updateInterval.IsDue()) return;
    // At the exact end the other branch runs, so the countdown does not pass below zero here.
    if (ServerNow() < timeToNextPT)
        UpdateTimeLeft();
    else
        SetCurrent(chapterName, ServerNow());
}

void FarmScheduleItem::Describe(Class<FarmScheduleItem>& c) {
    FIELD(lblTime).Needed();
    FIELD(item).Needed();
    FIELD(lblName).Needed();
}
COMPONENT(FarmScheduleItem);

void FarmSchedulePopup::Describe(Class<FarmSchedulePopup>& c) {
    c.Base<PopupBase>();
    FIELD(lblCurrent).Needed();
    FIELD(lblCurrentLeftTime).Needed();
    FIELD(currentItem).Needed();
    FIELD(lblCurrentItemName).Needed();
    FIELD(scrollView).Needed();
}
COMPONENT(FarmSchedulePopup);

}  // namespace rovane
