#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class AudioSource;

/// The sound of a driving vehicle, on the effect that it drives with. It starts out loud and goes on softly,
/// and of a column one engine is heard: several together drone.
class EngineVoice final : public Component {
public:
    float softAfter = 4;  // seconds
    float softVolume = 0.4f;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(Class<EngineVoice>& c);

private:
    static inline Ref<EngineVoice> heard;

    Ref<AudioSource> source;
    float volume = 1;   // of the source, as the template has it
    float driving = 0;  // seconds
};

}  // namespace rovane
