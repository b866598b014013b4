/*
 * Lets a figure stroll along a list of paths without end. StrollRoutine walks one path after the
 * other; WalkPath puts him at the start, has him rest there if the point asks for it, and then
 * moves him along the curve. The routines only set targetRotation, and OnFrame does the turning,
 * so both must run together.
 */
#include "battle/npc/NPCBuilding.h"

#include <algorithm>

#include "app/pools/ObjectPoolManager.h"
#include "battle/npc/BezierPath.h"
#include "battle/npc/PathPoint.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "core/Time.h"
#include "engine/animation/Animator.h"

namespace rovane {

static constexpr AnimId Walking("walk");

std::string NPCActionPoint::GetActionTrigger(NPCActionKind kind) {
    // An empty trigger tells Rest that there is nothing to act.
    return kind == NPCActionKind::Relax ? "act" : "";
}

void NPCActionPoint::Describe(Class<NPCActionPoint>& c) {
    FIELD(Acting);
    FIELD(MinTimeStartAction).Range(0, 1000);
    FIELD(MaxTimeStartAction).Range(0, 1000);
    FIELD(MinTimeHoldPoint).Range(0, 1000);
    FIELD(MaxTimeHoldPoint).Range(0, 1000);
    FIELD(TimePlayActing).Range(0, 1000);
    FIELD(IdleParticle);
    FIELD(ActParticle);
}
COMPONENT(NPCActionPoint);

void NPCBuilding::OnCreate() {
    if (!AnimatorController) AnimatorController = GetObject().GetInChildren<Animator>(true);
    targetRotation = GetObject().GetRotation();
}

void NPCBuilding::OnStart() {
    if (!paths.IsEmpty()) Run(StrollRoutine());
}

void NPCBuilding::OnFrame() {
    constexpr float TurnSpeed = 4;
    // At 0.02 seconds a frame he turns 0.08 of what is left. The clamp keeps a frame longer than a
    // quarter of a second from turning him too far.
    GetObject().SetRotation(
        Nlerp(GetObject().GetRotation(), targetRotation, Clamp01(TurnSpeed * Time::Delta())));
}

Routine NPCBuilding::StrollRoutine() {
    for (;;) {
        co_await WalkPath(paths[pathIndex]);
        NextPath();
    }
}

Routine NPCBuilding::WalkPath(Ref<BezierPath> path) {
    constexpr float Facing = 5;  // degrees
    // Points may have moved since the last walk, and the length read below comes from here.
    path->RebuildCurves();
    Ref<Object> start = &path->PathPoints[0]->GetObject();
    Ref<Object> end = &path->PathPoints[path->PathPoints.Count() - 1]->GetObject();
    if (reverse) std::swap(start, end);
    GetObject().SetPosition(start->GetPosition());
    targetRotation = start->GetRotation();
    // Only the start is a place to rest; the end gets its turn when a later walk starts there.
    if (const Ref<NPCActionPoint> rest = start->Get<NPCActionPoint>()) co_await Rest(rest);

    if (AnimatorController) AnimatorController->SetBool(Walking, true);
    co_await NextFrame();
    for (float progress = 0; progress < 1;) {
        // At speed 2 on a path of length 10, a frame of 0.05 seconds adds 0.01, so the walk takes
        // 5 seconds. The lower bound keeps a path without length from dividing by zero.
        progress =
            std::min(progress + Time::Delta() * NPCSpeed / std::max(path->GetTotalLength(), 0.01f), 1.0f);
        const float share = reverse ? 1 - progress : progress;
        GetObject().SetPosition(path->GetPointAt(share));
        // Going back, the share runs from 1 to 0, and the tangent is turned round so that he looks
        // where he goes.
        const Vec3 way = path->GetTangentAt(share) * (reverse ? -1.0f : 1.0f);
        // Too short a tangent gives no sure direction, so the last one stays. The name is
        // qualified because the constant Facing hides the function.
        if (Dot(way, way) > 0.01f) targetRotation = rovane::Facing(way);
        co_await NextFrame();
    }
    GetObject().SetPosition(end->GetPosition());
    targetRotation = end->GetRotation();
    if (AnimatorController) AnimatorController->SetBool(Walking, false);
    while (Angle(GetObject().GetRotation(), targetRotation) > Facing) co_await NextFrame();
}

Routine NPCBuilding::Rest(Ref<NPCActionPoint> point) {
    Ref<Object> idle;
    if (!point->IdleParticle.empty()) idle = ObjectPoolManager::Spawn("FX1/Prefabs/" + point->IdleParticle);
    PlaceEffect(idle);
    const auto drawWait = [&] { return Random::Float(point->MinTimeStartAction, point->MaxTimeStartAction); };
    const std::string trigger = NPCActionPoint::GetActionTrigger(point->Acting);
    const float acting = point->TimePlayActing;
    float left = Random::Float(point->MinTimeHoldPoint, point->MaxTimeHoldPoint);
    // He acts only if the wait and the act both fit into the time left. Holding for 10 with acts
    // of 2, waits of 3 and 2 leave 5 and then 1; no further act fits, and the last second is
    // waited out below. A wait of 0 ends the loop too.
    for (float wait = trigger.empty() ? 0 : drawWait(); wait > 0 && wait < left - acting; wait = drawWait()) {
        co_await Seconds(wait);
        if (AnimatorController) AnimatorController->SetTrigger(AnimId(trigger));
        if (!point->ActParticle.empty())
            PlaceEffect(ObjectPoolManager::SpawnTimed("FX1/Prefabs/" + point->ActParticle, acting));
        left -= wait + acting;
        co_await Seconds(acting);
    }
    co_await Seconds(left);
    if (idle) ObjectPoolManager::Despawn(idle);
}

void NPCBuilding::PlaceEffect(const Ref<Object>& effect) const {
    if (!effect) return;
    // A sibling of the figure, so the effect stays where it was placed when he walks on.
    effect->SetParent(GetObject().GetParent());
    effect->SetPosition(GetObject().GetPosition());
    effect->SetRotation(GetObject().GetRotation());
    effect->SetLocalScale(GetObject().GetLocalScale());
}

void NPCBuilding::NextPath() {
    const int last = paths.Count() - 1;
    pathIndex += reverse ? -1 : 1;
    if (pathIndex >= 0 && pathIndex <= last) return;
    // With three paths he walks 0, 1, 2, then back over 2, 1, 0. With RunLoop he starts again at 0
    // instead.
    if (!RunLoop) reverse = !reverse;
    pathIndex = reverse ? last : 0;
}

void NPCBuilding::Describe(Class<NPCBuilding>& c) {
    FIELD(AnimatorController);
    FIELD(paths);
    FIELD(NPCSpeed).Range(0, 100);
    FIELD(RunLoop);
}
COMPONENT(NPCBuilding);

}  // namespace rovane
