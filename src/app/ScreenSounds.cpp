/*
 * Gives the music player and the shared tap sound their clips, and plays interface sounds by their
 * short names.
 */
#include "app/ScreenSounds.h"

#include "app/BaseManager.h"
#include "app/settings/MusicPlayer.h"
#include "core/Host.h"
#include "engine/audio/Audio.h"
#include "engine/widgets/TapSound.h"

namespace rovane {

void ScreenSounds::TakeClips() {
    const Ref<BaseManager> app = BaseManager::Instance();
    const Ref<MusicPlayer> music = app->GetObject().Get<MusicPlayer>();
    music->battleMusicClip = app->LoadSound("Battle");
    music->mainThemeClip = app->LoadSound("Maintheme");
    Single<TapSound>().clip = app->LoadSound("Sound/GUI/GUI_Tap");
}

// The folder is added here: "GUI_Pay" loads "Sound/GUI/GUI_Pay", so callers pass the bare name.
void ScreenSounds::Play(const std::string& name) {
    Audio::PlayOnScreen(BaseManager::Instance()->LoadSound("Sound/GUI/" + name));
}

}  // namespace rovane
