/*
 * Runs one weapon through turning, firing and reloading. OnFrame counts down the cooldown, tends
 * the clip, turns to currentTarget and fires when it is in range; Attack and FireAt start a shot
 * on demand. FireAt checks that the weapon is ready, BeginShot marks it busy, and a routine chosen
 * by weapon type plays the shot over several frames. The routines aimed at a point finish with
 * EndShot, which may start a reload, or with StopFiring when they break off. Frame code and
 * routines meet in isFiring, cooldown, reloadTimer and currentTarget, so a change to one of these
 * touches both.
 */
#include "battle/units/weapons/UnitWeapon.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/BattleScreen.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/ParticleProjectileScale.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "core/Time.h"
#include "data/AtLevel.h"
#include "data/GameRulesHelper.h"
#include "data/player/BattleVehicleData.h"
#include "engine/audio/AudioSource.h"
#include "ui/tools/TextVersions.h"

namespace rovane {

// --- Making it ready

void UnitWeapon::OnCreate() {
    if (!myUnitBase) myUnitBase = GetObject().GetInParents<UnitBase>();
    audioSource = GetObject().Get<AudioSource>();
    if (!audioSource) audioSource = GetObject().Add<AudioSource>();
    audioSource->spatialBlend = 0.9f;
    audioSource->maxDistance = 100;
}

void UnitWeapon::OnStart() {
    FindOwner();
}

void UnitWeapon::FindOwner() {
    // An owner set earlier stays if no unit is found among the parents, whereas unitNoise is
    // overwritten either way.
    if (const Ref<UnitBase> owner = GetObject().GetInParents<UnitBase>()) myUnitBase = owner;
    unitNoise = GetObject().GetInParents<UnitNoise>();
    static const LayerMask zombies = LayerMask::Of({"Zombie"});
    static const LayerMask zombiesPrey = LayerMask::Of({"Vehicle", "Solider", "Target", "Tru"});
    if (!myUnitBase) return;
    // The side of the owner decides whom the weapon may hit and replaces the mask it had; a unit
    // on neither side keeps its mask.
    if (myUnitBase->IsSoldierOrAllied()) wInfo->TargetMask = zombies;
    if (myUnitBase->IsZombie()) wInfo->TargetMask = zombiesPrey;
}

// Builds a fresh WeaponInfo instead of changing the old one, so whatever is not copied here starts
// from its default. The mask has to be read before the old one is let go.
void UnitWeapon::InitFromConfig(const Shared<WeaponCfg>& config, const BattleWeaponData& data) {
    const LayerMask mask = wInfo->TargetMask;  // of units whose scene gives it
    wInfo = New<WeaponInfo>();
    WeaponInfo& info = *wInfo;
    const AllStats& stats = *config->AllStats;
    info.AmmoClip = stats.AmmoClip;
    info.AimTime = stats.AimTime;
    info.AOERange = stats.AOERange;
    info.MaxTargetAOE = stats.AOEMaxTarget;
    info.AOERangeMin = stats.AOERangeMin;
    info.AOEDamageMin = stats.AOEDamageMin;
    info.BeamWidth = stats.BeamWidth;
    info.RangeMin = stats.RangeMin;
    info.NoiseRange = stats.NoiseRange;
    info.Range = stats.Range;
    info.RateOfFire = stats.RateOfFire;
    info.ReloadTime = stats.Reloadtime;
    info.DelayBetweenReload = stats.ReloadDelayTime;
    info.AmoReloadPhase = stats.AmmoReloadPhase;
    info.TargetMask = mask;
    AtkAnimTime = stats.AnimAttackTime;
    ReloadAnimTime = stats.AnimReloadTime;
    AnimGetHitTime = stats.AnimGetHitTime;
    // Without stats for this level Damage keeps the default of the new WeaponInfo, and
    // BlockGunDamageThreshold keeps its former value.
    if (const Shared<LevelStats> level = AtLevel(config->LevelStats, data.Level)) {
        info.Damage = level->Damage;
        BlockGunDamageThreshold = level->BlockGunDamageThreshold;
    }
    info.HudCfgIdx = config->DmgHudConfigIdx;
    info.weaponType = config->WeaponType;

    const char* const thrown = data.WeaponName.starts_with("MOLOTOV") ? "Prefabs/ProjectTile/Molotov"_template
                               : data.WeaponName.starts_with("PIPE_BOMB_")
                                   ? "Prefabs/ProjectTile/PipeBomb"_template
                                   : nullptr;
    // Other weapon names leave ProjectTilePrefab as it was, so a prefab set beforehand still
    // counts.
    if (thrown) ProjectTilePrefab = BaseManager::Instance()->LoadAsset<Object>(thrown);
    battleLevel = data.Level;
    weaponCfg = config;
    WeaponName = config->CodeName;
    WeaponLevel = data.Level;
    WeaponEffect = config->EffectName;
    SetEffect(config->Effect);
    // Has to come after wInfo is replaced, since it writes the owner's TargetMask into it.
    FindOwner();
}

// Also ends a running reload, as -1 in reloadTimer means none, and makes the quiet refill in
// UpdateClip count from now.
void UnitWeapon::ResetAmmo() {
    ammoInClip = wInfo->AmmoClip;
    lastShotTime = Time::SinceSceneLoad();
    reloadTimer = -1;
}

// The weapon's own particle name wins over the one in its config; with neither the result is empty
// and SpawnFiringEffect shows nothing.
const std::string& UnitWeapon::GetFiringParticle() const {
    return mFiringParticle.empty() && weaponCfg ? weaponCfg->AllStats->FiringParticle : mFiringParticle;
}

// Gives 1 whenever no reload is running. At 1.5 seconds of a ReloadTime of 2 it gives 0.75.
float UnitWeapon::GetLoadedShare() const {
    const bool reloads = wInfo->AmmoClip > 0 && reloadTimer >= 0 && wInfo->ReloadTime > 0;
    return reloads ? std::min(reloadTimer / wInfo->ReloadTime, 1.0f) : 1;
}

bool UnitWeapon::IsGunWeapon() const {
    switch (wInfo->weaponType) {
        case WeaponType::HANDGUN:
        case WeaponType::SHOTGUN:
        case WeaponType::BEAM:
        case WeaponType::SMG: return true;
        default: return false;
    }
}

// False as long as there is no weaponCfg, whatever wInfo says about the type.
bool UnitWeapon::IsMelee() const {
    return weaponCfg && weaponCfg->IsMelee();
}

float UnitWeapon::GetPush() const {
    switch (wInfo->weaponType) {
        case WeaponType::BLUNT:
        case WeaponType::SHIELD:
        case WeaponType::SHOTGUN: return 2;
        default: return 1;  // it cuts, or goes through
    }
}

// Not the same set as IsGunWeapon: CROSSBOW and PROJECT_TILE need a clear line without being guns
// there, and SMG is a gun that does not ask for one.
bool UnitWeapon::NeedsLineOfSight() const {
    switch (wInfo->weaponType) {
        case WeaponType::CROSSBOW:
        case WeaponType::HANDGUN:
        case WeaponType::SHOTGUN:
        case WeaponType::BEAM:
        case WeaponType::PROJECT_TILE: return true;
        default: return false;
    }
}

bool UnitWeapon::IsInRange(const UnitBase& target) const {
    // A target that yields no measurement counts as out of range, and OnFrame then lets go of it.
    const std::optional<UnitBase::Reach> reach = target.MeasureFrom(GetObject().GetPosition());
    return reach && reach->squaredDistance <= wInfo->Range * wInfo->Range;
}

// --- Every frame

void UnitWeapon::OnFrame() {
    if (myUnitBase && myUnitBase->IsDead()) return DropFiringEffect();  // its routine no longer does
    const float seconds = Time::Delta();
    // Cooldown and clip go on before the check for a target, so a weapon recovers while it has
    // nobody to shoot at.
    if (cooldown > 0) cooldown -= seconds;
    UpdateClip(seconds);
    if (!myUnitBase || !currentTarget) return;
    const bool canFire = TurnToCurrentTarget();
    // The body keeps turning during the cooldown, but range is tested only afterwards: a target
    // that steps out and back in meanwhile is not lost.
    if (cooldown > 0) return;
    if (!IsInRange(*currentTarget)) {
        currentTarget = nullptr;
        return;
    }
    if (canFire && currentTarget->IsAlive() && myUnitBase->unitType != UnitType::TRU && myUnitBase->target)
        FireAt(currentTarget);
}

// Two ways to fill up: a reload begun by StartReload, which blocks firing while it runs, and a
// silent one for a clip partly used, which does not.
void UnitWeapon::UpdateClip(float seconds) {
    const WeaponInfo& info = *wInfo;
    if (reloadTimer >= 0) {
        reloadTimer += seconds;
        if (reloadTimer >= info.ReloadTime) FinishReload();
    } else if (info.AmmoClip > 0 && ammoInClip < info.AmmoClip && !isFiring &&
               Time::SinceSceneLoad() - lastShotTime > info.ReloadTime) {
        // Who has not shot for a while has quietly filled up.
        FinishReload();
        // Moves the mark on so that a clip filled in portions gets them at intervals. With
        // ReloadTime 2, DelayBetweenReload 1 and a shot at 10, the first portion comes after 12,
        // the mark goes to 13 and the next comes after 15.
        lastShotTime += info.ReloadTime + info.DelayBetweenReload;
    }
}

/// Says whether it may fire by itself.
bool UnitWeapon::TurnToCurrentTarget() {
    // The facing is held during a shot or a reload. The true fires nothing in these cases, because
    // FireAt refuses while busy and OnFrame asks whether the target lives.
    if (!currentTarget->IsAlive() || isFiring || reloadTimer >= 0) return true;
    if (myUnitBase->IsSoldierOrAllied()) {
        const auto* const soldier = dynamic_cast<const SoliderBase*>(myUnitBase.Get());
        // Such a soldier neither turns nor fires from OnFrame, but Attack can still make him fire,
        // as it does not come through here.
        if (soldier && soldier->IsOnVehicle && !soldier->isCanAttackMove) return false;
    }
    TurnTo(currentTarget->GetObject().GetPosition());
    return true;
}

void UnitWeapon::TurnTo(Vec3 point) {
    if (myUnitBase && myUnitBase->unitType == UnitType::TRU) return;  // aims by itself
    // The whole unit turns, not just the weapon in its hands; a weapon without an owner turns
    // itself.
    Object& body = myUnitBase ? myUnitBase->GetObject() : GetObject();
    Vec3 way = point - body.GetPosition();
    // Height is left out so that the body does not tilt towards a higher or lower point. A point
    // straight above or below leaves no direction, and the facing stays.
    way.y = 0;
    if (way != Vec3(0)) body.LookAlong(way);
}

void UnitWeapon::OnDisable() {
    // Clears isFiring too; were it left set by a routine that did not reach its end, FireAt at a
    // unit would go on refusing.
    StopFiring();
}

// --- One shot

void UnitWeapon::Attack(const Ref<UnitBase>& target, bool clearsAfter) {
    currentTarget = target;
    if (myUnitBase && myUnitBase->unitAnimation) myUnitBase->unitAnimation->SetFighting(bool(target));
    if (target) FireAt(target);
    // With the target cleared, OnFrame does not carry on the attack, and EndShot takes the unit
    // out of its fighting pose.
    if (clearsAfter) currentTarget = nullptr;
}

void UnitWeapon::FireAt(const Ref<UnitBase>& target) {
    // The cooldown alone is not enough: with RateOfFire 0.5 and AimTime 1 it is over while a throw
    // is still being aimed, and isFiring keeps a second one from starting.
    if (cooldown > 0 || reloadTimer >= 0 || isFiring || !IsActiveAndEnabled()) return;
    Shout(target);
    // An AmmoClip below 1 means a weapon without a clip, which does not run empty.
    const bool isEmpty = wInfo->AmmoClip >= 1 && ammoInClip <= 0;
    if (isEmpty || !target || !target->unitHealth || target->IsDead()) return;
    // Comes before Run, because EndShot in the routine takes back the firing mark set here.
    BeginShot(target);
    switch (wInfo->weaponType) {
        case WeaponType::CROSSBOW:
        case WeaponType::SILENT: Run(SilentRoutine(target)); break;
        case WeaponType::SHOTGUN: Run(ShotgunRoutine(target)); break;
        case WeaponType::BEAM: Run(BeamRoutine(target)); break;
        case WeaponType::SMG: Run(SmgRoutine(target)); break;
        // Aims at the spot where the target stands now; the throw does not follow it afterwards.
        case WeaponType::PROJECT_TILE: Run(ProjectileRoutine(target->GetObject().GetPosition())); break;
        case WeaponType::SWORD:
        case WeaponType::BLUNT:
        case WeaponType::SPEAR:
        case WeaponType::HANDGUN:
        case WeaponType::DAGGER:
        case WeaponType::SHIELD: Run(AttackRoutine(target)); break;
    }
}

void UnitWeapon::FireAt(Vec3 point) {
    const bool isEmpty = wInfo->AmmoClip >= 1 && ammoInClip <= 0;
    if (cooldown > 0 || reloadTimer >= 0 || isEmpty || !IsActiveAndEnabled()) return;
    BeginShot(nullptr);
    if (wInfo->weaponType == WeaponType::BEAM)
        Run(BeamRoutine(point));
    else if (wInfo->weaponType == WeaponType::PROJECT_TILE)
        Run(ProjectileRoutine(point));
    else
        Run(AttackRoutine(point));
}

/// When somebody has shouted last. A new scene's time begins at 0 again.
struct LastShout {
    // Far enough below 0 that a shout at the very start of the first scene is not held back.
    float time = -10;
};

/// Now and then a soldier says what he thinks of his target; slow weapons leave more time for it.
void UnitWeapon::Shout(const Ref<UnitBase>& target) {
    static constexpr const char* lines[] = {"InGame_Talk_Die_U_Monster"_text, "InGame_Talk_Go_to_hell"_text,
                                            "InGame_Come_and_get_it"_text,    "InGame_Get_The_Fuck_off"_text,
                                            "InGame_Hell_yeah"_text,          "InGame_Take_That"_text,
                                            "InGame_Nice_head"_text,          "Ingame_Kya"_text,
                                            "InGame_Take_That"_text};
    if (!myUnitBase || !myUnitBase->IsSoldierOrAllied()) return;
    // The draw runs from 0 to 19, so RateOfFire 1 gives one chance in 20 and RateOfFire 5 gives
    // five; from 20 on the draw no longer holds anyone back.
    if (float(Random::Int(0, 20)) >= wInfo->RateOfFire || !target || !target->IsZombie() || !IsSeen()) return;
    const char* const line = lines[Random::Int(0, int(std::size(lines)))];
    constexpr float reading = 1.5f;  // seconds: ten who shout at once hide the fight
    const float now = Time::SinceSceneLoad();
    float& last = Single<LastShout>().time;
    // One time is shared by all weapons. If it lies ahead of now, it stems from an earlier scene:
    // with 300 remembered and now at 5, the shout goes through.
    if (now >= last && now < last + reading) return;
    last = now;
    ShowText(GetVersion(line, int(now)));
}

bool UnitWeapon::IsSeen() const {
    return !myUnitBase || !myUnitBase->unitVisual || myUnitBase->unitVisual->IsShown();
}

void UnitWeapon::ShowText(const std::string& text) {
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->AddPoolText(text, &GetObject());
}

// A null target leaves targetUnitID alone, so ProjectileRoutine can call this again after FireAt
// without losing it. The cooldown starts here, which means aiming time counts towards it.
void UnitWeapon::BeginShot(const Ref<UnitBase>& target) {
    if (target) {
        if (auto* const soldier = dynamic_cast<SoliderBase*>(target.Get())) {
            // The soldier aimed at reacts as the shot begins, before it is known whether it hits.
            soldier->RememberAttacker(myUnitBase);
            if (soldier->unitAnimation) soldier->unitAnimation->SetGetHit(true);
        }
        targetUnitID = target->unitID;
    }
    lastShotTime = Time::SinceSceneLoad();
    cooldown = wInfo->RateOfFire;
    isFiring = true;
}

void UnitWeapon::EndShot() {
    isFiring = false;
    if (!currentTarget) {
        if (myUnitBase && myUnitBase->unitAnimation) myUnitBase->unitAnimation->SetFighting(false);
    } else if (myUnitBase) {
        currentTarget->SetPinTimer(myUnitBase, 0);
    }
    // Counted from the end of the shot, so a long routine does not use up the wait for the quiet
    // refill.
    lastShotTime = Time::SinceSceneLoad();
    const WeaponInfo& info = *wInfo;
    // If the last reload began at 10, with ReloadTime 2 and DelayBetweenReload 1, a new one starts
    // only after 13. A clip emptied sooner stays empty until the quiet refill in UpdateClip.
    if (info.AmmoClip > 0 && ammoInClip <= 0 &&
        lastShotTime > reloadStartTime + info.ReloadTime + info.DelayBetweenReload)
        StartReload();
}

// Breaks off rather than completes: no reload is started, and with the cooldown at 0 the weapon
// may fire again at once. The target is dropped last, as its pin timer is set first.
void UnitWeapon::StopFiring() {
    DropFiringEffect();
    targetUnitID = -1;
    if (currentTarget && myUnitBase) currentTarget->SetPinTimer(myUnitBase, 0);
    currentTarget = nullptr;
    isFiring = false;
    cooldown = 0;
}

void UnitWeapon::StartReload() {
    reloadStartTime = Time::SinceSceneLoad();
    reloadTimer = 0;
    if (SoundManager::instance) SoundManager::instance->PlayLimited("Reload"_sound, audioSource);
    if (myUnitBase && myUnitBase->unitAnimation)
        myUnitBase->unitAnimation->SetReloading(
            true, wInfo->ReloadTime > 0 ? ReloadAnimTime / wInfo->ReloadTime : 1);
}

void UnitWeapon::FinishReload() {
    // An AmoReloadPhase below 1 fills the whole clip, otherwise that many are added up to its
    // size: 8 of 10 with a phase of 4 gives 10.
    const int added = wInfo->AmoReloadPhase < 1 ? wInfo->AmmoClip : wInfo->AmoReloadPhase;
    ammoInClip = std::min(ammoInClip + added, wInfo->AmmoClip);
    reloadTimer = -1;
    if (myUnitBase && myUnitBase->unitAnimation) myUnitBase->unitAnimation->SetReloading(false);
}

// --- What one sees and hears of it

void UnitWeapon::PlayAttackSound() {
    if (SoundManager::instance && !AttackingSFXs.IsEmpty())
        SoundManager::instance->PlayLimited(GameRulesHelper::GetRandom(AttackingSFXs), audioSource);
}

void UnitWeapon::SpawnFiringEffect(Vec3 point) {
    const std::string& name = GetFiringParticle();
    if (name.empty() || !IsSeen()) return;
    firingEffect = ObjectPoolManager::Spawn("FX1/Prefabs/" + name);
    if (!firingEffect) return;
    // A ranged effect starts one unit in front of arrowBond; a blow, or a weapon without
    // arrowBond, has it 1.2 above the weapon's own position.
    const bool leavesMuzzle = arrowBond && !IsMelee();
    firingEffect->SetPosition(leavesMuzzle ? arrowBond->GetPosition() + GetObject().GetForward()
                                           : GetObject().GetPosition() + Vec3(0, 1.2f, 0));
    AimFiringEffect(point);
}

// Needs a live firingEffect, as it does not check for one.
void UnitWeapon::AimFiringEffect(Vec3 point) {
    const Vec3 way = point + Vec3(0, 1, 0) - firingEffect->GetPosition();
    if (way != Vec3(0)) firingEffect->LookAlong(way);
    if (const Ref<ParticleProjectileScale> scale = firingEffect->Get<ParticleProjectileScale>())
        scale->SetLengthScale(Distance(firingEffect->GetPosition(), point));
}

void UnitWeapon::ShowShot(Vec3 point) {
    if (IsGunWeapon()) ShowOnce(point);
}

/// A gun's flash and trace, or the trail of a blow: gone by itself.
void UnitWeapon::ShowOnce(Vec3 point) {
    constexpr float life = 0.5f;
    SpawnFiringEffect(point);
    if (firingEffect) ObjectPoolManager::Despawn(firingEffect, life);
    // Forgotten at once although it stays visible for its time, so that DropFiringEffect does not
    // hand it back early or a second time.
    firingEffect = nullptr;
}

// May be called repeatedly, as OnFrame does for a dead unit: once the reference is null nothing
// more happens.
void UnitWeapon::DropFiringEffect() {
    if (firingEffect) ObjectPoolManager::Despawn(firingEffect);
    firingEffect = nullptr;
}

void UnitWeapon::Describe(Class<UnitWeapon>& c) {
    FIELD(WeaponName);
    FIELD(WeaponLevel);
    FIELD(WeaponEffect);
    FIELD(wInfo);
    FIELD(myUnitBase);
    FIELD(ProjectTilePrefab);
    FIELD(AtkAnimTime);
    FIELD(ReloadAnimTime);
    FIELD(AnimGetHitTime);
    FIELD(BlockGunDamageThreshold);
    FIELD(mFiringParticle);
    FIELD(AttackingSFXs).Naming(Names::Sound);
    FIELD(arrowBond);
    // Running state that ResetAmmo and FinishReload fill, hence read-only unlike the fields above.
    FIELD(ammoInClip).ReadOnly();
}
COMPONENT(UnitWeapon);

}  // namespace rovane
