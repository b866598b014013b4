#pragma once

#include <vector>

#include "core/Vec.h"

union SDL_Event;

namespace rovane {

/// Hands on what the window reports: fingers, mouse, keys and text to `InputFeed`, its end to `Device`.
class WindowInput {
public:
    void Pump();
    /// Nobody sees the game: no frames are due until this ends.
    bool IsHidden() const { return isHidden; }

private:
    void Take(const SDL_Event& event);
    void TakeKey(const SDL_Event& event);
    void LiftAll();

    bool isHidden = false;
    std::vector<int> down;  // fingers on the screen
};

}  // namespace rovane
