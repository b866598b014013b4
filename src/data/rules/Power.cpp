#include "core/Host.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/player/WeaponData.h"

// Power figures without the crew's bonuses.
namespace rovane {

float GameConfig::GetWeaponDps(const WeaponData& weapon) {
    const Shared<WeaponCfg> cfg = Single<GameConfig>().m_weaponCfg.Find(weapon.WeaponName);
    const Shared<LevelStats> stats = cfg ? AtLevel(cfg->LevelStats, weapon.Level) : nullptr;
    if (!stats) return 0;
    const AllStats& all = *cfg->AllStats;
    const float value = cfg->Value == 0 ? 1 : cfg->Value;
    // Aiming counts twice for every shot but the first.
    const float shot = cfg->GetAtkTime() + all.AimTime;
    if (all.AmmoClip == 0) return stats->Damage * value / shot;
    const float clip = float(all.AmmoClip);
    return value * stats->Damage * clip / (all.AimTime + (clip - 1) * shot + all.Reloadtime);
}

}  // namespace rovane
