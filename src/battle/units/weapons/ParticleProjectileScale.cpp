/*
 * Remembers the length scale the particles had at creation and multiplies every new length from
 * that, so an effect stretched many times over does not grow with each use.
 */
#include "battle/units/weapons/ParticleProjectileScale.h"

#include <algorithm>

#include "engine/render/Particles.h"

namespace rovane {

void ParticleProjectileScale::OnCreate() {
    if (const Ref<Particles> particles = GetObject().Get<Particles>())
        baseLengthScale = particles->lengthScale;
}

void ParticleProjectileScale::SetLengthScale(float length) {
    const Ref<Particles> particles = GetObject().Get<Particles>();
    if (particles && baseLengthScale != 0) particles->lengthScale = std::max(length, 1.0f) * baseLengthScale;
}

COMPONENT(ParticleProjectileScale);

}  // namespace rovane
