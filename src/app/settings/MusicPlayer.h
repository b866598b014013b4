#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Object.h"

namespace rovane {

class AudioSource;

/// The one piece of music that plays all the time, faded from the main theme to the battle's and back.
class MusicPlayer final : public Component {
public:
    Asset<AudioClip> battleMusicClip, mainThemeClip;

    void PlayMainThemeMusic();  // goes on when it plays already
    void PlayBattleMusic();
    void StopMusic() { CrossFadeMusic(nullptr); }
    void SetVolume(float volume);                      // 0 to 1, heard at once
    void SetTarget(float wanted) { volume = wanted; }  // where the next fade ends

    void OnCreate() override;

private:
    void CrossFadeMusic(const Asset<AudioClip>& clip);
    Routine CrossFade(Asset<AudioClip> clip);
    Routine FadeOutMusic();
    Routine FadeInMusic();

    Ref<AudioSource> musicSource;
    RoutineRef fade;
    float volume = 1;
};

}  // namespace rovane
