#pragma once

#include "engine/render/ParticleEffect.h"
#include "engine/render/Renderer.h"

namespace rovane {

/// Plays an effect at its object: smoke, muzzle flash, fire, dust. Without one it shows nothing.
class Particles final : public Renderer {
public:
    Asset<ParticleEffect> effect;
    bool playsOnEnable = true;
    float lengthScale = 1;  // of streaks: the way of a shot
    float sizeScale = 1;
    Color tint;

    void Play();  // from the start
    void Stop();  // what is in the air lives out
    bool IsPlaying() const;

    void OnEnable() override;
    void OnMoved() override;
    Bounds GetBounds() const override;
    static void Describe(Class<Particles>& c);

protected:
    void Draw(WorldPainter& painter) override;

private:
    void DrawOne(WorldPainter& painter, const ParticleEffect::Source& source, int number, float age) const;

    float startTime = -1e9f, stopTime = -1e9f;  // game time
    int seed = 0;
    bool flashes = true;  // not so soon after another explosion
    Vec3 lastPosition{0}, velocity{0};
    float lastMove = 0;
};

}  // namespace rovane
