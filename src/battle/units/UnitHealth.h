#pragma once

#include "battle/BattleScreen.h"
#include "engine/scene/Event.h"

namespace rovane {

class AudioSource;
class ChanceRoll;
class UnitBase;
class UnitWeapon;
class ZombieHPBar;
struct WeaponInfo;

/// A unit's hit points: turns hits into damage, shows them, and starts its death.
class UnitHealth final : public Component {
public:
    // From the template or the unit's configuration.
    float HP = 0;
    float MaxHP = 0;
    float Armor = 0;              // percent off every weapon's hit
    float BulletProof = 0;        // percent off gun hits ...
    float BlockBulletDamage = 0;  // ... after this much; for zombies and obstacles
    std::string hpBarName;        // a bar of its own under GUI/HPBar/ ...
    Ref<Object> hpBarParrent;     // ... and where it is; without them a bar floats over the unit
    Ref<Object> GUIHP3DAnchor;    // of bars and numbers
    Ref<Object> ShadowBlob;
    EventList OnDie;  // for scenes
    // Where they are not those of the visual, which whoever carries the same weapon shares.
    List<std::string> SFX_Impacts, SFX_Die;

    Ref<UnitBase> myUnit;

    /// Plain damage: explosions, effects, collisions. The answer is what was taken.
    float TakeDamage(float amount, bool showsText, const Ref<UnitBase>& attacker = nullptr,
                     int styleIndex = 0, EPoolTextSize size = EPoolTextSize::Normal);
    /// With armour and all else that stands between a weapon and the damage. 0: the weapon's own damage.
    float TakeWeaponHit(const WeaponInfo& weapon, float damage, const Ref<UnitBase>& attacker);
    /// The same, and the unit notices who it was.
    float TakeHitFrom(const UnitWeapon& weapon, float damage = 0);
    /// Throws a zombie back, the farther the more of what it bears has hit it.
    void TakeForce(float blow, Vec3 from);
    void Die();

    float GetHpRatio() const;
    /// `function` gets the amount after every damage.
    template <class F>
    void AddDamageTakenListener(const Ref<Referable>& owner, F function) {
        damageTaken.Add(owner, std::move(function));
    }
    void RemoveDamageTakenListener(const Ref<Referable>& owner) { damageTaken.Remove(owner); }

    void RefreshHpBar();
    bool ShouldShowHpBar(bool onlyWhenDamaged) const;
    void SetVisible(bool isShown);  // shadow and bar, with the unit's visuals
    void EnsureBlockRoll();
    void PlayImpactEffects(const Ref<UnitBase>& attacker);

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;
    static void Describe(Class<UnitHealth>& c);

private:
    Routine Prepare();
    Routine BlinkShadow();
    float ReduceForPerson(const WeaponInfo& weapon, float damage, const Ref<UnitBase>& attacker);
    float ReduceForZombie(const WeaponInfo& weapon, float damage) const;
    void ShowNumber(float amount, int styleIndex, EPoolTextSize size);

    Event<float> damageTaken;
    Ref<Object> healthBar;    // that floats over it
    Ref<ZombieHPBar> ownBar;  // in place of that one
    Shared<ChanceRoll> blockRoll;
    Ref<AudioSource> audioSource;
    float lastImpactTime = -10;
};

}  // namespace rovane
