#pragma once

namespace rovane {

/// The phone's back key. A press only arms it and counts in the next frame, however short it was, so that a
/// screen shown by the press does not act on the same one.
struct BackKey {
    bool startEscape = false;
    int pressedIn = 0;  // frame; older ones were for somebody else

    /// Once a frame: whether the player wants to go back now.
    bool IsTouched();
};

}  // namespace rovane
