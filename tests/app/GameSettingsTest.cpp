/*
 * Checks how the settings get their first values from the device, how they are stored and read
 * back, and how they act on resolution, frame rate and shader detail. Where a table of devices is
 * used, each row has a scene of its own, so that nothing stored in one row reaches the next. The
 * device is filled in before LoadSettings, which reads it.
 */
#include "app/settings/GameSettings.h"

#include "TestScene.h"
#include "core/Saved.h"

namespace rovane {
namespace {

TEST(GameSettings, guess_the_graphics_level_from_a_device_that_is_new) {
    // Model and memory both count: an Adreno 618 gives 1 with 3000 but 0 with 2048. A name that is
    // not recognised gives 0 however much memory there is, as the Adreno 660 shows. It must also
    // fit from its beginning and in full: neither "An Adreno 540" nor "Adreno 54" passes for an
    // Adreno 540.
    const struct {
        const char* graphics;
        int memory, level;
    } cases[] = {{"Adreno 540", 4096, 2},
                 {"Adreno 530", 2048, 0},
                 {"Adreno 618", 3000, 1},
                 {"Adreno 618", 2048, 0},
                 {"Adreno 430", 3000, 1},
                 {"Adreno 430", 1024, 0},
                 {"Adreno 640", 8000, 2},
                 {"Adreno 660", 8000, 0},
                 {"An Adreno 540", 8000, 0},
                 {"Adreno 54", 8000, 0},
                 {"Mali-G71", 8000, 0},
                 {"NVIDIA GeForce GTX 1650/PCIe/SSE2", 16000, 2},
                 {"llvmpipe (LLVM 15.0.6, 256 bits)", 16000, 0}};
    for (const auto& each : cases) {
        TestScene scene;
        scene.platform.device.graphics = each.graphics;
        scene.platform.device.memory = each.memory;
        GameSettings settings;
        settings.LoadSettings();
        EXPECT_EQ(settings.data.GraphicLevel, each.level) << each.graphics << " with " << each.memory;

        Saved::SetInt("GraphicLevel", 1);  // of an earlier version: the player has been here before
        settings.LoadSettings();
        // Neither the stored 1 nor a new guess is used: even the Adreno 540 with 4096, which has
        // just given 2, now gets 0.
        EXPECT_EQ(settings.data.GraphicLevel, 0);
    }
}

TEST(GameSettings, speak_the_device_s_language_until_the_player_chooses_one) {
    const struct {
        const char *code, *language;
    } cases[] = {{"vi", "Vietnamese"}, {"en", ""}, {"fr", ""}};
    // Of these codes only "vi" leads to a language; the others leave it empty, which means that
    // none is chosen. A stored choice wins over the device in every row, also over "vi".
    for (const auto& each : cases) {
        TestScene scene;
        scene.platform.device.language = each.code;
        GameSettings settings;
        settings.LoadSettings();
        EXPECT_EQ(settings.data.Language, each.language) << each.code;
        Saved::SetText("Lang", "English");
        settings.LoadSettings();
        EXPECT_EQ(settings.data.Language, "English") << each.code;
    }
}

TEST(GameSettings, are_kept) {
    TestScene scene;
    GameSettings first;
    first.LoadSettings();
    EXPECT_EQ(first.data, SettingsData());
    first.data = {.MusicVolume = 0.25f,
                  .SoundVolume = 0.5f,
                  .GraphicLevel = 2,
                  .GoreEffect = false,
                  .AutoPlayMessage = true,
                  .Language = "Vietnamese"};
    first.WriteSettings();
    // A second object has only the stored values to go by, so equality shows that each field made
    // the way there and back.
    GameSettings second;
    second.LoadSettings();
    EXPECT_EQ(second.data, first.data);
}

// The height is capped at 1080 and the width follows in proportion: 2960 × 1080 / 1440 = 2220.
// Smaller screens are not enlarged. Half resolution starts from the screen and not from the capped
// picture: 1440 / 2 = 720, where 1080 / 2 would give 540.
TEST(GameSettings, cap_the_picture_but_not_the_screen) {
    const struct {
        int width, height, cappedWidth, cappedHeight;
    } cases[] = {{2960, 1440, 2220, 1080}, {1920, 1080, 1920, 1080}, {1280, 720, 1280, 720}};
    for (const auto& each : cases) {
        TestScene scene;
        scene.platform.device.width = each.width;
        scene.platform.device.height = each.height;
        GameSettings settings;
        settings.LoadSettings();
        settings.ApplyGraphicsLevel(2, true);
        EXPECT_EQ(Device::GetResolution().width, each.cappedWidth);
        EXPECT_EQ(Device::GetResolution().height, each.cappedHeight);
        EXPECT_EQ(Device::GetFrameRate(), 60);
        settings.SetHalfResolution();
        EXPECT_EQ(Device::GetResolution().height, each.height / 2);
    }
}

// Level 1 sets an upper limit of 300: a wish for 400 is cut to it, one for 250 is met. An unknown
// level such as 7 must still lead to a usable detail and lifts the 250 back to 300.
TEST(GameSettings, limit_the_detail_that_a_battle_asks_for) {
    TestScene scene;
    GameSettings settings;
    settings.ApplyGraphicsLevel(1, false);
    settings.LimitShaderLod(400);
    EXPECT_EQ(Device::GetShaderDetail(), 300);
    settings.LimitShaderLod(250);
    EXPECT_EQ(Device::GetShaderDetail(), 250);
    settings.ApplyGraphicsLevel(7, true);  // stored by another version
    EXPECT_EQ(Device::GetShaderDetail(), 300);
}

}  // namespace
}  // namespace rovane
