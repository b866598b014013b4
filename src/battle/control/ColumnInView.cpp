#include "battle/control/ColumnInView.h"

#include <algorithm>

#include "battle/control/Column.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "ui/tools/BattleState.h"
#include "ui/tools/ScreenPointHelper.h"

namespace rovane {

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

void ColumnInView::OnFrame() {
    constexpr float Settled = 1.5f, Still = 0.5f;
    const Ref<VehicleUnit> leader = BattleState::IsBattleOn() ? FindLeader() : nullptr;
    const Ref<TouchCamera> camera = GetObject().Get<TouchCamera>();
    if (!leader || !camera) return;
    const Vec3 place = leader->GetObject().GetPosition();
    if (Distance(place, lastPlace) > Still) {
        lastPlace = place;
        stoppedAt = Time::Real();
        isSeen = false;
    }
    const float standing = Time::Real() - stoppedAt;
    if (isSeen || standing < Settled || camera->IsLedByPlayer()) return;
    isSeen = true;
    if (camera->IsEnabled() && !camera->IsLockDragging && camera->GetTimeSinceDrag() > standing)
        Show(*camera, FindNearest(*camera, place));
}

void ColumnInView::Show(TouchCamera& camera, Vec3 place) {
    // Of the picture. The goal, signs and buttons lie around the first frame. Inside the second one the crew
    // is seen beside its vehicle, and so is what comes.
    constexpr Vec2 Low(0.12f, 0.28f), High(0.88f, 0.64f), InnerLow(0.2f, 0.4f), InnerHigh(0.8f, 0.6f);
    constexpr float Duration = 0.8f;
    const Camera& eye = *camera.GetCamera();
    const Vec2 seen(eye.ToViewport(place));
    const Vec2 edge(std::clamp(seen.x, Low.x, High.x), std::clamp(seen.y, Low.y, High.y));
    // Whoever has turned away from it has his reasons.
    if (seen == edge || (camera.IsPlayersView() && !ScreenPointHelper::IsInView(eye, place))) return;
    const Vec2 wanted(std::clamp(seen.x, InnerLow.x, InnerHigh.x),
                      std::clamp(seen.y, InnerLow.y, InnerHigh.y));
    const Vec3 near = eye.FromViewport({wanted.x, wanted.y, eye.nearPlane});
    const Vec3 way = near - eye.GetObject().GetPosition();
    if (const std::optional<Vec3> ground = camera.RaycastGround({near, way}))
        camera.ShowPlace(eye.GetObject().GetPosition() + place - *ground, Duration);
}

COMPONENT(ColumnInView);

}  // namespace rovane
