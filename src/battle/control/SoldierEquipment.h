#pragma once

#include <string>

#include "core/Ref.h"

namespace rovane {

class Object;
class UnitBase;
struct WeaponCfg;

/// The people of a group who fit a weapon: "Militia" becomes "Militia_Melee"; a whole name stays.
std::string GetVisualGroupName(const std::string& group, const WeaponCfg& weapon);

/// Puts the model of a weapon below the unit. A soldier's body, look and movements come with it. Without a
/// group it keeps the look of the model's template. The answer is the model; none, and logged, when there is
/// no template.
Ref<Object> EquipSoldier(UnitBase& soldier, const WeaponCfg& weapon, const std::string& visualGroup);

}  // namespace rovane
