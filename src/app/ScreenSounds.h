#pragma once

#include <string>

/// What screens say, and the music. Battles have a SoundManager, too.
namespace rovane::ScreenSounds {

/// Music and the knock of buttons, once their pack is open.
void TakeClips();

/// "GUI_Pay": once, the same everywhere. Widgets that appear with a sound have an AudioSource instead.
void Play(const std::string& name);

}  // namespace rovane::ScreenSounds
