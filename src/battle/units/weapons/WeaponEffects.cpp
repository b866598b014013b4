// A weapon's status effect: how likely it is, what it does, and whom it reaches.

#include <algorithm>
#include <array>
#include <cmath>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/weapons/ChanceRolls.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Numbers.h"
#include "core/geometry/MathUtils.h"
#include "data/GameConfig.h"
#include "engine/physics/Physics.h"

namespace rovane {

// The configured chance is adjusted to how strong the weapon is for this battle, then turned into
// the roll that RollEffect draws from. A battle without a recommended level leaves the chance as
// configured.
void UnitWeapon::SetEffect(const Shared<WeaponEffectConfig>& effect) {
    wInfo->EffectConfig = effect;
    if (!effect || !effect->Rand) return;
    const RandomConfig& config = *effect->Rand;
    const Ref<GameManager> battle = GameManager::Instance();
    const int wanted = battle && battle->RecommendPL > 0 ? Ceil(battle->RecommendPL) : 0;
    int chance = config.Chance;
    if (wanted > 0)
        chance = ScaleChanceByPower(GetPowerLevel() - wanted, chance, config.DoLechXacSuatToiDa,
                                    config.MaxPowerLevelVariance);
    wInfo->EffectRandom = MakeChanceRoll(chance, config.Dist == RandomConfig::DistributionMethod::Pseudo);
}

int UnitWeapon::GetPowerLevel() const {
    return battleLevel + (weaponCfg ? GameConfig::GetRarityStatBonus(weaponCfg->Rarity) : 0);
}

// Moves the chance by a percentage of itself, not by points. With chance 40, difference 5,
// largestChange 50 and largestVariance 10, the share is 0.5 and the change 25, so the result is
// 50; with difference -5 it is 30.
int UnitWeapon::ScaleChanceByPower(int difference, int chance, int largestChange, int largestVariance) {
    // A certain effect stays certain, however weak the weapon. The test of largestVariance also
    // keeps the division below from having 0 under it.
    if (chance > 99 || difference == 0 || largestChange < 1 || largestVariance < 1) return chance;
    // Beyond the largest variance the change grows no further.
    const float share = std::min(std::abs(float(difference)) / float(largestVariance), 1.0f);
    const int change = Floor(float(largestChange) * share);
    return chance + chance * change * (difference > 0 ? 1 : -1) / 100;
}

// CreateEffect and ApplyEffect use the configuration without testing it; a true result here shows
// that it is there. The roll comes last, so a weapon without an effect draws none.
bool UnitWeapon::RollEffect() {
    return wInfo->EffectConfig && wInfo->EffectConfig->Effect && wInfo->EffectRandom &&
           wInfo->EffectRandom->Roll();
}

// The percentage sits in Param1 or Param2, depending on the type. Of a weapon damage of 80, 25
// percent gives 20; at 0 percent or less the effect's own fixed damage holds.
static float GetEffectDamage(const EffectConfig& effect, float weaponDamage) {
    const auto getShare = [&](float percent) {
        return percent > 0 ? weaponDamage * percent / 100 : effect.Damage;
    };
    switch (effect.Type) {
        case EffectType::Stun:
        case EffectType::PureDam: return getShare(effect.Param1);
        case EffectType::Slow:
        case EffectType::DoT: return getShare(effect.Param2);
        // A crit never lowers the damage: 200 doubles it, and 100 or less leaves it as it is.
        case EffectType::Crit: return weaponDamage * (effect.Param1 > 100 ? effect.Param1 / 100 : 1);
        case EffectType::Pierce: break;
    }
    return effect.Damage;
}

// Needs only the numbers, not the weapon's state. The damage is worked out from what info holds at
// this moment.
Shared<UnitEffect> UnitWeapon::CreateEffect(const WeaponInfo& info, const Ref<UnitWeapon>& source) {
    const EffectConfig& config = *info.EffectConfig->Effect;
    const Shared<UnitEffect> effect = New<UnitEffect>(config);
    effect->Config->Damage = GetEffectDamage(config, info.Damage);
    effect->WeaponSrc = source;
    return effect;
}

void UnitWeapon::ApplyEffect(const Ref<UnitBase>& target) {
    const WeaponEffectConfig& config = *wInfo->EffectConfig;
    // With a radius the target plays no part, not even a null one: the circle lies around the
    // weapon itself.
    if (config.AOERadius > 0) return ApplyEffectAround(config);
    if (!target || config.Effect->Type == EffectType::Pierce) return;
    target->AddEffect(CreateEffect(*wInfo, this));
    if (!config.ParImpact.empty())
        ObjectPoolManager::SpawnTimed("FX1/Prefabs/" + config.ParImpact, target->GetObject().GetPosition(),
                                      {}, 2);
}

void UnitWeapon::ApplyEffectAround(const WeaponEffectConfig& config) {
    const Vec3 place = GetObject().GetPosition(), forward = GetObject().GetForward();
    std::array<Ref<Collider>, MostHits> hits;
    // The array has room for 20 colliders, and those without a unit take up room as well.
    const int count = Physics::OverlapSphere(place, config.AOERadius, wInfo->TargetMask, hits);
    int reached = 0;
    for (int i = 0; i < count; ++i) {
        const Ref<UnitBase> unit = hits[std::size_t(i)]->GetObject().Get<UnitBase>();
        if (!unit) continue;
        // An angle of 0 means the whole circle, so the sector is tested only above that. The body
        // radius goes in too, not just the unit's centre.
        if (config.AOEAngle > 0 && !MathUtils::IsInSector(unit->GetObject().GetPosition(), unit->BodyRadius,
                                                          place, forward, config.AOERadius, config.AOEAngle))
            continue;
        // Only units that passed the sector test count. With a limit of 3 the fourth ends the
        // loop; 0 sets no limit. They are taken in the order of the array, not by distance.
        if (config.AOEMaxTarget > 0 && float(reached) >= config.AOEMaxTarget) return;
        unit->AddEffect(CreateEffect(*wInfo, this));
        ++reached;
    }
}

}  // namespace rovane
