/*
 * Passes Play on to the Particles of its object, which must have one.
 */
#include "engine/helpers/ParticlePlayer.h"

#include "engine/render/Particles.h"

namespace rovane {

void ParticlePlayer::Play() {
    GetObject().Get<Particles>()->Play();
}

void ParticlePlayer::Describe(Class<ParticlePlayer>& c) {
    METHOD(Play);
}
COMPONENT(ParticlePlayer);

}  // namespace rovane
