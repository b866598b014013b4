#include "app/settings/MusicPlayer.h"

#include "engine/audio/AudioSource.h"

namespace rovane {

constexpr float FadeStep = 0.1f;  // of the volume, and seconds between two steps

void MusicPlayer::OnCreate() {
    musicSource = GetObject().Get<AudioSource>();
    if (!musicSource) musicSource = GetObject().Add<AudioSource>();
    musicSource->loop = musicSource->isMusic = true;
    musicSource->volume = 0;
}

void MusicPlayer::SetVolume(float wanted) {
    volume = wanted;
    musicSource->volume = wanted;
}

void MusicPlayer::PlayMainThemeMusic() {
    if (musicSource->clip != mainThemeClip || !musicSource->IsPlaying()) CrossFadeMusic(mainThemeClip);
}

void MusicPlayer::PlayBattleMusic() {
    CrossFadeMusic(battleMusicClip);
}

void MusicPlayer::CrossFadeMusic(const Asset<AudioClip>& clip) {
    fade.Stop();  // two at once would pull the volume to and fro for ever
    fade = Run(CrossFade(clip));
}

Routine MusicPlayer::CrossFade(Asset<AudioClip> clip) {
    co_await FadeOutMusic();
    musicSource->clip = clip;
    co_await FadeInMusic();
}

// In real time: a paused battle fades, too.

Routine MusicPlayer::FadeOutMusic() {
    while (musicSource->volume > 0) {
        musicSource->volume -= FadeStep;
        co_await RealSeconds(FadeStep);
    }
    musicSource->Stop();
}

Routine MusicPlayer::FadeInMusic() {
    musicSource->Play();
    while (musicSource->volume < volume) {
        musicSource->volume = std::min(musicSource->volume + FadeStep, volume);
        co_await RealSeconds(FadeStep);
    }
}

}  // namespace rovane
