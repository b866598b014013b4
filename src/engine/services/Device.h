#pragma once

#include <string>
#include <string_view>

/// The machine that the game runs on, and what the game asks of it.
namespace rovane::Device {

struct Resolution {
    int width = 0, height = 0, refreshRate = 0;
    bool operator==(const Resolution&) const = default;
};

std::string GetModel();
std::string GetProcessor();
std::string GetGraphics();  // the graphics processor's name
int GetMemory();            // MB
int GetGraphicsMemory();    // MB
std::string GetLanguage();  // that the player has chosen for all programs, as a code: "vi"
bool IsOnline();

std::string GetPackageName();                               // our own
std::string GetVersionName(std::string_view package = "");  // "" for a package that is not installed
std::string GetVersionCode(std::string_view package = "");  // ours unless another is named
inline constexpr std::string_view GamesServicePackage = "games.service";

/// Of the 3D picture: widgets stay sharp and screen points keep their meaning.
Resolution GetResolution();
void SetResolution(int width, int height);
int GetShaderDetail();  // a shader asking for more is drawn in a simpler way
void SetShaderDetail(int detail);
int GetQuality();
void SetQuality(int level);
int GetFrameRate();
void SetFrameRate(int framesPerSecond);
inline constexpr int NeverSleep = -1;
void SetSleepTimeout(int seconds);

/// Shows a page in the player's browser: http and https only, false for all else.
bool OpenPage(const std::string& address);
/// Shows a program's page in the device's store. A PC has no store: the page is only listed.
void OpenStorePage(std::string_view package = "");  // ours unless another is named
/// Ends the program after this frame.
void Quit();
bool IsQuitting();

}  // namespace rovane::Device
