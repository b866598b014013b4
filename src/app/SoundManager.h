#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Object.h"

namespace rovane {

class AudioSource;

/// Plays the short sounds of a battle, and keeps it from drowning in repeats: each group of sounds has a
/// limit. Lives with the battle; callers play nothing when there is no `instance`.
class SoundManager final : public Component {
public:
    static inline Ref<SoundManager> instance;
    static float SFXVolume;  // 0 to 1; the settings popup changes it while one hears the result

    /// Once on the source, unless the sound's group is at its limit or unknown.
    void PlayLimited(const std::string& name, const Ref<AudioSource>& source);
    /// The same at a place in the world, at full volume.
    void PlayAtPoint(const std::string& name, Vec3 point);
    /// For a sound that loops: what its source has played no longer counts. Does not stop the source.
    void ReleaseLoopShots(const std::string& name, const Ref<AudioSource>& source);  // called by nothing
    /// The battle goes on behind its result, but nobody hears its bells and fights any more.
    void FadeOut();
    Asset<AudioClip> GetClip(const std::string& name);
    int CountActiveShots(const std::string& group);  // drops those whose time is over

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    static void Describe(Class<SoundManager>& c);

private:
    /// A play that still counts against the limit of its group.
    struct ShotRecord {
        Ref<AudioSource> AudioSrc;  // none: played at a point
        std::string SFXGrp;
        float Time;  // seconds left
    };
    bool TakeShot(const std::string& name, const Ref<AudioSource>& source);

    std::vector<ShotRecord> shots;
    Dict<Asset<AudioClip>> clipCache;
};

}  // namespace rovane
