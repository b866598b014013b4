#pragma once

#include "core/Class.h"

namespace rovane {

/// What a scene can hold still: spawners, clocks and counters. Each calls `ApplyPauseAtStart` as it starts.
struct Pausable {
    bool IsPauseAtStart = false;
    bool isPaused = false;

    void ApplyPauseAtStart() { isPaused = isPaused || IsPauseAtStart; }
    void Pause() { isPaused = true; }
    void UnPause() { isPaused = false; }
    void SetPaused(bool paused) { isPaused = paused; }
    bool IsPaused() const { return isPaused; }

    static void Describe(Class<Pausable>& c);
};

}  // namespace rovane
