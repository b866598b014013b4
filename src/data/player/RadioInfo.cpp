/*
 * Makes the messages of the radio tower, compares two states of the tower and describes the fields
 * of both types.
 */
#include "data/player/RadioInfo.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/config/OtherConfig.h"
#include "data/player/AreApart.h"

namespace rovane {

// Name, message and answer are drawn independently, so any name can come with any message. Without
// radio settings the three stay empty, but the times are still set.
RadioInfo::RadioItem::RadioItem(DateTime time) : State(true), LogTime(time) {
    if (const Shared<OtherConfig::RadioConfig> cfg = Single<GameConfig>().OtherCfg->RadioCfg) {
        Name = GameRulesHelper::GetRandom(cfg->ListRadioName);
        Content = GameRulesHelper::GetRandom(cfg->ListRadioContent);
        AnswerContent = GameRulesHelper::GetRandom(cfg->ListRadioAnswer);
    }
    // The upper bound is left out of the draw, so 4 gives 3 seconds at most.
    ArrivedTime = time + TimeSpan::FromSeconds(GameRulesHelper::GetRandom(2, 4));
}

bool RadioInfo::CheckDifferent(const Shared<RadioInfo>& a, const Shared<RadioInfo>& b) {
    if (!a || !b) return a || b;
    // A missing list counts as a difference, even when both are missing. Below, only the number of
    // messages is compared, not their text.
    if (!a->ListRadioItem || !b->ListRadioItem) return true;
    return a->ListRadioItem.Count() != b->ListRadioItem.Count() ||
           AreTimersApart(a->LastCallTime, b->LastCallTime) ||
           AreTimersApart(a->ArrivedSurTime, b->ArrivedSurTime);
}

void RadioInfo::RadioItem::Describe(Class<RadioItem>& c) {
    FIELD(Avatar).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Content).NullWhenEmpty();
    FIELD(State);
    FIELD(LogTime);
    FIELD(ArrivedTime);
    FIELD(AnswerContent).NullWhenEmpty();
}

void RadioInfo::Describe(Class<RadioInfo>& c) {
    FIELD(ListRadioItem);
    FIELD(LastCallTime);
    FIELD(ArrivedSurTime);
    FIELD(ExtraSurvivor).Range(0, 1000000);
}

}  // namespace rovane
