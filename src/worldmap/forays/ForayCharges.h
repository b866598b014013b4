#pragma once

#include <initializer_list>
#include <string>

#include "core/DateTime.h"
#include "core/Ref.h"
#include "ui/tools/Action.h"

namespace rovane {

class Sprite;
struct DailyActivity;

/// How many runs for supplies the scouts can still lead, and when they have rested for the next.
struct ForayCharges {
    int left = 0, most = 0;
    DateTime since;    // from when the next one counts
    int coolDown = 0;  // seconds

    static ForayCharges OfFood(const DailyActivity& activity);
    static ForayCharges OfParts(const DailyActivity& activity);

    TimeSpan GetRest() const;         // until the next one; 0 when all are there
    std::string GetRestText() const;  // empty then
};

/// Three lamps, one lit for each run.
void ShowCharges(std::initializer_list<Ref<Sprite>> lamps, int charges);

/// No run is left: asks whether the player wants new ones for gems, or for a video while the day's are not
/// used up. True: there is a video.
bool OfferForays(const std::string& question, const Action& pay, const Action& watch);

}  // namespace rovane
