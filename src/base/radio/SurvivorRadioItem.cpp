/*
 * Fills one row about a person who has answered the radio and keeps its times current. Set stores
 * the shared record and writes name, words and picture once. UpdateTime writes both time labels,
 * first from Set and then from OnFrame at the ticker's beat, until the arrival time has passed.
 */
#include "base/radio/SurvivorRadioItem.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/show/ExtraNamePanel.h"

namespace rovane {

void SurvivorRadioItem::Set(const Shared<RadioInfo::RadioItem>& data) {
    RData = data;
    AvatarSprite->spriteName = data->Avatar.empty() ? "icon_population"_sprite : data->Avatar;
    NameLabel->text = L(data->Name);
    ContentLabel->text = L(data->Content);
    line->Reset();
    UpdateTime();
}

void SurvivorRadioItem::UpdateTime() {
    const TimeSpan ago = ServerNow() - RData->LogTime, left = RData->ArrivedTime - ServerNow();
    TimeAgoLabel->text = Format("{0} {1}", Truncate(ago.TotalMinutes()), L("MinutesAgoLabel"_text));
    // Once this is false, OnFrame leaves both labels as they are until the next Set.
    mCheckTime = left.ticks > 0;
    // The added second makes the countdown end at 1 and not at 0: with 4.2 seconds left it shows
    // 5, with 0.3 left it shows 1.
    EstimateTimeLabel->text = mCheckTime
                                  ? L("EstimateArrivedTimeLabel"_text, Truncate(left.TotalSeconds() + 1))
                                  : L("ArrivedLabel"_text);
}

void SurvivorRadioItem::OnFrame() {
    if (mCheckTime && beat.IsDue()) UpdateTime();
}

void SurvivorRadioItem::Describe(Class<SurvivorRadioItem>& c) {
    FIELD(NameLabel).Needed();
    FIELD(ContentLabel).Needed();
    FIELD(EstimateTimeLabel).Needed();
    FIELD(TimeAgoLabel).Needed();
    FIELD(AvatarSprite).Needed();
    FIELD(line).Needed();
}
COMPONENT(SurvivorRadioItem);

}  // namespace rovane
