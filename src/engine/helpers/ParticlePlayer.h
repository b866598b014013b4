#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Lets data play the particles beside it.
class ParticlePlayer final : public Component {
public:
    void Play();
    static void Describe(Class<ParticlePlayer>& c);
};

}  // namespace rovane
