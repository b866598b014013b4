/*
 * Gathers what is fed between frames and turns it into a picture that holds still for a frame. The
 * InputFeed functions queue contacts, text and wheel turns in one shared State, and Update moves
 * them to where the Input functions read. A contact that would hide an earlier one of the same
 * finger stays queued for a later frame. MovePointer skips the queue and shows at once. Named axes
 * and buttons skip it too; a button's changes are told by frame numbers instead.
 */
#include "engine/input/Input.h"

#include <SDL.h>

#include <algorithm>

#include "core/Dict.h"
#include "core/Host.h"
#include "core/Time.h"
#include "engine/input/InputFeed.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Ui.h"

namespace rovane {

namespace {

struct ButtonState {
    bool isPressed = false;
    int pressedIn = -1, releasedIn = -1;  // frames
};

/// What one finger, or the back key, did since the last frame.
struct Contact {
    int finger;
    bool isDown;
    Vec2 point;
    bool isCanceled;
};
// Shares the queue with the fingers, so no finger may be fed under this number.
constexpr int BackKey = -1;

struct State {
    // The three "news" members fill up between frames and stay unseen until Update; fingers, typed
    // and wheel are what the current frame shows.
    std::vector<Contact> news;
    std::vector<Input::Typed> typedNews;
    float wheelNews = 0;

    std::vector<Input::Finger> fingers;
    Vec2 pointer = Vec2(0);
    std::vector<Input::Typed> typed;
    float wheel = 0;
    bool isBackHeld = false, wasBackHeld = false;

    Dict<float> axes;
    Dict<ButtonState> buttons;
};

State& Now() {
    return Single<State>();
}

/// False: it must wait for the next frame, or nobody would see what this finger did before it.
bool Take(State& state, const Contact& contact) {
    if (contact.finger == BackKey) {
        // A change of the key is shown for a frame before the opposite one gets in. Down and up
        // fed together give one frame with the key held and the next with it released. Feeding the
        // same state again passes without effect.
        if (state.isBackHeld != state.wasBackHeld && state.isBackHeld != contact.isDown) return false;
        state.isBackHeld = contact.isDown;
        return true;
    }
    const auto finger = std::find_if(state.fingers.begin(), state.fingers.end(),
                                     [&](const Input::Finger& known) { return known.id == contact.finger; });
    if (finger == state.fingers.end()) {
        // A lift of a finger that is not listed is used up without effect, as after a second lift.
        if (!contact.isDown) return true;
        state.fingers.push_back({contact.finger, contact.point, Vec2(0), contact.point, true, false, false});
        return true;
    }
    // On a slow device a quick finger has gone on in the same frame: it means what it came down on.
    if (finger->ended || finger->began) return false;
    if (contact.isDown) {
        // Several moves in one frame add up: from x = 10 over 14 to 20 the delta is 10, and
        // position holds the last point.
        finger->delta += contact.point - finger->position;
        finger->position = contact.point;
    } else {
        // A lift brings no point, so the finger ends at its last position. It stays listed until
        // the next Update.
        finger->ended = true;
        finger->isCanceled = contact.isCanceled;
    }
    return true;
}

}  // namespace

namespace InputFeed {

void Touch(int finger, Vec2 point) {
    Now().news.push_back({finger, true, point, false});
}
void Lift(int finger, bool isCanceled) {
    Now().news.push_back({finger, false, Vec2(0), isCanceled});
}
void MovePointer(Vec2 point) {
    Now().pointer = point;
}
void SetBack(bool isHeld) {
    Now().news.push_back({BackKey, isHeld, Vec2(0), false});
}
void Turn(float wheel) {
    Now().wheelNews += wheel;
}
void Type(Input::Typed typed) {
    Now().typedNews.push_back(std::move(typed));
}

// The order matters. Fingers that ended last frame go first, so that the same number can come down
// again as a new touch, and began and delta are cleared before the queue writes this frame's
// values.
void Update() {
    State& state = Now();
    std::erase_if(state.fingers, [](const Input::Finger& finger) { return finger.ended; });
    for (Input::Finger& finger : state.fingers) {
        finger.began = false;
        finger.delta = Vec2(0);
    }
    state.wasBackHeld = state.isBackHeld;

    std::vector<Contact> later;
    for (const Contact& contact : state.news) {
        // Once a contact of a finger waits, its later ones wait as well, or they would overtake
        // it. Down, up and down again between two frames spread over three: the touch begins,
        // ends, and begins anew.
        const bool waits = std::any_of(later.begin(), later.end(),
                                       [&](const Contact& other) { return other.finger == contact.finger; });
        if (waits || !Take(state, contact)) later.push_back(contact);
    }
    state.news = std::move(later);
    // The oldest finger leads the pointer. When none is left, it stays at the last place until the
    // mouse moves it.
    if (!state.fingers.empty()) state.pointer = state.fingers.front().position;

    state.typed = std::exchange(state.typedNews, {});
    state.wheel = std::exchange(state.wheelNews, 0.0f);
}

}  // namespace InputFeed

namespace Input {

const std::vector<Finger>& Fingers() {
    return Now().fingers;
}
bool IsDown() {
    return !Now().fingers.empty() && Now().fingers.front().began;
}
bool IsHeld() {
    // In its last frame a finger is still listed but counts as up, not as held.
    return !Now().fingers.empty() && !Now().fingers.front().ended;
}
bool IsUp() {
    return !Now().fingers.empty() && Now().fingers.front().ended;
}
Vec2 Pointer() {
    return Now().pointer;
}

bool IsBackDown() {
    return Now().isBackHeld && !Now().wasBackHeld;
}
bool IsBackHeld() {
    return Now().isBackHeld;
}
float Wheel() {
    return Now().wheel;
}
bool IsOverUi() {
    return Ui::FindAt(Pointer()) || Single<Touches>().IsDoubleTap(Pointer());
}

const std::vector<Typed>& GetTyped() {
    return Now().typed;
}
void StartTyping() {
    // Without SDL's video part there is no text input to start, so the call is left out.
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
}
void StopTyping() {
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}
void SetClipboard(const std::string& text) {
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

void SetAxis(std::string_view name, float value) {
    Now().axes.Set(std::string(name), value);
}
float GetAxis(std::string_view name) {
    return Now().axes.Find(name);
}

void Press(std::string_view name) {
    ButtonState button = Now().buttons.Find(name);
    // Pressing a button that is already held keeps the first frame number, so WasPressed does not
    // answer a second time.
    if (!button.isPressed) button.pressedIn = Time::Frame();
    button.isPressed = true;
    Now().buttons.Set(std::string(name), button);
}
void Release(std::string_view name) {
    ButtonState button = Now().buttons.Find(name);
    if (button.isPressed) button.releasedIn = Time::Frame();
    button.isPressed = false;
    Now().buttons.Set(std::string(name), button);
}
bool IsPressed(std::string_view name) {
    return Now().buttons.Find(name).isPressed;
}
bool WasPressed(std::string_view name) {
    // A Press in frame 7 is true all through frame 8 and over in frame 9, so nothing needs to be
    // reset.
    return Now().buttons.Find(name).pressedIn == Time::Frame() - 1;
}
bool WasReleased(std::string_view name) {
    return Now().buttons.Find(name).releasedIn == Time::Frame() - 1;
}

}  // namespace Input

}  // namespace rovane
