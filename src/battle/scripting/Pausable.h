#pragma once

#include "core/Class.h"

namespace rovane {

/// What a scene can hold still: spawners, clocks and counters.
struct Pausable {
    bool IsPauseAtStart = false;
    bool isPaused = false;

    void Pause() { isPaused = true; }
    void UnPause() { isPaused = false; }
    void SetPaused(bool paused) { isPaused = paused; }
    bool IsPaused() const { return isPaused; }

    static void Describe(Class<Pausable>& c);
};

}  // namespace rovane
