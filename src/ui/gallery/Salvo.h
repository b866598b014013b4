#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Plays the effect on its object again and again.
class Salvo final : public Component {
public:
    float every = 1;  // seconds
    float delay = 0;  // until the first one

    void OnEnable() override { left = delay; }
    void OnFrame() override;
    static void Describe(Class<Salvo>& c);

private:
    float left = 0;
};

}  // namespace rovane
