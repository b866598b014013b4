/*
 * Paints the cameras through one ScreenPainter and hands the result to the window, to a file or to
 * the caller as bytes. Paint comes first in Draw and TakePicture: it takes the size from the
 * window, drops a lost context and makes the painter if there is none. Size, border and painter
 * are shared by all functions here, so ReadPicture and Write rely on the size that was just
 * painted. Without a window the same path ends in the offscreen picture.
 */
#include "engine/render/Screen.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "core/Log.h"
#include "engine/render/Theme.h"
#include "engine/render/gl/ScreenPainter.h"

namespace rovane::Screen {

namespace {

SDL_Window* window = nullptr;
int width = 1280, height = 720;
int border = 0;  // pixels of the window above and below the picture
Vec2 worldSize{0};
Margins margins;
ScreenPainter* painter = nullptr;  // made when something is drawn for the first time

// Counts the pixels that are really drawn, which on a dense display are more than the window was
// asked for. A drawable of 1000 by 1000 gives a height of 750 and a border of 125.
void FitIntoWindow() {
    int windowHeight = 0;
    SDL_GL_GetDrawableSize(window, &width, &windowHeight);
    height = FitHeight(width, windowHeight);
    border = (windowHeight - height) / 2;
}

/// On a small desk the window's title, or the buttons in its corners, would lie outside.
void FitOnDesk() {
    constexpr int title = 40;
    SDL_Rect desk;
    if (SDL_GetDisplayUsableBounds(0, &desk) != 0) return;
    // One factor for both sides keeps the shape, and it can shrink the window but not enlarge it.
    // A desk of 1280 by 400 leaves 360 for a height of 720, so the window becomes 640 by 360.
    const float share = std::min(float(desk.w) / float(width), float(desk.h - title) / float(height));
    if (share < 1) SetSize(int(float(width) * share), int(float(height) * share));
}

void Paint() {
    if (window) FitIntoWindow();
    // This has to come before the test for a painter: losing the context deletes the old one, and
    // the next line then makes its successor.
    if (gl::IsContextLost()) LoseContext();
    if (!painter) painter = new ScreenPainter;
    painter->Paint(width, height, worldSize);
}

}  // namespace

// The 3 that is added rounds the quarter up: a width of 1278 allows 959, not 958.
int FitHeight(int width, int height) {
    return std::min(height, (width * 3 + 3) / 4);
}

void SetSize(int newWidth, int newHeight) {
    width = std::clamp(newWidth, 16, 8192);
    height = std::clamp(newHeight, 16, 8192);
    // What the window really gets may differ; the next Paint reads it back.
    if (window) SDL_SetWindowSize(window, width, height);
}

Vec2 GetSize() {
    return {width, height};
}

// Places in the borders are not clamped. With a height of 750 and borders of 125, the window's top
// edge gives y = 875 and its middle 375.
Vec2 FromWindow(Vec2 share) {
    return {share.x * float(width), (1 - share.y) * float(height + 2 * border) - float(border)};
}

Vec2 GetCanvasSize() {
    // At 20 to 9 the width asks for a height of 864 only, so 1080 holds and the canvas is 2400
    // wide. At 4 to 3 it asks for 1440, and that wins.
    const float shape = float(width) / float(height), canvas = std::max(CanvasHeight, 1920 / shape);
    return {canvas * shape, canvas};
}

Margins GetSafeMargins() {
    return margins;
}

void SetSafeMargins(const Margins& next) {
    margins = next;
}

bool OpenWindow(const std::string& title) {
    // A second call keeps the window as it is, its title included.
    if (window) return true;
    if (!SDL_WasInit(SDL_INIT_VIDEO) && SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // What SDL falls back to would draw for nobody.
    const std::string driver = SDL_GetCurrentVideoDriver();
    if (driver == "offscreen" || driver == "dummy") {
        SDL_SetError("neither X nor Wayland answers");
        return false;
    }
    // SDL chooses the window's pixel format from these attributes, so they must be set before the
    // window is created.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // There is no window yet, so this changes just the two numbers that the next call takes.
    FitOnDesk();
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window)
        throw std::runtime_error(std::string("This display shows no OpenGL ES 3: ") + SDL_GetError());
    gl::EnsureContext();
    return true;
}

SDL_Window* GetWindow() {
    return window;
}

// Textures see by themselves that theirs was another one.
void LoseContext() {
    gl::EndContext();
    delete painter;
    painter = nullptr;
}

void Draw() {
    Paint();
    if (!window) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, painter->GetPicture().GetFrame());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // The copy below covers the picture alone; without clearing, the borders would show whatever
    // the back buffer held.
    if (border > 0) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glBlitFramebuffer(0, 0, width, height, 0, border, width, border + height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    SDL_GL_SwapWindow(window);
    painter->Prepare();
}

// Needs a painter that has painted at the present size, for width and height decide how much is
// read.
static std::vector<std::uint8_t> ReadPicture() {
    const std::size_t row = std::size_t(width) * 4;
    std::vector<std::uint8_t> read(row * std::size_t(height)), pixels(read.size());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, painter->GetPicture().GetFrame());
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    for (std::size_t y = 0; y < std::size_t(height); ++y)  // the first row that is read is the lowest
        std::copy_n(&read[(std::size_t(height) - 1 - y) * row], row, &pixels[y * row]);
    return pixels;
}

static bool Write(std::vector<std::uint8_t> pixels, const std::string& path) {
    // The surface borrows the pixels instead of copying them, so they have to live until it is
    // freed.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4,
                                                              SDL_PIXELFORMAT_RGBA32);
    // Dropping alpha makes half-clear places of the picture solid in the file.
    SDL_Surface* opaque = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGB24, 0);
    std::error_code error;
    // An error here is passed over: a bare file name has no folder to make, and where one is
    // really missing the save fails and is logged.
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
    const bool isWritten = (path.ends_with(".jpg") ? IMG_SaveJPG(opaque, path.c_str(), 85)
                                                   : IMG_SavePNG(opaque, path.c_str())) == 0;
    SDL_FreeSurface(opaque);
    SDL_FreeSurface(surface);
    if (!isWritten) Log::Warning("cannot write the picture " + path + ": " + SDL_GetError());
    return isWritten;
}

std::vector<std::uint8_t> TakePicture() {
    Paint();
    return ReadPicture();
}

bool SavePicture(const std::string& path) {
    try {
        return Write(TakePicture(), path);
    } catch (const std::runtime_error& error) {  // a machine that cannot draw at all
        Log::Warning(error.what());
        return false;
    }
}

Cost GetWorldCost() {
    return painter ? painter->GetWorldCost() : Cost();
}

// Goes past Paint, so the size stays as last set or measured, whatever the window has become
// since.
bool SavePictureOf(const std::vector<Ref<Object>>& roots, Vec3 point, float distance,
                   const std::string& path) {
    try {
        if (!painter) painter = new ScreenPainter;
        painter->PaintStill(roots, point, distance, width, height);
        return Write(ReadPicture(), path);
    } catch (const std::runtime_error& error) {
        Log::Warning(error.what());
        return false;
    }
}

void SetWorldSize(int newWidth, int newHeight) {
    worldSize = {newWidth, newHeight};
}

std::string GetGraphicsName() {
    // OpenGL answers only with a current context, and this may be asked before anything has been
    // drawn.
    gl::EnsureContext();
    return reinterpret_cast<const char*>(glGetString(GL_RENDERER));
}

}  // namespace rovane::Screen
