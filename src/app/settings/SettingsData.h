#pragma once

#include <string>

namespace rovane {

/// What the player has set on this device.
struct SettingsData {
    float MusicVolume = 1;  // 0 to 1
    float SoundVolume = 1;
    int GraphicLevel = 0;  // 0 to 2
    bool GoreEffect = true;
    bool AutoPlayMessage = false;
    std::string Language;  // empty until one is chosen

    bool operator==(const SettingsData&) const = default;
};

}  // namespace rovane
