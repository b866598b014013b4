/*
 * Takes the time left and its price in gems once, from the server's clock, when it is constructed.
 * The methods that show them and those that finish the work use these stored values, so a
 * Countdown that is kept doesn't run down.
 */
#include "ui/tools/Countdown.h"

#include <algorithm>
#include <utility>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

// The price is computed from `left`, so `left` must stay declared before `gems`. An end that has
// passed counts as 0.
Countdown::Countdown(DateTime end)
    : end(end),
      left{std::max<std::int64_t>(0, end.ticks - ServerNow().ticks)},
      gems(GameConfig::GetGemCost(Truncate(left.TotalSeconds()))) {}

void Countdown::ShowTime(const Ref<Label>& label, ETimeParse style) const {
    label->text = GameConfig::FormatDuration(left, style);
}

void Countdown::ShowShare(const Ref<Slider>& slider, double wholeSeconds) const {
    // With 30 of 120 seconds left the slider stands at 0.75; without a whole duration it is full.
    slider->Set(wholeSeconds > 0 ? 1 - float(left.TotalSeconds() / wholeSeconds) : 1);
}

void Countdown::ShowPrice(const Ref<Label>& label, const Ref<Widget>& gem) const {
    const bool isFree = gems < 1;
    const std::string price = isFree ? L("GUI_Free"_text) : std::to_string(gems);
    const bool isNew = std::exchange(label->text, price) != price;
    // Some show it in every frame, and it changes once in minutes: only then is the row laid out.
    if (!gem || (!isNew && gem->GetObject().IsActiveSelf() != isFree)) return;
    gem->GetObject().SetActive(!isFree);
    if (const Ref<Grid> row = gem->GetObject().GetInParents<Grid>()) row->isRepositionDue = true;
}

// Free work skips both the gem check and the question. Otherwise `ask` runs only if CheckEnoughGem
// agrees; nothing is paid here.
void Countdown::Finish(const Action& finish, const Action& ask) const {
    if (gems < 1) return finish.Run();
    if (User().CheckEnoughGem(gems)) ask.Run();
}

void Countdown::AskToFinish(const Action& finish) const {
    // The lambda holds references to this call's values, which is sound because Finish runs it
    // before returning and doesn't store it.
    Finish(finish, [&] {
        YesNoPopup::Create({.message = L("Mes_AreYouSureYouWantSkipTime"_text),
                            .yesAction = finish,
                            .resourceCount = gems,
                            .end = end});
    });
}

}  // namespace rovane
