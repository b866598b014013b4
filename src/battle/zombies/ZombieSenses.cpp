// Whom a zombie notices, whom it prefers, and what it does about walls.

#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/UnitNoise.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/zombies/ZombieBase.h"
#include "battle/zombies/ZombieRatManager.h"
#include "core/Maths.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"

namespace rovane {

static constexpr UnitKinds WeaponKinds{UnitType::SOLIDER, UnitType::VEHICLE, UnitType::WALL, UnitType::ALLIED,
                                       UnitType::TRU};
static constexpr UnitKinds BoomWeaponKinds{UnitType::VEHICLE, UnitType::WALL, UnitType::TRU};
// Without WALL: sight brings no walls into the known units. SeekNearestWall puts one there when it
// is needed.
static constexpr UnitKinds SightKinds{UnitType::SOLIDER, UnitType::VEHICLE, UnitType::TARGET,
                                      UnitType::ALLIED, UnitType::TRU};
static constexpr UnitKinds WallKinds{UnitType::WALL};
static constexpr UnitKinds Victims{UnitType::SOLIDER, UnitType::ALLIED};

/// What the choice goes by, looked up once for each unit and thought.
struct ZombieBase::Candidate {
    Ref<UnitBase> unit;
    UnitType kind;
    bool isFirst;  // whatever else there is
    bool isSoldier, rides;
    float stuckTime;  // above 0: the zombie could not get to it of late
    bool isClose;
    int priority;
    bool isArmed;
    float squaredDistance;
};

ZombieBase::Candidate ZombieBase::Judge(const Ref<UnitBase>& unit) const {
    const Vec3 way = unit->GetObject().GetPosition() - GetObject().GetPosition();
    const auto* const soldier =
        unit->IsSoldierOrAllied() ? dynamic_cast<const SoliderBase*>(unit.Get()) : nullptr;
    Candidate result{};
    result.unit = unit;
    result.kind = unit->unitType;
    result.isFirst = unit->HighPriorityForZombie;
    result.isSoldier = soldier;
    result.rides = soldier && soldier->IsOnVehicle;
    result.stuckTime = StuckAttackerList.GetTimeLeft(unit);
    result.squaredDistance = Dot(way, way);
    result.isClose = result.squaredDistance <= closeRange * closeRange;
    result.priority = unit->Priority;
    result.isArmed = bool(unit->unitWeapon);
    return result;
}

// True when b is to be taken over a. The rules are tried from top to bottom and the first that
// applies decides, so their order is the ranking. Two equal units that are not stuck give true
// both ways, so this is no strict order and cannot serve std::sort.
bool ZombieBase::IsBetter(const Candidate& a, const Candidate& b) {
    if (a.isFirst != b.isFirst) return b.isFirst;
    if (a.isSoldier && b.isSoldier && a.rides != b.rides) return a.rides;
    if (a.stuckTime > 0 || b.stuckTime > 0)
        return a.stuckTime > 0 && (b.stuckTime <= 0 || b.stuckTime > a.stuckTime);
    // Between a soldier and a vehicle, or two soldiers, nearness is passed over and priority comes
    // next. With a closeRange of 5, a wall 4 away beats one 6 away, but a soldier 4 away does not
    // beat a vehicle 6 away by this rule.
    const bool countsCloseness = a.kind == UnitType::TARGET || b.kind == UnitType::TARGET ||
                                 (!Victims.Has(a.kind) && !Victims.Has(b.kind));
    if (countsCloseness && a.isClose != b.isClose) return b.isClose;
    if (a.priority != b.priority) return b.priority > a.priority;
    if (a.isArmed != b.isArmed) return b.isArmed;
    return a.squaredDistance >= b.squaredDistance;
}

bool ZombieBase::IsBetterTarget(const Ref<UnitBase>& a, const Ref<UnitBase>& b) const {
    return a && b && IsBetter(Judge(a), Judge(b));
}

// Judge dereferences each unit, so the list must hold no empty entries; FindTarget has
// ForgetAllButEnemies drop them first.
Ref<UnitBase> ZombieBase::PickTarget() const {
    std::vector<Candidate> judged;
    judged.reserve(std::size_t(AvaiableTargetUnit.Count()));
    for (const Ref<UnitBase>& unit : AvaiableTargetUnit) judged.push_back(Judge(unit));
    return rovane::PickTarget(judged, IsBetter).unit;
}

// --- Noticing

bool ZombieBase::AttackWhatIsNear() {
    constexpr float IdleAttackSpeed = 1;  // faster ones are on their way to somebody
    if (currentState == UnitState::FIGHTING || !CanAttacking || !unitWeapon || unitWeapon->IsCoolingDown())
        return false;
    if (navAgent && Length(navAgent->GetVelocity()) >= IdleAttackSpeed) return false;
    // A ZomBoom does not spend its attack on soldiers or allies here. What is struck does not
    // become the target.
    const Ref<UnitBase> near = FindBestTargetForWeapon(
        *unitWeapon, ZombieType == rovane::ZombieType::ZomBoom ? BoomWeaponKinds : WeaponKinds);
    if (!near || !near->IsAlive()) return false;
    unitWeapon->Attack(near, true);
    return true;
}

// A linked zombie's list is taken over once in place of its own senses, which spares the searches
// and path checks. The result is sifted again, as the other may have different team limits and
// older entries may have died. Either way PickTarget chooses from the whole list, units known from
// before included.
void ZombieBase::FindTarget() {
    if (linkedZombie) {
        for (const Ref<UnitBase>& unit : linkedZombie->AvaiableTargetUnit) AddKnown(unit);
        linkedZombie = nullptr;
        ForgetAllButEnemies();
    } else {
        LookAround();
        const Ref<GameManager> battle = GameManager::Instance();
        if (battle && battle->UseOptimizedCode && HasLiveTarget())
            UnitRegister::Instance()->LinkNearestZombie(this);
    }
    target = PickTarget();
}

// Adds whom it hears and then whom it sees to those it already knows, and sifts the list. Where
// zombies may break walls, units to which a path leads just part of the way are dropped too; any
// other path result keeps them.
void ZombieBase::LookAround() {
    const Vec3 place = GetObject().GetPosition();
    for (const Ref<UnitNoise>& noise : UnitNoise::GetActiveNoises())
        if (noise && noise->CanBeHeardAt(place)) AddKnown(noise->GetObject().Get<UnitBase>());
    for (const Ref<UnitBase>& unit : FindUnitsInRadius(LOSRange, SightKinds)) AddKnown(unit);
    ForgetAllButEnemies();
    // Leaving on an empty list keeps a zombie that knows of nobody from going for walls.
    if (AvaiableTargetUnit.IsEmpty() || !BreaksThroughWalls() || !HasAgent() || !navAgent->IsOnMesh()) return;
    std::erase_if(AvaiableTargetUnit.Items(), [&](const Ref<UnitBase>& unit) {
        return Nav::GetReach(place, unit->GetObject().GetPosition(), {navAgent->agentType}) ==
               Nav::Path::Partial;
    });
    if (AvaiableTargetUnit.IsEmpty()) SeekNearestWall();  // all of them are shut in
}

void ZombieBase::AddKnown(const Ref<UnitBase>& unit) {
    if (unit && unit->IsAlive() && !AvaiableTargetUnit.Contains(unit)) AvaiableTargetUnit.Add(unit);
}

void ZombieBase::ForgetAllButEnemies() {
    std::erase_if(AvaiableTargetUnit.Items(), [&](const Ref<UnitBase>& unit) {
        return !unit || !unit->IsAlive() || unit->TeamID == TeamID ||
               (LimitTargetTeamIDs.Count() > 0 && !LimitTargetTeamIDs.Contains(unit->TeamID));
    });
    FilterTargetable(AvaiableTargetUnit);
}

// An attacker is no longer held to be out of reach, so IsBetter stops ranking it behind the others
// for that. An empty attacker ends here and leaves isHitByPlayer alone; SetLastAttacker sets that
// when it is given none.
void ZombieBase::OnAttackedBy(const Ref<UnitBase>& attacker) {
    if (!attacker || attacker->IsZombie()) return;
    SetLastAttacker(attacker);
    AddCandidate(attacker);
    StuckAttackerList.Forget(attacker);
}

void ZombieBase::SetLastAttacker(const Ref<UnitBase>& attacker) {
    LastAttacker = attacker;
    isHitByPlayer = !attacker;
}

// Lets in units that are dead or of its own team; ForgetAllButEnemies drops those at the next
// search.
void ZombieBase::AddCandidate(const Ref<UnitBase>& unit) {
    if (unit && !unit->IsZombie() && !AvaiableTargetUnit.Contains(unit)) AvaiableTargetUnit.Add(unit);
}

// Does its work once the steps add up to 1: with steps of 0.3 the clock reaches 1.2 on the fourth
// call and starts again at 0.
void ZombieBase::CheckSight() {
    sightClock += AICycleClockConfig;
    if (sightClock < 1) return;
    sightClock = 0;
    // A swarm is left out because ZombieRatManager sets its agent's radius itself.
    if (!IsSwarm(ZombieType)) {
        const bool isCrowded = !FindUnitsInRadius(reduceRadiusRange, WeaponKinds).IsEmpty();
        targetAgentRadius = isCrowded ? baseAgentRadius * 0.5f : baseAgentRadius;
    }
    for (const Ref<UnitBase>& unit : AvaiableTargetUnit) {
        if (!unit) continue;
        const Vec3 way = unit->GetObject().GetPosition() - GetObject().GetPosition();
        if (Dot(way, way) > LOSRange * LOSRange)
            OutOfLOSList.Remember(unit, timeOutOfLOS);
        else
            OutOfLOSList.Forget(unit);
    }
}

// --- Walls

bool ZombieBase::BreaksThroughWalls() const {
    const Ref<GameManager> battle = GameManager::Instance();
    return battle && battle->ZombieFindWallWhileCantFindPath;
}

// Asks for a complete path to ground beside the unit's body, looked for within weapon range of its
// nearest side. The path ends half a unit nearer to the zombie: with ground at (10, 0, 0) and the
// zombie at the origin, at (9.5, 0, 0). Without a collider, a weapon or footing on the mesh the
// answer is no.
bool ZombieBase::CanReach(const UnitBase& unit) const {
    const Ref<Collider> body = unit.GetCollider();
    if (!body || !unitWeapon || (navAgent && !navAgent->IsOnMesh())) return false;
    const Vec3 place = GetObject().GetPosition();
    const Nav::Filter filter{navAgent ? navAgent->agentType : 0};
    Vec3 side = body->GetBounds().ClosestPoint(place);
    side.y = 0;
    const std::optional<Vec3> ground = Nav::FindNearest(side, unitWeapon->GetRange(), filter);
    if (!ground) return false;
    return Nav::GetReach(place, *ground + Normalized(place - *ground) * 0.5f, filter) == Nav::Path::Complete;
}

// Takes the first other known unit it can reach, by list order and not by IsBetter, and moves it
// to the front. If there is none, the old target leaves the list and a wall is sought; when no
// wall is near either, target itself stays unchanged.
void ZombieBase::TakeOneInReach() {
    for (int i = 0; i < AvaiableTargetUnit.Count(); ++i) {
        // A copy of the reference, since RemoveAt below takes the entry out of the list.
        const Ref<UnitBase> unit = AvaiableTargetUnit[i];
        if (!unit || unit == target || !CanReach(*unit)) continue;
        AvaiableTargetUnit.RemoveAt(i);
        AvaiableTargetUnit.Insert(0, unit);
        target = unit;
        return;
    }
    AvaiableTargetUnit.Remove(target);
    SeekNearestWall();
}

void ZombieBase::SeekNearestWall() {
    const Ref<UnitBase> wall = FindNearestUnit(2 * LOSRange, WallKinds);
    if (!wall) return;
    AvaiableTargetUnit.Remove(wall);
    AvaiableTargetUnit.Insert(0, wall);
    target = wall;
    ChangeState(UnitState::CHASING);
}

}  // namespace rovane
