#pragma once

#include <string>

#include "core/Ref.h"
#include "core/Shared.h"

namespace rovane {

struct BuildingCfg;
struct BuildingInfo;

/// What a building is good for, and in green what the next level adds: "12 +6".
std::string GetValueText(const BuildingCfg& cfg, int level);

/// What the headquarters lack for a building's step from that level, in words; empty: nothing.
std::string TellMissingHeadquarters(const BuildingCfg& cfg, int level);

/// What the builders are busy with, and for how long, in words; empty: they are free. One thing at a time.
std::string TellBusyBuilders();

/// The kinds of building that can be built from this level of the headquarters on; empty: no new ones. All
/// others can grow as high as the headquarters.
std::string TellNewKinds(int headquarters);

/// Begins an upgrade here, at the service and on the base. None: it was refused, which has been shown.
Shared<BuildingInfo> BeginWork(std::string id, bool isInstant);

/// Completes the work on a building, pays for the time that was left, and tells the service and the base. A
/// refusal is shown; false then.
bool FinishWork(const Shared<BuildingInfo>& building);

}  // namespace rovane
