/*
 * Runs a soldier that patrols, guards a point and picks its own targets. SetupPatrol supplies the
 * route and the post, either from outside or through ConfigureItself at the end of StartRoutine.
 * UpdateDecision then chooses target and state, while UpdateIdle and UpdatePatroling walk the
 * route and lead back to the post. They all move through MoveToPoint, which keeps a chase near
 * holdingPos.
 */
#include "battle/units/soldiers/AlliedSoliderBase.h"

#include <cmath>

#include "battle/control/GameManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/CommonUtils.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "core/Numbers.h"
#include "data/GameConfig.h"
#include "data/player/BattleVehicleData.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {

void AlliedSoliderBase::OnCreate() {
    SoliderBase::OnCreate();
    if (SetupPatrolList.IsEmpty()) return;
    patrolPoints = List<Vec3>::Empty();
    for (const Ref<Object>& point : SetupPatrolList)
        if (point) patrolPoints.Add(point->GetPosition());
}

Routine AlliedSoliderBase::StartRoutine() {
    // Set before the first wait, and only where the visual has no group yet. "Guard" becomes
    // "Guard_Melee" or "Guard_Range", the endings that UnitVisual also goes by for its fallback.
    if (unitVisual && unitVisual->VisualGrpName.empty() && !VisualGroup.empty())
        unitVisual->VisualGrpName = VisualGroup + (isMeleeUnit ? "_Melee" : "_Range");
    co_await SoliderBase::StartRoutine();
    co_await DeferredStartRoutine();
    if (!configured) ConfigureItself();
}

/// One that stands in the scene has nobody who would do it.
void AlliedSoliderBase::ConfigureItself() {
    const Ref<GameManager> battle = GameManager::Instance();
    const Shared<BattleSoliderData> data = New<BattleSoliderData>();
    data->WeaponName = WeaponName;
    // The scaled level loses its fraction: level 4 at a scale of 1.3 gives 5.2 and so 5.
    data->Level = battle && battle->ScaleDesignUnitByZombieLevel
                      ? Truncate(float(WeaponLevel) * battle->GetZombieLevelScale())
                      : WeaponLevel;
    if (const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(WeaponName))
        InitFromConfig(weapon, data, false);
    // Runs even if no weapon was found under the name. The point to guard is where the soldier
    // stands now.
    SetupPatrol(patrolPoints, GetObject().GetPosition(), ShouldHoldInProtectRange, isLoopPatrol, LOSRange);
}

void AlliedSoliderBase::SetupPatrol(const List<Vec3>& points, Vec3 holdPosition, bool holdsInProtectRange,
                                    bool loops, float losRange) {
    patrolPoints = points;
    patrolIndex = 0;
    isLoopPatrol = loops;
    holdingPos = holdPosition;
    ShouldHoldInProtectRange = holdsInProtectRange;
    LOSRange = losRange;
    IsOnVehicle = false;
}

void AlliedSoliderBase::Die() {
    // A second call must not report the same death to the manager again.
    if (IsDead()) return;
    SoliderBase::Die();
    if (const Ref<GameManager> battle = GameManager::Instance()) battle->OnAlliedSoldierDied(this);
}

// --- Thinking

void AlliedSoliderBase::UpdateDecision() {
    if (!IsUnderAttack() && unitAnimation) unitAnimation->SetGetHit(false);
    ApplySpeed();
    // A fight or a stun is not interrupted by a new choice of target.
    if (currentState != UnitState::FIGHTING && currentState != UnitState::STUN) {
        // Finding nobody leaves the old target in place, so HasLiveTarget still has to judge it.
        if (const Ref<UnitBase> found = HasOwnSight() ? ChooseTargetInSight() : ChooseTarget())
            target = found;
        if (HasLiveTarget()) {
            if (IsTargetInRange())
                ChangeState(UnitState::FIGHTING);
            else if (CanChasing)
                ChangeState(UnitState::CHASING);
        } else if (currentState == UnitState::CHASING) {
            // From IDLE, UpdateIdle resumes the patrol or returns to the post.
            ChangeState(UnitState::IDLE);
        }
    }
    // Written at every decision, so the agent is also released once the fight is over.
    if (navAgent && navAgent->IsOnMesh()) navAgent->isStopped = currentState == UnitState::FIGHTING;
    const Vec3 place = GetObject().GetPosition();
    // Comes after the choice of state, so the way back replaces a destination set before it.
    if (ShouldHoldInProtectRange && CommonUtils::IsOutOfRange(holdingPos, place, ChasingRadius))
        MoveToPoint(GetEndOfLeash(place));
}

bool AlliedSoliderBase::HasOwnSight() const {
    // A LOSRange of 0 means no sight of its own; the margin lets a tiny remainder such as 0.005
    // count as 0 too.
    return std::abs(LOSRange) >= 0.01f;
}

Ref<UnitBase> AlliedSoliderBase::ChooseTargetInSight() {
    if (!CanAttacking) {
        // UpdateDecision ignores an empty answer, so the old target has to be dropped here.
        target = nullptr;
        return nullptr;
    }
    const auto isBetter = [this](const Ref<UnitBase>& a, const Ref<UnitBase>& b) {
        return IsBetterTarget(a, b);
    };
    // Weapons with a minimum range search by their own Range and RangeMin; LOSRange only switches
    // this search on.
    if (!isMeleeUnit && hasMinRange && unitWeapon) {
        const WeaponInfo& weapon = *unitWeapon->wInfo;
        return PickTarget(FindUnitsClearOfTeamUnits(weapon.Range, ZombieKinds, weapon.RangeMin, FriendKinds),
                          isBetter);
    }
    // Melee soldiers look around their post, not around the place to which a chase has brought
    // them.
    const Vec3 centre = isMeleeUnit ? GetGuardedPoint() : GetObject().GetPosition();
    return PickTarget(FindUnitsInRadius(centre, LOSRange, EnemyKinds), isBetter);
}

Vec3 AlliedSoliderBase::GetGuardedPoint() const {
    return ShouldHoldInProtectRange ? holdingPos : GetObject().GetPosition();
}

void AlliedSoliderBase::UpdateIdle() {
    if (!BattleState::IsBattleOn()) return;
    // Points still to be visited come before the post. A finished patrol without a loop leaves the
    // index at the count, so it is not begun again.
    if (patrolIndex < patrolPoints.Count())
        ChangeState(UnitState::PATROLING);
    else if (ShouldHoldInProtectRange)
        MoveToPoint(holdingPos);
}

void AlliedSoliderBase::UpdatePatroling() {
    if (patrolIndex >= patrolPoints.Count()) return ChangeState(UnitState::IDLE);
    const Vec3 point = patrolPoints[patrolIndex];
    MoveToPoint(point);
    const Vec3 way = point - GetObject().GetPosition();
    // Arrived means less than 1 away, compared as a square and with height included. Without an
    // enabled agent the index does not advance.
    if (!navAgent || !navAgent->IsEnabled() || Dot(way, way) >= 1) return;
    ++patrolIndex;
    // With three points the index goes 0, 1, 2 and back to 0; without a loop it stays at 3 and the
    // next call changes to IDLE.
    if (patrolIndex >= patrolPoints.Count() && isLoopPatrol) patrolIndex = 0;
}

// --- Moving

Vec3 AlliedSoliderBase::GetEndOfLeash(Vec3 towards) const {
    Vec3 way = towards - holdingPos;
    // Only the direction on the ground counts. With the post at (0, 0, 0) and a MaxChasingRange of
    // 10, a point at (30, 5, 40) gives (6, 0, 8).
    way.y = 0;
    return holdingPos + Normalized(way) * MaxChasingRange;
}

void AlliedSoliderBase::MoveToPoint(Vec3 point) {
    // CanChasing holds back every move made through here, patrols and the way to the post
    // included.
    if (!navAgent || !navAgent->IsActiveAndEnabled() || !CanChasing) return;
    // Patrol points may lie beyond the leash, and a soldier with its own sight is not cut short
    // here; UpdateDecision still calls it back by ChasingRadius.
    const bool isLeashed = ShouldHoldInProtectRange && currentState == UnitState::CHASING && !HasOwnSight();
    if (isLeashed && CommonUtils::IsOutOfRange(holdingPos, point, MaxChasingRange))
        point = GetEndOfLeash(point);
    navAgent->SetDestination(point);
}

void AlliedSoliderBase::Describe(Class<AlliedSoliderBase>& c) {
    c.Base<SoliderBase>();
    FIELD(SetupPatrolList);
    FIELD(WeaponName);
    FIELD(WeaponLevel).Range(0, 1000);
    FIELD(VisualGroup);
    FIELD(isLoopPatrol);
    FIELD(ShouldHoldInProtectRange);
    FIELD(ChasingRadius).Range(0, 1000);
    FIELD(LOSRange).Range(0, 1000);
}
COMPONENT(AlliedSoliderBase);

}  // namespace rovane
