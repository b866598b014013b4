#pragma once

#include "battle/units/UnitBase.h"
#include "engine/navigation/Nav.h"

namespace rovane {

class SoldierNonVehicleIdentity;
class GroundMark;
class VehicleUnit;
struct BattleSoliderData;
struct WeaponCfg;

/// A soldier of the column: rides a seat of its vehicle, gets out where that stops, guards a post beside it,
/// fights within a leash, and gets in again when the vehicle wants to leave. What it decides in each state
/// stands in SoldierStates.cpp.
class SoliderBase : public UnitBase {
public:
    Ref<VehicleUnit> OwnerVehicle;
    int SoliderSlotIdx = -1;       // its seat
    Ref<Object> origTrans;         // the seat ...
    Ref<Object> holdingTrans;      // ... and the post beside the vehicle or of a trigger
    Vec3 holdingPos{0};            // of the post, when it was assigned
    bool isCanAttackMove = false;  // fights from its seat and never leaves it
    bool IsOnVehicle = false;
    bool isMeleeUnit = false;
    float MaxChasingRange = 0;  // how far from the vehicle it may go
    float ProtectRange = 0;     // how far round the vehicle it looks, with a blade
    float maxTimeRememberAttacker = 2.5f;

    /// From the weapon's record and its own, which gets its hit points.
    void InitFromConfig(const Shared<WeaponCfg>& weapon, const Shared<BattleSoliderData>& data,
                        bool canAttackMove);
    virtual void AssignToVehicle(const Ref<VehicleUnit>& vehicle, const Ref<Object>& seat,
                                 const Ref<Object>& post);
    void StartHolding();
    void StopHolding();
    void SetCanChasing(bool can) { CanChasing = can; }
    void SetCanAttacking(bool can) { CanAttacking = can; }

    void RememberAttacker(const Ref<UnitBase>& attacker);
    bool IsUnderAttack() const { return !AttackerList.empty(); }
    Ref<SoliderBase> FindMateUnderAttack() const;
    Ref<SoliderBase> FindFightingMate() const;
    Ref<UnitBase> ChooseTarget();
    bool IsBetterTarget(const Ref<UnitBase>& current, const Ref<UnitBase>& candidate) const;

    // Shown when soldiers walk on their own; none without the marker.
    Ref<GroundMark> GetGroupSprite() const;  // called by nothing
    Ref<GroundMark> GetSelectedMarkSprite() const;

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDestroy() override;
    Routine StartRoutine() override;
    void Die() override;
    void ChangeState(UnitState state) override;
    void AddEffect(const Shared<UnitEffect>& effect) override;
    void UpdateDecision() override;
    void UpdateIdle() override;
    void UpdateChasing() override;
    void UpdateFighting() override;
    void UpdateBackInCar() override;
    void UpdateGetOut() override;
    void UpdateHolding() override;
    void UpdateGetHold() override;
    void MoveToPoint(Vec3 point) override;
    void ApplySpeed() override;
    static void Describe(Class<SoliderBase>& c);

protected:
    static constexpr UnitKinds EnemyKinds{UnitType::ZOMBIE, UnitType::OBSTACLE};
    static constexpr UnitKinds ZombieKinds{UnitType::ZOMBIE};
    static constexpr UnitKinds FriendKinds{UnitType::SOLIDER, UnitType::ALLIED};

    /// What a column's soldier does when it is first let out of its vehicle; others do it at their start.
    Routine DeferredStartRoutine();

    virtual Vec3 GetGuardedPoint() const;  // that an allied soldier with a blade looks round

    bool hasMinRange = false;  // its weapon must not hit near friends
    bool configured = false;
    bool ignoreVehicleLeash = false;
    UnitKinds targetKinds;

private:
    void FaceTarget();
    void ForgetAttackers();
    void FindCandidates();
    Ref<UnitBase> PickBestTarget();
    Ref<UnitBase> BorrowTarget();
    void DecideToFight();
    void GetIn();
    void GetOut();
    void TakeSeat();
    void Arrive();
    void WalkToPost(Vec3 post);
    bool IsBehindDoor() const;
    bool LeadsTooFar(const Nav::Path& path) const;
    std::optional<Vec3> KeepNearVehicle(Vec3 point);

    struct Attacker {
        Ref<UnitBase> unit;
        float seconds;  // until it is forgotten
    };
    std::vector<Attacker> AttackerList;
    UnitList candidates = UnitList::Empty();
    Ref<SoldierNonVehicleIdentity> identityMarker;
    float getOutClock = 0;
    float shutInClock = 0;
    float idleClock = 0;
    float attackerClock = 0;
    bool initOnEnable = true;
    bool holdFlag = false;
    bool hasTakenPost = false;
};

}  // namespace rovane
