#pragma once

#include "core/Enum.h"
#include "engine/scene/Object.h"

namespace rovane {

class Animator;
class BezierPath;

ENUM(NPCActionKind, Idle, Relax)

/// A place on a path where whoever begins there stays for a while, and perhaps does something.
class NPCActionPoint final : public Component {
public:
    NPCActionKind Acting = NPCActionKind::Idle;
    float MinTimeStartAction = 2, MaxTimeStartAction = 5;  // before each action
    float MinTimeHoldPoint = 6, MaxTimeHoldPoint = 12;
    float TimePlayActing = 4.5f;
    std::string IdleParticle, ActParticle;  // effects meanwhile

    /// What it tells an animator; empty: nothing.
    static std::string GetActionTrigger(NPCActionKind kind);
    static void Describe(Class<NPCActionPoint>& c);
};

/// Somebody who strolls about for ever, path after path, there and back.
class NPCBuilding final : public Component {
public:
    Ref<Animator> AnimatorController;  // none: the first one here or below
    List<Ref<BezierPath>> paths = List<Ref<BezierPath>>::Empty();
    float NPCSpeed = 1.2f;
    bool RunLoop = false;  // round and round

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<NPCBuilding>& c);

private:
    Routine StrollRoutine();
    Routine WalkPath(Ref<BezierPath> path);
    Routine Rest(Ref<NPCActionPoint> point);
    void NextPath();
    void PlaceEffect(const Ref<Object>& effect) const;

    int pathIndex = 0;
    bool reverse = false;
    Quat targetRotation;
};

}  // namespace rovane
