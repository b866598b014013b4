#pragma once

#include <string>

#include "engine/render/Renderer.h"

namespace rovane {

/// An effect by name, from content/effects.json: smoke, muzzle flash, fire, dust. Unknown ones show nothing.
class Particles final : public Renderer {
public:
    std::string effect;
    bool playsOnStart = true;
    float lengthScale = 1;  // stretches it along z: a flame thrower's reach
    float sizeScale = 1;
    Color tint;

    void Play();  // from the start
    void Stop();  // what is in the air lives out
    bool IsPlaying() const;

    void OnEnable() override;
    void OnDisable() override;
    Bounds GetBounds() const override;
    static void Describe(Class<Particles>& c);

protected:
    void Draw(WorldPainter& painter) override;

private:
    float startTime = -1, stopTime = -1;
};

}  // namespace rovane
