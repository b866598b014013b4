#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

// A workshop does one thing at a time. Whoever wants to begin another asks here first: while it is busy the
// player is offered to finish that with gems, and the answer is true. What he wanted does not begin by itself
// afterwards.

/// Something is being made or improved in this workshop, "B_WeaponWorkshop" or "B_Vehicle"; no other building
/// does such work.
bool OfferToFinishWork(const std::string& workshop);

/// The same, and also when the workshop itself is being upgraded.
bool OfferToFinishFirst(const std::string& workshop);

/// The button for something that is not open yet: only its colour says so, and a tap names the reason.
void ShowLocked(const Ref<Object>& button, bool isLocked);

}  // namespace rovane
