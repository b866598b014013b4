#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Stretches the effect on its object to the way of a shot.
class ParticleProjectileScale final : public Component {
public:
    void SetLengthScale(float length);  // never shorter than the effect itself

    void OnCreate() override;
    static void Describe(Class<ParticleProjectileScale>&) {}

private:
    float baseLengthScale = 1;
};

}  // namespace rovane
