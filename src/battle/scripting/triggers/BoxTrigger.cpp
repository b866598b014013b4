/*
 * Filters colliders by layer and fires the enter, stay and exit lists, the first and last with an
 * optional delay. Enter events wait for the battle to be on, so they can come after the exit
 * events of somebody who left early. Two flags therefore record which side is done, and both sides
 * ask DestroyIfDone.
 */
#include "battle/scripting/triggers/BoxTrigger.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/scripting/AreaHighlight.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Random.h"
#include "engine/physics/BoxCollider.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void BoxTrigger::OnEnable() {
    const Ref<BoxCollider> box = GetObject().Get<BoxCollider>();
    if (ShowVisualHightLight && box) highlightObject = ShowAreaHighlight(*box);
    if (goCustomHightLight) goCustomHightLight->SetActive(true);
}

void BoxTrigger::OnDisable() {
    if (highlightObject) ObjectPoolManager::Despawn(highlightObject);
    highlightObject = nullptr;
    if (goCustomHightLight) goCustomHightLight->SetActive(false);
}

void BoxTrigger::OnTriggerEnter(Collider& other) {
    if (!TargetMask.Has(other.GetObject().GetLayer()) || (TriggerOnce && enterCount > 0)) return;
    ++enterCount;
    LastColliderEnter = &other.GetObject();
    // VIndex counts from 0, so the vehicle at index 2 is stored as 3. Anybody without a vehicle
    // leaves the former value in place.
    if (const Ref<VehicleUnit> vehicle = other.GetObject().Get<VehicleUnit>())
        VehicleEntered = vehicle->VIndex + 1;
    if (TriggerOnce && TurnOffHighLightOnEnter) {
        if (goCustomHightLight) goCustomHightLight->SetActive(false);
        // Only hidden here; the reference stays, so that OnDisable can still return the object to
        // the pool.
        if (highlightObject) highlightObject->SetActive(false);
    }
    Run(EnterRoutine(DelayOnEnter));
}

// A trigger that works once listens only to the object that entered first; otherwise the layer
// alone decides.
bool BoxTrigger::Follows(const Collider& other) const {
    return TargetMask.Has(other.GetObject().GetLayer()) &&
           (!TriggerOnce || LastColliderEnter.Get() == &other.GetObject());
}

void BoxTrigger::OnTriggerStay(Collider& other) {
    if (!Follows(other)) return;
    LastColliderStay = &other.GetObject();
    FireList(onStay);
}

void BoxTrigger::OnTriggerExit(Collider& other) {
    if (!Follows(other)) return;
    LastColliderExit = &other.GetObject();
    // With no exit events there is nothing to wait for, so the delay is skipped.
    if (onExit.Count() > 0 && DelayOnExit > 0) {
        Run(ExitRoutine(DelayOnExit));
        return;
    }
    FireList(onExit);
    exitDone = true;
    DestroyIfDone();
}

void BoxTrigger::FireList(EventList& list) const {
    if (!RandomEventDelegate) return list.Fire();
    // Draws from a copy and removes what was drawn, so no entry runs twice. With 5 entries and 2
    // calls, the second draw is among the remaining 4; asking for more than there are runs each
    // once.
    EventList left = list.Copy();
    for (int i = 0; i < NumDelegateCall && left.Count() > 0; ++i) {
        const int drawn = Random::Int(0, left.Count());
        left.FireOne(drawn);
        left.RemoveAt(drawn);
    }
}

Routine BoxTrigger::EnterRoutine(float delay) {
    co_await Until([] { return BattleState::IsBattleOn(); });
    if (delay > 0) co_await Seconds(delay);
    FireList(onEnter);
    enterFired = true;
    // The object outlives its enter events by a frame, even if the exit is already done.
    co_await NextFrame();
    DestroyIfDone();
}

Routine BoxTrigger::ExitRoutine(float delay) {
    co_await Seconds(delay);
    FireList(onExit);
    exitDone = true;
    DestroyIfDone();
}

void BoxTrigger::DestroyIfDone() {
    if (TriggerOnce && enterFired && exitDone) Destroy(&GetObject());
}

void BoxTrigger::Describe(Class<BoxTrigger>& c) {
    FIELD(TargetMask).Needed();
    FIELD(TriggerOnce);
    FIELD(ShowVisualHightLight);
    FIELD(RandomEventDelegate);
    FIELD(NumDelegateCall);
    FIELD(DelayOnEnter);
    FIELD(onEnter);
    FIELD(onStay);
    FIELD(DelayOnExit);
    FIELD(onExit);
    FIELD(TurnOffHighLightOnEnter);
    FIELD(goCustomHightLight);
    FIELD(LastColliderEnter).ReadOnly();
    FIELD(LastColliderExit).ReadOnly();
    FIELD(LastColliderStay).ReadOnly();
    FIELD(VehicleEntered).ReadOnly();
}
COMPONENT(BoxTrigger);

}  // namespace rovane
