#pragma once

namespace rovane {

/// Work that is done every so often, not every frame:
///
///     Ticker clock{.period = 0.5f, .isUnscaled = true};
///     void OnFrame() override { if (clock.IsDue()) Refresh(); }
struct Ticker {
    float period = 1;         // seconds
    bool isUnscaled = false;  // goes on while the game is paused
    bool carries = false;     // what was too long counts for the next period: no beat is lost
    float passed = 0;         // as long as the period: due at once

    /// Once a frame.
    bool IsDue();
};

}  // namespace rovane
