#pragma once

#include "battle/units/UnitBase.h"

namespace rovane {

/// Somebody who does not fight: walks from point to point, and when he has arrived, things happen.
class NPCBase final : public UnitBase {
public:
    List<Ref<Object>> SetupPatrolList = List<Ref<Object>>::Empty();  // of one who stands in the scene
    bool isLoopPatrol = false;
    bool canPatrol = true;
    bool DieAtEndPatrol = false;
    EventList FinishPatrolEVents;

    /// The events are shared with whoever gives them.
    void Setup(const EventList& finishEvents, const List<Vec3>& points, bool loop, bool canPatrol);
    void NextPatrolPoint();

    void OnCreate() override;
    void Die() override;
    void ChangeState(UnitState state) override;
    void UpdateIdle() override;
    void UpdatePatroling() override;
    static void Describe(Class<NPCBase>& c);

private:
    void FinishPatrol();

    List<Vec3> patrolPoints = List<Vec3>::Empty();
    int patrolPosIndex = 0;
    bool patrolFinished = false;
};

}  // namespace rovane
