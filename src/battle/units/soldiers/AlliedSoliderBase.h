#pragma once

#include "battle/units/soldiers/SoliderBase.h"

namespace rovane {

/// A soldier of the level: fights for the player, but patrols, guards a point and knows no vehicle.
class AlliedSoliderBase final : public SoliderBase {
public:
    // For one that stands in the scene.
    List<Ref<Object>> SetupPatrolList = List<Ref<Object>>::Empty();
    std::string WeaponName;
    int WeaponLevel = 0;

    std::string VisualGroup;  // looks of those who are given none

    bool isLoopPatrol = false;
    bool ShouldHoldInProtectRange = true;  // stays near the point that it guards
    float ChasingRadius = 6;
    float LOSRange = 0;  // 0: sees as far as any soldier

    /// Takes the list of points itself.
    void SetupPatrol(const List<Vec3>& points, Vec3 holdPosition, bool holdsInProtectRange, bool loops,
                     float losRange);

    void OnCreate() override;
    Routine StartRoutine() override;
    void Die() override;
    void UpdateDecision() override;
    void UpdateIdle() override;
    void UpdatePatroling() override;
    void MoveToPoint(Vec3 point) override;
    static void Describe(Class<AlliedSoliderBase>& c);

private:
    void ConfigureItself();
    Vec3 GetGuardedPoint() const override;
    Vec3 GetEndOfLeash(Vec3 towards) const;
    Ref<UnitBase> ChooseTargetInSight();
    bool HasOwnSight() const;

    List<Vec3> patrolPoints = List<Vec3>::Empty();
    int patrolIndex = 0;
};

}  // namespace rovane
