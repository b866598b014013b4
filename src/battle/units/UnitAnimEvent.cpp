/*
 * Passes the calls of attack clips on to the weapon and shows or hides the arrow in the unit's
 * hand. The unit is reached through the weapon, so without a weapon each call does nothing.
 */
#include "battle/units/UnitAnimEvent.h"

#include "battle/units/UnitAnimation.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/weapons/UnitWeapon.h"

namespace rovane {

void UnitAnimEvent::OnCreate() {
    if (!weapon) weapon = GetObject().GetInParents<UnitWeapon>();
}

void UnitAnimEvent::HitEvent(int) {
    if (weapon) weapon->OnHitEvent();
}

void UnitAnimEvent::NewArrow(int) {
    const Ref<UnitBase> unit = weapon ? weapon->myUnitBase : nullptr;
    // PlayAction has hidden the arrow; a late clip must not bring it back.
    if (unit && unit->unitAnimation && unit->unitAnimation->IsActing()) return;
    ShowArrow(true);
}

void UnitAnimEvent::LostArrow(int) {
    ShowArrow(false);
    if (weapon) weapon->OnArrowReleased();
}

void UnitAnimEvent::ShowArrow(bool isShown) {
    const Ref<UnitBase> unit = weapon ? weapon->myUnitBase : nullptr;
    if (unit && unit->unitVisual && unit->unitVisual->arrow) unit->unitVisual->arrow->SetActive(isShown);
}

void UnitAnimEvent::Describe(Class<UnitAnimEvent>& c) {
    FIELD(weapon);
    METHOD(HitEvent);
    METHOD(NewArrow);
    METHOD(LostArrow);
}
COMPONENT(UnitAnimEvent);

}  // namespace rovane
