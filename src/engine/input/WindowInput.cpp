/*
 * Empties SDL's event queue on each Pump and turns the events into calls to InputFeed, Screen and
 * Device. Take sorts them by type and leaves the keys to TakeKey. The list of fingers that are
 * down ties the events together: a press enters a finger, a lift strikes it, and a motion is a
 * drag only while its finger is listed. Going to the background or losing the focus lifts them all
 * at once.
 */
#include "engine/input/WindowInput.h"

#include <SDL.h>

#include <algorithm>

#include "engine/input/InputFeed.h"
#include "engine/render/Screen.h"
#include "engine/services/Device.h"

namespace rovane {

// FingerOf starts at 1, so the mouse shares its number with no touch.
constexpr int Mouse = 0;

static Vec2 MousePoint(int x, int y) {
    // SDL reports the mouse in window coordinates but touches as fractions of the window, so the
    // mouse is divided down to match. The sizes start at 1 to keep the division valid should SDL
    // leave them unset.
    int width = 1, height = 1;
    SDL_GetWindowSize(Screen::GetWindow(), &width, &height);
    return Screen::FromWindow({float(x) / float(width), float(y) / float(height)});
}

static int FingerOf(const SDL_TouchFingerEvent& event) {
    // The low 24 bits of SDL's 64-bit id fit an int, and adding 1 keeps 0 free: id 0 becomes 1.
    return int(event.fingerId & 0xffffff) + 1;
}

void WindowInput::Pump() {
    // With nothing to show, sleep until the window has news.
    if (isHidden) SDL_WaitEvent(nullptr);
    // Waiting with a null pointer leaves the event in the queue, so this loop still gets the one
    // that ended the sleep.
    for (SDL_Event event; SDL_PollEvent(&event);) Take(event);
}

void WindowInput::LiftAll() {
    // Lifted as canceled, so that losing the window does not count as a tap.
    for (const int finger : down) InputFeed::Lift(finger, true);
    down.clear();
    // The key's release may go to another window. For a key that is not held this changes nothing.
    InputFeed::SetBack(false);
}

void WindowInput::Take(const SDL_Event& event) {
    const auto press = [this](int finger, Vec2 point) {
        // Struck out first, so that a second press without a lift leaves one entry and LiftAll
        // lifts the finger once.
        std::erase(down, finger);
        down.push_back(finger);
        InputFeed::Touch(finger, point);
    };
    // After LiftAll the real release still arrives here; Input ignores a lift of a finger it no
    // longer lists.
    const auto lift = [this](int finger) {
        std::erase(down, finger);
        InputFeed::Lift(finger);
    };
    // A finger that the system took away still moves on the glass, and SDL takes one that lies there for the
    // button of a mouse that moves: neither has come down, and the mouse would never be lifted again.
    const auto isDown = [this](int finger) { return std::ranges::find(down, finger) != down.end(); };
    switch (event.type) {
        case SDL_QUIT: return Device::Quit();
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // Touches come as fingers already.
            if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
            if (event.type == SDL_MOUSEBUTTONUP) return lift(Mouse);
            return press(Mouse, MousePoint(event.button.x, event.button.y));
        case SDL_MOUSEMOTION: {
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;
            const Vec2 point = MousePoint(event.motion.x, event.motion.y);
            return isDown(Mouse) ? InputFeed::Touch(Mouse, point) : InputFeed::MovePointer(point);
        }
        case SDL_MOUSEWHEEL: return InputFeed::Turn(event.wheel.preciseY);
        case SDL_FINGERDOWN:
            return press(FingerOf(event.tfinger), Screen::FromWindow({event.tfinger.x, event.tfinger.y}));
        case SDL_FINGERMOTION:
            if (!isDown(FingerOf(event.tfinger))) return;
            return InputFeed::Touch(FingerOf(event.tfinger),
                                    Screen::FromWindow({event.tfinger.x, event.tfinger.y}));
        case SDL_FINGERUP: return lift(FingerOf(event.tfinger));
        case SDL_TEXTINPUT: return InputFeed::Type({event.text.text, Input::Key::None, false});
        case SDL_TEXTEDITING: return InputFeed::Type({event.edit.text, Input::Key::Compose, false});
        case SDL_KEYDOWN:
        case SDL_KEYUP: return TakeKey(event);
        case SDL_RENDER_DEVICE_RESET: return Screen::LoseContext();
        // From now on Pump sleeps between events. Other events wake it but leave the flag set;
        // coming to the foreground or being restored clears it.
        case SDL_APP_WILLENTERBACKGROUND: isHidden = true; return LiftAll();
        case SDL_APP_DIDENTERFOREGROUND: isHidden = false; return;
        case SDL_WINDOWEVENT:
            // A window without the focus may still be in view, so this alone does not hide it.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) LiftAll();
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) isHidden = true;
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) isHidden = false;
            return;
        default: return;
    }
}

void WindowInput::TakeKey(const SDL_Event& event) {
    using Input::Key;
    const SDL_Keycode code = event.key.keysym.sym;
    if (code == SDLK_ESCAPE || code == SDLK_AC_BACK) {
        // A key held down repeats its down event; one change is enough here.
        if (!event.key.repeat) InputFeed::SetBack(event.type == SDL_KEYDOWN);
        return;
    }
    // Editing keys act on the way down, repeats included, so a held Backspace goes on deleting.
    if (event.type == SDL_KEYUP) return;
    const bool isSelecting = event.key.keysym.mod & KMOD_SHIFT;
    // With Ctrl held nothing reaches the switch below, so Ctrl+Left does not move the cursor.
    if (event.key.keysym.mod & KMOD_CTRL) {
        if (code == SDLK_a) return InputFeed::Type({"", Key::SelectAll, false});
        if (code == SDLK_c) return InputFeed::Type({"", Key::Copy, false});
        if (code == SDLK_x) return InputFeed::Type({"", Key::Cut, false});
        if (code != SDLK_v) return;
        char* const text = SDL_GetClipboardText();
        // Typed keeps the text in a string of its own, so SDL's buffer can be freed right after.
        InputFeed::Type({text, Key::Paste, false});
        return SDL_free(text);
    }
    // Letters and digits fall to the default: their text comes as SDL_TEXTINPUT and would
    // otherwise be entered twice.
    switch (code) {
        case SDLK_BACKSPACE: return InputFeed::Type({"", Key::Backspace, false});
        case SDLK_DELETE: return InputFeed::Type({"", Key::Delete, false});
        case SDLK_LEFT: return InputFeed::Type({"", Key::Left, isSelecting});
        case SDLK_RIGHT: return InputFeed::Type({"", Key::Right, isSelecting});
        case SDLK_HOME: return InputFeed::Type({"", Key::Home, isSelecting});
        case SDLK_END: return InputFeed::Type({"", Key::End, isSelecting});
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return InputFeed::Type({"", Key::Enter, false});
        default: return;
    }
}

}  // namespace rovane
