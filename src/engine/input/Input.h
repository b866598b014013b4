#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Vec.h"

/// What the player's fingers, mouse and keys do in this frame. Points are pixels from the bottom left.
namespace rovane::Input {

/// A touch from the frame in which it begins to the one in which it ends, both included.
struct Finger {
    int id = 0;
    Vec2 position = Vec2(0);
    Vec2 delta = Vec2(0);  // since the last frame
    Vec2 start = Vec2(0);
    bool began = false, ended = false;  // in this frame
    bool isCanceled = false;            // the system took it away: it ends without a tap
};
const std::vector<Finger>& Fingers();  // in the order in which they came; the mouse is one while pressed

// The first finger or the mouse's main button.
bool IsDown();  // since this frame
bool IsHeld();
bool IsUp();  // since this frame
/// Where the mouse is, or the first finger is or was last.
Vec2 Pointer();

bool IsBackDown();  // since this frame
bool IsBackHeld();
float Wheel();    // turns in this frame, up is positive
bool IsOverUi();  // a widget lies under the pointer, or was tapped there just now

/// One step of text entry. A text or a key, in the order typed.
enum class Key : unsigned char {
    None,
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End,
    Enter,
    SelectAll,
    Copy,
    Cut,
    Paste,
    Compose
};
struct Typed {
    /// UTF-8. With `Paste` what the clipboard holds, with `Compose` the word that an input method is writing.
    std::string text;
    Key key = Key::None;
    bool isSelecting = false;  // with shift held
};
const std::vector<Typed>& GetTyped();  // in this frame
void StartTyping();                    // a field has the focus: phones show their keyboard
void StopTyping();
void SetClipboard(const std::string& text);

// Named axes and buttons, written by game code for other game code.
void SetAxis(std::string_view name, float value);
float GetAxis(std::string_view name);  // 0 until set
void Press(std::string_view name);
void Release(std::string_view name);
bool IsPressed(std::string_view name);
// In the frame after the call: so every reader sees it once, whichever ran first.
bool WasPressed(std::string_view name);
bool WasReleased(std::string_view name);

}  // namespace rovane::Input
