/*
 * Takes a health bar from the pool, ties it to one UnitHealth and redraws it when that reports
 * damage. CreatProgressBar hands over to Follow, which sets look, size and target, and then Listen
 * subscribes. The subscription goes with the bar's being enabled: OnDisable ends it and OnEnable
 * renews it for the same health. Once the health or the target is gone, OnFrame returns the bar to
 * the pool.
 */
#include "battle/screen/UnitHealthProgressBar.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "engine/physics/BoxCollider.h"
#include "engine/widgets/FollowTarget.h"
#include "engine/widgets/Slider.h"
#include "ui/tools/DebugLog.h"

namespace rovane {

Ref<UnitHealthProgressBar> UnitHealthProgressBar::CreatProgressBar(const Ref<UnitHealth>& unitHealth,
                                                                   const Ref<Object>& original,
                                                                   const Ref<Object>& panel) {
    if (!unitHealth) {
        DebugLog::Log("unit health null");
        return nullptr;
    }
    const Ref<Object> made = ObjectPoolManager::Spawn(original, Vec3(0), {}, panel);
    const Ref<UnitHealthProgressBar> bar = made ? made->Get<UnitHealthProgressBar>() : nullptr;
    if (bar) bar->Follow(unitHealth);
    return bar;
}

void UnitHealthProgressBar::Follow(const Ref<UnitHealth>& unitHealth) {
    // Read once, before any change: a bar used again may still have a vehicle's width, which must
    // not pass for the template's.
    if (width <= 0) width = hpBar->width;
    curUnitHealth = unitHealth;
    const Ref<UnitBase> unit = unitHealth->myUnit;
    const bool isZombie = unit && unit->IsZombie();
    constexpr float InHorde = 0.7f;  // its size: twenty bars would hide who bears them
    hpBar->style = isZombie ? "hpZombie" : "hpOurs";
    const bool isVehicle = unit && unit->unitType == UnitType::VEHICLE;
    const Ref<BoxCollider> body = isVehicle ? unit->GetObject().Get<BoxCollider>() : nullptr;
    // A vehicle whose box is 2.5 wide gets 38 * 2.5 = 95. One without a box keeps the template's
    // width.
    hpBar->width = body ? vehicleMetre * body->GetSize().x : width;
    followTarget->SetTarget(unitHealth->GUIHP3DAnchor ? unitHealth->GUIHP3DAnchor : &unitHealth->GetObject());
    GetObject().SetLocalScale(Vec3(isZombie ? InHorde : 1));
    Listen();
}

void UnitHealthProgressBar::Listen() {
    if (!curUnitHealth) return;
    // Follow and OnEnable both come here; removing first leaves one subscription, not two. The
    // sync afterwards catches up on damage taken while the bar was off.
    curUnitHealth->RemoveDamageTakenListener(this);
    curUnitHealth->AddDamageTakenListener(this, [this] { SyncHP(); });
    SyncHP();
}

void UnitHealthProgressBar::SyncHP() {
    if (curUnitHealth) hpBar->Set(curUnitHealth->GetHpRatio());
}

void UnitHealthProgressBar::OnEnable() {
    Listen();
}

void UnitHealthProgressBar::OnDisable() {
    if (curUnitHealth) curUnitHealth->RemoveDamageTakenListener(this);
}

void UnitHealthProgressBar::OnFrame() {
    if (!curUnitHealth || !followTarget->target) {
        // Forgotten before the despawn, so the bar does not take up its old health when it is next
        // enabled.
        curUnitHealth = nullptr;
        return ObjectPoolManager::Despawn(&GetObject());
    }
    // Hidden but not given back: the health is kept, so OnEnable can listen to it again.
    if (!curUnitHealth->IsActiveAndEnabled()) GetObject().SetActive(false);
}

void UnitHealthProgressBar::Describe(Class<UnitHealthProgressBar>& c) {
    FIELD(followTarget).Needed();
    FIELD(hpBar).Needed();
    FIELD(vehicleMetre).Range(1, 1000);
}
COMPONENT(UnitHealthProgressBar);

}  // namespace rovane
