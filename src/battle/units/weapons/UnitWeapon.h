#pragma once

#include "battle/units/UnitBase.h"
#include "battle/units/weapons/WeaponInfo.h"

namespace rovane {

class AudioSource;
class UnitNoise;
struct BattleWeaponData;

/// A unit's weapon. The unit says whom to attack; the weapon turns to it, keeps the time between shots,
/// counts and reloads the clip, and runs one routine per shot, chosen by its type.
class UnitWeapon final : public Component {
public:
    // From the template or the configuration.
    std::string WeaponName;
    int WeaponLevel = 0;
    std::string WeaponEffect;
    Shared<WeaponInfo> wInfo = New<WeaponInfo>();
    Ref<UnitBase> myUnitBase;
    Ref<Object> ProjectTilePrefab;  // what it throws
    float AtkAnimTime = 0.5f;       // lengths at speed 1 ...
    float ReloadAnimTime = 1;
    float AnimGetHitTime = 0.2f;  // ... and when in it the blow lands
    float BlockGunDamageThreshold = 0;
    std::string mFiringParticle;  // in place of the configuration's
    List<std::string> AttackingSFXs;
    Ref<Object> arrowBond;  // where arrows leave from

    void InitFromConfig(const Shared<WeaponCfg>& config, const BattleWeaponData& data);
    void ResetAmmo();
    /// For a body that is reused with another unit: mask, noise and owner as at the start.
    void FindOwner();

    /// Fires when it can. The target stays its own until another call, unless `clearsAfter`.
    void Attack(const Ref<UnitBase>& target, bool clearsAfter = false);
    // One shot; nothing while it cools down, reloads, or is empty.
    void FireAt(const Ref<UnitBase>& target);
    void FireAt(Vec3 point);
    bool IsInRange(const UnitBase& target) const;
    float GetRange() const { return wInfo->Range; }
    float GetCooldown() const { return cooldown; }
    bool IsCoolingDown() const { return cooldown > 0; }
    bool IsReloading() const { return reloadTimer >= 0; }
    float GetLoadedShare() const;  // below 1 while it reloads a clip
    int GetAmmo() const { return ammoInClip; }
    void SetAmmo(int count) { ammoInClip = count; }
    void SetAccuracy(float chance) { wInfo->Accuration = chance; }

    const Shared<WeaponCfg>& GetWeaponCfg() const { return weaponCfg; }
    WeaponType GetWeaponType() const { return wInfo->weaponType; }
    const Shared<WeaponEffectConfig>& GetEffectConfig() const { return wInfo->EffectConfig; }
    const Shared<ChanceRoll>& GetEffectRandom() const { return wInfo->EffectRandom; }
    LayerMask GetTargetMask() const { return wInfo->TargetMask; }
    const std::string& GetFiringParticle() const;
    bool IsGunWeapon() const;
    bool IsMelee() const;
    float GetPush() const;  // on whom it kills
    bool NeedsLineOfSight() const;

    // --- Its status effect: WeaponEffects.cpp
    void SetEffect(const Shared<WeaponEffectConfig>& effect);
    int GetPowerLevel() const;
    static int ScaleChanceByPower(int difference, int chance, int largestChange, int largestVariance);
    bool RollEffect();
    static Shared<UnitEffect> CreateEffect(const WeaponInfo& info, const Ref<UnitWeapon>& source);
    void ApplyEffect(const Ref<UnitBase>& target);

    // --- Called by the attack animation
    void OnHitEvent() { hitEventReceived = true; }
    void OnArrowReleased() { arrowReleased = true; }

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<UnitWeapon>& c);

private:
    static constexpr int MostHits = 20;  // colliders that one shot sees

    // One shot each; who is hit, and when, differs by the type. At a unit: FiringRoutines.cpp. At a place:
    // PointRoutines.cpp.
    Routine AttackRoutine(Ref<UnitBase> target);
    Routine SilentRoutine(Ref<UnitBase> target);
    Routine ShotgunRoutine(Ref<UnitBase> target);
    Routine SmgRoutine(Ref<UnitBase> target);
    Routine BeamRoutine(Ref<UnitBase> target);
    Routine AttackRoutine(Vec3 point);
    Routine BeamRoutine(Vec3 point);
    Routine ProjectileRoutine(Vec3 point);

    // Their steps.
    Routine Aim(Ref<UnitBase> target);
    Routine WaitForHitTime(Ref<UnitBase> target);
    Routine WaitForHitEvent(Ref<UnitBase> target, bool hasTarget);
    bool IsOwnerAlive() const;
    bool IsStillTarget(const Ref<UnitBase>& target) const;
    bool IsActiveTarget(const Ref<UnitBase>& target) const;
    float PlayAttackAnimation(bool isSpecial);
    void MakeNoise();
    void TakeCartridge();
    bool RollMiss();
    bool Misses();
    void HitWithSplash(const Ref<UnitBase>& victim, bool hasEffect);
    void Blast(const Ref<UnitBase>& target);
    void FindInBox(Vec3 centre, Vec3 halfSize, Quat rotation);
    void FindInBeam(Vec3 towards);
    Ref<UnitBase> PickInCrowd(Vec3 centre);
    std::size_t FindNearestHit() const;
    void StrikeNearest(int count, bool isAimed);
    void Pierce(bool isAimed);
    void StrikeBeam(bool hasEffect);
    void Throw(Vec3 point);
    void ApplyEffectAround(const WeaponEffectConfig& config);

    void UpdateClip(float seconds);
    bool TurnToCurrentTarget();
    void TurnTo(Vec3 point);
    void Shout(const Ref<UnitBase>& target);
    void ShowText(const std::string& text);
    bool IsSeen() const;
    void PlayAttackSound();
    void ShowFlight(Vec3 point);
    void ShowShot(Vec3 point);
    void ShowOnce(Vec3 point);
    void SpawnFiringEffect(Vec3 point);
    void AimFiringEffect(Vec3 point);
    void DropFiringEffect();
    void BeginShot(const Ref<UnitBase>& target);
    void EndShot();     // it went off
    void StopFiring();  // it was abandoned: the next may begin at once
    void StartReload();
    void FinishReload();

    int ammoInClip = 0;
    float reloadTimer = 0;  // below 0: not reloading
    float reloadStartTime = 0;
    float lastShotTime = 0;
    float cooldown = 0;
    Shared<WeaponCfg> weaponCfg;
    int battleLevel = 0;
    Ref<UnitBase> currentTarget;
    int targetUnitID = 0;  // of the running shot: a reused unit is another one
    bool isFiring = false;
    bool hitEventReceived = false;
    bool arrowReleased = false;
    Ref<UnitNoise> unitNoise;
    Ref<AudioSource> audioSource;
    Ref<Object> firingEffect;
    std::vector<Ref<UnitBase>> hitUnits;  // of one shot, used again
};

}  // namespace rovane
