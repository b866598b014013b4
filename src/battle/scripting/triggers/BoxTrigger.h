#pragma once

#include "engine/physics/LayerMask.h"
#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// An area that calls what a scene wants when somebody of the wanted layers enters, stays, or leaves. One
/// that works once follows the first who entered, and is gone after its enter and exit work.
class BoxTrigger final : public Component {
public:
    LayerMask TargetMask;
    bool TriggerOnce = true;
    bool ShowVisualHightLight = false;
    bool RandomEventDelegate = false;  // runs some entries of a list ...
    int NumDelegateCall = 1;           // ... this many of them
    float DelayOnEnter = 0;
    EventList onEnter;
    EventList onStay;  // in every physics step
    float DelayOnExit = 0;
    EventList onExit;
    bool TurnOffHighLightOnEnter = true;
    Ref<Object> goCustomHightLight;

    // For the scene's events.
    Ref<Object> LastColliderEnter;
    Ref<Object> LastColliderExit;
    Ref<Object> LastColliderStay;
    int VehicleEntered = 0;  // its place in the column, counted from 1

    void OnEnable() override;
    void OnDisable() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    static void Describe(Class<BoxTrigger>& c);

private:
    bool Follows(const Collider& other) const;
    void FireList(EventList& list) const;
    Routine EnterRoutine(float delay);
    Routine ExitRoutine(float delay);
    void DestroyIfDone();

    int enterCount = 0;
    bool enterFired = false;
    bool exitDone = false;
    Ref<Object> highlightObject;
};

}  // namespace rovane
