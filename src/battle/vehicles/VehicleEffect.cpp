/*
 * Takes a vehicle model's moving and stopping effects from the object pool once, then only
 * switches them on and off. OnCreate fills the two lists, the Show methods toggle them, and
 * OnDestroy gives the objects back.
 */
#include "battle/vehicles/VehicleEffect.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/vehicles/VehicleUnit.h"

namespace rovane {

namespace {

void Show(const List<Ref<Object>>& effects, bool isShown) {
    for (const Ref<Object>& effect : effects)
        if (effect) effect->SetActive(isShown);
}

}  // namespace

void VehicleEffect::OnCreate() {
    vehicle = GetObject().GetInParents<VehicleUnit>();
    movingEffects = SpawnEffects(MovingParticles);
    stoppingEffects = SpawnEffects(StopingParticles);
}

// Empty names and effects that could not be spawned are left out, so the result may be shorter
// than the list of names.
List<Ref<Object>> VehicleEffect::SpawnEffects(const Names& names) const {
    List<Ref<Object>> effects = List<Ref<Object>>::Empty();
    for (const std::string& name : names) {
        if (name.empty()) continue;
        const Ref<Object> effect =
            ObjectPoolManager::SpawnByPath("FX1/Prefabs/" + name, Vec3(0), {}, &GetObject());
        if (!effect) continue;
        // A pooled object can come back with the scale of its last use.
        effect->SetLocalScale(Vec3(1));
        effect->name = name;
        effects.Add(effect);
    }
    return effects;
}

// Both kinds start hidden each time the model is enabled, whatever was showing before.
void VehicleEffect::OnEnable() {
    ShowMovingEffects(false);
    ShowStoppingEffects(false);
}

void VehicleEffect::ShowMovingEffects(bool isShown) {
    Show(movingEffects, isShown);
}
void VehicleEffect::ShowStoppingEffects(bool isShown) {
    Show(stoppingEffects, isShown);
}

// Returned to the pool, as they were borrowed from there.
void VehicleEffect::OnDestroy() {
    for (const List<Ref<Object>>& effects : {movingEffects, stoppingEffects})
        for (const Ref<Object>& effect : effects)
            if (effect) ObjectPoolManager::Despawn(effect);
}

void VehicleEffect::Describe(Class<VehicleEffect>& c) {
    FIELD(wheels);
    FIELD(MovingParticles);
    FIELD(StopingParticles);
    FIELD(FX_Die);
    FIELD(SFX_Die).Naming(rovane::Names::Sound);
    FIELD(SFX_Selected).Naming(rovane::Names::Sound);
}
COMPONENT(VehicleEffect);

}  // namespace rovane
