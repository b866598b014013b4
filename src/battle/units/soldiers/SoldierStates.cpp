// What a soldier does in each of its states.

#include "app/SoundManager.h"
#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/CommonUtils.h"
#include "engine/helpers/SceneCommonUtils.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"
#include "ui/tools/BattleState.h"

namespace rovane {

namespace {

constexpr float GetOutTimeout = 1;        // seconds to reach the post
constexpr float IdleReturnDelay = 0.25f;  // seconds before it goes back to it

// Spares the root, so the limits it is compared with are squares too: 0.01 stands for a distance
// of 0.1.
float GetSquaredDistance(Vec3 a, Vec3 b) {
    return Dot(a - b, a - b);
}

// Ignores height: (0, 5, 0) and (0.6, 0, 0.6) are 0.72 apart here, which counts as closer than 1.
float GetSquaredGroundDistance(Vec3 a, Vec3 b) {
    return GetSquaredDistance({a.x, 0, a.z}, {b.x, 0, b.z});
}

}  // namespace

// Outside a battle the call is dropped and the old state stays. The new state is stored before the
// switch, because the steps below rely on it: MoveToPoint reads it for the leash, and GetIn may
// call ChangeState again from inside.
void SoliderBase::ChangeState(UnitState state) {
    if (!BattleState::IsBattleOn()) return;
    // A null target tells the weapon to cease, so no state but FIGHTING keeps an attack going.
    if (state != UnitState::FIGHTING && unitWeapon) unitWeapon->Attack(nullptr);
    if (state == UnitState::GETOUT) target = nullptr;
    currentState = state;
    if (unitAnimation) unitAnimation->SetStunned(state == UnitState::STUN);
    switch (state) {
        case UnitState::IDLE:
        case UnitState::PATROLING:
        case UnitState::CHASING:
        case UnitState::FIGHTING:
            if (navAgent) navAgent->avoids = true;
            break;
        case UnitState::BACKINCAR:
            if (navAgent) navAgent->avoids = false;
            // BACKINCAR is not among the leashed states, so the way to the seat is not cut short
            // even if he stands far out.
            if (origTrans) MoveToPoint(origTrans->GetPosition());
            shutInClock = 0;
            break;
        case UnitState::GETIN: GetIn(); break;
        case UnitState::GETOUT: GetOut(); break;
        case UnitState::STUCKING:
        case UnitState::STUN:
        case UnitState::HOLDING:
        case UnitState::GETHOLD: break;
    }
}

// Seats him unless he sits already, then settles how he is shown. Who fights from his seat goes
// straight on to IDLE. Of the rest, a rider on a saddle becomes a child of the vehicle and stays
// visible, a passenger of an ordinary vehicle is switched off with his whole object, and one of an
// invisible vehicle stays as he is.
void SoliderBase::GetIn() {
    if (navAgent) navAgent->avoids = false;
    if (!IsOnVehicle) TakeSeat();
    if (isCanAttackMove) return ChangeState(UnitState::IDLE);
    if (!OwnerVehicle) return;
    if (OwnerVehicle->HasSaddle()) {
        GetObject().SetParent(&OwnerVehicle->GetObject());
        if (origTrans) GetObject().SetRotation(origTrans->GetRotation());
        if (unitAnimation) unitAnimation->PlayAction(UnitPose::Drive);
    } else if (!OwnerVehicle->IsInvisible) {
        GetObject().SetActive(false);
    }
}

// The old place has to be read before the move, since LeapFrom needs the point that he starts
// from. Without a seat he stays where he is, yet still counts as being on the vehicle.
void SoliderBase::TakeSeat() {
    if (navAgent) navAgent->SetEnabled(false);
    const Vec3 ground = GetObject().GetPosition();
    if (origTrans) GetObject().SetPosition(origTrans->GetPosition());
    if (unitVisual) unitVisual->LeapFrom(ground);
    IsOnVehicle = true;
}

// The counterpart of TakeSeat. It gives him back his agent but does not move him: the walk to the
// post is done by UpdateGetOut, whose time limit starts from zero here.
void SoliderBase::GetOut() {
    if (unitAnimation) unitAnimation->StopAction();
    if (navAgent) {
        navAgent->SetEnabled(true);
        navAgent->avoids = false;
    }
    IsOnVehicle = false;
    getOutClock = 0;
}

// Runs before the state's own update has a say: it refreshes the speed, may pick a target and
// change the state, and then sets the agent by the state that came out. On the way back, in the
// seat, stunned or still walking to a held post he looks for nobody.
void SoliderBase::UpdateDecision() {
    if (AttackerList.empty() && unitAnimation) unitAnimation->SetGetHit(false);
    ApplySpeed();
    switch (currentState) {
        case UnitState::BACKINCAR:
        case UnitState::GETIN:
        case UnitState::STUN:
        case UnitState::HOLDING: break;
        default: DecideToFight();
    }
    // Who fights stands still. His path is cleared as well, so that he does not resume an outdated
    // walk when the fight ends.
    if (navAgent && navAgent->IsOnMesh()) {
        navAgent->isStopped = currentState == UnitState::FIGHTING;
        if (navAgent->isStopped) navAgent->ResetPath();
    }
    // Adds one decision cycle per call and falls to 0 in any other state. With a cycle of 0.1
    // seconds it takes three calls to pass the 0.25 that UpdateIdle waits for.
    idleClock = currentState == UnitState::IDLE ? idleClock + AICycleClockConfig : 0;
}

void SoliderBase::DecideToFight() {
    // Finding nobody does not clear the old target, which is kept while it lives. When he may not
    // attack, ChooseTarget clears it itself.
    if (const Ref<UnitBase> found = ChooseTarget()) target = found;
    // At his post he fights what comes into range but never sets out after it from here.
    if (currentState == UnitState::GETHOLD) {
        if (IsTargetInRange()) ChangeState(UnitState::FIGHTING);
    } else if (!HasLiveTarget()) {
        // Who has just got out walks to his post first.
        if (currentState == UnitState::GETOUT) return;
        // A holder who has reached his post once returns to GETHOLD, one who has not goes on
        // walking in HOLDING. IDLE may be entered again while idle; that does not disturb
        // idleClock, which ChangeState leaves alone.
        ChangeState(!holdFlag ? UnitState::IDLE : hasTakenPost ? UnitState::GETHOLD : UnitState::HOLDING);
    } else if (IsTargetInRange()) {
        ChangeState(UnitState::FIGHTING);
    } else if (CanChasing) {
        ChangeState(UnitState::CHASING);
    }
}

// Helping a mate who is attacked and has no live target himself comes before going back to the
// post. Both walks are leashed in this state, so he may stop short of either.
void SoliderBase::UpdateIdle() {
    if (IsOnVehicle) return;
    if (const Ref<SoliderBase> mate = FindMateUnderAttack())
        MoveToPoint(mate->GetObject().GetPosition());
    else if (idleClock > IdleReturnDelay && holdingTrans)
        MoveToPoint(holdingTrans->GetPosition());
}

void SoliderBase::UpdateChasing() {
    if (!HasLiveTarget()) return ChangeState(UnitState::IDLE);
    if (IsTargetInRange()) return ChangeState(UnitState::FIGHTING);
    const Vec3 there = target->GetObject().GetPosition();
    // Takes the target's place on the ground but his own height.
    MoveToPoint({there.x, GetObject().GetPosition().y, there.z});
}

// Stays in FIGHTING while the target lives and is in range. If it slips away, a holder falls back
// to his post, a blade that may chase runs after it, and a gun goes idle, from where DecideToFight
// can still send it chasing.
void SoliderBase::UpdateFighting() {
    if (HasLiveTarget() && !IsTargetInRange()) {
        if (holdFlag) return ChangeState(UnitState::GETHOLD);
        return ChangeState(isMeleeUnit && CanChasing ? UnitState::CHASING : UnitState::IDLE);
    }
    if (HasLiveTarget()) {
        if (unitWeapon->IsInRange(*target)) unitWeapon->Attack(target);
        if (!hasMinRange) return;
        target = nullptr;  // looks anew after each throw: friends may have come near
    }
    ChangeState(holdFlag ? UnitState::GETHOLD : UnitState::IDLE);
}

// Ends at the post, after the time limit, or at once if there is no post. Running out of time
// loses nothing: UpdateIdle sends him on to the post after its short delay.
void SoliderBase::UpdateGetOut() {
    getOutClock += AICycleClockConfig;
    if (getOutClock > GetOutTimeout || IsOnVehicle || !holdingTrans) return ChangeState(UnitState::IDLE);
    const Vec3 post = holdingTrans->GetPosition();
    MoveToPoint(post);
    if (GetSquaredGroundDistance(post, GetObject().GetPosition()) < 1) ChangeState(UnitState::IDLE);
}

// --- Back to the vehicle

void SoliderBase::UpdateBackInCar() {
    constexpr float ShutInTimeout = 1;  // vehicles have parked around him: no way begins there
    if (!navAgent || !OwnerVehicle || !origTrans) return;
    // Sums up the time off the mesh without a break; one cycle back on it starts the count anew.
    // The wait for a pending path below is given up once this reaches the limit.
    shutInClock = navAgent->IsOnMesh() ? 0 : shutInClock + AICycleClockConfig;
    if (navAgent->IsPathPending() && shutInClock < ShutInTimeout) return;
    navAgent->isStopped = IsPinned();
    const Vec3 seat = origTrans->GetPosition();
    // With an invisible vehicle he just keeps within 1 of the seat's place on the ground and does
    // not get in from here.
    if (OwnerVehicle->IsInvisible) {
        if (GetSquaredGroundDistance(seat, GetObject().GetPosition()) > 1) MoveToPoint({seat.x, 0, seat.z});
        return;
    }
    const Nav::Path& path = navAgent->GetPath();
    // Without a complete way, or with one that strays too far, he is put at the seat and gets in
    // during the same call instead of wandering off.
    if (path.status != Nav::Path::Complete || LeadsTooFar(path)) {
        navAgent->Warp(seat);
        return Arrive();
    }
    if (navAgent->GetRemainingDistance() <= navAgent->stoppingDistance) Arrive();
}

// Tests the corners alone, which is enough for straight legs: if both ends lie within reach of a
// box, so does what is between them. Needs OwnerVehicle; without a collider no way is too far.
bool SoliderBase::LeadsTooFar(const Nav::Path& path) const {
    const Ref<BoxCollider> box = OwnerVehicle->GetBoxCollider();
    Vec3 nearest;
    for (const Vec3 corner : path.corners)
        if (box && CommonUtils::IsOutOfRange(*box, corner, MaxChasingRange, nearest)) return true;
    return false;
}

/// From the door to his seat his head would stick through the roof, and his weapon through the boot.
bool SoliderBase::IsBehindDoor() const {
    if (currentState != UnitState::BACKINCAR || isCanAttackMove || IsDead() || IsPinned()) return false;
    if (!OwnerVehicle || OwnerVehicle->IsInvisible || OwnerVehicle->HasSaddle()) return false;
    // Who walks along it to his door must not come and go.
    const float reach = unitVisual->IsShown() ? 0.4f : 1.0f;
    // Two limits keep him from flickering. At 0.7 from the body, a visible soldier is tested
    // against 0.4 and stays visible, while a hidden one is tested against 1.0 and stays hidden.
    const Ref<BoxCollider> body = OwnerVehicle->GetBoxCollider();
    Vec3 nearest;
    return body && !CommonUtils::IsOutOfRange(*body, GetObject().GetPosition(), reach, nearest);
}

// A passenger takes his seat by way of GETIN, whose step calls TakeSeat. Who fights from his seat
// becomes idle instead, a state that seats nobody, so TakeSeat is called here.
void SoliderBase::Arrive() {
    if (!isCanAttackMove) {
        if (SoundManager::instance)
            SoundManager::instance->PlayAtPoint("Door"_sound, GetObject().GetPosition());
        return ChangeState(UnitState::GETIN);
    }
    ChangeState(UnitState::IDLE);
    TakeSeat();
}

// --- A post to hold

void SoliderBase::StartHolding() {
    if (holdFlag || !BattleState::IsBattleOn()) return;  // before that he could not go there
    holdFlag = true;
    if (currentState != UnitState::HOLDING && currentState != UnitState::GETHOLD)
        ChangeState(UnitState::HOLDING);
}

// The flags are cleared before the vehicle is told and the state changes. A soldier in the middle
// of a fight is left to it; with holdFlag gone, UpdateFighting later lets him go to IDLE rather
// than to GETHOLD.
void SoliderBase::StopHolding() {
    if (!holdFlag) return;
    if (hasTakenPost && !IsDead()) GetObject().SetActive(true);  // the zone may have hidden him there
    holdFlag = hasTakenPost = false;
    if (OwnerVehicle) OwnerVehicle->ReleaseHeldSoldier(this);
    if (currentState == UnitState::HOLDING || currentState == UnitState::GETHOLD)
        ChangeState(UnitState::IDLE);
}

// Walks until less than 1 from the post, height included, then snaps exactly onto it and takes
// over its direction. From then on hasTakenPost makes DecideToFight choose GETHOLD, and the
// vehicle knows that he is held.
void SoliderBase::UpdateHolding() {
    if (!holdingTrans) return;
    const Vec3 post = holdingTrans->GetPosition();
    if (GetSquaredDistance(post, GetObject().GetPosition()) >= 1) return WalkToPost(post);
    if (navAgent) navAgent->Warp(post);
    GetObject().SetRotation(holdingTrans->GetRotation());
    ChangeState(UnitState::GETHOLD);
    hasTakenPost = true;
    if (OwnerVehicle) OwnerVehicle->HoldSoldier(this);
}

// Brings him back if something has moved him 1 or more from the post, and lets him fight
// meanwhile.
void SoliderBase::UpdateGetHold() {
    if (holdingTrans) {
        const Vec3 post = holdingTrans->GetPosition();
        if (GetSquaredDistance(post, GetObject().GetPosition()) >= 1) WalkToPost(post);
    }
    if (IsTargetInRange()) ChangeState(UnitState::FIGHTING);
}

// The agent must be on first, because MoveToPoint does nothing with one that is off. Holding
// states are not leashed, so the post may lie beyond MaxChasingRange.
void SoliderBase::WalkToPost(Vec3 post) {
    if (navAgent) navAgent->SetEnabled(true);
    MoveToPoint(post);
}

// --- Moving

void SoliderBase::ApplySpeed() {
    if (!navAgent || !navAgent->IsActiveAndEnabled()) return;
    // Twice as fast on the way back: an effect of 0.5 on a speed of 4 gives 2, and 4 in BACKINCAR.
    navAgent->speed = speedEff * currentSpeed * (currentState == UnitState::BACKINCAR ? 2.0f : 1.0f);
}

void SoliderBase::MoveToPoint(Vec3 point) {
    if (!navAgent || !navAgent->IsActiveAndEnabled()) return;
    const bool isLeashed = OwnerVehicle && !ignoreVehicleLeash &&
                           (currentState == UnitState::IDLE || currentState == UnitState::CHASING ||
                            currentState == UnitState::GETOUT);
    // A point within 0.1 of the present destination skips the path search. If the leash finds
    // nowhere to go, no new destination is set.
    if (isLeashed && GetSquaredGroundDistance(navAgent->GetDestination(), point) > 0.01f) {
        const std::optional<Vec3> reachable = KeepNearVehicle(point);
        if (!reachable) return;
        point = *reachable;
    }
    navAgent->SetDestination(point);
}

/// How far towards the point it may go; none: it stays where it is.
std::optional<Vec3> SoliderBase::KeepNearVehicle(Vec3 point) {
    const Ref<BoxCollider> box = OwnerVehicle->GetBoxCollider();
    if (!box) return point;
    const Vec3 place = GetObject().GetPosition();
    const Nav::Filter filter{.agentType = navAgent->agentType};
    if (!navAgent->IsOnMesh()) return std::nullopt;
    const Nav::Path path = Nav::FindPath(place, point, filter);
    if (path.status == Nav::Path::None || path.corners.IsEmpty()) return std::nullopt;

    Vec3 nearest;
    // Goes MaxChasingRange outwards from the spot on the vehicle that the last IsOutOfRange call
    // left in nearest, so it must follow such a call. With a range of 5, nearest (2, 0, 0) and
    // towards (12, 3, 0), it gives (7, 0, 0).
    const auto getEndOfLeash = [&](Vec3 towards) {
        Vec3 way = towards - nearest;
        way.y = 0;
        return nearest + Normalized(way) * MaxChasingRange;
    };
    // Looks for the first corner beyond the leash and stops at the leash's end towards it. If the
    // start itself is outside, the corners tell nothing, and the end point alone is judged below.
    for (int i = 0; i < path.corners.Count(); ++i) {
        if (!CommonUtils::IsOutOfRange(*box, path.corners[i], MaxChasingRange, nearest)) continue;
        if (i == 0) break;  // it is out there already
        const Vec3 end = getEndOfLeash(path.corners[i]);
        // An end less than about 0.77 away, the root of 0.6, is not worth a step; he drops his
        // path and stands.
        if (GetSquaredGroundDistance(end, place) > 0.6f) return end;
        navAgent->ResetPath();
        return std::nullopt;
    }
    if (CommonUtils::IsOutOfRange(*box, point, MaxChasingRange, nearest)) {
        point = getEndOfLeash(point);
        // The shortened point does not come from the path that was found, so the straight way to
        // it has to be free.
        if (Nav::Raycast(place, point, filter).isBlocked) return std::nullopt;
    }
    return point;
}

}  // namespace rovane
