/*
 * Walks a unit along its patrol points and ends the walk with events. UpdateIdle starts the
 * patrol, UpdatePatroling moves towards the current point, and NextPatrolPoint goes on to the
 * next, back to the first or to FinishPatrol. The index shared by them decides whether there is
 * still somewhere to go.
 */
#include "battle/npc/NPCBase.h"

#include "battle/control/GameManager.h"
#include "battle/units/UnitAnimation.h"
#include "core/Maths.h"
#include "engine/navigation/NavAgent.h"

namespace rovane {

void NPCBase::OnCreate() {
    UnitBase::OnCreate();
    // Only the positions are kept, so moving these objects later does not change the walk.
    for (const Ref<Object>& point : SetupPatrolList)
        if (point) patrolPoints.Add(point->GetPosition());
}

void NPCBase::Setup(const EventList& finishEvents, const List<Vec3>& points, bool loop, bool mayPatrol) {
    FinishPatrolEVents = finishEvents;
    patrolPoints = points;
    isLoopPatrol = loop;
    canPatrol = mayPatrol;
    // The finished mark is not cleared here, but on entering PATROLING during a battle.
    patrolPosIndex = 0;
}

void NPCBase::ChangeState(UnitState state) {
    UnitBase::ChangeState(state);
    if (!BattleState::IsBattleOn()) return;
    if (state == UnitState::PATROLING) patrolFinished = false;
    if (state == UnitState::PATROLING || state == UnitState::IDLE) {
        if (unitAnimation) unitAnimation->SetCharge(false);
        if (navAgent && navAgent->IsActiveAndEnabled()) navAgent->isStopped = false;
    }
    ApplySpeed();
}

void NPCBase::UpdateIdle() {
    // After a finished walk the index equals the count, so he stays idle until Setup resets it.
    if (canPatrol && patrolPosIndex < patrolPoints.Count()) ChangeState(UnitState::PATROLING);
}

void NPCBase::UpdatePatroling() {
    constexpr float Arrived = 1;
    if (IsDead()) return;
    if (patrolPosIndex >= patrolPoints.Count()) return FinishPatrol();
    const Vec3 point = patrolPoints[patrolPosIndex];
    MoveToPoint(point);
    if (navAgent && navAgent->IsActiveAndEnabled() && Distance(GetObject().GetPosition(), point) < Arrived)
        NextPatrolPoint();
}

void NPCBase::NextPatrolPoint() {
    // A loop with points goes back to the first here and does not fire the finish events.
    if (++patrolPosIndex < patrolPoints.Count()) return;
    if (isLoopPatrol)
        patrolPosIndex = 0;
    else
        FinishPatrol();
}

void NPCBase::FinishPatrol() {
    if (patrolFinished) return;
    // Set before the events fire, so one that calls NextPatrolPoint cannot finish the walk twice.
    // They fire from a copy, as an event may call Setup and replace the member.
    patrolFinished = true;
    EventList(FinishPatrolEVents).Fire();
    if (DieAtEndPatrol)
        Die();
    else
        ChangeState(UnitState::IDLE);
}

void NPCBase::Die() {
    // Keeps a second call from reporting the same ally's death again.
    if (IsDead()) return;
    UnitBase::Die();
    if (const Ref<GameManager> battle = GameManager::Instance(); battle && IsAllied()) battle->OnAllyDied();
}

void NPCBase::Describe(Class<NPCBase>& c) {
    c.Base<UnitBase>();
    FIELD(SetupPatrolList);
    FIELD(isLoopPatrol);
    FIELD(canPatrol);
    FIELD(DieAtEndPatrol);
    FIELD(FinishPatrolEVents);
    METHOD(NextPatrolPoint);
}
COMPONENT(NPCBase);

}  // namespace rovane
