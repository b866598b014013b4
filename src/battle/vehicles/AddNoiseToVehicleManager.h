#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class VehicleUnit;

/// Lets a mission make vehicles loud, so that zombies come, and quiet again.
class AddNoiseToVehicleManager final : public Component {
public:
    float NoiseRange = 30;
    List<std::string> ListIDVehicle = List<std::string>::Empty();  // for the two "with id"

    void AddToAll();
    void AddToVehicleWithID();
    void RemoveAllNoise();
    void RemoveNoiseWithID();

    static void Describe(Class<AddNoiseToVehicleManager>& c);

private:
    void AddNoise(const VehicleUnit& vehicle) const;
    bool IsListed(const VehicleUnit& vehicle) const;
};

}  // namespace rovane
