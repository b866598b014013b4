#pragma once

#include "app/settings/SettingsData.h"
#include "engine/services/Device.h"

namespace rovane {

/// The player's settings, kept among the saved values, and what they mean for the device.
class GameSettings {
public:
    SettingsData data;

    void LoadSettings();
    void WriteSettings() const;

    /// 0 to 2: how fine the picture is. `applyQuality`: also what shows only after a while, as shadows and
    /// resolution.
    void ApplyGraphicsLevel(int level, bool applyQuality);
    /// For the battle, which draws in a simpler way when its camera is far.
    void LimitShaderLod(int lod) const;
    void SetHalfResolution() const;
    void SetFullResolution() const;

private:
    void ApplyResolutionCap() const;

    int shaderLodCap = 500;
    Device::Resolution baseResolution;  // the screen's own
};

}  // namespace rovane
