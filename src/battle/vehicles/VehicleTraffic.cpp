#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"

// How vehicles keep out of each other.
namespace rovane {

namespace {

constexpr float Gap = 0.4f;  // that they keep between them

/// The shortest way over the ground that takes a box out of another one; none when they are apart.
Vec3 GetWayOut(const Solid& box, const Solid& other) {
    const auto getReach = [](const Solid& solid, Vec3 axis) {
        return std::abs(Dot(solid.axes[0], axis)) * solid.halfSize.x +
               std::abs(Dot(solid.axes[2], axis)) * solid.halfSize.z;
    };
    Vec3 out{0};
    float least = 1e9f;
    for (const Vec3 axis : {box.axes[0], box.axes[2], other.axes[0], other.axes[2]}) {
        const float apart = Dot(box.centre - other.centre, axis);
        const float overlap = getReach(box, axis) + getReach(other, axis) + Gap - std::abs(apart);
        if (overlap <= 0) return Vec3(0);
        if (overlap < least) least = overlap, out = axis * std::copysign(overlap, apart);
    }
    return out;
}

/// All the way out at once would throw it to and fro.
void PushAside(NavAgent& agent, Vec3 push, float seconds) {
    constexpr float Pace = 6;
    const float way = Length(push);
    if (way > 0) agent.SetNextPosition(agent.GetNextPosition() + push * std::min(0.5f, Pace * seconds / way));
}

}  // namespace

/// Which way round a long body turns at rest, to sweep the ground where fewer others are: above 0 clockwise.
float VehicleControl::GetFreeSide() const {
    const Vec3 aside = Turn(GetRestYaw(), Vec3(0, 1, 0)) * Vec3(-1, 0, 0);
    float side = 0;
    for (const Ref<VehicleUnit>& other : FindOthers()) {
        const Vec3 way = other->GetObject().GetPosition() - GetObject().GetPosition();
        if (Length(way) < moveDistance + GridSnapHelper::GridSize) side += Dot(way, aside);
    }
    return side;
}

/// Its agent keeps a circle clear, and a vehicle is longer than that. Who would turn round beside others lets
/// those go first that have the shorter way.
void VehicleControl::KeepApart(float seconds) {
    const Ref<BoxCollider> own = vehicle->GetBoxCollider();
    if (!own || vehicle->IsInvisible) return;
    const Vec3 ahead = Normalized(agent->GetDesiredVelocity());
    const bool turnsRound = agent->isStopped || Dot(GetObject().GetForward(), ahead) < 0;
    bool isFirst = true;
    Vec3 push{0};
    for (const Ref<VehicleUnit>& other : FindOthers()) {
        const Ref<BoxCollider> box = other->GetBoxCollider();
        const VehicleControl& control = *other->vehicleControl;
        const Vec3 out = GetWayOut(own->GetSolid(), box->GetSolid());
        const Vec3 aside = out - ahead * std::min(0.0f, Dot(out, ahead));
        if (control.mState == VehicleMoveState::FORWARD) {
            // A long one is pushed at its front alone: backwards, both would push on until they give up.
            const bool isLong = moveDistance > 0 || control.moveDistance > 0;
            push += (isLong ? aside : out) * 0.5f;
            const float room = (own->GetSize().z + box->GetSize().z) / 2;
            const bool isNear = Distance(GetObject().GetPosition(), other->GetObject().GetPosition()) < room;
            const bool goesFirst =
                std::pair(control.lastWay, other->VIndex) < std::pair(lastWay, vehicle->VIndex);
            isFirst = isFirst && !(isNear && goesFirst);
        } else {
            // Past one that stands it goes aside and never back: there may be no other way.
            push += aside;
        }
    }
    constexpr float LongestWait = 1, Patience = 1.5f;
    sinceTurn = turnsRound ? sinceTurn + seconds : 0;
    agent->isStopped = turnsRound && !isFirst && sinceTurn < LongestWait;
    if (push == Vec3(0)) return;
    // So near the end of its way it would press on for ever: parking takes it to the middle of a cell.
    if (lastWay < GridSnapHelper::GridSize / 2) return SetState(VehicleMoveState::STOP);
    // Held off from where it has to go, it would shake there: better it squeezes through.
    if (sinceNearer <= Patience) PushAside(*agent, push, seconds);
}

/// A truck makes room for others of its kind and for the column.
void ZombieBase::KeepApart(float seconds) {
    const auto drives = [](const UnitBase& unit) { return unit.navAgent && unit.navAgent->agentType == 1; };
    if (!drives(*this)) return;
    Vec3 push{0};
    for (const Ref<UnitBase>& other : FindUnitsOfKinds({UnitType::VEHICLE, UnitType::ZOMBIE}))
        if (other.Get() != this && drives(*other))
            push += GetWayOut(GetCollider()->GetSolid(), other->GetCollider()->GetSolid());
    PushAside(*navAgent, push, seconds);
}

}  // namespace rovane
