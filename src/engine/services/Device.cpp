#include "engine/services/Device.h"

#include <SDL.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <sstream>

#include "core/FileTools.h"
#include "core/Host.h"
#include "core/Log.h"
#include "engine/render/Screen.h"
#include "engine/services/Platform.h"

namespace rovane::Device {

static constexpr std::string_view OwnPackage = "game.rovane";
static constexpr std::string_view OwnVersion = "1.0.0";
static constexpr std::string_view OwnVersionCode = "1";

static DeviceStandIn& StandIn() {
    return Single<Platform>().device;
}

// A file that cannot be read counts as empty, so the answer is "" and callers need no check of
// their own.
static std::string FirstLine(const std::string& file) {
    std::istringstream text(ReadFile(file).value_or(""));
    std::string line;
    std::getline(text, line);
    return line;
}

std::string GetModel() {
    return StandIn().model.empty() ? FirstLine("/sys/class/dmi/id/product_name") : StandIn().model;
}

std::string GetProcessor() {
    if (!StandIn().processor.empty()) return StandIn().processor;
    const std::string text = ReadFile("/proc/cpuinfo").value_or("");
    const std::size_t name = text.find("model name");
    if (name == text.npos) return "";
    const std::size_t from = std::min(text.find(": ", name) + 2, text.size());
    // Takes the rest of the line: "model name : X1" gives "X1". Without a line end the count is
    // still larger than what is left, and substr stops at the end.
    return text.substr(from, text.find('\n', from) - from);
}

std::string GetGraphics() {
    return StandIn().graphics.empty() ? Screen::GetGraphicsName() : StandIn().graphics;
}

int GetMemory() {
    if (StandIn().memory) return StandIn().memory;
    // The product is made in 64 bits before the shift, since bytes would overflow an int: 4194304
    // pages of 4096 bytes are 17179869184 bytes, or 16384 MB.
    return int(std::int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
}

int GetGraphicsMemory() {
    if (StandIn().graphicsMemory) return StandIn().graphicsMemory;
    // The driver writes bytes as decimal text: 8589934592 becomes 8192 MB. Drivers without this
    // file leave the text empty, which leads to the estimate.
    const std::string bytes = FirstLine("/sys/class/drm/card0/device/mem_info_vram_total");
    return bytes.empty() ? GetMemory() / 2
                         : int(std::atoll(bytes.c_str()) >> 20);  // most share the machine's
}

std::string GetLanguage() {
    if (!StandIn().language.empty()) return StandIn().language;
    // SDL may give null when it knows no locale. The list is one block, so one SDL_free releases
    // it, and the language must be copied out before that.
    SDL_Locale* const preferred = SDL_GetPreferredLocales();
    const std::string first = preferred && preferred->language ? preferred->language : "";
    SDL_free(preferred);
    return first;
}

bool IsOnline() {
    // The web service runs on this machine: only a script can cut the game off.
    return StandIn().isOnline;
}

std::string GetPackageName() {
    return std::string(OwnPackage);
}
std::string GetVersionName(std::string_view package) {
    return package.empty() || package == OwnPackage ? std::string(OwnVersion)
                                                    : StandIn().versions.Find(package);
}
std::string GetVersionCode(std::string_view package) {
    if (package.empty() || package == OwnPackage) return std::string(OwnVersionCode);
    const std::string name = StandIn().versions.Find(package);
    // The part before the first dot: "5.0" gives "5". A name without a dot is returned whole,
    // since substr takes npos as "to the end".
    return name.substr(0, name.find('.'));
}

Resolution GetResolution() {
    const DeviceStandIn& standIn = StandIn();
    const Vec2 screen = Screen::GetSize();
    // A stored 0 stands for the screen's own side, and width and height are decided apart. The 60
    // stays when there is no window or SDL knows no refresh rate.
    Resolution result{standIn.width ? standIn.width : int(screen.x),
                      standIn.height ? standIn.height : int(screen.y), 60};
    SDL_DisplayMode mode;
    if (SDL_Window* window = Screen::GetWindow();
        window && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0 &&
        mode.refresh_rate)
        result.refreshRate = mode.refresh_rate;
    return result;
}

void SetResolution(int width, int height) {
    // The screen's own size stays "the screen's", so that the picture follows when the window grows.
    const Vec2 screen = Screen::GetSize();
    // On a screen of 1920 by 1080, asking for 1920 by 1080 stores 0 and 0, while 1280 by 720 is
    // stored as it is. Negative sides become 0 too.
    const bool isWhole = width == int(screen.x) && height == int(screen.y);
    StandIn().width = isWhole ? 0 : std::max(0, width);
    StandIn().height = isWhole ? 0 : std::max(0, height);
    Screen::SetWorldSize(StandIn().width, StandIn().height);
}

int GetShaderDetail() {
    return StandIn().shaderDetail;
}
void SetShaderDetail(int detail) {
    StandIn().shaderDetail = detail;
}
int GetQuality() {
    return StandIn().quality;
}
void SetQuality(int level) {
    StandIn().quality = level;
}
int GetFrameRate() {
    return StandIn().frameRate;
}
void SetFrameRate(int framesPerSecond) {
    StandIn().frameRate = std::max(1, framesPerSecond);
}

void SetSleepTimeout(int seconds) {
    StandIn().sleepTimeout = seconds;
    // The value is kept even without a window, but the screen saver is left alone then.
    if (!Screen::GetWindow()) return;
    // How long the screen stays on is the player's own setting here; the game can only keep it on.
    if (seconds == NeverSleep)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

bool OpenPage(const std::string& address) {
    if (!IsWebAddress(address)) {
        Log::Warning("not opened, since it is no http or https address: " + address);
        return false;
    }
    // Listed whether or not a browser is started, so a run with opensPages off still records the
    // page and reports success.
    StandIn().pages.Add(address);
    // Starts the browser directly, with the address as one argument.
    return !StandIn().opensPages || SDL_OpenURL(address.c_str()) == 0;
}

void OpenStorePage(std::string_view package) {
    StandIn().pages.Add("store " + (package.empty() ? GetPackageName() : std::string(package)));
}

void Quit() {
    StandIn().isQuitting = true;
}
bool IsQuitting() {
    return StandIn().isQuitting;
}

}  // namespace rovane::Device
