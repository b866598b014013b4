#pragma once

#include "core/Ref.h"
#include "core/Shared.h"

namespace rovane {

struct BuildingInfo;

/// Completes the work on a building, pays for the time that was left, and tells the service and the base. A
/// refusal is shown; false then.
bool FinishWork(const Shared<BuildingInfo>& building);

}  // namespace rovane
