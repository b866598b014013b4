#include "battle/units/soldiers/CrewRing.h"

#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Maths.h"
#include "engine/render/GroundMark.h"
#include "engine/render/Theme.h"

namespace rovane {

void CrewRing::OnCreate() {
    mark = GetObject().Get<GroundMark>();
    unit = GetObject().GetInParents<UnitBase>();
    if (!mark) return;
    ready = mark->color;
    width = mark->ring;
}

void CrewRing::OnFrame() {
    constexpr float Least = 0.5f;  // of the ring's width
    if (!mark || !unit) return;
    const auto* const soldier = dynamic_cast<const SoliderBase*>(unit.Get());
    mark->isShown = !unit->IsDead() && !(soldier && soldier->IsOnVehicle);
    if (!unit->unitWeapon) return;
    const float share = unit->unitWeapon->GetLoadedShare();
    if (share == loaded) return;
    loaded = share;
    mark->ring = width * Lerp(Least, 1, share);
    mark->color = share < 1 ? Theme::GetColor("orange") : ready;
}

void CrewRing::Describe(Class<CrewRing>&) {}
COMPONENT(CrewRing);

}  // namespace rovane
