/*
 * Keeps a marker over a unit and refills the unit's health on Activate: InitUnit makes the marker
 * once and stores it in highlight, Die and OnDisable hide it, and OnEnable shows it if
 * showHightlight is set.
 */
#include "battle/units/UnitTarget.h"

#include "app/BaseManager.h"
#include "battle/units/UnitHealth.h"
#include "core/CodeName.h"

namespace rovane {

void UnitTarget::Activate() {
    if (unitHealth) unitHealth->HP = unitHealth->MaxHP;
    InitUnit();
}

void UnitTarget::InitUnit() {
    UnitBase::InitUnit();
    // InitUnit can run again for a later life, so a marker that exists is kept instead of a second
    // being stacked on it.
    if (highlight || !showHightlight) return;
    const Ref<Object> marker =
        BaseManager::Instance()->LoadAsset<Object>("FX1/Prefabs/FX_MISC_Favorite_Point"_template);
    if (!marker) return;
    highlight = Instantiate(marker, &GetObject());
    highlight->SetPosition(GetObject().GetPosition() + Vec3(0, modelHeight, 0));
    highlight->SetRotation(GetObject().GetRotation());
    highlight->SetLocalScale(Vec3(1));
}

void UnitTarget::Die() {
    if (IsDead()) return;
    UnitBase::Die();
    if (highlight) highlight->SetActive(false);
}

void UnitTarget::OnEnable() {
    if (highlight && showHightlight) highlight->SetActive(true);
}

void UnitTarget::OnDisable() {
    if (highlight) highlight->SetActive(false);
}

void UnitTarget::Describe(Class<UnitTarget>& c) {
    c.Base<UnitBase>();
    FIELD(modelHeight);
    FIELD(showHightlight);
    METHOD(Activate);
}
COMPONENT(UnitTarget);

}  // namespace rovane
