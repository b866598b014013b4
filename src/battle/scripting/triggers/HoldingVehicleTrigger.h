#pragma once

#include "battle/units/UnitAnimation.h"
#include "engine/scene/Event.h"

namespace rovane {

class BoxCollider;
class SoliderBase;
class VehicleUnit;

/// A place to park: holds the vehicle that comes to rest in it, and gives its crew posts.
class HoldingVehicleTrigger final : public Component {
public:
    bool TriggerOnce = false;                                   // only the first vehicle
    List<Ref<Object>> HoldingPos = List<Ref<Object>>::Empty();  // the posts
    UnitPose HoldingAction = UnitPose::None;                    // what they do there
    bool SoldierDontAttack = false;                             // at the posts
    bool SoldierHoldAtPos = false;                              // they stay there and chase nobody
    bool HideSoliderWhenHold = false;                           // in place of the action
    float TimeBlockVehicle = 0;                                 // the vehicle cannot leave for so long ...
    bool UnholdWhenUnblockVehicle = false;                      // ... and then the posts are free again
    float DelayOnEnter = 0;
    EventList onEnter;           // a vehicle is held
    EventList onSoliderGetHold;  // somebody takes a post ...
    EventList onSoliderUnHold;   // ... and leaves it
    EventList onVehicleDie;      // the one that is held, or all of its crew
    bool UnregisterTriggerOnExit = true;
    bool ShowVisualHightLight = false;
    Ref<Object> goCustomHightLight;
    bool TurnOffHighLightOnEnter = true;
    bool TriggerWhenFullVehicleStopIn = false;  // with all of its length

    // For the scene's events.
    Ref<VehicleUnit> vehicleEntered;  // held now
    Ref<SoliderBase> soliderGetHold;
    int VehicleIndex = 0;  // place of the last one in the column, counted from 1

    void HoldSoldier(const Ref<SoliderBase>& soldier);
    void ReleaseSoldier(const Ref<SoliderBase>& soldier);
    void UnLockVehicle();  // it may leave before its time; called by nothing
    void OnVehicleLost();  // another one may take its place ...
    void Reopen();         // ... and count as the first again
    void HideHighlights();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    static void Describe(Class<HoldingVehicleTrigger>& c);

private:
    void TryHoldVehicle(Collider& other);
    bool IsBoxInside(const Collider& zone, const BoxCollider& box) const;
    Routine EnterRoutine(float delay);
    void ShowHighlights();

    Ref<BoxCollider> boxCollider;
    int enterCount = 0;
    Ref<Object> highlightObject;
};

}  // namespace rovane
