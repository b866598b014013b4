#pragma once

#include "battle/zombies/TargetMemory.h"
#include "data/ZombieType.h"
#include "data/config/OtherConfig.h"

namespace rovane {

class AudioSource;
class SpawnerBase;
class ZombieGroupManager;
class ZombieRatManager;
struct ZombieCfg;
struct ZombieLevelStats;

/// A zombie, and every soldier who fights on its side. It hears and sees the living, goes for whom it likes
/// best, and bites; alone it walks its patrol or strolls around. Whom it cannot reach it gives up for another
/// one, or for a wall. Whom it knows of and prefers: ZombieSenses.cpp.
class ZombieBase final : public UnitBase {
public:
    // --- What a template or scene gives. Most of it comes from the configuration of its kind.
    rovane::ZombieType ZombieType = rovane::ZombieType::Zombie;
    float ChasingSpeedEff = 1.5f;  // so much faster than walking, as a share
    float closeRange = 5;          // nearer ones come first
    float LOSRange = 5;            // how far it sees
    List<Ref<Object>> SetupPatrolList = List<Ref<Object>>::Empty();  // of one that stands in the scene
    float timeOutOfLOS = 4;
    float timeRememberStuckAttacker = 2;
    float timeStartStuck = 3;
    bool canFindTargetAndAttack = true;  // false until it has finished its patrol
    bool OverrideNavAgentSpeed = false;  // keeps the scene's speed ...
    bool hasOverrideHP = false;          // ... and hit points
    List<std::string> SFX_Approaching = List<std::string>::Empty();
    List<int> LimitTargetTeamIDs = List<int>::Empty();  // empty: every other team is an enemy

    // --- Live state
    List<Vec3> listPatrol = List<Vec3>::Empty();
    int patrolPosIndex = 0;
    UnitList AvaiableTargetUnit = UnitList::Empty();  // whom it knows of, in the order it noticed them
    TargetMemory StuckAttackerList;                   // whom it could not get to
    TargetMemory OutOfLOSList;                        // who has left its sight
    bool bornFromSpawner = false;
    Ref<SpawnerBase> MySpawner;
    Ref<ZombieGroupManager> zombieGroupManager;
    float MaxReceiveDamage = -1;  // of one hit of an effect; a swarm loses one rat at a time

    /// Enters the battle as this kind at this level. Keeps the list of points itself.
    void Setup(const ZombieCfg& cfg, const ZombieLevelStats& stats, const List<Vec3>& patrol, bool loop,
               bool keepWeaponAndHp);
    /// Whose it is from now on; an empty list limits nothing beyond its template.
    void SetSpawner(const Ref<SpawnerBase>& spawner, const List<int>& limitTeams);

    void OnAttackedBy(const Ref<UnitBase>& attacker);
    Ref<UnitBase> GetLastAttacker() const { return LastAttacker; }
    void SetLastAttacker(const Ref<UnitBase>& attacker) override;
    bool IsHitByPlayer() const { return isHitByPlayer; }
    float LimitEffectDamage(EffectType type, float damage) const override;  // a swarm does not take all
    /// Learns of somebody from its group.
    void AddCandidate(const Ref<UnitBase>& unit);
    /// Takes over whom this one knows of, in place of looking around itself the next time.
    void SetLinkedZombie(const Ref<ZombieBase>& zombie) { linkedZombie = zombie; }
    bool IsStuck() const { return stuckSeconds > timeStartStuck; }
    /// Whether `b` is at least as good a target as `a`.
    bool IsBetterTarget(const Ref<UnitBase>& a, const Ref<UnitBase>& b) const;

    void SendToPoint(Vec3 point);  // ends its patrol for good
    void MoveToObject(Ref<Object> place);
    void NextPatrolPoint();
    void SetPatrolPath(const List<Vec3>& points);
    /// How it strolls, and how far it sees; without a record as all do.
    void SetupWander(const Shared<OtherConfig::GeneralAICfg>& config, float sight);

    void OnCreate() override;
    void OnFrame() override;
    Routine StartRoutine() override;
    void InitUnit() override;
    void Die() override;
    void ChangeState(UnitState state) override;
    void RunStateStep() override;
    void UpdateDecision() override;
    void UpdateIdle() override;
    void UpdatePatroling() override;
    void UpdateChasing() override;
    void UpdateFighting() override;
    void UpdateStucking() override;
    void ApplySpeed() override;
    static void Describe(Class<ZombieBase>& c);

    ZombieBase();

private:
    void BeginNewLife();
    void PlayApproachingSound();
    void StepStuckCheck(float seconds);
    bool HasAgent() const;  // that is switched on
    static Vec3 RandomStep();
    void KeepApart(float seconds);  // what only trucks do: VehicleTraffic.cpp

    // --- Whom it notices, and whom it prefers: ZombieSenses.cpp
    struct Candidate;
    Candidate Judge(const Ref<UnitBase>& unit) const;
    static bool IsBetter(const Candidate& a, const Candidate& b);
    bool AttackWhatIsNear();
    void FindTarget();
    void LookAround();
    void AddKnown(const Ref<UnitBase>& unit);
    void ForgetAllButEnemies();
    Ref<UnitBase> PickTarget() const;
    void CheckSight();

    // --- When walls are in the way: ZombieSenses.cpp
    bool BreaksThroughWalls() const;
    bool CanReach(const UnitBase& unit) const;
    void TakeOneInReach();
    void SeekNearestWall();

    Ref<ZombieRatManager> rats;
    Ref<AudioSource> audioSource;
    List<int> templateTeams;  // its own limits, without those of a spawner
    bool loopPatrol = false;
    Ref<UnitBase> LastAttacker;
    bool isHitByPlayer = false;
    Ref<ZombieBase> linkedZombie;

    int lowSpeedSamples = 0;
    float stuckCheckClock = 0;
    float stuckSeconds = 0;
    float sightClock = 0;
    float memoryClock = 0;

    Vec3 homePoint{0};  // it strolls around here
    Shared<OtherConfig::GeneralAICfg> wanderCfg;
    float wanderClock = 0;
    float wanderPeriod = 0;

    float reduceRadiusRange = 0;  // in a crowd around somebody it makes itself thin
    float baseAgentRadius = 1;
    float targetAgentRadius = 1;
};

}  // namespace rovane
