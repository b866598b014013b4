#pragma once

namespace rovane {

/// Plays the game frame by frame. Its parts are Single objects of the current Host.
class Engine {
public:
    Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    ~Engine();  // ends all objects, with their last hooks

    /// One frame, so many seconds after the last.
    void Frame(float seconds);
    /// The application goes to the background or comes back.
    void Pause(bool isPaused);
    /// The application is about to end.
    void Quit();

private:
    double physicsTime = 0;  // game time that the physics steps have not covered yet
};

}  // namespace rovane
