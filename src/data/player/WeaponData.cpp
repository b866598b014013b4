/*
 * Tells whether a weapon is in use and how strong it is, and describes the fields of weapons,
 * blueprints and consumable items. Strength is not stored: it is looked up in the tables by the
 * weapon's name and level whenever it is asked for.
 */
#include "data/player/WeaponData.h"

#include "core/Host.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"

namespace rovane {

bool WeaponData::IsWeaponInUsed(const List<Shared<VehicleDoiHinhInfo>>& column) const {
    for (const Shared<VehicleDoiHinhInfo>& vehicle : column) {
        // A place without a vehicle does not count, so a weapon still noted in one of its seats is
        // free.
        if (vehicle->VehicleID.empty()) continue;
        for (const Shared<SoldierDoiHinhInfo>& seat : vehicle->ListSolider)
            if (seat->WeaponID == WeaponID) return true;
    }
    return false;
}

// A ninth of the health that the table gives for the weapon's level: 90 makes 10. A missing level
// entry gives 0 as well.
float WeaponData::GetDefense() const {
    const Shared<WeaponCfg> cfg = Single<GameConfig>().m_weaponCfg.Find(WeaponName);
    const Shared<LevelStats> stats = cfg ? AtLevel(cfg->LevelStats, Level) : nullptr;
    return stats ? stats->HP / 9 : 0;
}

float WeaponData::GetOffense() const {
    return GameConfig::GetWeaponDps(*this);
}

void WeaponData::Describe(Class<WeaponData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(WeaponID).NullWhenEmpty();
    FIELD(WeaponName).NullWhenEmpty();
    FIELD(BaseLevel).Range(0, 1000);
    FIELD(Level).Range(0, 1000);
    FIELD(NextLevel).Range(0, 1000);
    FIELD(IsNew);
    FIELD(FinishTime);
}

void BlueprintData::Describe(Class<BlueprintData>& c) {
    FIELD(Name).NullWhenEmpty();
    FIELD(BaseLevel).Range(0, 1000);
    FIELD(Level).Range(0, 1000);
    FIELD(Quantity).Range(0, 1000);
    FIELD(GID).NullWhenEmpty();
}

void VPTTData::Describe(Class<VPTTData>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Quantity).Range(0, 1000000);
}

}  // namespace rovane
