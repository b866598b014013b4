#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "data/Enums.h"
#include "ui/tools/Action.h"

namespace rovane {

class Label;
class Slider;
class Widget;

/// What is left of work that ends at a set time, and what finishing it now costs. Made anew whenever the
/// screen is refreshed; the work itself is finished by whoever shows it.
struct Countdown {
    DateTime end;
    TimeSpan left;  // 0 when it is over
    int gems = 0;

    explicit Countdown(DateTime end);
    bool IsOver() const { return left.ticks == 0; }

    void ShowTime(const Ref<Label>& label, ETimeParse style = ETimeParse::Short) const;
    void ShowShare(const Ref<Slider>& slider, double wholeSeconds) const;  // that is done
    /// "Free" in place of the price, and no gem beside it, when it costs nothing.
    void ShowPrice(const Ref<Label>& label, const Ref<Widget>& gem) const;

    /// The player wants it finished now: that is done at once when it is free, and otherwise asked about,
    /// after a look whether he has the gems.
    void Finish(const Action& finish, const Action& ask) const;
    void AskToFinish(const Action& finish) const;  // with a popup
};

}  // namespace rovane
