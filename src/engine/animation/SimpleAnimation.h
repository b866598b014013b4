#pragma once

#include "engine/animation/AnimatorAsset.h"
#include "engine/animation/ClipPlayer.h"

namespace rovane {

/// Plays one clip of an animator file, without states.
class SimpleAnimation final : public ClipPlayer {
public:
    Asset<AnimatorAsset> clips;
    std::string clip;  // none: the first one
    bool loops = false;
    bool playsOnEnable = true;

    void Play();  // from the start
    void Stop();
    bool IsPlaying() const;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<SimpleAnimation>& c);

private:
    void Step(float seconds) override;

    Asset<AnimatorAsset> playing;
};

}  // namespace rovane
