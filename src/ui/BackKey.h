#pragma once

namespace rovane {

/// The phone's back key. A press only arms it; the next frame in which the key is down counts, so that a
/// screen shown by the press does not act on the same one.
struct BackKey {
    bool startEscape = false;

    /// Once a frame: whether the player wants to go back now.
    bool IsTouched();
};

}  // namespace rovane
