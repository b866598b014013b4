/*
 * Fades scenery that hides the player's people and vehicles from this object, and brings it back
 * afterwards. FindCovers casts rays several times a second and fills covers; OnFrame moves the
 * opacity every frame. The list changed holds models until they are opaque again, even when they
 * no longer cover anything.
 */
#include "battle/control/ClearSight.h"

#include <algorithm>
#include <array>

#include "battle/control/Column.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/render/Model.h"

namespace rovane {

void ClearSight::OnFrame() {
    constexpr float Interval = 0.2f, Opacity = 0.35f, Speed = 3;
    timeToLook -= Time::Delta();
    if (timeToLook <= 0) {
        timeToLook = Interval;
        FindCovers();
    }
    // At 3 per second, fading from 1 to 0.35 takes about 0.22 seconds.
    const float step = Speed * Time::Delta();
    std::erase_if(changed, [&](const Ref<Model>& model) {
        if (!model) return true;
        const bool isCover = std::ranges::find(covers, model) != covers.end();
        float& opacity = model->tint.a;
        opacity = isCover ? std::max(opacity - step, Opacity) : std::min(opacity + step, 1.f);
        // The exact comparison works because std::min stops at 1.
        return !isCover && opacity == 1;
    });
}

void ClearSight::FindCovers() {
    covers.clear();
    const Ref<UnitRegister> units = UnitRegister::Instance();
    // covers is empty by now, so without a register everything fades back in.
    if (!units) return;
    for (const Ref<VehicleUnit>& vehicle : units->GetVehicles()) {
        if (!vehicle || !vehicle->IsManned() || !Column::IsPlayerVehicle(*vehicle)) continue;
        FindCover(vehicle->GetObject().GetPosition(), covers);
        for (const Ref<SoliderBase>& soldier : vehicle->listSoliders)
            if (soldier && soldier->IsAlive()) FindCover(soldier->GetObject().GetPosition(), covers);
    }
    for (const Ref<Model>& cover : covers)
        if (std::ranges::find(changed, cover) == changed.end()) changed.push_back(cover);
}

void ClearSight::FindCover(Vec3 place, std::vector<Ref<Model>>& found) const {
    static const LayerMask scenery = LayerMask::Of({"Default", "ObstacleGunFire"});
    // The ray starts 1 above the unit's position and is no longer than the way here, so nothing
    // beyond counts.
    const Vec3 chest = place + Vec3(0, 1, 0), way = GetObject().GetPosition() - chest;
    std::array<Hit, 8> hits;
    const int count = Physics::RaycastAll(chest, way, Length(way), scenery, hits);
    for (int i = 0; i < count; ++i) {
        const Ref<Model> model = hits[std::size_t(i)].collider->GetObject().Get<Model>();
        // found is shared by the rays of all units, so a wall hiding several is listed once.
        if (model && std::ranges::find(found, model) == found.end()) found.push_back(model);
    }
}

COMPONENT(ClearSight);

}  // namespace rovane
