/*
 * Fills `data` from the saved values, writes it back, and turns a graphics level into calls on the
 * device. LoadSettings has to run first, since it notes the screen's own size, from which full,
 * half and capped resolution are set. ApplyGraphicsLevel then fixes `shaderLodCap`, the ceiling
 * that LimitShaderLod keeps to. Loading applies nothing to the device, and applying a level saves
 * nothing: the caller does each step.
 */
#include "app/settings/GameSettings.h"

#include <algorithm>
#include <array>

#include "app/content/Localization.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Saved.h"

namespace rovane {

/// "Adreno" and a number whose first two digits lie in these ranges.
static bool IsAdreno(std::string_view name, std::string_view first, std::string_view second) {
    constexpr std::string_view maker = "Adreno ";
    const auto lies = [&](std::size_t place, std::string_view range) {
        const char digit = name[maker.size() + place];
        return digit >= range[0] && digit <= range[1];
    };
    // The length is tested before a digit is read. With "56" and "34", "Adreno 530" passes: 5 lies
    // in 5 to 6, 3 in 3 to 4, and 0 is a digit. "Adreno 53" is too short.
    return name.starts_with(maker) && name.size() >= maker.size() + 3 && lies(0, first) && lies(1, second) &&
           lies(2, "09");
}

/// A PC's own card, and not a processor that draws by itself.
static bool IsPcCard(std::string_view name) {
    return std::ranges::any_of(std::array{"NVIDIA", "GeForce", "Radeon", "AMD", "Intel"},
                               [&](const char* maker) { return name.find(maker) != name.npos; });
}

/// What a device can bear, as far as it is known; the player can choose another level.
static int GuessGraphicsLevel() {
    const std::string graphics = Device::GetGraphics();
    const int memory = Device::GetMemory();
    Log::Info("Model: " + Device::GetModel());
    Log::Info("CPU: " + Device::GetProcessor());
    Log::Info("GPU: " + graphics);
    Log::Info(Format("SRAM: {0}", memory));
    Log::Info(Format("VRAM: {0}", Device::GetGraphicsMemory()));

    // Exactly 2048 is not enough.
    const bool hasRoom = memory > 2048;
    // The first match decides. With room, "Adreno 530" gives 2, "Adreno 512" gives 1 and "Adreno
    // 430" gives 1. Without room every path ends at 0, as does an unknown name.
    if (IsAdreno(graphics, "56", "34") && hasRoom) return 2;
    if (IsAdreno(graphics, "56", "12")) return hasRoom ? 1 : 0;
    if (IsAdreno(graphics, "34", "23") && hasRoom) return 1;
    return IsPcCard(graphics) && hasRoom ? 2 : 0;
}

void GameSettings::LoadSettings() {
    baseResolution = Device::GetResolution();
    // Either key counts as an earlier start; the device is then neither examined nor logged.
    const bool isFirstStart = !Saved::Has("GraphicLvl") && !Saved::Has("GraphicLevel");
    const int usualLevel = isFirstStart ? GuessGraphicsLevel() : 0;
    data.MusicVolume = Saved::GetFloat("MusicVol", 1);
    data.SoundVolume = Saved::GetFloat("SoundVol", 1);
    data.GraphicLevel = Saved::GetInt("GraphicLvl", usualLevel);
    data.GoreEffect = Saved::GetInt("GoreEff", 1) > 0;
    data.AutoPlayMessage = Saved::GetInt("AutoPlayMsg", 0) > 0;
    data.Language =
        Saved::Has("Lang") ? Saved::GetText("Lang") : Localization::FindLanguage(Device::GetLanguage());
}

// The keys have to match those of LoadSettings. Flags are stored as 1 or 0, which it reads back
// with `> 0`.
void GameSettings::WriteSettings() const {
    Saved::SetFloat("MusicVol", data.MusicVolume);
    Saved::SetFloat("SoundVol", data.SoundVolume);
    Saved::SetInt("GraphicLvl", data.GraphicLevel);
    Saved::SetInt("GoreEff", data.GoreEffect);
    Saved::SetText("Lang", data.Language);
    Saved::SetInt("AutoPlayMsg", data.AutoPlayMessage);
}

void GameSettings::ApplyGraphicsLevel(int level, bool applyQuality) {
    struct Level {
        int shaderLod, frameRate, quality;
    };
    static constexpr Level levels[] = {{200, 30, 0}, {300, 30, 3}, {500, 60, 4}};
    data.GraphicLevel = level;
    // A level outside the table leaves the cap, frame rate and quality as they were.
    if (level >= 0 && level < int(std::size(levels))) {
        shaderLodCap = levels[level].shaderLod;
        Device::SetFrameRate(levels[level].frameRate);
        if (applyQuality) Device::SetQuality(levels[level].quality);
    }
    Device::SetShaderDetail(shaderLodCap);
    if (applyQuality) ApplyResolutionCap();
}

void GameSettings::ApplyResolutionCap() const {
    constexpr int highest = 1080;
    if (baseResolution.height <= highest) return SetFullResolution();
    const Device::Resolution now = Device::GetResolution();
    // Multiplied before dividing, to keep the proportions in whole numbers: 2560 x 1440 becomes
    // 2560 * 1080 / 1440 = 1920 by 1080. Once capped, a second call gives the same size.
    Device::SetResolution(now.width * highest / now.height, highest);
}

void GameSettings::LimitShaderLod(int lod) const {
    // With a cap of 300, a wish for 500 gives 300 and one for 200 gives 200.
    const int limited = std::min(lod, shaderLodCap);
    if (limited != Device::GetShaderDetail()) Device::SetShaderDetail(limited);
}

void GameSettings::SetHalfResolution() const {
    // Halves the screen's own size, not the present one, so calling it twice does not quarter the
    // picture.
    Device::SetResolution(baseResolution.width / 2, baseResolution.height / 2);
}

void GameSettings::SetFullResolution() const {
    Device::SetResolution(baseResolution.width, baseResolution.height);
}

}  // namespace rovane
