/*
 * This runs a zombie from its setup to its return to the pool. Setup fills it from its kind's
 * configuration and level, UpdateDecision chooses a state from target, range and stuck time, and
 * the Update methods act in that state. State changes here go through ChangeState, which brings
 * weapon, animation, agent and speed into line with currentState. Since a body is used for several
 * lives, whatever one life changes must be set again in Setup or BeginNewLife.
 */
#include "battle/zombies/ZombieBase.h"

#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/projectiles/SelfExplosion.h"
#include "battle/scripting/SpawnerBase.h"
#include "battle/scripting/triggers/CountZombieDieTriggerManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/zombies/GeneralAI.h"
#include "battle/zombies/ZombieGroupManager.h"
#include "battle/zombies/ZombieRatManager.h"
#include "core/Log.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "core/Time.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/ZombieCfg.h"
#include "engine/audio/AudioSource.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {

/// Where a patrol stands that a scene has called off.
static constexpr int PatrolCalledOff = 1000;

ZombieBase::ZombieBase() {
    unitType = UnitType::ZOMBIE;
}

void ZombieBase::OnCreate() {
    UnitBase::OnCreate();
    rats = GetObject().Get<ZombieRatManager>();
    audioSource = GetObject().Get<AudioSource>();
    // Kept apart because SetSpawner rebuilds LimitTargetTeamIDs from it.
    templateTeams = LimitTargetTeamIDs.Copy();
    // Points placed in the scene replace listPatrol; without them the list stays as it is. Empty
    // places are skipped.
    if (SetupPatrolList.Count() > 0) listPatrol = List<Vec3>::Empty();
    for (const Ref<Object>& point : SetupPatrolList)
        if (point) listPatrol.Add(point->GetPosition());
}

Routine ZombieBase::StartRoutine() {
    co_await Until([] { return BattleState::IsBattleOn(); });
    // Measured before the Setup below, which sets targetAgentRadius back to this value.
    if (navAgent) baseAgentRadius = targetAgentRadius = navAgent->radius;
    if (IsDead()) co_return;  // killed in the frame in which it appeared: no second life
    // Those that stand in the scene have nobody but this; a spawner's are set up for the second time.
    const std::string kind = NameOf(ZombieType);
    if (const Shared<ZombieCfg> cfg = Single<GameConfig>().m_zombieCfg.Find(kind)) {
        Setup(*cfg, *AtLevel(cfg->LevelStats, GameManager::Instance()->ZombieLevel), listPatrol, loopPatrol,
              IsSoldier(ZombieType));
    } else {
        Log::Error("Fail load CFG Zombie " + kind);
    }
    homePoint = GetObject().GetPosition();
}

bool ZombieBase::HasAgent() const {
    return navAgent && navAgent->IsActiveAndEnabled();
}

// Setup calls this for a dead body and it drops the spawner, so for a pooled body SetSpawner has
// to come after Setup or its spawner and teams are lost.
void ZombieBase::BeginNewLife() {
    SetSpawner(nullptr, nullptr);
    OutOfLOSList.Clear();
    linkedZombie = nullptr;
}

void ZombieBase::SetSpawner(const Ref<SpawnerBase>& spawner, const List<int>& limitTeams) {
    MySpawner = spawner;
    // Starting from the template's teams keeps limits from piling up over several lives: with
    // template team 1, a spawner that adds 2 gives 1 and 2, and a later one that adds 3 gives 1
    // and 3.
    LimitTargetTeamIDs = templateTeams.Copy();
    LimitTargetTeamIDs.AddAll(limitTeams);
}

void ZombieBase::InitUnit() {
    SetupWander(nullptr, LOSRange);
    UnitBase::InitUnit();
    currentSpeed *= Random::Float(0.95f, 1.05f);
    if (!unitAnimation) unitAnimation = GetObject().Get<UnitAnimation>();
    PlayApproachingSound();
    if (unitAnimation) unitAnimation->PlaySpawn();
}

// With keepWeaponAndHp the weapon's values and the hit points stay as they are, but protection
// against bullets is still taken from the level.
void ZombieBase::Setup(const ZombieCfg& cfg, const ZombieLevelStats& stats, const List<Vec3>& patrol,
                       bool loop, bool keepWeaponAndHp) {
    if (IsDead()) BeginNewLife();  // its body comes out of a pool
    InitUnit();
    target = nullptr;
    AvaiableTargetUnit.Clear();
    StuckAttackerList.Clear();
    LastAttacker = nullptr;
    isHitByPlayer = false;
    stuckSeconds = 0;
    listPatrol = patrol;
    patrolPosIndex = 0;
    loopPatrol = loop;

    ZombieType = cfg.ZomType;  // one body serves several kinds
    closeRange = cfg.CloseRange;
    // If its group has an active wander configuration, the present LOSRange stays; InitUnit has
    // passed it through SetupWander unchanged.
    if (!zombieGroupManager || !zombieGroupManager->ActiveWanderCfg) LOSRange = cfg.LOSRange;
    if (!OverrideNavAgentSpeed) currentSpeed = cfg.Speed;
    ChasingSpeedEff = cfg.ChasingSpeedEff;
    timeRememberStuckAttacker = cfg.TimeRememberStuckAttacker;
    timeStartStuck = cfg.TimeStartStuck;
    reduceRadiusRange = cfg.ReduceNavAgentRadiusRange;
    targetAgentRadius = baseAgentRadius;

    if (const Ref<SelfExplosion> explosion = GetObject().Get<SelfExplosion>())
        explosion->Setup(cfg.RangeBoom, cfg.ExplosionRadius, stats.Damage);
    if (unitWeapon && !keepWeaponAndHp) {
        WeaponInfo& weapon = *unitWeapon->wInfo;
        weapon.RateOfFire = cfg.RateOfFire;
        // The weapon of a ZomBoom takes its damage from the general table, while its explosion
        // above uses the damage of its level.
        weapon.Damage =
            ZombieType == rovane::ZombieType::ZomBoom ? GetGeneralAI()->ZombieBoomDamageWall : stats.Damage;
        weapon.Range = cfg.AttackRange;
        unitWeapon->AtkAnimTime = cfg.AtkAnimTime;
        unitWeapon->AnimGetHitTime = cfg.AnimGetHitTime;
        unitWeapon->ResetAmmo();
    }
    if (unitHealth) {
        if (!keepWeaponAndHp && !hasOverrideHP) unitHealth->HP = unitHealth->MaxHP = stats.HP;
        unitHealth->BulletProof = stats.BulletProof;
        unitHealth->BlockBulletDamage = stats.BlockBulletDamage;
        unitHealth->RefreshHpBar();
    }
    homePoint = GetObject().GetPosition();
    if (rats && IsSwarm(ZombieType)) rats->Setup(cfg.MaxNumberOfRat, cfg.RatMutipleDOTDamage);
    // Die has turned the agent off. This must come before ChangeState, because ApplySpeed writes
    // the speed only to an agent that is enabled.
    if (navAgent) navAgent->SetEnabled(CanChasing);
    ChangeState(UnitState::IDLE);
}

void ZombieBase::PlayApproachingSound() {
    if (SoundManager::instance && SFX_Approaching.Count() > 0)
        SoundManager::instance->PlayLimited(SFX_Approaching[Random::Int(0, SFX_Approaching.Count())],
                                            audioSource);
}

// Only swarms with a MaxReceiveDamage above 0 are treated specially. With a maximum of 20, a
// single hit of 50 counts as 20; damage over time is multiplied instead and not capped, so 5 with
// a factor of 3 counts as 15, and with a factor of 0 it stays 5.
float ZombieBase::LimitEffectDamage(EffectType type, float damage) const {
    if (!IsSwarm(ZombieType) || MaxReceiveDamage <= 0) return damage;
    if (type != EffectType::DoT) return std::min(damage, MaxReceiveDamage);
    return rats && rats->GetDotFactor() > 0 ? damage * rats->GetDotFactor() : damage;
}

void ZombieBase::Die() {
    // A second call would report the death to the counters again and despawn the body twice.
    if (IsDead()) return;
    UnitBase::Die();
    if (const Ref<GameManager> battle = GameManager::Instance()) battle->OnZombieDied(this);
    if (const Ref<CountZombieDieTriggerManager> counters = CountZombieDieTriggerManager::Instance())
        counters->OnZombieDie(this);
    if (HasAgent()) {
        navAgent->ResetPath();
        navAgent->SetEnabled(false);
    }
    // A ZomBoom that has exploded leaves at once; any other body is despawned with a delay of 3.
    const Ref<SelfExplosion> explosion = GetObject().Get<SelfExplosion>();
    if (ZombieType == rovane::ZombieType::ZomBoom && explosion && explosion->HasExploded())
        ObjectPoolManager::Despawn(&GetObject());
    else
        ObjectPoolManager::Despawn(&GetObject(), 3);
}

// --- Every frame

void ZombieBase::OnFrame() {
    if (IsDead() || !BattleState::IsBattleOn()) return;
    UnitBase::OnFrame();
    const float seconds = Time::Delta();
    // For example, at 60 frames a second and a cycle of 0.5, each thought takes 1/60 off a memory,
    // so one of 1 second lasts about 30 seconds of play.
    memoryClock += seconds;
    if (memoryClock >= AICycleClockConfig) {
        memoryClock = 0;
        // They advance by one frame for each thought; how long a zombie remembers counts on it.
        StepStuckCheck(seconds);
        StuckAttackerList.Step(seconds, [](const Ref<UnitBase>&) {});
        // Whoever is out of sight stays an available target until its time here runs out.
        OutOfLOSList.Step(seconds, [this](const Ref<UnitBase>& unit) { AvaiableTargetUnit.Remove(unit); });
    }
    if (HasAgent()) {
        // The radius shrinks at once but grows by 0.1 a second: from 0.3 back to 0.5 takes two
        // seconds.
        if (navAgent->radius > targetAgentRadius)
            navAgent->radius = targetAgentRadius;
        else if (navAgent->radius < targetAgentRadius)
            navAgent->radius = std::min(targetAgentRadius, navAgent->radius + 0.1f * seconds);
        KeepApart(seconds);
    }
}

// Counts slow samples until the clock reaches 1. With a limit of 10, eleven slow samples add 1 to
// stuckSeconds, while ten set it back to 0, so only an unbroken run of bad spells adds up. Outside
// a chase the open count is dropped, but stuckSeconds stays.
void ZombieBase::StepStuckCheck(float seconds) {
    if (currentState != UnitState::CHASING || !HasAgent()) {
        lowSpeedSamples = 0;
        stuckCheckClock = 0;
        return;
    }
    const OtherConfig::GeneralAICfg& config = *GetGeneralAI();
    if (Length(navAgent->GetVelocity()) < config.VelocityManitudeStuckCheck) ++lowSpeedSamples;
    stuckCheckClock += seconds;
    if (stuckCheckClock < 1) return;
    stuckSeconds = float(lowSpeedSamples) > config.CheckStuckCountPerSecond ? stuckSeconds + 1 : 0;
    stuckCheckClock = 0;
    lowSpeedSamples = 0;
}

// --- Thinking

void ZombieBase::RunStateStep() {
    UnitBase::RunStateStep();
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->isShowAIStateTest) return;
    logMessage = NameOf(currentState);
    if (currentState == UnitState::CHASING && HasLiveTarget())
        logMessage += std::to_string(target->unitID);
    else if (currentState == UnitState::PATROLING)
        logMessage += " " + std::to_string(patrolPosIndex);
}

void ZombieBase::UpdateDecision() {
    if (currentState == UnitState::STUN) return;
    if (canFindTargetAndAttack) {
        // A true result ends the whole step, so the stuck test and CheckSight are skipped this
        // time.
        if (AttackWhatIsNear()) return;
        FindTarget();
    }
    if (HasLiveTarget()) {
        ChangeState(IsTargetInRange() ? UnitState::FIGHTING : UnitState::CHASING);
        if (zombieGroupManager) zombieGroupManager->WarnGroup(target);
    } else if (currentState == UnitState::CHASING || currentState == UnitState::FIGHTING) {
        ChangeState(UnitState::IDLE);
    }
    // The target that it could not get to is remembered for a while. STUCKING is brief:
    // UpdateStucking leads straight back to IDLE.
    if (currentState != UnitState::FIGHTING && IsStuck() && target) {
        StuckAttackerList.Remember(target, timeRememberStuckAttacker);
        stuckSeconds = 0;
        ChangeState(UnitState::STUCKING);
    }
    if (currentState == UnitState::FIGHTING) {
        stuckSeconds = 0;
        // ChangeState has just cleared isStopped, so the halt has to follow it.
        if (HasAgent() && navAgent->IsOnMesh()) navAgent->isStopped = true;
    }
    // The home point moves along with a busy zombie, so that once idle it strolls around the place
    // where it ended up.
    if (currentState != UnitState::IDLE) homePoint = GetObject().GetPosition();
    CheckSight();
}

void ZombieBase::UpdateIdle() {
    if (!BattleState::IsBattleOn()) return;
    // A patrol with points left goes before wandering, and a swarm never wanders.
    if (patrolPosIndex < listPatrol.Count()) return ChangeState(UnitState::PATROLING);
    if (IsSwarm(ZombieType)) return;
    if (unitAnimation && navAgent) {
        const Vec3 velocity = navAgent->GetVelocity();
        unitAnimation->SetPatrol(Dot(velocity, velocity) > 0.01f);
    }
    // Adds a whole cycle for each call, so the wander period is right only if this runs once per
    // AI cycle.
    wanderClock += AICycleClockConfig;
    if (wanderClock < wanderPeriod) return;
    wanderClock = 0;
    if (Random::Float(0, 1) <= wanderCfg->WanderMoveChance)
        MoveToPoint(homePoint + RandomStep() * wanderCfg->WanderRadius);
}

Vec3 ZombieBase::RandomStep() {
    // Within a ball of radius 1, so that it mostly stays near; only the ground counts of it.
    while (true) {
        // Draws from a cube until the point falls within the ball: (0.9, 0.9, 0.1) sums to 1.63
        // and is drawn again, while (0.6, 0.5, 0.2) sums to 0.65 and gives (0.6, 0, 0.2).
        const float x = Random::Float(-1, 1), y = Random::Float(-1, 1), z = Random::Float(-1, 1);
        if (x * x + y * y + z * z <= 1) return Vec3(x, 0, z);
    }
}

void ZombieBase::UpdatePatroling() {
    if (patrolPosIndex >= listPatrol.Count()) return ChangeState(UnitState::IDLE);
    const Vec3 point = listPatrol[patrolPosIndex];
    MoveToPoint(point);
    if (!HasAgent()) return;
    // A partial path ends short of the point, so a kind that can break walls looks for one to
    // attack.
    if (BreaksThroughWalls() && navAgent->HasPath() && navAgent->GetPath().status == Nav::Path::Partial)
        SeekNearestWall();
    const Vec3 way = point - GetObject().GetPosition();
    // Compares squared distance, height included: the point counts as reached at less than 1 away.
    if (Dot(way, way) < 1) NextPatrolPoint();
}

void ZombieBase::UpdateChasing() {
    if (!HasLiveTarget()) return ChangeState(UnitState::IDLE);
    if (IsTargetInRange()) return ChangeState(UnitState::FIGHTING);
    if (BreaksThroughWalls() && !CanReach(*target)) TakeOneInReach();
    // TakeOneInReach may have changed the target, so it is tested again before use.
    if (!target) return;
    // Soldiers and allied units are approached directly; for other targets a better side is tried
    // first, with their centre as the fallback.
    const std::optional<Vec3> side =
        target->IsSoldierOrAllied() ? std::nullopt : GetBestPositionToChasing(target);
    MoveToPoint(side.value_or(target->GetObject().GetPosition()));
}

void ZombieBase::UpdateFighting() {
    if (!HasLiveTarget()) return ChangeState(UnitState::IDLE);
    // A ZomBoom does not stand and strike: even in range it goes back to chasing, which keeps it
    // moving at its target.
    if (ZombieType == rovane::ZombieType::ZomBoom || !IsTargetInRange())
        return ChangeState(UnitState::CHASING);
    if (unitWeapon->IsInRange(*target)) unitWeapon->Attack(target);
}

void ZombieBase::UpdateStucking() {
    ChangeState(UnitState::IDLE);
}

// Nothing is skipped when the state stays the same, so Setup can use this to refresh animation,
// agent and speed. currentState must be set before ApplySpeed, which reads it.
void ZombieBase::ChangeState(UnitState state) {
    if (currentState == UnitState::FIGHTING && state != UnitState::FIGHTING && unitWeapon)
        unitWeapon->Attack(nullptr);
    if (currentState != UnitState::CHASING && state == UnitState::CHASING) PlayApproachingSound();
    currentState = state;
    if (unitAnimation) {
        unitAnimation->SetCharge(state == UnitState::CHASING);
        unitAnimation->SetWalk(state == UnitState::PATROLING);
        if (state != UnitState::IDLE) unitAnimation->SetPatrol(false);
        unitAnimation->SetStunned(state == UnitState::STUN);
    }
    // Also before it is on the mesh: out of the pool it would stand as it has died.
    if (navAgent) navAgent->isStopped = state == UnitState::STUN;
    ShowStunEffect(state);
    ApplySpeed();
}

void ZombieBase::ApplySpeed() {
    if (!HasAgent()) return;
    float speed = speedEff * currentSpeed;
    if (currentState == UnitState::CHASING)
        speed *= ChasingSpeedEff + 1;
    else if (currentState == UnitState::IDLE && !OverrideNavAgentSpeed && wanderCfg)
        speed *= wanderCfg->WanderSpeed;
    navAgent->speed = speed;
}

// --- Orders of a scene

void ZombieBase::SendToPoint(Vec3 point) {
    // The index now lies beyond the list, so UpdateIdle does not resume the patrol and
    // NextPatrolPoint refuses to advance, until SetPatrolPath or Setup puts it back to 0.
    if (listPatrol.Count() > 0) patrolPosIndex = PatrolCalledOff;
    ChangeState(UnitState::IDLE);
    homePoint = point;  // or it would soon stroll back
    MoveToPoint(point);
}

void ZombieBase::MoveToObject(Ref<Object> place) {
    SendToPoint(place->GetPosition());
}

void ZombieBase::NextPatrolPoint() {
    if (patrolPosIndex >= PatrolCalledOff) return;
    // With three points the index goes from 2 to 3: a loop starts again at 0, otherwise 3 stays
    // and UpdatePatroling turns to IDLE. Either way the end of a round allows the zombie to find
    // targets and attack.
    if (++patrolPosIndex < listPatrol.Count()) return;
    if (loopPatrol) patrolPosIndex = 0;
    canFindTargetAndAttack = true;
}

void ZombieBase::SetPatrolPath(const List<Vec3>& points) {
    listPatrol = points;
    patrolPosIndex = 0;
}

void ZombieBase::SetupWander(const Shared<OtherConfig::GeneralAICfg>& config, float sight) {
    wanderCfg = config;
    if (!wanderCfg && zombieGroupManager) wanderCfg = zombieGroupManager->GetWanderCfg();
    // GetGeneralAI falls back to a table of zeros, so wanderCfg is never null after this.
    if (!wanderCfg) wanderCfg = GetGeneralAI();
    // The clock starts at the longest period, so the first idle step can already bring a stroll:
    // with periods from 4 to 8 it starts at 8, which is enough for whatever is drawn.
    wanderClock = wanderCfg->WanderCycleMaxTime;
    wanderPeriod = Random::Float(wanderCfg->WanderCycleMinTime, wanderCfg->WanderCycleMaxTime);
    LOSRange = sight;
}

void ZombieBase::Describe(Class<ZombieBase>& c) {
    c.Base<UnitBase>();
    FIELD(ZombieType);
    FIELD(ChasingSpeedEff).Range(0, 20);
    FIELD(closeRange).Range(0, 1000);
    FIELD(LOSRange).Range(0, 1000);
    FIELD(listPatrol);
    FIELD(SetupPatrolList);
    FIELD(timeOutOfLOS);
    FIELD(timeRememberStuckAttacker);
    FIELD(timeStartStuck);
    FIELD(canFindTargetAndAttack);
    FIELD(OverrideNavAgentSpeed);
    FIELD(hasOverrideHP);
    FIELD(SFX_Approaching).Naming(Names::Sound);
    FIELD(LimitTargetTeamIDs);
    FIELD(bornFromSpawner).ReadOnly();
    FIELD(patrolPosIndex).ReadOnly();
    METHOD(MoveToObject);
    METHOD(NextPatrolPoint);
    METHOD(IsStuck);
}
COMPONENT(ZombieBase);

}  // namespace rovane
