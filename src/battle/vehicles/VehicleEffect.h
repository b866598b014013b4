#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class VehicleUnit;

/// On a vehicle's model: its dust and smoke, and the names of its other effects and sounds.
class VehicleEffect final : public Component {
public:
    using Names = List<std::string>;
    List<Ref<Object>> wheels = List<Ref<Object>>::Empty();
    Names MovingParticles = Names::Empty(), StopingParticles = Names::Empty();
    std::string FX_Die;
    Names SFX_Die = Names::Empty(), SFX_Selected = Names::Empty();  // one of them, at random

    void ShowMovingEffects(bool isShown);
    void ShowStoppingEffects(bool isShown);
    Ref<VehicleUnit> GetVehicle() const { return vehicle; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;
    static void Describe(Class<VehicleEffect>& c);

private:
    List<Ref<Object>> SpawnEffects(const Names& names) const;

    List<Ref<Object>> movingEffects, stoppingEffects;
    Ref<VehicleUnit> vehicle;
};

}  // namespace rovane
