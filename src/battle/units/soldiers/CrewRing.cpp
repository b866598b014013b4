/*
 * Shows on a ground mark how far a soldier's weapon is loaded, by the ring's width and colour.
 */
#include "battle/units/soldiers/CrewRing.h"

#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Maths.h"
#include "engine/render/GroundMark.h"
#include "engine/render/Theme.h"

namespace rovane {

void CrewRing::OnCreate() {
    mark = GetObject().Get<GroundMark>();
    soldier = GetObject().GetInParents<SoliderBase>();
    if (!mark) return;
    // The mark's own colour and width stand for a full load; OnFrame works from them.
    ready = mark->color;
    width = mark->ring;
}

void CrewRing::OnFrame() {
    constexpr float Least = 0.5f;  // of the ring's width
    if (!mark || !soldier) return;
    const bool isSeen = !soldier->unitVisual || soldier->unitVisual->IsShown();
    // Updated before the weapon is looked at, so a soldier without one still has its ring hidden
    // on death or aboard a vehicle.
    mark->isShown = isSeen && !soldier->IsDead() && !soldier->IsOnVehicle;
    if (!soldier->unitWeapon) return;
    const float share = soldier->unitWeapon->GetLoadedShare();
    if (share == loaded) return;
    loaded = share;
    // Half loaded gives 0.75 of the width, empty gives 0.5, so the ring never vanishes through
    // lack of load.
    mark->ring = width * Lerp(Least, 1, share);
    mark->color = share < 1 ? Theme::GetColor("orange") : ready;
}

void CrewRing::Describe(Class<CrewRing>&) {}
COMPONENT(CrewRing);

}  // namespace rovane
