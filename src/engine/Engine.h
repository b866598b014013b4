#pragma once

namespace rovane {

/// The frames of the game. One at a time; the current Host holds what its parts keep.
class Engine {
public:
    Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    ~Engine();  // ends all objects, with their hooks

    /// Plays one frame that lasts so many seconds of real time.
    void Frame(float seconds);
};

}  // namespace rovane
