#pragma once

#include "battle/units/UnitBase.h"
#include "data/Enums.h"

namespace rovane {

class BoxCollider;
class HoldingVehicleTrigger;
class LayoutVehicleBase;
class SoliderBase;
class VehicleControl;
class VehicleEffect;
struct BattleVehicleData;
struct VehicleCfg;
struct VehicleLevelStats;

/// A vehicle of the battle: carries its crew, lets it out where it parks, calls it back before it leaves, and
/// rams zombies on its way. `VehicleControl` beside it drives.
class VehicleUnit final : public UnitBase {
public:
    // --- From the template, the scene or the battle record.
    Ref<Object> CenterOfMass;  // its model hangs there
    std::string VehicleName;
    int Level = 0;                              // of one that stands in the scene
    bool IsOverrideConfig = false;              // keeps the scene's speed and hit points
    float overrideCollisionDamage = 0;          // above 0 in place of its level's; below 0 it never rams
    float overrideCollideDamageReturnCoef = 0;  // above 0 in place of its configuration's
    std::string ID;                             // of its record
    int VIndex = -1;                            // its place in the column
    bool isPvpDefVehicle = false;               // fights for another player: nobody orders it
    bool IsInvisible = false;                   // the mission shows only soldiers
    Ref<VehicleEffect> vehicleVisualEffect;     // on its model
    Ref<VehicleControl> vehicleControl;
    Ref<LayoutVehicleBase> vehicleLayout;
    List<Ref<SoliderBase>> listSoliders = List<Ref<SoliderBase>>::Empty();  // some may be none
    bool IsAllSoldierDied = false;
    bool speedOverridden = false;  // drives as fast as its group, and waits for it

    void SetupFromBattleData(const Shared<BattleVehicleData>& data);
    const Shared<VehicleCfg>& GetVehicleCfg() const { return vehicleCfg; }
    void SetVehicleCfg(const Shared<VehicleCfg>& config) { vehicleCfg = config; }
    void SetLevelStats(const VehicleLevelStats& stats);  // copied
    /// The share that its unlocked attributes add for this kind of soldier: 0.25 for a quarter.
    float GetAttributeBonus(int type, int target) const;
    Ref<BoxCollider> GetBoxCollider() const;
    bool IsWallBuilder() const;

    // --- Its crew: VehicleCrew.cpp
    bool IsManned() const { return !IsDead() && !IsAllSoldierDied; }  // somebody is left to drive it
    bool HasSoldiers() const { return listSoliders.Count() > 0; }
    bool HasSaddle() const;  // one sees who rides it, and nobody fights from there
    void OnSoldierDied(const Ref<SoliderBase>& soldier);  // counts the living
    static bool IsAboard(const SoliderBase& soldier);     // of somebody alive
    bool RecallSoldiers();                                // true once all are aboard
    void DeploySoldiers();
    void AssignHoldingPosts();
    void SetMovingAccuracy();
    void ReturnSoldiersToCar();
    void SeatAllSoldiers();
    void HideWithSoldiers();
    void ShowWithSoldiers();
    bool HasLayouts() const;  // it matters on which side the crew sits
    void SwitchLayout(ELayoutVehicle layout);

    // --- The zone that holds it: VehicleCrew.cpp
    void SetHoldingTrigger(const Ref<HoldingVehicleTrigger>& trigger);
    Ref<HoldingVehicleTrigger> GetHoldingTrigger() const { return holdingTrigger; }
    void ReleaseHolding(const Ref<HoldingVehicleTrigger>& trigger);
    void HoldSoldier(const Ref<SoliderBase>& soldier);         // it has reached its post ...
    void ReleaseHeldSoldier(const Ref<SoliderBase>& soldier);  // ... and leaves it
    void CheckHoldingBlock();
    void UnblockHolding();

    // --- Moving
    void Stop();
    void SetRepair(int mode, float seconds);  // mode 1 holds it, any other lets it go
    void Stun(float seconds);                 // by an enemy's blow
    bool IsStunned() const;
    void MoveToPosition(Vec3 point);
    void MoveForward();  // one cell
    void SetMoveSpeed(float speed);
    void OverrideSpeed(float groupSpeed);
    void ClearSpeedOverride();
    void SetSpeedOverridden(bool isOverridden) { speedOverridden = isOverridden; }
    void ClearPendingWalls();

    /// `function` runs at the end of its death, after that of its crew.
    template <class F>
    void AddDiedListener(const Ref<Referable>& owner, F function) {
        diedListeners.Add(owner, std::move(function));
    }

    void OnCreate() override;
    void OnContact(Collider& other) override;
    void OnDestroy() override;
    Routine StartRoutine() override;
    void InitUnit() override;
    void Die() override;
    void RunStateStep() override {}
    void ApplySpeed() override;
    static void Describe(Class<VehicleUnit>& c);

private:
    void AddSelectionBox();
    void JoinFromScene();
    void Setup(const Shared<BattleVehicleData>& data);
    void PlayDeath(const VehicleEffect& effects) const;

    // Its crew and the zone that holds it: VehicleCrew.cpp
    void Seat(SoliderBase& soldier);
    void StaySeated(SoliderBase& soldier);
    void LeaveHoldingAsLost();
    void LetOut(SoliderBase& soldier);

    Shared<VehicleCfg> vehicleCfg;
    Shared<VehicleLevelStats> levelStats;
    Shared<BattleVehicleData> battleData;
    Ref<HoldingVehicleTrigger> holdingTrigger;
    bool holdBlockApplied = false;
    bool configured = false;
    bool addedInScene = false;  // it made its own record
    float stunEnd = 0;          // game time
    float moveSpeed = 3.5f;     // before what slows it down
    mutable Ref<BoxCollider> mBoxCollider;
    EventList diedListeners;
};

}  // namespace rovane
