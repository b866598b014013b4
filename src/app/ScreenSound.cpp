/*
 * Plays a named sound when its component is enabled or when code calls Play, and hands the music
 * and tap clips to those who play them. Both ways get their clips from BaseManager.
 */
#include "app/ScreenSound.h"

#include "app/BaseManager.h"
#include "app/settings/MusicPlayer.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "engine/audio/Audio.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/TapSound.h"

namespace rovane {

// Without a BaseManager in the scenes nothing plays, so a widget may be enabled where none stands.
void ScreenSound::Play(const std::string& name, float volume) {
    const Ref<BaseManager> app = Scenes::Find<BaseManager>();
    if (app) Audio::PlayOnScreen(app->LoadSound(name), volume);
}

void ScreenSound::TakeClips() {
    const Ref<BaseManager> app = BaseManager::Instance();
    const Ref<MusicPlayer> music = app->GetObject().Get<MusicPlayer>();
    music->battleMusicClip = app->LoadSound("Battle"_sound);
    music->mainThemeClip = app->LoadSound("Maintheme"_sound);
    Single<TapSound>().clip = app->LoadSound("GUI_Tap"_sound);
}

void ScreenSound::Describe(Class<ScreenSound>& c) {
    FIELD(sound).Naming(Names::Sound);
    FIELD(volume).Range(0, 1);
}
COMPONENT(ScreenSound);

}  // namespace rovane
