#pragma once

#include <algorithm>
#include <optional>
#include <type_traits>

#include "battle/units/UnitKinds.h"
#include "engine/physics/LayerMask.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Collider;
class NavAgent;
class UnitAnimation;
class UnitBase;
class UnitEffect;
class UnitHealth;
class UnitVisual;
class UnitWeapon;
enum class EffectType;

using UnitList = List<Ref<UnitBase>>;

/// Whatever fights, stands in the way or is fought for. The battle's controller registers it and lets it
/// think in its time slot: first `UpdateDecision`, then the step of the state that it is in afterwards. Here
/// live what all units share: siblings, team, state, speed, timed effects, the search for others, and death.
class UnitBase : public Component {
public:
    // --- What a template or scene gives. Siblings that it leaves out are found on creation; all may be
    // missing.
    UnitType unitType = UnitType::NONE;
    int TeamID = -1;  // below 0: that of its kind
    int Priority = -1;
    float currentSpeed = 3.5f;
    float BodyRadius = 0.5f;
    bool HighPriorityForSolider = false;
    bool HighPriorityForZombie = false;
    bool CanAttacking = true;
    bool CanChasing = true;
    Ref<UnitWeapon> unitWeapon;
    Ref<UnitHealth> unitHealth;
    Ref<UnitAnimation> unitAnimation;
    Ref<UnitVisual> unitVisual;
    Ref<NavAgent> navAgent;

    // --- Live state
    UnitState currentState = UnitState::IDLE;
    Ref<UnitBase> target;  // none as soon as it has died
    int unitID = -1;
    int GapIndex = 0;              // its time slot for thinking
    float AICycleClockConfig = 0;  // seconds between two thoughts
    float speedEff = 1;            // product of all that makes it faster or slower
    bool initFinished = false;
    std::string logMessage;
    List<Shared<UnitEffect>> mListEffect = List<Shared<UnitEffect>>::Empty();

    // --- Life
    void OnCreate() override;
    void OnStart() override { Run(StartRoutine()); }
    void OnFrame() override;
    void OnMoved() override;
    void OnDestroy() override;
    virtual Routine StartRoutine();  // waits for the battle to begin, then InitUnit
    /// Enters the battle, and enters it again when it is reused.
    virtual void InitUnit();
    virtual void Die();
    /// `function` runs once, at its death.
    template <class F>
    void AddDeathListener(const Ref<Referable>& owner, F function) {
        deathListeners.Add(owner, std::move(function));
    }
    bool IsDead() const { return isDead; }
    bool IsAlive() const { return !isDead && IsActiveAndEnabled(); }

    // --- Thinking
    void TickAI();
    virtual void RunStateStep();
    virtual void ChangeState(UnitState state);
    UnitState GetState() const { return currentState; }
    virtual void UpdateDecision() {}
    virtual void UpdateIdle() {}
    virtual void UpdatePatroling() {}
    virtual void UpdateChasing() {}
    virtual void UpdateFighting() {}
    virtual void UpdateStucking() {}
    virtual void UpdateBackInCar() {}
    virtual void UpdateGetIn() {}
    virtual void UpdateGetOut() {}
    virtual void UpdateStun();
    virtual void UpdateHolding() {}
    virtual void UpdateGetHold() {}

    bool HasLiveTarget() const { return target && target->IsAlive(); }
    bool IsZombie() const { return unitType == UnitType::ZOMBIE; }
    bool IsVehicle() const { return unitType == UnitType::VEHICLE; }
    bool IsAllied() const { return unitType == UnitType::ALLIED; }
    bool IsSoldierOrAllied() const { return unitType == UnitType::SOLIDER || IsAllied(); }

    // --- Moving
    virtual void MoveToPoint(Vec3 point);
    virtual void ApplySpeed();
    virtual void AddSpeedFactor(float factor);  // 0.5: half as fast again
    void ApplySlow(float percent);
    void RemoveSlow(float percent);  // undoes ApplySlow of the same percent
    /// The attacker holds this unit for so many seconds; 0 lets it go.
    void SetPinTimer(const Ref<UnitBase>& attacker, float seconds);
    bool IsPinned() const;

    // --- Timed effects: UnitEffect.cpp
    virtual void AddEffect(const Shared<UnitEffect>& effect);
    virtual void UpdateEffects(float seconds);
    /// What it takes of this much from an effect.
    virtual float LimitEffectDamage(EffectType /*type*/, float damage) const { return damage; }
    /// Who is paid if it dies of what comes next; it does not learn who that was. None: the player himself,
    /// who taps on a drum or aims a machine.
    virtual void SetLastAttacker(const Ref<UnitBase>& /*attacker*/) {}
    bool IsStunned() const;
    float GetDoTDamage() const;  // called by nothing
    Ref<Object> GetStunEffect() const { return stunEffect; }
    void SetStunEffect(const Ref<Object>& effect) { stunEffect = effect; }

    // --- Looking around: UnitSearch.cpp. Each answer is a list that this unit uses again for its next
    // question of that kind: copy what must last longer. Only what the battle lets this kind target is found.
    const UnitList& FindUnitsInRadius(float radius, UnitKinds kinds);  // itself too, if it is one of them
    const UnitList& FindUnitsInRadius(Vec3 point, float radius, UnitKinds kinds);
    const UnitList& FindUnitsInRadius(const Collider& around, float radius,
                                      UnitKinds kinds);  // without itself
    const UnitList& FindUnitsOfKinds(UnitKinds kinds);   // anywhere, whatever may be targeted
    /// Those in radius that no friend of its own team is near to.
    const UnitList& FindUnitsClearOfTeamUnits(float radius, UnitKinds kinds, float clearRadius,
                                              UnitKinds friendKinds);
    static bool IsClearOfUnits(float radius, const UnitList& units, const UnitBase& unit);
    Ref<UnitBase> FindNearestUnit(float radius, UnitKinds kinds);
    /// In radius of the point, but the nearest to this unit.
    Ref<UnitBase> FindNearestUnit(Vec3 point, float radius, UnitKinds kinds);
    /// By their colliders, at most 30. Without a list it only says whether there is one.
    bool CollectUnitsInSphere(float radius, UnitKinds kinds, LayerMask layers, UnitList* found = nullptr);
    void FilterTargetable(UnitList& units) const;
    bool HasLineOfSight(const UnitBase& other) const;
    /// From a point to this unit's body. Heights count only where they differ by more than people reach.
    struct Reach {
        Vec3 nearest{0};  // of its collider's box
        float squaredDistance = 0;
    };
    std::optional<Reach> MeasureFrom(Vec3 point) const;  // none without a collider
    bool IsTargetInRange();
    /// The first of these kinds that the weapon reaches from here.
    Ref<UnitBase> FindBestTargetForWeapon(const UnitWeapon& weapon, UnitKinds kinds);
    /// Where to go for a target that is no person: the nearest point of its collider, when it was last
    /// measured.
    std::optional<Vec3> GetBestPositionToChasing(const Ref<UnitBase>& unit) const;
    /// The body that others measure their distance to.
    Ref<Collider> GetCollider() const;

    static void Describe(Class<UnitBase>& c);

protected:
    /// Shows it exactly in STUN, made on the first one.
    void ShowStunEffect(UnitState state);

private:
    struct Pin {
        int attacker;  // its unitID
        float seconds;
    };
    template <class Test>
    const UnitList& Gather(UnitKinds kinds, Vec3 point, float reach, Test test);
    bool SeesToHit(const UnitBase& other, const UnitWeapon& weapon) const;
    void Remove();
    void AddSlow(const Shared<UnitEffect>& effect);
    void AddDoT(const Shared<UnitEffect>& effect);
    void TakeEffectDamage(const UnitEffect& effect);

    bool isDead = false;
    bool isScaled = false;  // its hit points have been raised to the battle's level
    EventList deathListeners;
    std::vector<Pin> pinTimers;
    Ref<Object> stunEffect;
    mutable Ref<Collider> collider;
    Ref<UnitBase> chased;  // whom bestPosition belongs to
    Vec3 bestPosition{0};
    UnitList radiusResult = UnitList::Empty(), clearResult = UnitList::Empty(),
             kindResult = UnitList::Empty();
};

/// The one that no later one in the list beats; `isBetter(a, b)` says whether b is at least as good as a.
template <class Candidates, class Better>
auto PickTarget(const Candidates& candidates, Better isBetter) {
    for (auto one = candidates.begin(); one != candidates.end(); ++one) {
        const auto beats = [&](const auto& later) { return isBetter(*one, later); };
        if (std::none_of(one + 1, candidates.end(), beats)) return *one;
    }
    return std::decay_t<decltype(*candidates.begin())>();
}

}  // namespace rovane
