#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/Ref.h"
#include "core/Vec.h"

struct SDL_Window;

namespace rovane {
class Object;
}

/// The window, or the offscreen picture in its place. Its size is known from the start; the drawing context
/// is made when something is drawn for the first time, so runs and tests that ask for no picture need none.
namespace rovane::Screen {

void SetSize(int width, int height);  // pixels; the window's own once there is one
Vec2 GetSize();
/// No device that people hold sideways is higher than 4 to 3. A higher window shows borders above and below a
/// picture of this height.
int FitHeight(int width, int height);
/// Where a place in the window, counted in shares from its top left, lies in the picture, from its bottom
/// left.
Vec2 FromWindow(Vec2 share);
constexpr float CanvasHeight = 1080;  // on every phone
/// As wide as the screen's shape gives. Templates are laid out for 16 to 9 and have room to grow, not to
/// shrink: on a tablet the canvas is higher, up to 1440, and never narrower than 1920.
Vec2 GetCanvasSize();
/// Left, bottom, right and top borders that notches cover, in canvas units.
struct Margins {
    float left = 0, bottom = 0, right = 0, top = 0;
};
Margins GetSafeMargins();
void SetSafeMargins(const Margins& margins);

/// Opens the window; events are the caller's. Without it all drawing goes offscreen. False: no display.
/// Throws std::runtime_error when that shows no OpenGL ES 3.
bool OpenWindow(const std::string& title);
SDL_Window* GetWindow();
/// Phones take the drawing context from a game in the background, drivers when the hardware had to start
/// again. The next picture makes all that stood in it anew.
void LoseContext();

/// Draws all cameras; shows it when there is a window. Step 7 of a frame does it with a window, and never
/// without one.
void Draw();
/// Draws the present state: four bytes a pixel, red first, from the upper left.
std::vector<std::uint8_t> TakePicture();
/// The same as a PNG file. False: the file cannot be written.
bool SavePicture(const std::string& path);

/// What the 3D part of the last picture was drawn with. A phone bears 25 calls and 300,000 triangles.
struct Cost {
    std::int64_t calls = 0, triangles = 0;
};
Cost GetWorldCost();

/// What stands in a scene file or template, as the battle camera sees this point of it. Nothing wakes: no
/// hook runs. False: the file, PNG or JPEG by its name, cannot be written.
bool SavePictureOf(const std::vector<Ref<Object>>& roots, Vec3 point, float distance,
                   const std::string& path);

/// Size of the 3D picture, which is stretched to the screen; 0: the screen's.
void SetWorldSize(int width, int height);
std::string GetGraphicsName();

}  // namespace rovane::Screen
