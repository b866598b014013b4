/*
 * Joins a soldier's body to a pooled weapon model, and works out which look goes with that weapon.
 */
#include "battle/control/SoldierEquipment.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Log.h"
#include "data/config/WeaponCfg.h"

namespace rovane {

std::string GetVisualGroupName(const std::string& group, const WeaponCfg& weapon) {
    // The ending wins over the weapon: "Militia_Range" stays as it is even with a melee weapon.
    if (group.ends_with("Melee") || group.ends_with("Range")) return group;
    return group + (weapon.IsMelee() ? "_Melee" : "_Range");
}

Ref<Object> EquipSoldier(UnitBase& soldier, const WeaponCfg& weapon, const std::string& visualGroup) {
    const std::string path = "Prefabs/Weapons/" + weapon.Visual3DName;
    const Ref<Object> model = ObjectPoolManager::Spawn(path, Vec3(0), {}, &soldier.GetObject());
    if (!model) {
        Log::Error("Fail load weapon " + path);
        return nullptr;
    }
    // These three come from the model, not from the body, so they must be set before anything
    // configures the soldier's weapon or look. A part that the model lacks leaves none here.
    soldier.unitWeapon = model->Get<UnitWeapon>();
    soldier.unitAnimation = model->Get<UnitAnimation>();
    soldier.unitVisual = model->Get<UnitVisual>();
    if (soldier.unitVisual && !visualGroup.empty())
        soldier.unitVisual->VisualGrpName = GetVisualGroupName(visualGroup, weapon);
    return model;
}

}  // namespace rovane
