/*
 * Turns hits into lost hit points and sees to what follows on screen, in sound and in the battle.
 * Weapon hits enter through TakeHitFrom or TakeWeaponHit, lose what armour, shields and caps take
 * off, and end in TakeDamage, which plain damage reaches directly. TakeDamage lowers HP, tells the
 * battle and the listeners, refreshes the bar and calls Die at zero. The bar is either the unit's
 * own under hpBarParrent or one made by the battle screen, and RefreshHpBar chooses between them.
 */
#include "battle/units/UnitHealth.h"

#include <algorithm>

#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/ZombieHPBar.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/ChanceRolls.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "core/Numbers.h"
#include "core/Random.h"
#include "core/Time.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/config/OtherConfig.h"
#include "data/config/VehicleCfg.h"
#include "engine/audio/AudioSource.h"

namespace rovane {

void UnitHealth::OnCreate() {
    // What has been set beforehand stays; the rest is looked up or made here.
    if (!myUnit) myUnit = GetObject().Get<UnitBase>();
    if (!ShadowBlob) ShadowBlob = GetObject().FindChild("Blob");
    audioSource = GetObject().Get<AudioSource>();
    if (!audioSource) {
        audioSource = GetObject().Add<AudioSource>();
        audioSource->spatialBlend = 0.9f;
        audioSource->maxDistance = 100;
    }
    if (!GUIHP3DAnchor) {
        GUIHP3DAnchor = NewObject("GUIHP3DAnchor", &GetObject());
        GUIHP3DAnchor->SetLocalPosition({0, 3, 0});
    }
}

void UnitHealth::OnStart() {
    Run(Prepare());
}

Routine UnitHealth::Prepare() {
    // No bar is asked for before the battle is on. Units enabled later get theirs through
    // OnEnable.
    co_await Until([] { return BattleState::IsBattleOn(); });
    RefreshHpBar();
    EnsureBlockRoll();
}

void UnitHealth::OnEnable() {
    if (BattleState::IsBattleOn()) RefreshHpBar();
    if (ShadowBlob && ShouldShowHpBar(false)) Run(BlinkShadow());
}

/// Whoever steps out of a vehicle or the ground has no shadow yet.
Routine UnitHealth::BlinkShadow() {
    ShadowBlob->SetActive(false);
    co_await Seconds(0.5f);
    // Asked again, because the unit may have been hidden or have lost its shadow during the half
    // second.
    if (ShadowBlob && ShouldShowHpBar(false)) ShadowBlob->SetActive(true);
}

void UnitHealth::OnDisable() {
    if (healthBar) healthBar->SetActive(false);
}

/// Hidden, the bar would not notice.
void UnitHealth::OnDestroy() {
    if (healthBar) ObjectPoolManager::Despawn(healthBar);
}

void UnitHealth::OnFrame() {
    // The second angle follows the share of hit points: -180 at full, -90 at half, 0 at none.
    if (hpBarParrent) hpBarParrent->SetRotation(Euler(-90, -180 * GetHpRatio(), 0));
}

float UnitHealth::GetHpRatio() const {
    // Without a MaxHP the share is 0, which avoids a division by zero.
    return MaxHP > 0 ? HP / MaxHP : 0;
}

// --- Hits

float UnitHealth::TakeHitFrom(const UnitWeapon& weapon, float damage) {
    const Ref<UnitBase> attacker = weapon.myUnitBase;
    if (auto* const zombie = dynamic_cast<ZombieBase*>(myUnit.Get())) zombie->OnAttackedBy(attacker);
    if (myUnit && myUnit->unitAnimation) myUnit->unitAnimation->PlayHit();
    const bool wasAlive = myUnit && myUnit->IsAlive();
    const float dealt = TakeWeaponHit(*weapon.wInfo, damage, attacker);
    // The throw belongs to the hit that kills. wasAlive is noted before the damage, so later hits
    // on the body do not push it.
    if (wasAlive && myUnit->IsDead()) TakeForce(dealt * weapon.GetPush(), weapon.GetObject().GetPosition());
    return dealt;
}

void UnitHealth::TakeForce(float blow, Vec3 from) {
    // The blow is scaled by what the unit can bear: 50 dealt with a push of 2 against a MaxHP of
    // 100 gives a throw of 1.
    if (myUnit && myUnit->unitVisual && MaxHP > 0) myUnit->unitVisual->ThrowBack(from, blow / MaxHP);
}

float UnitHealth::TakeWeaponHit(const WeaponInfo& weapon, float damage, const Ref<UnitBase>& attacker) {
    if (damage <= 0) damage = weapon.Damage;
    // Armour comes first, so the thresholds and caps further down see the reduced figure: 40 with
    // an Armor of 25 goes on as 30.
    if (Armor > 0) damage *= 1 - Armor / 100;
    damage = std::max(damage, 0.0f);
    if (myUnit && myUnit->IsSoldierOrAllied()) damage = ReduceForPerson(weapon, damage, attacker);
    if (myUnit && (myUnit->IsZombie() || myUnit->unitType == UnitType::OBSTACLE))
        damage = ReduceForZombie(weapon, damage);
    // A hit reduced to 0 ends here, with no flash, no number and no word to the listeners.
    return damage > 0 ? TakeDamage(damage, true, attacker, weapon.HudCfgIdx) : damage;
}

float UnitHealth::ReduceForPerson(const WeaponInfo& weapon, float damage, const Ref<UnitBase>& attacker) {
    if (weapon.IsGun() && myUnit->unitWeapon) {
        const float threshold = myUnit->unitWeapon->BlockGunDamageThreshold;
        // Compared after armour. A hit above the threshold is not rolled for and goes on whole.
        if (threshold > 0 && damage <= threshold) {
            EnsureBlockRoll();
            if (blockRoll->Roll()) damage = 0;
        }
    }
    const auto* const soldier = dynamic_cast<const SoliderBase*>(myUnit.Get());
    if (!soldier || !soldier->IsOnVehicle || !soldier->OwnerVehicle) return damage;
    const Ref<VehicleUnit> vehicle = soldier->OwnerVehicle;
    if (!vehicle->GetVehicleCfg() || !vehicle->unitHealth) return damage;
    // The vehicle takes its percentage as plain damage, past its own armour: of 40 with a
    // SoliderShield of 75 it takes 30 and the soldier 10. A blocked hit leaves nothing for either.
    const float shielded = damage * float(vehicle->GetVehicleCfg()->SoliderShield) / 100;
    if (shielded > 0) vehicle->unitHealth->TakeDamage(shielded, true, attacker);
    return damage - shielded;
}

float UnitHealth::ReduceForZombie(const WeaponInfo& weapon, float damage) const {
    // BlockBulletDamage counts here only together with BulletProof, unlike in
    // UnitBase::TakeEffectDamage. 30 less 10, then 25 percent off, makes 15; 8 less 10 is lifted
    // to 1 and ends as 0.75.
    if (weapon.IsGun() && BulletProof > 0) {
        damage -= BlockBulletDamage;
        if (damage <= 0) damage = BlockBulletDamage > 0 ? 1 : 0;
        damage *= 1 - BulletProof / 100;
    }
    const auto* const zombie = dynamic_cast<const ZombieBase*>(myUnit.Get());
    const bool isSpread = weapon.weaponType == WeaponType::SHOTGUN ||
                          (weapon.weaponType == WeaponType::PROJECT_TILE && weapon.AOERange > 0);
    // The cap on a single hit comes last. Shotguns and projectiles with an area are exempt from
    // it.
    if (zombie && IsSwarm(zombie->ZombieType) && zombie->MaxReceiveDamage > 0 && !isSpread)
        damage = std::min(damage, zombie->MaxReceiveDamage);
    return damage;
}

void UnitHealth::EnsureBlockRoll() {
    // The roll is made once and kept. ReduceForPerson asks for it too, as a hit may come before
    // Prepare has got this far.
    if (blockRoll) return;
    const Shared<OtherConfig>& other = Single<GameConfig>().OtherCfg;
    const int percent = other->GeneralAI ? Truncate(other->GeneralAI->BlockDamageChange) : 0;
    blockRoll = MakeChanceRoll(percent, true);
}

float UnitHealth::TakeDamage(float amount, bool showsText, const Ref<UnitBase>& attacker, int styleIndex,
                             EPoolTextSize size) {
    const Ref<GameManager> battle = GameManager::Instance();
    // Once the game is over a hit takes nothing, yet it still runs through the rest with 0.
    if (battle && battle->IsGameOver()) {
        amount = 0;
        showsText = false;
    }
    // A negative amount counts as 0, so damage cannot heal.
    const float taken = std::max(amount, 0.0f);
    // Must come before HP changes, and reports no more than was left: 50 against 30 hit points
    // counts as 30 for the battle, while the method still returns 50.
    if (battle && myUnit && myUnit->IsSoldierOrAllied())
        battle->OnPersonHurt(*myUnit, attacker, std::min(taken, HP));
    HP = std::max(HP - taken, 0.0f);
    // Noted before Die can change the unit, so that the killing hit still gets its number.
    const bool isVisible = ShouldShowHpBar(false);
    if (const auto* const vehicle = dynamic_cast<const VehicleUnit*>(myUnit.Get())) {
        if (const Ref<BattleScreen> screen = BattleScreen::Find())
            screen->OnVehicleChangeHP(GetHpRatio(), vehicle->ID);
        // Comes before Die and asks IsDead, so a vehicle that already counts as dead is not
        // reported again.
        if (battle && HP <= 0 && !vehicle->IsDead()) battle->OnVehicleBroken(*vehicle, attacker);
    }
    RefreshHpBar();
    damageTaken.Fire(taken);
    if (HP <= 0) Die();
    PlayImpactEffects(attacker);
    // Who is on the player's side bleeds in silence.
    if (showsText && isVisible && myUnit && !myUnit->IsSoldierOrAllied()) ShowNumber(taken, styleIndex, size);
    return taken;
}

void UnitHealth::ShowNumber(float amount, int styleIndex, EPoolTextSize size) {
    const Ref<BattleScreen> screen = BattleScreen::Find();
    const OtherConfig& other = *Single<GameConfig>().OtherCfg;
    if (!screen || other.DmgHudConfig.IsEmpty()) return;
    const OtherConfig::DmgHudCfg style = AtLevel(other.DmgHudConfig, styleIndex);
    const int up = Random::Int(-20, 40), right = Random::Int(-50, 50);
    const Vec3 direction(right, up, 0);
    // Up to an amount of 20 the number strays by at most 1 either way, above that by 5 percent:
    // 100 may show as anything from 95 to 105. The damage itself is not touched.
    const float jitter = Random::Float(std::min(-1.0f, -0.05f * amount), std::max(1.0f, 0.05f * amount));
    screen->AddPoolText(Format("{0}", Ceil(amount + jitter)), GUIHP3DAnchor ? GUIHP3DAnchor : &GetObject(),
                        style.Color ? style.Color->GetColor() : Color(), size, direction,
                        RoundHalfEven(float(other.DefaultBattleTextSize) * style.FontSize / 100),
                        style.Duration);
}

void UnitHealth::PlayImpactEffects(const Ref<UnitBase>& attacker) {
    if (!myUnit || !myUnit->unitVisual || !ShouldShowHpBar(false)) return;
    const UnitVisual& visual = *myUnit->unitVisual;
    myUnit->unitVisual->Flash();
    const List<std::string>& cries = SFX_Impacts.IsEmpty() ? visual.SFX_Impacts : SFX_Impacts;
    if (SoundManager::instance && !cries.IsEmpty())
        SoundManager::instance->PlayLimited(GameRulesHelper::GetRandom(cries), audioSource);
    const auto* const zombie = dynamic_cast<const ZombieBase*>(attacker.Get());
    const bool isSpatOnShield = myUnit->IsSoldierOrAllied() && myUnit->unitWeapon &&
                                myUnit->unitWeapon->GetWeaponType() == WeaponType::SHIELD && zombie &&
                                zombie->ZombieType == ZombieType::ZombieRange;
    const std::string name =
        isSpatOnShield ? "FX_SHIELD_Impact_ZombieRange" : GameRulesHelper::GetRandom(visual.FX_Impacts);
    const float now = Time::SinceSceneLoad();
    // One effect a second at most, counted from the last one spawned. The flash and the sound
    // above are not held back by this.
    if (name.empty() || now - lastImpactTime <= 1) return;
    lastImpactTime = now;
    ObjectPoolManager::SpawnTimed("FX1/Prefabs/" + name, GetObject().GetPosition(), GetObject().GetRotation(),
                                  2);
}

void UnitHealth::Die() {
    // TakeDamage calls this for every hit at zero hit points; the check keeps a dead unit from
    // dying again.
    if (!myUnit || myUnit->IsDead()) return;
    if (healthBar) healthBar->SetActive(false);
    if (hpBarParrent) hpBarParrent->SetActive(false);
    // The unit's own bar goes back to the pool, and the reference is cleared so that nothing here
    // touches a bar that others may be using.
    if (ownBar) ObjectPoolManager::Despawn(&ownBar->GetObject());
    ownBar = nullptr;
    if (ShadowBlob) ShadowBlob->SetActive(false);
    const List<std::string> cries = !SFX_Die.IsEmpty()   ? SFX_Die
                                    : myUnit->unitVisual ? myUnit->unitVisual->SFX_Die
                                                         : List<std::string>();
    if (SoundManager::instance && !cries.IsEmpty()) {
        // A wall is gone at once, and would take the sound along.
        const bool leavesNobody =
            myUnit->unitType == UnitType::WALL || myUnit->unitType == UnitType::OBSTACLE;
        const Ref<Object> place = leavesNobody
                                      ? ObjectPoolManager::SpawnTimed("Prefabs/PlaySoundAtPos"_template,
                                                                      GetObject().GetPosition(), {}, 2)
                                      : nullptr;
        SoundManager::instance->PlayLimited(GameRulesHelper::GetRandom(cries),
                                            place ? place->Get<AudioSource>() : audioSource);
    }
    myUnit->Die();
    // Fired last, after the unit has gone through its own Die.
    OnDie.Fire();
}

// --- The bar

bool UnitHealth::ShouldShowHpBar(bool onlyWhenDamaged) const {
    const Ref<GameManager> battle = GameManager::Instance();
    if (battle && battle->isShowAIStateTest) return true;
    if (myUnit && myUnit->unitVisual && !myUnit->unitVisual->IsShown()) return false;
    // Full and emptied units have no bar: with a MaxHP of 100 it shows at 99 but not at 100 or 0.
    // Called with false, the method just tells whether the unit can be seen.
    return !onlyWhenDamaged || (HP > 0 && HP < MaxHP);
}

void UnitHealth::RefreshHpBar() {
    const bool isShown = ShouldShowHpBar(true);
    if (!hpBarParrent || hpBarName.empty()) {
        if (healthBar) healthBar->SetActive(isShown);
        if (healthBar || !isShown) return;
        // Made when first needed. Without a battle screen healthBar stays empty, and the next
        // refresh tries again.
        if (const Ref<BattleScreen> screen = BattleScreen::Find()) healthBar = screen->CreateHealthBar(this);
        return;
    }
    hpBarParrent->SetActive(isShown);
    if (!isShown) return;
    if (!ownBar) {
        const Ref<Object> made =
            ObjectPoolManager::Spawn("GUI/HPBar/" + hpBarName, Vec3(0), {}, hpBarParrent);
        ownBar = made ? made->Get<ZombieHPBar>() : nullptr;
        // Set afresh under the new parent, whatever scale the bar arrives with.
        if (made) made->SetLocalScale(Vec3(1));
    }
    if (ownBar) ownBar->SetShare(GetHpRatio());
}

void UnitHealth::SetVisible(bool isShown) {
    if (ShadowBlob) ShadowBlob->SetActive(isShown);
    // ShouldShowHpBar asks the visual, so the visual has to be shown before this call, or the bar
    // stays off until the next refresh.
    const bool hasBar = isShown && ShouldShowHpBar(true);
    if (hpBarParrent) hpBarParrent->SetActive(hasBar);
    if (healthBar) healthBar->SetActive(hasBar);
}

void UnitHealth::Describe(Class<UnitHealth>& c) {
    FIELD(HP).Range(0, 1e9);
    FIELD(MaxHP).Range(0, 1e9);
    // At 100 percent the factor in TakeWeaponHit reaches 0; beyond that it would turn negative.
    FIELD(Armor).Range(0, 100);
    FIELD(BulletProof).Range(0, 100);
    FIELD(BlockBulletDamage);
    FIELD(hpBarName);
    FIELD(hpBarParrent);
    FIELD(GUIHP3DAnchor);
    FIELD(ShadowBlob);
    FIELD(SFX_Impacts).Naming(Names::Sound);
    FIELD(SFX_Die).Naming(Names::Sound);
    FIELD(OnDie);
    FIELD(myUnit);
    METHOD(Die);
}
COMPONENT(UnitHealth);

}  // namespace rovane
