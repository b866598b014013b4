#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// What a widget or effect sounds like when it appears: "GUI_Done". It is heard to its end though the widget
/// goes, and is silent until the sounds are here. Battles have a SoundManager, too.
class ScreenSound final : public Component {
public:
    std::string sound;
    float volume = 1;

    /// The same from code.
    static void Play(const std::string& name, float volume = 1);

    /// Music and the knock of buttons, once their pack is open.
    static void TakeClips();

    void OnEnable() override { Play(sound, volume); }
    static void Describe(Class<ScreenSound>& c);
};

}  // namespace rovane
