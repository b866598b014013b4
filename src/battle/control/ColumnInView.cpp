#include "battle/control/ColumnInView.h"

#include <algorithm>
#include <glm/common.hpp>
#include <vector>

#include "battle/control/Column.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "ui/tools/BattleState.h"
#include "ui/tools/ScreenPointHelper.h"

namespace rovane {

static constexpr float ShowSeconds = 0.8f;

Ref<VehicleUnit> ColumnInView::FindLeader() {
    const Ref<Column> column = Column::Instance();
    if (!column) return nullptr;
    if (const Ref<VehicleUnit> selected = column->GetSelectedVehicle()) return selected;
    const Column::Vehicles vehicles = column->GetPlayerVehicles();
    return vehicles.IsEmpty() ? nullptr : vehicles[0];
}

/// Those that he leads together may stand in two places: the one that he looks at.
static Vec3 FindNearest(const TouchCamera& camera, Vec3 leader) {
    const Ref<Column> column = Column::Instance();
    const std::optional<Vec3> middle = camera.RaycastGround(camera.GetCenterRay());
    if (column->GetSelectedVehicle() || !middle) return leader;
    for (const Ref<VehicleUnit>& vehicle : column->GetPlayerVehicles()) {
        const Vec3 place = vehicle->GetObject().GetPosition();
        if (Distance(place, *middle) < Distance(leader, *middle)) leader = place;
    }
    return leader;
}

/// Somebody of those that he leads has not arrived yet.
static bool IsUnderway() {
    const Ref<Column> column = Column::Instance();
    return std::ranges::any_of(column->GetPlayerVehicles(), [&column](const Ref<VehicleUnit>& vehicle) {
        return column->IsSelected(vehicle) && vehicle->vehicleControl->IsUnderway();
    });
}

void ColumnInView::Follow(const Ref<VehicleUnit>& leader) {
    constexpr float Still = 0.5f;
    const Vec3 place = leader->GetObject().GetPosition();
    if (Distance(place, lastPlace) <= Still) return;
    lastPlace = place;
    stoppedAt = Time::Real();
    hasDriven = leader == lastLeader;
    // Whoever only chooses another one aims at what he sees.
    isSeen = !hasDriven && lastLeader && lastLeader->IsManned();
    lastLeader = leader;
}

void ColumnInView::OnFrame() {
    constexpr float Settled = 1.5f, Arrived = 0.3f;
    const Ref<VehicleUnit> leader = BattleState::IsBattleOn() ? FindLeader() : nullptr;
    const Ref<TouchCamera> camera = GetObject().Get<TouchCamera>();
    if (!leader || !camera) return;
    Follow(leader);
    const bool isLed = camera->IsLedByPlayer();
    if (isLed && Time::Real() < shownAt + ShowSeconds) isSeen = false;  // he has held it on its way
    if (isSeen || isLed) return;
    // He sees them arrive, and then looks where to tap next: by that time the view stands.
    const float standing = Time::Real() - stoppedAt;
    if (standing < (hasDriven && !IsUnderway() ? Arrived : Settled)) return;
    isSeen = true;
    shownAt = Time::Real();
    if (camera->IsEnabled() && !camera->IsLockDragging && camera->GetTimeSinceDrag() > standing)
        Show(*camera, FindNearest(*camera, leader->GetObject().GetPosition()));
}

namespace {

/// A part of the picture, from 0 to 1 each way.
struct Frame {
    Vec2 low, high;
    Vec2 GetSize() const { return high - low; }
    Vec2 GetMiddle() const { return (low + high) * 0.5f; }
    Frame With(Vec2 point) const { return {glm::min(low, point), glm::max(high, point)}; }
    bool IsLargerThan(const Frame& other) const {
        return GetSize().x > other.GetSize().x || GetSize().y > other.GetSize().y;
    }
    /// Where the middle of what is so large comes to lie inside it.
    Vec2 Hold(Vec2 middle, Vec2 size) const {
        const Vec2 room = glm::max(GetSize() - size, Vec2(0)) * 0.5f;
        return glm::clamp(middle, GetMiddle() - room, GetMiddle() + room);
    }
};

// The goal, signs and buttons lie around the first one. Inside the second one the crews are seen beside their
// vehicles, and so is what comes.
constexpr Frame Outer{{0.12f, 0.28f}, {0.88f, 0.64f}}, Inner{{0.2f, 0.38f}, {0.8f, 0.6f}};

/// Around as many of those who stand with him as can be seen together, the nearest first.
Frame FindGroup(const Camera& eye, Vec3 place) {
    const Vec2 middle(eye.ToViewport(place));
    Frame group{middle, middle};
    const Ref<Column> column = Column::Instance();
    if (!column) return group;
    std::vector<Vec3> others;
    for (const Ref<VehicleUnit>& vehicle : column->GetPlayerVehicles())
        others.push_back(vehicle->GetObject().GetPosition());
    std::ranges::sort(others, {}, [place](Vec3 other) { return Distance(place, other); });
    for (const Vec3 other : others) {
        const Vec3 seen = eye.ToViewport(other);
        if (const Frame larger = group.With(Vec2(seen)); seen.z > 0 && !larger.IsLargerThan(Outer))
            group = larger;
    }
    return group;
}

}  // namespace

void ColumnInView::Show(TouchCamera& camera, Vec3 place) {
    const Camera& eye = *camera.GetCamera();
    const Frame group = FindGroup(eye, place);
    const Vec2 seen = group.GetMiddle();
    // Whoever has turned away from it has his reasons.
    if (seen == Outer.Hold(seen, group.GetSize()) ||
        (camera.IsPlayersView() && !ScreenPointHelper::IsInView(eye, place)))
        return;
    const Vec2 wanted = Outer.Hold(Inner.Hold(seen, group.GetSize()), group.GetSize());
    // Only what lies in the picture is looked for on the ground: he may stand far behind it.
    const Vec2 own = Vec2(eye.ToViewport(place)) + wanted - seen;
    const Vec3 near = eye.FromViewport({own.x, own.y, eye.nearPlane}), from = eye.GetObject().GetPosition();
    if (const std::optional<Vec3> ground = camera.RaycastGround({near, near - from}))
        camera.ShowPlace(from + place - *ground, ShowSeconds);
}

COMPONENT(ColumnInView);

}  // namespace rovane
