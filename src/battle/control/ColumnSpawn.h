#pragma once

#include "core/List.h"
#include "core/Ref.h"
#include "engine/scene/Routine.h"

namespace rovane {

struct BattleVehicleData;

/// Brings vehicles with their crews to the battlefield, one vehicle or soldier a frame.
namespace ColumnSpawn {

using Records = List<Shared<BattleVehicleData>>;
using Points = List<Ref<Object>>;

/// Each at the point of its place in the list; those without a point stay away.
Routine SpawnVehicles(Records records, Points points);
/// Another player's, twice as strong as his records say; `team` is 1 or 2.
Routine SpawnOpponents(Records records, Points points, int team);
/// A new weapon for the soldier on this seat, or a new soldier where nobody lives there.
Routine ReplaceSoldierWeapon(int vehicleIndex, int seat, std::string weaponName, int level);

}  // namespace ColumnSpawn
}  // namespace rovane
