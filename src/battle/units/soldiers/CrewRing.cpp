#include "battle/units/soldiers/CrewRing.h"

#include "battle/units/UnitBase.h"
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
    if (unit->IsDead()) mark->isShown = false;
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
